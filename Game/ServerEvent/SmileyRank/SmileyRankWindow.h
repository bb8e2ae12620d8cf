// The stamp book: the class by its smiles, the player's stamps and the prizes along them.
#pragma once

#include "Game/ServerEvent/Ranking/RankEventWindow.h"

namespace Game {

class SmileyRankProfile;
class StampBar;

class SmileyRankWindow : public RankEventWindow {
public:
    SmileyRankWindow();
    Task<> Initialize() override;
    WINDOW(SmileyRankWindow)

protected:
    void ShowPlayers(const std::vector<LeaderboardUserProfile>& players) override;
    void ShowWay(int placesUp) override;
    void TellPrizeIsTaken() override;
    Task<> GoOn(bool hadPrize) override;
    void Play() override;
    void ShowHelp() override;
    void ShowEnd(bool) override {}

private:
    const char* Report(int rank) const;

    Handle<SmileyRankProfile> _profile;
    Handle<StampBar> _stamps;
    bool _hasFallen = false;
};

}  // namespace Game
