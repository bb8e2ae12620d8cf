// The champions' market at night: who leads, the five fires of the round, and the way to the next level.
#pragma once

#include "Game/ServerEvent/Ranking/RankEventWindow.h"

namespace Game {

class ChampionRankProfile;

class ChampionRankWindow : public RankEventWindow {
public:
    ChampionRankWindow();
    Task<> Initialize() override;
    WINDOW(ChampionRankWindow)

protected:
    void ShowPlayers(const std::vector<LeaderboardUserProfile>& players) override;
    void ShowWay(int placesUp) override { _hasFallen = placesUp < 0; }
    void TellPrizeIsTaken() override;
    Task<> GoOn(bool hadPrize) override;
    void Play() override;
    void ShowHelp() override;
    void ShowEnd(bool isOver) override;

private:
    void ShowFires(int wins);
    Task<> LightFire(int wins);
    Task<> BlowHorn();
    const char* Report(int rank) const;

    Handle<ChampionRankProfile> _championProfile;
    int _winsShown = 0;
    bool _hasFallen = false;
};

}  // namespace Game
