/*
 * Shows the row as a line that sinks past four shells to a gift, and plays what has happened since
 * the player last looked. Initialize sets the scene as it was before the last result, from
 * StageChanged and LastFailedLevelIndex; the first OnShown then starts ShowWhatHappened, which
 * winds back, goes down and claims the final reward as needed. Its closing message makes the
 * profile clear StageChanged, so the scene has to be built before it. The shells and the help
 * window follow at the end.
 */
#include "Game/Activity/VorazFishing/VorazFishingWindow.h"

#include <cmath>

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UILoader.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Activity/VorazFishing/FishingMessages.h"
#include "Game/Activity/VorazFishing/VorazFishingProfile.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/CommonRewardUI/CommonRewardWindow.h"
#include "Game/Common/CommonRewardUI/RewardMessages.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/RewardBundleConfig.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/RewardTips/CommonRewardTip.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/TimeCore/Timer.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Restaurant/Model/LevelType.h"

namespace Game {

UI_CLASS(VorazFishingWindow);
UI_CLASS(VorazFishingShell);
UI_CLASS(VorazFishingHelpWindow);

static Task<Handle<SceneObject>> Put(std::string prefab, Handle<UIGraph> place) {
    return ToolkitUtils::CreateObjectToGGraph("Assets/Game/VorazFishing/Prefab/" + prefab + ".prefab", place, 100);
}

// A touch on it asks for a tip about what the bundle holds.
static void TellsOf(const Handle<UIObject>& thing, int bundleId) {
    // The bundle is looked up at the touch; if none is found, nothing happens. The message carries
    // the thing itself, so that the window can place the tip by it.
    thing->OnClick.Set(thing.Life(), [thing, bundleId](UIEvent&) {
        if (const RewardBundleEntry* bundle = Config<RewardBundleConfig>().QueryById(bundleId))
            Messages().DispatchMessage(MessageKey::Reward_ShowRewardTip, bundle->BundledRewards, thing);
    });
}

Task<> VorazFishingWindow::Initialize() {
    _profile = Profile<VorazFishingProfile>();
    // Stays down until another fishing level ends, so the town does not open the window again by
    // itself.
    _profile->ChangeAutoOpenWindow(false);
    Handle<UIComponent> panel = Content()->Need<UIComponent>("FishingPanelMid");
    // Shell_1 to Shell_4 stand for stages 0 to 3 and go into the list; Shell_5 holds the gift and
    // is kept apart.
    for (int i = 1; i < VorazFishingProfile::MaxStage; ++i)
        _fishingShells.push_back(panel->Need<VorazFishingShell>(Format("Shell_{0}", i)));
    _lastShellCom = panel->Need<UIComponent>(Format("Shell_{0}", VorazFishingProfile::MaxStage));
    _rewardTip = Content()->Need<CommonRewardTip>("CompRewardTip/CompRewardTip");
    _rewardTip->ImmediatelyHide();
    CreateGiftBagObj().Detach();
    TellsOf(_lastShellCom, _profile->FinalRewardId);

    co_await LoadBg();
    co_await LoadRole();
    InitShellLineAnimations();

    auto fish = Content()->Need<UIButton>("BtnToFish");
    fish->SetText(StringUtils::GetLocalizedString("EVENT_FISHING_BUTTON"));
    fish->OnClick.Set(*this, [this] { OnFishBtnClick(); });
    Content()->Need("BtnHelp")->OnClick.Set(*this, [this] { System().Open<VorazFishingHelpWindow>().Detach(); });
    CloseWith(Content()->Need<UIButton>("BtnClose"));

    SayHowFar();
    RefreshCountDownDisplay();
    Timer::Register(1, [this] { RefreshCountDownDisplay(); },
                    {.IsLooped = true, .UsesRealTime = true, .LinkedObject = this});
    Messages().RegisterMessage(MessageKey::Reward_ShowRewardTip, this, &VorazFishingWindow::ShowRewardTips);
    OnTouchBegin.Add(this, &VorazFishingWindow::HideRewardTips);
}

// The scene

Task<> VorazFishingWindow::LoadBg() {
    auto harbour = co_await Put("VorazFishingBG", Content()->Need<UIGraph>("GraphBG"));
    if (auto motion = harbour ? harbour->GetInChildren<SkeletalAnimation>() : nullptr)
        motion->PlaySkeletonAnim("idle", true);
}

// Positions count from 1, one more than the stage: stage 2 waits in "step3_idle". After the fifth
// win the position is 6.
static std::string Clip(int position, const char* what) {
    return Format("step{0}_{1}", position, what);
}

Task<> VorazFishingWindow::LoadRole() {
    auto voraz = co_await Put("Voraz", Content()->Need<UIGraph>("GraphRole"));
    _skeletalAnimRole = voraz ? voraz->GetInChildren<SkeletalAnimation>(true) : nullptr;
    if (!_skeletalAnimRole) co_return;
    // The pose from before the result, for ShowWhatHappened to play on from. A row lost after
    // three wins starts at step 4. A win that made stage 2 starts at step 2 and then moves to step
    // 3; with nothing new, stage 2 is already at step 3. Stage 0 has no step before it, hence the
    // max.
    const int stage = _profile->CurStage, lost = _profile->LastFailedLevelIndex;
    if (lost > 0)
        _skeletalAnimRole->PlaySkeletonAnim(Clip(lost + 1, "idle"), false);
    else
        _skeletalAnimRole->PlaySkeletonAnim(Clip(_profile->StageChanged ? std::max(stage, 1) : stage + 1, "idle"),
                                            true);
}

void VorazFishingWindow::InitShellLineAnimations() {
    // Draws the levels, too, if this event has none yet.
    if (_profile->GetCurrentRestaurantId() < 1) return;
    for (int i = 0; i < static_cast<int>(_fishingShells.size()); ++i) {
        _fishingShells[static_cast<size_t>(i)]->InitShell(i, _profile);
        if (i < _profile->CurStage || (i == _profile->CurStage && !_profile->StageChanged)) HideTrackLine(i, 0);
    }
    if (_profile->IsFinalStage()) HideTrackLine(VorazFishingProfile::MaxStage - 1, 0);
}

void VorazFishingWindow::HideTrackLine(int line, float seconds) {
    if (line >= VorazFishingProfile::MaxStage) return;
    Handle<UIObject> image = Content()->Need(Format("FishingPanelMid/LinesTrans/transLine{0}", line + 1));
    if (seconds <= 0) return image->SetWidth(0);
    Tween::FromTo<float>(image.Life(), image->Width(), 0, seconds, [image](float width) { image->SetWidth(width); });
}

void VorazFishingWindow::Say(const char* line) {
    Content()->Need("Report/TextReport")->SetText(StringUtils::GetLocalizedString(line));
}

void VorazFishingWindow::SayHowFar() {
    // The loss is asked about before the stage, because GameFailed has already set the stage to 0.
    // A loss on the first level leaves no index above 0 and gets the start line.
    const int stage = _profile->CurStage;
    Say(_profile->IsFinalStage()             ? "EVENT_FISHING_SAY_WON"
        : _profile->LastFailedLevelIndex > 0 ? "EVENT_FISHING_SAY_LOST"
        : stage == 4                         ? "EVENT_FISHING_SAY_LAST"
        : stage >= 2                         ? "EVENT_FISHING_SAY_HALF"
                                             : "EVENT_FISHING_SAY_START");
}

// What happened since the player last looked

void VorazFishingWindow::OnShown() {
    UIWindowView::OnShown();
    if (std::exchange(_hasBegun, true)) return;  // it comes back when a window that covered it has closed
    Guides().CheckGuideTrigger<TriggerGuideType::FirstInPanel>({ClassViewName});
    ShowWhatHappened().Detach();
}

Task<> VorazFishingWindow::ShowWhatHappened() {
    // A lost row is wound back first, then the line goes down from step 1. The message comes last
    // because it clears StageChanged, which is still read here; GetLastReward is not awaited, so
    // the message does not wait for the reward window.
    co_await CheckShowFailedBackAnimation();
    if (_profile->StageChanged) co_await ShowToNextLevelFishingAnimation(_profile->CurStage + 1);
    if (_profile->IsWaitClaimFinalReward()) GetLastReward().Detach();
    Messages().DispatchMessage(MessageKey::VorazFishingWindowOnShown);
}

Task<> VorazFishingWindow::CheckShowFailedBackAnimation() {
    // From 3, it plays step4_back, step3_back and step2_back, which leaves step 1 to the next
    // cast. From -1, it starts at 0 and plays nothing.
    for (int position = _profile->LastFailedLevelIndex + 1; position >= 2; --position) {
        PlaySound(SoundEffect::TakeFishLine);
        co_await PlayAndWait(_skeletalAnimRole, Clip(position, "back"));
    }
    _profile->LastFailedLevelIndex = -1;
}

Task<> VorazFishingWindow::ShowToNextLevelFishingAnimation(int position) {
    // Index of both the line and the shell. After the second win it is 2: the third line shortens
    // while step3_pre plays, then the third shell opens.
    const int stage = _profile->CurStage;
    PlaySound(position > VorazFishingProfile::MaxStage ? SoundEffect::FishOut
              : position == 1                          ? SoundEffect::ThrowFishPole
                                                       : SoundEffect::TakeFishLine);
    // Started before the clip and given its length, so that both run together; without a figure
    // the line goes at once.
    HideTrackLine(stage, _skeletalAnimRole ? _skeletalAnimRole->GetAnimationTime(Clip(position, "pre")) : 0);
    co_await PlayAndWait(_skeletalAnimRole, Clip(position, "pre"));
    if (_skeletalAnimRole) _skeletalAnimRole->PlaySkeletonAnim(Clip(position, "idle"), true);
    if (stage < static_cast<int>(_fishingShells.size()))
        _fishingShells[static_cast<size_t>(stage)]->PlayAnimation().Detach();
}

// The gift

Task<> VorazFishingWindow::CreateGiftBagObj() {
    _lastShellCom->Need("CompGift/Value")->SetVisible(false);
    // Sets the picture while the box loads; the call below starts the animation. If the box can't
    // be loaded, this one stands.
    ShowGift();
    auto box = co_await ToolkitUtils::CreateObjectToGGraph("Assets/Game/Common/Prefabs/NormalGiftBox.prefab",
                                                           _lastShellCom->Need<UIGraph>("CompGift/GraphGift"), 24);
    if (!box) co_return;
    _giftSkeletalAnimation = box->GetInChildren<SkeletalAnimation>();
    ShowGift();
}

// Ahead it is a picture; it jumps while it waits to be taken, and then it is open and grey.
void VorazFishingWindow::ShowGift() {
    const bool isWaiting = _profile->IsWaitClaimFinalReward(), isTaken = _profile->IsFinished();
    _lastShellCom->Need("CompGift/GraphGift")->SetVisible(isWaiting);
    auto icon = _lastShellCom->Need<UILoader>("CompGift/Icon");
    icon->SetIcon(isTaken ? "ui://CommonResIconPackage/gift_open_4" : "ui://CommonResIconPackage/gift_4");
    icon->SetVisible(!isWaiting);
    icon->SetGreyed(isTaken);
    _lastShellCom->Need("light")->SetVisible(isWaiting);
    UITransition& shine = _lastShellCom->Transition("LightRotate");
    if (!isWaiting) return shine.Stop();
    shine.Play();
    if (_giftSkeletalAnimation) _giftSkeletalAnimation->PlaySkeletonAnim("red_jump", true);
}

Task<> VorazFishingWindow::GetLastReward() {
    auto look = std::make_shared<CommonRewardWindowData>();
    look->IsShowGiftBox = look->IsHaveGiftBoxEnterPos = true;
    look->GiftType = GiftType::Red;
    look->GiftBoxEnterScale = 0.6f;
    look->GiftBoxEnterPos = _lastShellCom->Need("CompGift/GraphGift")->ToRoot(Vec2{});
    // Claimed before anything is shown, so ShowGift already finds it taken and draws it open. If
    // nothing was granted, no reward window opens.
    const Granted won = _profile->ClaimFinalReward("FishingWindow");
    ShowGift();
    if (!won.IsEmpty()) co_await RewardHelper::Show(won, look);
}

// Buttons, tips, time

void VorazFishingWindow::OnFishBtnClick() {
    const int level = _profile->IsFinalStage() ? -1 : _profile->GetFishingLevelId();
    // The status is asked again because the event may have ended since the button was last
    // refreshed.
    if (level < 0 || _profile->GetStatus() == ActivityStatus::Unavailable) return;
    CloseWindow();
    UIWindowHelper::OpenLevelSelectWindow(level, LevelType::VorazFishing);
}

void VorazFishingWindow::CloseWindow() {
    Messages().RemoveMessage(this);
    Close();
}

void VorazFishingWindow::ShowRewardTips(const std::vector<Reward>& rewards, Handle<UIObject> target) {
    if (!target || (target == _tipTargetShell && _rewardTip->IsShow())) return;
    _tipTargetShell = target;
    _rewardTip->Show(rewards);
    const Vec2 corner = target->ToOther(Vec2{}, *Content());
    const float above = target.As<VorazFishingShell>() ? -40 : 330;  // the gift's part reaches up to Voraz
    Handle<UIObject> place = Content()->Need("CompRewardTip");
    // Centres the tip's place over the target: a place 300 wide over a target 100 wide at X 200
    // goes to X 100, and both have their middle at 250.
    place->SetPosition({corner.X - (place->Width() / 2 - target->Width() / 2), corner.Y - target->Height() + above});
    _rewardTip->SetX((place->Width() - _rewardTip->Width()) / 2);  // it is as wide as what it shows
}

void VorazFishingWindow::HideRewardTips() {
    if (_rewardTip->IsShow()) _rewardTip->Hide();
}

void VorazFishingWindow::RefreshCountDownDisplay() {
    const auto left = static_cast<int64_t>(_profile->GetEndRemainTime());
    Content()->Need("Time/TextDes")->SetText(left > 0 ? TimeKit::GetLeftTimeText(left) : "00:00:00");
    // While the final reward waits, GetStatus stays active after the end, so its owner isn't told
    // of a missed event; whoever has claimed it isn't either.
    const bool isOver = _profile->GetStatus() == ActivityStatus::Unavailable;
    Content()->Need("BtnToFish")->SetVisible(!isOver && !_profile->IsFinalStage());
    if (isOver && !_profile->IsFinished()) Say("EVENT_FISHING_SAY_MISSED");
}

// A shell

void VorazFishingShell::InitShell(int index, const Handle<VorazFishingProfile>& profile) {
    const Reward* reward = profile->GetRewardByStage(index);
    TellsOf(this, reward ? reward->Id : -1);
    // Page 1 is for shells still ahead, the current one among them. After a loss, a shell can be
    // ahead again and yet marked as paid.
    SelectPage("ChangeShell", index >= profile->CurStage ? 1 : 0);
    SelectPage("Paid", index < profile->GetRewardTimes ? 1 : 0);  // after a loss, too: it won't pay again
    Need("TextShell")->SetText(std::to_string(index + 1));
    // With a change still to show, ShowToNextLevelFishingAnimation opens this shell after the line
    // has come down.
    if (index == profile->CurStage && !profile->StageChanged) PlayAnimation().Detach();
}

Task<> VorazFishingShell::PlayAnimation() {
    Need("Loader1")->SetVisible(false);
    Need("Loader2")->SetVisible(false);
    auto shell = co_await Put("Shell", Need<UIGraph>("GraphShell"));
    if (auto motion = shell ? shell->GetInChildren<SkeletalAnimation>(true) : nullptr)
        motion->PlaySkeletonAnim("open", false, "idle", true);
}

// How it works

Task<> VorazFishingHelpWindow::Initialize() {
    OnClick.Add(*this, [this] { CloseWindow(); });
    return {};
}

// Without the lock, so that an impatient finger gets through.
void VorazFishingHelpWindow::DoShowAnimation() {
    // This replaces the base method without calling it, so it has to bring on OnShown itself.
    Content()->Transition("Show").Play([this] { OnShown(); });
}

void VorazFishingHelpWindow::CloseWindow() {
    UITransition& opening = Content()->Transition("Show");
    // A touch during the opening ends the animation and leaves the window open; the next one
    // closes it.
    if (opening.IsPlaying()) return opening.Stop(true, true);
    Close();
    Guides().CheckGuideTrigger<TriggerGuideType::CustomCondition>({"VorazFishingHelpWindowBack"});
}

}  // namespace Game
