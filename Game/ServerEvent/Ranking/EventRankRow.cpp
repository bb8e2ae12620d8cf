/*
 * A row knows the true rank and score and, beside them, those it displays. Initialize makes both
 * alike, while InitializeAsLastSeen displays what the activity remembers and leaves the new values
 * there for the next time. PlayChangeScoreAnimation and Arrive then bring the displayed score and
 * rank up to the true ones.
 */
#include "Game/ServerEvent/Ranking/EventRankRow.h"

#include <algorithm>

#include "Engine/Data/Format.h"
#include "Game/Activity/LeaderBoardActivity.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/CommonRewardUI/RewardMessages.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/ServerEvent/Ranking/ScoreCount.h"

namespace Game {

void EventRankRow::Constructed() {
    RankRow::Constructed();
    Handle<UIObject> box = Need(_box);
    ToolkitUtils::AddClickEffect(box);
    box->OnClick.Add(*this, [this, box](UIEvent& event) {
        // Otherwise the touch would go on to the row, whose own click chooses the player.
        event.StopPropagation();
        // The rewards are read at the touch, so this one handler stays right when the row is given
        // to another player.
        Messages().DispatchMessage(MessageKey::Reward_ShowRewardTip, _rankRewards, box);
    });
}

void EventRankRow::Initialize(Handle<LeaderBoardActivity> event, const LeaderboardUserProfile& player, int rank) {
    _displayRank = rank;
    _displayScore = player.Score;
    Show(event, player, rank);
}

void EventRankRow::InitializeAsLastSeen(Handle<LeaderBoardActivity> event, const LeaderboardUserProfile& player,
                                        int rank) {
    // If the event remembers place 8 with 120 points and he now has place 5 with 150, the row
    // displays 8 and 120 and the event holds 5 and 150. A second call would find nothing to move.
    _displayRank = std::exchange(event->CurrentDisplayRank, rank);
    // The smaller of the two, so the score never counts down: 200 remembered and 150 now displays
    // 150.
    _displayScore = std::min(player.Score, std::exchange(event->CurrentDisplayScore, player.Score));
    Show(event, player, rank);
}

void EventRankRow::Show(Handle<LeaderBoardActivity> event, const LeaderboardUserProfile& player, int rank) {
    ShowPlayer(player, rank);
    // After ShowPlayer, which is given the true rank: the displayed one has to replace it on the
    // row, while Rank() must still give the true one for Arrive.
    ShowRank(_displayRank);
    _score = player.Score;
    Need("TextScore")->SetText(std::to_string(_displayScore));
    // No points once the event has stopped running means no box; while it runs, even 0 points show
    // what the place would earn. The rewards go by the true rank, not the displayed one.
    const bool isOut = _displayScore == 0 && event->GetStatus() != ActivityStatus::IsActive;
    _rankRewards = isOut ? std::vector<Reward>() : event->GetRankRewards(rank);
    Need(_box)->SetIcon(Format("ui://CommonResUIPackage/box_{0}", static_cast<int>(BoxQuality())));
    Need(_box)->SetVisible(!_rankRewards.empty());
}

void EventRankRow::Arrive() {
    _displayRank = Rank();
    ShowRank(_displayRank);
}

Task<> EventRankRow::PlayChangeScoreAnimation() {
    if (_displayScore == _score) co_return;
    // The exchange hands over the old score and notes the new one before the wait, so a second
    // call returns at the top.
    co_await CountUpScore(this, "TextScore", _effect, std::exchange(_displayScore, _score), _score);
}

void EventRankRow::SetBoxOpen() {
    Need(_box)->SetIcon(Format("ui://CommonResUIPackage/box_{0}_open", static_cast<int>(BoxQuality())));
}

Vec2 EventRankRow::BoxPlace() const {
    return Need(_box)->ToRoot(Vec2{});
}

}  // namespace Game
