#include "Game/ServerEvent/Ranking/EventRankRow.h"

#include <algorithm>

#include "Engine/Data/Format.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Activity/LeaderBoardActivity.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/CommonRewardUI/RewardMessages.h"
#include "Game/Common/UI/ToolkitUtils.h"

namespace Game {

void EventRankRow::Constructed() {
    RankRow::Constructed();
    Handle<UIObject> box = Need(_box);
    ToolkitUtils::AddClickEffect(box);
    box->OnClick.Add(*this, [this, box](UIEvent& event) {
        event.StopPropagation();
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
    _displayRank = std::exchange(event->CurrentDisplayRank, rank);
    _displayScore = std::min(player.Score, std::exchange(event->CurrentDisplayScore, player.Score));
    Show(event, player, rank);
}

void EventRankRow::Show(Handle<LeaderBoardActivity> event, const LeaderboardUserProfile& player, int rank) {
    ShowPlayer(player, rank);
    ShowRank(_displayRank);
    _score = player.Score;
    Need("TextScore")->SetText(std::to_string(_displayScore));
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
    co_await Seconds(0.3f);
    PlaySound(SoundEffect::ScoreShow);
    co_await Transition("ChangeScore").PlayToEnd();
    Handle<UIGraph> place = Need<UIGraph>(_effect);
    ToolkitUtils::CreateObjectToGGraph("Assets/Game/Effects/Effect_UI_StarSpreadOut.prefab", place, 130).Detach();
    PlaySound(SoundEffect::ScoreHide);
    co_await Seconds(0.4f);
    co_await Tween::FromTo<int>(*this, _displayScore, _score, 0.3f, [text = Need("TextScore")](int score) {
                 text->SetText(std::to_string(score));
             }).SetEase(Ease::Linear)
        .WaitForEnd();
    _displayScore = _score;
    Need("TextScore")->SetText(std::to_string(_score));
    co_await Seconds(0.3f);
    place->SetContent(nullptr);
}

void EventRankRow::SetBoxOpen() {
    Need(_box)->SetIcon(Format("ui://CommonResUIPackage/box_{0}_open", static_cast<int>(BoxQuality())));
}

Vec2 EventRankRow::BoxPlace() const {
    return Need(_box)->ToRoot(Vec2{});
}

}  // namespace Game
