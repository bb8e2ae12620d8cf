/*
 * Runs the streak event's main window, its preview and its help picture. The main window wires its
 * controls once and leaves scene, growth and applause to hooks of a derived class.
 * CheckProgressAndReward takes the score from the profile to the screen: growth first, then
 * applause, then the claims one stage at a time. CheckIsCompleteActivity undoes it all for a new
 * round. These flows share the profile, the list of gift boxes, _isWhole and a touch hold that
 * disposal can also release.
 */
#include "Game/Activity/Streak/StreakWindow.h"

#include <algorithm>

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Activity/Streak/StreakProfile.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/Avatar/AvatarConfig.h"
#include "Game/Common/CommonRewardUI/CommonRewardWindow.h"
#include "Game/Common/CommonRewardUI/ShowUntilClosed.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/RewardTips/CommonRewardTip.h"
#include "Game/Common/TimeCore/Countdown.h"
#include "Game/Common/TimeCore/Timer.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Guide/GuideManager.h"

namespace Game {

// Only a view of the ranges is kept, so the array behind the span must outlive the window.
StreakWindow::StreakWindow(Handle<StreakProfile> run, std::span<const StageRange> ranges, std::string folder)
    : _run(run), _ranges(ranges), _folder(std::move(folder)) {}

Task<> StreakWindow::Initialize() {
    _run->SetOpened(_run->HadOpenedActivityWindow);
    CloseWith(Root()->Need<UIButton>("BtnClose"));
    Root()->Need("BtnPlay")->OnClick.Set(*this, [this](UIEvent&) { Play(); });
    _rewardTip = Root()->Need<CommonRewardTip>("RewardTip");
    _rewardTip->SetCellSpacing(15);
    _rewardTip->ImmediatelyHide();
    OnTouchBegin.Add(*this, [this](UIEvent&) {
        // A touch on the gifts leaves the tip alone, because the boxes were given the same tip and
        // answer there themselves.
        if (_rewardTip->IsShow() && !ToolkitUtils::CheckTouchTarget(Root()->Find("Gifts"))) _rewardTip->Hide();
    });

    _progress = Root()->Need<StreakProgressBar>("Progress");
    _progress->Init(_run, _ranges);
    // Stages count from 1 but the vector from 0: the box of stage 3 is _giftBoxes[2]. ClaimStages
    // relies on this order.
    for (int stage = 1; stage <= static_cast<int>(_ranges.size()); ++stage) {
        auto box = Root()->Need<StreakGiftBox>(Format("Gifts/GiftBox{0}", stage));
        box->Init(_run, stage, _rewardTip);
        _giftBoxes.push_back(box);
        Root()->Need(Format("Gifts/TextProgressValue{0}", stage))
            ->SetText(std::to_string(_run->GetScoreRequirementOfStage(stage)));
    }
    auto finalReward = Root()->Need<FinalRewardShowItem>("FinalReward");
    const Reward* last = _run->FinalReward();
    // Without a final reward the pointer is null, so the item is hidden and not initialised.
    finalReward->SetVisible(last);
    if (last) finalReward->Init(*last).Detach();

    ShowCountdown(Root()->Need("Time/TimerText"), _run->EndDateTime());
    RefreshEnd();
    // The event can end while the window is open, so its status is polled every second.
    Timer::Register(1, [this] { RefreshEnd(); }, {.IsLooped = true, .UsesRealTime = true, .LinkedObject = this});
    SayLine();
    // The scene comes last, so BuildScene finds the progress bar and the boxes ready. SayLine has
    // already called Line() by then, so a derived Line() must work before its scene exists.
    return BuildScene();
}

// Yields null when the prefab could not be made or holds no skeleton, so callers must check. The
// strings are taken by value because the coroutine may still run after the caller's temporaries
// are gone.
Task<Handle<SkeletalAnimation>> StreakWindow::Put(std::string prefab, std::string place, std::string animation) {
    auto object = co_await ToolkitUtils::CreateObjectToGGraph(Format("{0}/{1}.prefab", _folder, prefab),
                                                              Root()->Need<UIGraph>(place), 100);
    auto motion = object ? object->GetInChildren<SkeletalAnimation>(true) : nullptr;
    if (motion && !animation.empty()) motion->PlaySkeletonAnim(animation, true);
    co_return motion;
}

void StreakWindow::SayLine() {
    Root()->Need("Report/TextReport")->SetText(StringUtils::GetLocalizedString(Line()));
}

// Uses the visibility of the play button as the memory of the last status. The line is therefore
// spoken anew only when the event starts or stops running, not on each tick.
void StreakWindow::RefreshEnd() {
    const bool isRunning = _run->GetStatus() == ActivityStatus::IsActive;
    if (isRunning == Root()->Need("BtnPlay")->IsVisible()) return;
    Root()->Need("BtnPlay")->SetVisible(isRunning);
    SayLine();
}

// What was won

std::shared_ptr<TouchHold> StreakWindow::HoldTouch() {
    // The caller owns the hold and the member only watches it, so touch comes back at the end of
    // the caller's block. A strong member would keep it locked beyond that.
    auto hold = std::make_shared<TouchHold>();
    _hold = hold;
    return hold;
}

Task<> StreakWindow::CheckProgressAndReward() {
    if (_run->Run().UnSettledScore == 0 && !_run->CanClaimReward()) co_return;
    // With stage 2 claimed and stage 4 reached, stages 3 to 4 are shown. With only stage 2
    // reached, last is 2 and first is 3: the bar still moves, but there is nothing to claim and
    // the score is just settled.
    const int first = _run->Run().CurClaimedStage + 1, last = _run->GetMaxRewardStageOfTotalScore();
    {
        // The block ends the hold before anything that needs the player's finger, such as the
        // lesson or the reward windows.
        auto hold = HoldTouch();
        co_await ShowProgress(first, last);
    }
    if (last < first) {
        _run->Settle();
        co_return;
    }
    // Set before SayLine and the applause, so that the derived class can already speak and act for
    // the finished whole.
    _isWhole = last == _run->MaxStage();
    SayLine();
    if (_isWhole) co_await Teach("FlowerComplete");
    {
        auto hold = HoldTouch();
        if (_isWhole) SetFireworkStatus(true);
        co_await Applaud();
        // Runs even if no fireworks were lit; then it only hides the two places and stops the
        // loop.
        SetFireworkStatus(false);
    }
    co_await ClaimStages();
    SayLine();
}

Task<> StreakWindow::Teach(std::string condition) {
    // If no guide starts, the loop below ends at once. A guide that was already running is waited
    // for as well.
    Guides().CheckGuideTrigger<TriggerGuideType::CustomCondition>({condition});
    while (Guides().IsInGuide()) co_await NextFrame();
}

Task<> StreakWindow::ClaimStages() {
    // The stage is read afresh in each round, so the loop needs ClaimStage to move CurClaimedStage
    // on.
    while (_run->CanClaimReward()) {
        const int stage = _run->Run().CurClaimedStage + 1;
        Handle<StreakGiftBox> box = _giftBoxes.at(static_cast<size_t>(stage - 1));
        auto look = std::make_shared<CommonRewardWindowData>();
        look->IsShowGiftBox = look->IsHaveGiftBoxEnterPos = true;
        look->GiftBoxEnterPos = box->ToRoot(Vec2{});
        look->GiftBoxEnterScale = 0.6f;
        ChooseBox(*look, stage);
        // The claim is made before the reward window is awaited, so the payment doesn't depend on
        // the player closing it.
        const Granted won = _run->ClaimStage(stage, ViewName());
        box->SetOpen(true);
        // A stage that granted nothing still opens its box, but no empty window is shown.
        if (won.IsEmpty()) continue;
        co_await ShowUntilClosed(won, look);
        const bool hasAvatar = std::ranges::any_of(won.Items(), [](const Reward& reward) {
            return Config<AvatarConfig>().QueryById(reward.Id) != nullptr;
        });
        if (!hasAvatar) continue;
        // The pause gives the avatar's window time to come up. Without it this window could still
        // be on top, the loop below would end at once, and the next reward would get in the way.
        co_await Seconds(0.5);  // it is shown in a window of its own
        while (System().GetTopWindow() != Handle<UIWindowView>(this)) co_await NextFrame();
    }
}

Task<bool> StreakWindow::CheckIsCompleteActivity() {
    if (!_run->IsComplete()) co_return false;
    auto hold = HoldTouch();
    // The flag and the score are reset before the first wait, so whatever asks during the
    // animation already sees the new round.
    _isWhole = false;
    _run->ReSetScore();
    Handle<UIObject> prize = Root()->Need("FinalReward");
    // Not awaited: the prize fades while the bar runs back to zero. It is hidden only once the
    // alpha has reached 0.
    Tween::FromTo<float>(prize.Life(), prize->Alpha(), 0, 1, [prize](float alpha) {
        prize->SetAlpha(alpha);
        if (alpha <= 0) prize->SetVisible(false);
    });
    co_await _progress->SetScore(0, 0);
    for (const Handle<StreakGiftBox>& box : _giftBoxes) box->SetOpen(false);
    co_await ShowGrowth(0);
    co_return true;
}

void StreakWindow::SetFireworkStatus(bool isShow) {
    for (const char* place : {"GraphRibbon", "GraphFirework"}) Root()->Need(place)->SetVisible(isShow);
    // Hiding ends here; only showing goes on to start the sound and create the effects.
    if (!isShow) return _fireworks.Stop();
    _fireworks.Play(SoundEffect::FireworksLoopSound);
    // Neither effect is awaited, so the applause starts without waiting for them to load.
    Put("Confetti", "GraphRibbon").Detach();
    ToolkitUtils::CreateObjectToGGraph("Assets/Game/Effect/Fireworks/Effect_Fireworks.txt",
                                       Root()->Need<UIGraph>("GraphFirework"), 100)
        .Detach();
}

// The way out

void StreakWindow::Play() {
    if (_isPlayingAnimation) return;
    Close();
    UIWindowHelper::OpenLevelSelectWindow();
}

void StreakWindow::CloseWindow() {
    if (!_isPlayingAnimation) Close();
}

void StreakWindow::OnDispose() {
    // A flow may still be suspended with its hold when the window goes. Releasing it here gives
    // touch back without waiting for that flow.
    if (auto hold = _hold.lock()) hold->Release();
    _fireworks.Stop();
    Window::OnDispose();
}

// The preview

StreakPreviewWindow::StreakPreviewWindow(Handle<StreakProfile> run) : _run(run) {}

Task<> StreakPreviewWindow::Initialize() {
    _run->SetOpened(_run->HadOpenedPreviewWindow);
    auto root = Content()->Need<UIComponent>("RootNode");
    CloseWith(root->Need<UIButton>("BtnClose"));
    root->Need("BtnPlay")->OnClick.Set(*this, [this](UIEvent&) { Play(); });
    root->Need("TextTipTop")
        ->SetText(StringUtils::GetLocalizedString("VALENTINE_EVENT_BLOOM_NOTICE_TIPS_1", _run->RequirementToJoin));
    // The hint about the level is shown only to players who don't qualify yet.
    root->SelectPage("LevelTipsState", _run->GetStatus() == ActivityStatus::NoQualifyJoin ? "Show" : "Hide");
    ShowCountdown(root->Need("Time/TimerText"), _run->EndDateTime());
    return {};
}

void StreakPreviewWindow::Play() {
    // The status is read before closing, and decides what follows: the level selection for those
    // who don't qualify, the event window while it is active, and nothing more otherwise.
    const ActivityStatus status = _run->GetStatus();
    Close();
    if (status == ActivityStatus::NoQualifyJoin) UIWindowHelper::OpenLevelSelectWindow();
    if (status == ActivityStatus::IsActive) UIWindowHelper::OpenActivityWindow(_run->GetActivityName()).Detach();
}

// How it works

StreakHelpWindow::StreakHelpWindow(Film film) : _film(std::move(film)) {}

Task<> StreakHelpWindow::Initialize() {
    // This layer belongs to the UI system and not to the window, so OnDispose has to restore it.
    System().ChangeModalLayerAlpha(0.8f);
    Content()->Need("TouchPad")->OnClick.Set(*this, [this](UIEvent&) { CloseWindow(); });
    auto root = Content()->Need<UIComponent>("RootNode");
    auto object = co_await ToolkitUtils::CreateObjectToGGraph(_film.Prefab, root->Need<UIGraph>("Step2/Root"), _film.Scale);
    auto motion = object ? object->GetInChildren<SkeletalAnimation>(true) : nullptr;
    if (!motion) co_return;
    motion->SetTimeScale(3);
    motion->PlaySkeletonAnim(_film.First, false);
    for (const std::string& slot : _film.Hidden) object->GetInChildren<Skeleton>(true)->Player().SetAttachment(slot, "");
    // The further clips are queued when the transition reaches the label, which keeps skeleton and
    // picture in step. The skeleton may be gone by then, hence the second check. The clips are
    // copied, so the callback doesn't need the window.
    root->Transition("Show").OnLabel(_film.Label, [motion, clips = _film.Clips] {
        if (motion) motion->AddAnimationQueue(clips, false);
    });
}

// Without the lock, so that an impatient finger gets through.
void StreakHelpWindow::DoShowAnimation() {
    Content()->Need<UIComponent>("RootNode")->Transition("Show").Play([this] { OnShown(); });
}

void StreakHelpWindow::CloseWindow() {
    UITransition& opening = Content()->Need<UIComponent>("RootNode")->Transition("Show");
    // While the opening plays, a touch only stops it; the window closes with the next one.
    if (opening.IsPlaying()) return opening.Stop(true, true);
    Close();
}

void StreakHelpWindow::OnDispose() {
    System().RestoreModalLayerAlpha();
    Window::OnDispose();
}

}  // namespace Game
