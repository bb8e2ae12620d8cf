/*
 * Plays the flower event's scene: points won wait in the kettle, and a tap on it lets the flower
 * grow and brings the rewards. The base class runs the course of progress and reward and calls
 * back here for the pictures. One flag, _isPlayingAnimation, keeps the opening scene, the watering
 * and the help window from getting in each other's way.
 */
#include "Game/Activity/RizavEvir/RizavEvirMainWindow.h"

#include "Engine/Core/Guard.h"
#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Game/Activity/ActivityMessages.h"
#include "Game/Activity/RizavEvir/RizavEvirProfile.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/CommonRewardUI/CommonRewardWindow.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Guide/GuideManager.h"

namespace Game {

UI_CLASS(RizavEvirMainWindow);
UI_CLASS(RizavEvirPreviewWindow);
UI_CLASS(RizavEvirHelpWindow);

static const std::string Folder = "Assets/Game/RizavEvir/Prefab";
// Each range begins right after the end of the one before, 19 then 20, so no value from 0 to 100
// is left out or counted twice.
static constexpr StageRange Ranges[] = {{0, 19}, {20, 46}, {47, 73}, {74, 100}};

// Clip(2, "idle") gives "step2_idle"; the flower's animations must be named after this pattern.
static std::string Clip(int stage, const char* what) {
    return Format("step{0}_{1}", stage, what);
}

RizavEvirMainWindow::RizavEvirMainWindow() : StreakWindow(Profile<RizavEvirProfile>(), Ranges, Folder) {}
RizavEvirPreviewWindow::RizavEvirPreviewWindow() : StreakPreviewWindow(Profile<RizavEvirProfile>()) {}
RizavEvirHelpWindow::RizavEvirHelpWindow()
    : StreakHelpWindow({Folder + "/Flower.prefab",
                        "empty",
                        "ShowFlowerAnimation",
                        33,
                        {"step1_pre", "step2_pre", "step3_pre", "step4_pre"}}) {}

Task<> RizavEvirMainWindow::BuildScene() {
    Root()->Need("BtnHelp")->OnClick.Set(*this, [this](UIEvent&) {
        if (!_isPlayingAnimation) System().Open<RizavEvirHelpWindow>().Detach();
    });
    const StreakRun& run = _run->Run();
    // Without unsettled points the kettle can't be tapped and its model isn't loaded, so
    // _kettleAnim stays empty.
    const bool hasWater = run.UnSettledScore > 0;
    Root()->Need("BtnKettle/Score/Score")->SetText(std::to_string(run.UnSettledScore));
    for (const char* part : {"BtnKettle/Score", "BtnKettle/ClickMovie"}) Root()->Need(part)->SetVisible(hasWater);
    Root()->Need("BtnKettle")->SetTouchable(hasWater);
    Root()->Need("BtnKettle")->OnClick.Set(*this, [this](UIEvent&) { OnKettleClicked().Detach(); });

    co_await Put("Meadow", "GraphMeadow", "idle");
    // An empty pot is for a score of 0; with points but no stage claimed yet it is "step0_idle".
    _flowerAnim = co_await Put("Flower", "Flowerpot", run.CurScore == 0 ? "empty" : Clip(run.CurClaimedStage, "idle"));
    _vozuAnim = co_await Put("Vozu", "Vozu", "idle1");
    if (hasWater) _kettleAnim = co_await Put("Kettle", "BtnKettle/Kettle", "idle");
}

void RizavEvirMainWindow::OnShown() {
    StreakWindow::OnShown();
    if (!std::exchange(_hasBegun, true)) ShowWhatHappened().Detach();  // it comes back when a window that covered it has closed
}

Task<> RizavEvirMainWindow::ShowWhatHappened() {
    _isPlayingAnimation = true;
    // Clears the flag however the coroutine ends. It keeps a handle and not this, as the window
    // may be gone by then.
    AtScopeEnd done([window = Handle<RizavEvirMainWindow>(this)] {
        if (window) window->_isPlayingAnimation = false;
    });
    co_await CheckComplete();
    Guides().CheckGuideTrigger<TriggerGuideType::FirstInPanel>({ClassViewName});
    if (_run->Run().UnSettledScore > 0)
        Guides().CheckGuideTrigger<TriggerGuideType::CustomCondition>({"KettleCanBeUse"});
}

// Water it

Task<> RizavEvirMainWindow::OnKettleClicked() {
    // A tap refused here leaves before the guard below exists, so it can't clear the flag for the
    // animation still running.
    if (std::exchange(_isPlayingAnimation, true)) co_return;
    AtScopeEnd done([window = Handle<RizavEvirMainWindow>(this)] {
        if (window) window->_isPlayingAnimation = false;
    });
    Root()->Need("BtnKettle")->SetTouchable(false);
    for (const char* part : {"BtnKettle/Score", "BtnKettle/ClickMovie"}) Root()->Need(part)->SetVisible(false);
    _watering.Play(SoundEffect::Watering);
    if (_kettleAnim) {
        const float seconds = _kettleAnim->PlaySkeletonAnim("work", false, [kettle = Root()->Need("BtnKettle/Kettle")] {
            if (kettle) kettle->SetVisible(false);
        });
        // The sound ends 0.7 seconds before the clip does: after 1.3 of 2 seconds, or at once with
        // a clip shorter than that.
        Tween::Delay(std::max(0.0f, seconds - 0.7f), [this] { _watering.Stop(); }, *this);
    }
    co_await CheckProgressAndReward();
    // Stops the sound also when there was no kettle to time it by.
    _watering.Stop();
    co_await CheckComplete();
    Messages().DispatchMessage(MessageKey::ServerActivity_RefreshData, _run->GetActivityName());
}

Task<> RizavEvirMainWindow::CheckComplete() {
    if (!co_await CheckIsCompleteActivity()) co_return;
    SayLine();
    Guides().CheckGuideTrigger<TriggerGuideType::CustomCondition>({"ActivityComplete"});
}

Task<> RizavEvirMainWindow::ShowProgress(int firstStage, int lastStage) {
    // The bar starts first and is awaited last, so it moves while the flower grows.
    Task<> bar = _progress->SetScore(_run->CurScoreAndUnsettledScore(), 1);
    const StreakRun& run = _run->Run();
    // A last stage below the first means that no new stage was reached: the flower moves once and
    // rests again, and the loop below doesn't run. From 2 to 3 it grows twice, one stage after the
    // other.
    if (lastStage < firstStage && _flowerAnim)
        _flowerAnim->PlaySkeletonAnim(run.CurScore == 0 ? "step0_pre" : Clip(run.CurClaimedStage, "Elastic"), false,
                                      Clip(run.CurClaimedStage, "idle"), true);
    for (int stage = firstStage; stage <= lastStage; ++stage) co_await ShowGrowth(stage);
    co_await bar;
}

// Plays the way into the stage once and then loops its rest. Stage 0 goes the other way: the
// flower fades out and the pot stays empty.
Task<> RizavEvirMainWindow::ShowGrowth(int stage) {
    if (stage == _run->MaxStage()) PlaySound(SoundEffect::FlowerComplete, {.Delay = 1});
    co_await PlayAndWait(_flowerAnim, stage > 0 ? Clip(stage, "pre") : "fadeout");
    if (_flowerAnim) _flowerAnim->PlaySkeletonAnim(stage > 0 ? Clip(stage, "idle") : "empty", true);
}

Task<> RizavEvirMainWindow::Applaud() {
    co_await PlayAndWait(_vozuAnim, "idle2");
    if (_vozuAnim) _vozuAnim->PlaySkeletonAnim("idle1", true);
}

void RizavEvirMainWindow::ChooseBox(CommonRewardWindowData& look, int stage) const {
    look.BoxSkeletonType = BoxSkeletonType::Gift;
    look.GiftType = stage == 2   ? GiftType::Green
                    : stage == 3 ? GiftType::Purple
                    : stage == 4 ? GiftType::Red
                                 : GiftType::Blue;
}

const char* RizavEvirMainWindow::Line() const {
    const StreakRun& run = _run->Run();
    // Asked first, so a whole flower keeps its line even when the event can no longer be played.
    if (_isWhole) return "FLOWER_SAY_WON";
    if (_run->GetStatus() == ActivityStatus::Unavailable) return "FLOWER_SAY_MISSED";
    return run.CurClaimedStage >= 3   ? "FLOWER_SAY_LAST"
           : run.CurClaimedStage == 2 ? "FLOWER_SAY_HALF"
                                      : "FLOWER_SAY_START";
}

}  // namespace Game
