// A guild's row in the tournament's standings. The player's own guild also has one over the list: it first shows what
// the page showed last, then its score counts up and it travels to its new place. Ranks count from 1.
#pragma once

#include <string>
#include <vector>

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIButton.h"
#include "Game/Common/Prop/Reward.h"
#include "Game/Engine.h"
#include "Game/Server/DataModels/TeamTournament.h"

namespace Game {

ENUM(RankState, NoChange, RankUp, RankDown)  // what becomes of a guild that ends there

class CompEventRankItem : public UIButton {
public:
    void Initialize(int rank, RankState state, const LeaderboardTeamProfile& guild, std::vector<Reward> prize,
                    bool isPinned);
    void SetEventGoal(const std::string& icon);

    int Rank() const { return _rank; }
    int DisplayRank() const { return _displayRank; }
    bool CheckNeedPlayChangeRankAnimation() const { return _rank != _displayRank; }
    // Tells by GuildEvent_PlayScoreAnimation when the number begins to move.
    Task<> PlayChangeScoreAnimation();
    void DisplaySpecifiedData(int rank, RankState state);  // as if it were there
    void DisplaySelfData();
    void SetRankDataUIAlpha(float alpha, float seconds = 0.1f);

    void SetReceivedGiftStatus();
    Vec2 BoxPlace() const;  // on the root

private:
    LeaderboardTeamProfile _data;
    RankState _state = RankState::NoChange;
    int _rank = 0, _displayRank = 0, _displayScore = 0;
};

}  // namespace Game
