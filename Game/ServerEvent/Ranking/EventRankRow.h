// A player's row in an event's ranking, with the box that his place earns. A touch on the box tells what is in it.
//
// The player's own row also lies over the list, where it first shows what he saw last time: then its score counts up, and
// the window carries it to its new place.
#pragma once

#include <vector>

#include "Engine/Core/Task.h"
#include "Game/Common/Prop/Reward.h"
#include "Game/Common/RewardTips/GiftType.h"
#include "Game/ServerEvent/Ranking/RankRow.h"

namespace Game {

class LeaderBoardActivity;

class EventRankRow : public RankRow {
public:
    void Initialize(Handle<LeaderBoardActivity> event, const LeaderboardUserProfile& player, int rank);
    void InitializeAsLastSeen(Handle<LeaderBoardActivity> event, const LeaderboardUserProfile& player, int rank);
    int DisplayRank() const { return _displayRank; }
    void Arrive();  // at its new place
    bool CheckNeedPlayChangeRankAnimation() const { return Rank() != _displayRank; }
    Task<> PlayChangeScoreAnimation();

    void SetBoxOpen();
    Vec2 BoxPlace() const;  // on the root
    virtual Game::BoxRank BoxQuality() const = 0;

protected:
    EventRankRow(Names names, const char* box, const char* effect) : RankRow(names), _box(box), _effect(effect) {}
    void Constructed() override;

private:
    void Show(Handle<LeaderBoardActivity> event, const LeaderboardUserProfile& player, int rank);

    const char *_box, *_effect;
    std::vector<Reward> _rankRewards;
    int _displayRank = 0, _displayScore = 0, _score = 0;
};

}  // namespace Game
