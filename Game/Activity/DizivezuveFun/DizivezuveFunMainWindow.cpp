/*
 * Shows the cake event as a scene: workshop, cake and heroine, with a tier for each claimed stage.
 * BuildScene puts up what was claimed before; the first OnShown then starts ShowWhatHappened,
 * which waits for the guide, plays progress and rewards and handles completion. ShowProgress,
 * ShowGrowth, Applaud, ChooseBox and Line fill in the steps of the base window. While
 * _isPlayingAnimation is set, the help stays closed. The heroine loads on her own, so the other
 * methods must do without her.
 */
#include "Game/Activity/DizivezuveFun/DizivezuveFunMainWindow.h"

#include "Engine/Core/Guard.h"
#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UIHolder.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Activity/ActivityMessages.h"
#include "Game/Activity/DizivezuveFun/DizivezuveFunProfile.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/CommonRewardUI/CommonRewardWindow.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/DressUp/CharacterDressUpController.h"
#include "Game/DressUp/DressUpShared.h"
#include "Game/DressUp/Model/ClosetProfile.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Server/DataModels/TeamMessage.h"

namespace Game {

UI_CLASS(DizivezuveFunMainWindow);
UI_CLASS(DizivezuveFunPreviewWindow);
UI_CLASS(DizivezuveFunHelpWindow);

static const std::string Folder = "Assets/Game/DizivezuveFun/Prefab";
// The five ranges join without gap or overlap from 0 to 100, so a changed end needs the next start
// changed with it.
static constexpr StageRange Ranges[] = {{0, 13}, {14, 31}, {32, 52}, {53, 74}, {75, 100}};

// Stage 2 with "work" gives "2_5work", the form of the clip names in the help window.
static std::string Clip(int stage, const char* what) {
    return Format("{0}_5{1}", stage, what);
}

DizivezuveFunMainWindow::DizivezuveFunMainWindow() : StreakWindow(Profile<DizivezuveFunProfile>(), Ranges, Folder) {}
DizivezuveFunPreviewWindow::DizivezuveFunPreviewWindow() : StreakPreviewWindow(Profile<DizivezuveFunProfile>()) {}
DizivezuveFunHelpWindow::DizivezuveFunHelpWindow()
    : StreakHelpWindow({Folder + "/Cake.prefab",
                        "1_5idle",
                        "ShowCakeAnimation",
                        32,
                        {"2_5work", "3_5work", "4_5work", "5_5work"},
                        {"Shade1", "Shade2", "Shade3", "Shade4", "Shade5", "Shade6"}}) {}

Task<> DizivezuveFunMainWindow::BuildScene() {
    Root()->Need("BtnHelp")->OnClick.Set(*this, [this](UIEvent&) {
        if (!_isPlayingAnimation) System().Open<DizivezuveFunHelpWindow>().Detach();
    });
    // Reads the mark that OnGameFail left and clears it, so one slide is spoken of in one window.
    // It has to come before SayLine, since Line looks at _hasSlid.
    _hasSlid = std::exchange(Profile<DizivezuveFunProfile>()->HasSlid, false);
    SayLine();
    co_await Put("Workshop", "GraphWorkshop", "idle");
    // The claimed stage, not the one the points have reached: newer tiers are left for ShowGrowth
    // to add before the player's eyes.
    const int stage = _run->Run().CurClaimedStage;
    ShowCake(stage > 0);
    _cakeAnim = co_await Put("Cake", "GraphCake", stage > 0 ? Clip(stage, "idle") : "");
    // Not awaited, so the window doesn't wait for the heroine to load and dress.
    BuildRud(this).Detach();
}

void DizivezuveFunMainWindow::ShowCake(bool isThere) {
    Root()->Need("GraphCake")->SetVisible(isThere);
}

// In what she cooks in. She may arrive after the window has gone.
Task<> DizivezuveFunMainWindow::BuildRud(Handle<DizivezuveFunMainWindow> window) {
    Handle<SceneObject> heroine = co_await AssetsManager::Instance().LoadAndInstanceAsync(DressUpShared::RudPrefabPath);
    if (!heroine) co_return;
    // She is dressed 100 units away and moved back to the origin once she is ready.
    heroine->SetLocalPosition({0, 100, 0});
    auto dressing = std::make_shared<CharacterDressUpController>(heroine);
    const ClothingEntry* outfit = Profile<ClosetProfile>()->QueryFirstChefOutfitClothing();
    co_await (outfit ? dressing->BuildCharacterByOutfit(*outfit) : dressing->BuildCharacterByProfile());
    // The window may have closed during the waits above. Nothing else holds the heroine yet, so
    // she is destroyed here.
    if (!window) {
        heroine->Destroy();
        co_return;
    }
    heroine->SetLocalPosition({});
    Handle<UIHolder> holder = new UIHolder(heroine);
    holder->SetUnits({84, 84});
    window->Root()->Need<UIGraph>("GraphRuvu")->SetContent(holder);
    // Set last, so that Applaud finds either a dressed heroine in her place or none.
    window->_dressUpController = dressing;
}

void DizivezuveFunMainWindow::OnShown() {
    StreakWindow::OnShown();
    if (!std::exchange(_hasBegun, true)) ShowWhatHappened().Detach();  // it comes back when a window that covered it has closed
}

static Task<> TellGuild(Handle<StreakProfile> run) {
    SendInGameEventMessageRequest request;
    request.EventName = run->GetActivityName();
    // The run is checked again after the wait, since it may be gone by then. A message that failed
    // doesn't mark the guild as told.
    if (co_await ServerHttpApi::SendInGameEventMessage(request) && run) run->SetGuildKnows();
}

Task<> DizivezuveFunMainWindow::ShowWhatHappened() {
    _isPlayingAnimation = true;
    // Clears the flag however the task ends, else the help button would stay dead. The handle is
    // tested because the window may have gone first.
    AtScopeEnd done([window = Handle<DizivezuveFunMainWindow>(this)] {
        if (window) window->_isPlayingAnimation = false;
    });
    // The guide goes first, and the loop holds progress and rewards back until it has ended.
    Guides().CheckGuideTrigger<TriggerGuideType::FirstInPanel>({"DizivezuveMainWindow"});
    while (Guides().IsInGuide()) co_await NextFrame();
    co_await CheckProgressAndReward();
    if (co_await CheckIsCompleteActivity()) {
        SayLine();
        if (!_run->Run().HadSendGuildMessage) TellGuild(_run).Detach();
        Guides().CheckGuideTrigger<TriggerGuideType::CustomCondition>({"DizivezuveFunFirstComplete"});
    }
    Messages().DispatchMessage(MessageKey::ServerActivity_RefreshData, _run->GetActivityName());
}

// The next tiers

Task<> DizivezuveFunMainWindow::ShowProgress(int firstStage, int lastStage) {
    // The bar halts at each new stage while its tier starts to grow, then goes on to the real
    // score. With stages at 5 and 10 and a score of 12 it moves to 5, 10 and 12. If there is no
    // new stage, the last step alone runs.
    for (int stage = firstStage; stage <= lastStage; ++stage) {
        co_await _progress->SetScore(_run->GetScoreRequirementOfStage(stage), 1);
        ShowGrowth(stage).Detach();
    }
    co_await _progress->SetScore(_run->CurScoreAndUnsettledScore(), 1);
}

Task<> DizivezuveFunMainWindow::ShowGrowth(int stage) {
    // Needed for the first tier, as the cake is hidden while no stage is claimed.
    ShowCake(true);
    PlaySound(stage > 0 ? SoundEffect::CakeDrop : SoundEffect::CakeFadeout);
    if (stage > 0) {
        if (_cakeAnim) _cakeAnim->PlaySkeletonAnim(Clip(stage, "work"), false, Clip(stage, "idle"), true);
        if (stage == _run->MaxStage()) Root()->Transition("ShowBiscuit").Play();
        co_return;
    }
    // Stage 0 means that the cake is lost. It is hidden after the fadeout has played, else nobody
    // would see it fade.
    Root()->Transition("HideBiscuit").Play();
    co_await PlayAndWait(_cakeAnim, "fadeout");
    ShowCake(false);
}

Task<> DizivezuveFunMainWindow::Applaud() {
    if (_dressUpController) _dressUpController->PlayApplauseAnimation();
    // The pause is the same whether the heroine is there to applaud or not.
    co_await Seconds(2.4);
}

void DizivezuveFunMainWindow::ChooseBox(CommonRewardWindowData& look, int stage) const {
    look.BoxSkeletonType = BoxSkeletonType::DizivezuveFun;
    look.BoxRank = stage == _run->MaxStage() ? BoxRank::Rank2 : BoxRank::Rank1;
}

const char* DizivezuveFunMainWindow::Line() const {
    const StreakRun& run = _run->Run();
    // The order decides: a whole cake is still praised when the event has ended, and a slide is
    // mentioned only while the last stage isn't reached.
    if (_isWhole) return "CAKE_SAY_WON";
    if (_run->GetStatus() == ActivityStatus::Unavailable) return "CAKE_SAY_MISSED";
    if (_hasSlid && _run->GetMaxRewardStageOfTotalScore() < _run->MaxStage()) return "CAKE_SAY_SLID";
    static constexpr const char* Lines[] = {"CAKE_SAY_START", "CAKE_SAY_STANDS", "CAKE_SAY_STANDS", "CAKE_SAY_HALF",
                                            "CAKE_SAY_LAST"};
    // Stages 1 and 2 share a line, and 4 is the last index, so later stages keep the last line.
    return Lines[std::min(run.CurClaimedStage, 4)];
}

}  // namespace Game
