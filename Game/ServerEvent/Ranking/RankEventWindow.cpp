/*
 * Shows the places of an event, then plays once per window what has changed since the player last
 * looked, and pays his prize. Initialize wires the layout and starts Fill, which gets the players
 * and fills the list and the own row. Fill and OnShown both call Proceed, which goes on only when
 * both are done: the score counts up, the row travels, the prize is paid, and GoOn hands over to
 * the derived window. While _isMoving is set, his row in the list is transparent and scrolling
 * leaves the copy alone.
 */
#include "Game/ServerEvent/Ranking/RankEventWindow.h"

#include <algorithm>

#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIScrollPane.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Activity/ActivityMessages.h"
#include "Game/Activity/LeaderBoardActivity.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/CommonRewardUI/RewardMessages.h"
#include "Game/Common/CommonRewardUI/ShowUntilClosed.h"
#include "Game/Common/Login/LoginUtils.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/RewardTips/CommonRewardTip.h"
#include "Game/Common/TimeCore/Countdown.h"
#include "Game/Common/TimeCore/Timer.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Server/NetworkHelper.h"
#include "Game/ServerEvent/Ranking/EventRankRow.h"
#include "Game/ServerEvent/Ranking/RankFigure.h"

namespace Game {

RankEventWindow::RankEventWindow(Handle<LeaderBoardActivity> event, Names names) : _event(event), _names(names) {}

Task<> RankEventWindow::Initialize() {
    // Kept as it was at opening: TellGuide goes by this, even if the event ends while the window
    // is open.
    _openedActivity = _event->GetStatus();
    if (_openedActivity == ActivityStatus::Unavailable)
        Messages().DispatchMessage(MessageKey::ServerActivity_RefreshData, _event->GetActivityName());
    _chosen = LoginUtils::GetBackendId();
    _list = Panel()->Need<UIList>(_names.List);
    _ownRow = Panel()->Need<EventRankRow>(_names.OwnRow);
    _tip = Panel()->Need<CommonRewardTip>("CompRewardTip");
    _tip->ImmediatelyHide();
    _pin = OwnRowPin(_list, _ownRow);
    _list->SetRenderer([this](int index, Handle<UIObject> row) { ShowRow(index, row.As<EventRankRow>()); });
    _list->MakeVirtual();
    _list->Scroll()->OnScroll.Add(*this, [this] {
        // During the travel the animation sets the copy's height, and Place would pull it away.
        // Before the places are there, the own row has no rank to be placed by.
        if (!_isMoving && _isFilled) _pin.Place(_ownRow->DisplayRank());
    });

    CloseWith(Panel()->Need<UIButton>(_names.Close));
    Panel()->Need(_names.Play)->OnClick.Set(*this, [this](UIEvent&) { Play(); });
    Panel()->Need(_names.Help)->OnClick.Set(*this, [this](UIEvent&) { ShowHelp(); });
    Panel()->Need("Unreachable/BtnRetry")->OnClick.Set(*this, [this](UIEvent&) {
        if (!NetworkHelper::TellIfOffline()) Fill().Detach();
    });
    OnTouchBegin.Add(*this, [this](UIEvent&) {
        if (!_tip->IsHide()) _tip->Hide();
    });
    Messages().RegisterMessage(MessageKey::Reward_ShowRewardTip, this, &RankEventWindow::ShowTip);

    ShowCountdown(Panel()->Need(_names.TimeLeft), _event->EndDateTime());
    auto showEnd = [this] {
        Panel()->Need(_names.Play)->SetVisible(_event->GetStatus() == ActivityStatus::IsActive);
        ShowEnd(_event->GetEndRemainTime() <= 0);
    };
    // Called at once as well, so that the button and the end are right before the timer's first
    // round.
    showEnd();
    Timer::Register(1, showEnd, {.IsLooped = true, .UsesRealTime = true, .LinkedObject = this});
    Root()->Need<RankFigure>(_names.Figure)->ShowPlayer(nullptr);
    // Not awaited, so the window can open while the places are still on their way. Proceed copes
    // with either coming first.
    Fill().Detach();
    return {};
}

// The places

void RankEventWindow::ShowLoading(bool isLoading) {
    auto loading = Panel()->Need<UIComponent>("CompLoading");
    loading->SetVisible(isLoading);
    isLoading ? loading->Transition("Loading").Play({}, -1) : loading->Transition("Loading").Stop();
}

Task<> RankEventWindow::Fill() {
    _ownRow->SetVisible(false);
    _list->SetCount(0);
    Panel()->Need("Unreachable")->SetVisible(false);
    ShowLoading(true);
    // The server is asked only if the event says that its data must be updated; otherwise the
    // known places serve. On failure _isFilled stays false, which holds Proceed back until a retry
    // succeeds.
    const bool isThere = !_event->ShouldUpdateUserData() || co_await _event->GetEventUserData();
    ShowLoading(false);
    Panel()->Need("Unreachable")->SetVisible(!isThere);
    if (!isThere) co_return;  // without the places nothing may be paid
    _players = _event->GetLeaderboard();
    // Before the list gets its count: this sets _isMoving, by which ShowRow decides whether his
    // row in the list is transparent.
    ShowOwnRow();
    _list->SetCount(static_cast<int>(_players.size()));
    if (_ownRow->IsVisible()) {
        // Goes to where he stood last time, not to where he is now, since the travel starts from
        // there. If he isn't among the players, the own row stays hidden and the list isn't
        // scrolled to him.
        _list->ScrollToItem(_ownRow->DisplayRank() - 1);
        _pin.Place(_ownRow->DisplayRank());
    }
    ShowPlayers(_players);
    _isFilled = true;
    Proceed().Detach();
}

void RankEventWindow::ShowRow(int index, const Handle<EventRankRow>& row) {
    const LeaderboardUserProfile player = _players.at(static_cast<size_t>(index));
    row->Initialize(_event, player, index + 1);
    row->Mark(player.UserId == _chosen);
    // While the copy travels, he would otherwise be seen twice. The 1 must be set as well, because
    // a reused row may still be transparent from before.
    row->SetAlpha(row->IsSelf() && _isMoving ? 0 : 1);
    row->OnClick.Set(*this, [this, player](UIEvent&) { Choose(player); });
}

void RankEventWindow::ShowOwnRow() {
    auto self = std::ranges::find(_players, LoginUtils::GetBackendId(), &LeaderboardUserProfile::UserId);
    if (self == _players.end()) return;
    // The place is the position in the list: the first player has rank 1.
    const int rank = static_cast<int>(self - _players.begin()) + 1;
    if (_event->GetStatus() == ActivityStatus::IsActive) {
        // Told before the remembered rank is changed. From 8 to 5 it is 3 places up, from 3 to 5
        // it is -2.
        ShowWay(_event->CurrentDisplayRank - rank);
        // Remembered 8 and now 5 keeps 8, and the row will travel; remembered 3 and now 5 becomes
        // 5, and it stays still.
        _event->CurrentDisplayRank = std::max(_event->CurrentDisplayRank, rank);  // he isn't carried down
    } else {
        // Once the event no longer runs, what is remembered is made equal to what is, so nothing
        // counts up or travels.
        _event->CurrentDisplayRank = rank;
        _event->CurrentDisplayScore = self->Score;
    }
    _ownRow->InitializeAsLastSeen(_event, *self, rank);
    _ownRow->OnClick.Set(*this, [this, player = *self](UIEvent&) { Choose(player); });
    if (_event->ClaimedRankReward) _ownRow->SetBoxOpen();
    _ownRow->SetVisible(true);
    _ownRow->Mark(true);
    // Only after InitializeAsLastSeen, which gives the row the two ranks that are compared here.
    _isMoving = _ownRow->CheckNeedPlayChangeRankAnimation();
}

// Rows out of view get their mark from ShowRow when they scroll in, by _chosen. The own row isn't
// a child of the list, so it is marked separately.
void RankEventWindow::Choose(const LeaderboardUserProfile& player) {
    PlaySound(SoundEffect::ClickPlayerItem);
    _chosen = player.UserId;
    for (const Handle<EventRankRow>& row : _list->ChildrenOf<EventRankRow>()) row->Mark(row->UserId() == _chosen);
    _ownRow->Mark(_ownRow->UserId() == _chosen);
    Root()->Need<RankFigure>(_names.Figure)->ShowPlayer(&player);
}

// What happens then: once both the window and the places are there

void RankEventWindow::OnShown() {
    Window::OnShown();
    _isShown = true;
    Proceed().Detach();
}

Task<> RankEventWindow::Proceed() {
    // The order of the tests matters: _hasProceeded is set only when the window is shown and
    // filled. Were it set first, the earlier of the two calls would use up the one run and nothing
    // would ever play.
    if (!_isShown || !_isFilled || std::exchange(_hasProceeded, true)) co_return;
    if (_event->GetStatus() == ActivityStatus::IsActive && _ownRow->IsVisible()) {
        // The hold lasts for the two animations only; it has to end before the prize, whose window
        // waits to be closed.
        TouchHold hold;
        co_await _ownRow->PlayChangeScoreAnimation();
        co_await MoveToNewPlace();
    }
    const bool hadPrize = co_await PayPrize();
    co_await GoOn(hadPrize);
}

Task<> RankEventWindow::MoveToNewPlace() {
    if (!_isMoving) co_return;
    co_await TravelTo(_pin, _ownRow->Rank(), [row = _ownRow] { row->Arrive(); });
    // Lowered before the refresh, because ShowRow takes the row's transparency from it. The last
    // Place then hands touches back to the row in the list if that is in view.
    _isMoving = false;
    _list->Refresh();
    _pin.Place(_ownRow->Rank());
}

Task<bool> RankEventWindow::PayPrize() {
    // A prize is due only when the places are settled and it hasn't been claimed. The result tells
    // GoOn whether one was due in this run.
    if (_event->GetStatus() != ActivityStatus::SettledAndWaitReceiveRewards || _event->ClaimedRankReward)
        co_return false;
    const std::vector<Reward> prize = _event->GetRankReward();
    // A place without a prize grants nothing, but it is still reported as taken. The result is
    // true then too, though no reward window opens.
    const Granted won = prize.empty() ? Granted() : RewardHelper::Grant(prize, ViewName() + "_RankReward");
    TellPrizeIsTaken();  // in the same step, so it is paid once
    if (won.IsEmpty()) co_return true;
    _ownRow->SetBoxOpen();
    {
        TouchHold hold;
        co_await Seconds(0.1f);
    }
    auto look = std::make_shared<CommonRewardWindowData>();
    look->IsShowGiftBox = look->IsHaveGiftBoxEnterPos = true;
    look->GiftBoxEnterPos = _ownRow->BoxPlace();
    look->GiftBoxEnterScale = 0.3f;
    look->BoxSkeletonType = BoxSkeletonType::TreasureBox;
    look->BoxRank = _ownRow->BoxQuality();
    look->Subtitle = StringUtils::GetLocalizedString("SMILEY_RANKS_YOU_RANK_AT", _ownRow->DisplayRank());
    co_await ShowUntilClosed(won, look);
    co_return true;
}

void RankEventWindow::TellGuide() {
    if (_openedActivity == ActivityStatus::IsActive)
        Guides().CheckGuideTrigger<TriggerGuideType::FirstInPanel>({ViewName()});
}

// What a box holds

void RankEventWindow::ShowTip(const std::vector<Reward>& rewards, Handle<UIObject> box) {
    if (_tip->IsShow()) return;
    const Handle<UIComponent> around = _tip->Parent();
    // Filled before its width and height are read for the place below.
    _tip->SetRewardList(rewards);
    const Vec2 above = box->ToOther(Vec2{box->Width() / 2, box->Height() / 4}, *around);
    // Centred over the box but kept within the parent. With a tip 200 wide in a parent of 700, a
    // box centred at 50 gives 0 instead of -50, and one at 680 gives 500 instead of 580.
    // std::clamp needs the tip to be no wider than the parent.
    const float x = std::clamp(above.X - _tip->Width() / 2, 0.0f, around->Width() - _tip->Width());
    _tip->SetPosition({x, above.Y - _tip->Height()});
    _tip->Show(rewards);
}

void RankEventWindow::CloseWindow() {
    _tip->ImmediatelyHide();
    Close();
}

}  // namespace Game
