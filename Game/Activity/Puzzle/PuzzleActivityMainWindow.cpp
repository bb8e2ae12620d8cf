/*
 * Shows the puzzle with its gift boxes and countdown, and plays out what has changed since the
 * player last looked. Initialize wires pieces and boxes once; afterwards OnShown and the closing
 * of a task window both lead to ShowNews, which first unlocks pieces, then claims boxes, and ends
 * with the whole picture when all is clear. RefreshTable derives the light and Rosa's words from
 * the number of unlocked pieces and the state of the event.
 */
#include "Game/Activity/Puzzle/PuzzleActivityMainWindow.h"

#include <algorithm>
#include <utility>

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UIHolder.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Activity/Puzzle/PuzzleActivityProfile.h"
#include "Game/Activity/Puzzle/PuzzleBoard.h"
#include "Game/Activity/Puzzle/PuzzleMessages.h"
#include "Game/Activity/Puzzle/PuzzleTaskWindow.h"
#include "Game/Audio/BGMManager.h"
#include "Game/Audio/MusicMessages.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/Granted.h"
#include "Game/Common/RewardTips/CommonRewardTip.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/TimeCore/Timer.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Guide/GuideMessages.h"

namespace Game {

UI_CLASS(PuzzleActivityMainWindow);

// Whoever left while the last tin was open hasn't.
static bool HasSeenWhole(const PuzzleActivityProfile& puzzle) {
    // CheckBox sets the tag before it claims and clears it after the last box. All clear with the
    // tag still set therefore means an interrupted ending, and CheckBox goes on to ShowWhole on
    // the next visit.
    return puzzle.CheckIsAllClear() && !puzzle.EventParameters.HaveBoxCamClaim;
}

Task<> PuzzleActivityMainWindow::Initialize() {
    _profile = Profile<PuzzleActivityProfile>();
    _puzzleGroup = Content()->Need<UIComponent>("CompPuzzleGroup");
    _puzzles = _puzzleGroup->Need<UIComponent>("CompPuzzles");
    _rewardTip = Content()->Need<CommonRewardTip>("TipsBubble");
    _rewardTip->ImmediatelyHide();
    CloseWith(Content()->Need<UIButton>("BtnClose"));
    Content()->Need("BtnHelp")->OnClick.Set(*this, [this] { System().Open<PuzzleHelpWindow>().Detach(); });

    // Names and piece numbers start at 1, the list at 0: PuzzleItem1 is _puzzleItems[0].
    // LoadUnLockLight relies on this order.
    for (int i = 1; i <= PuzzleActivityProfile::PuzzleCount; ++i) {
        Handle<PuzzleItem> piece = _puzzles->Need<PuzzleItem>(Format("PuzzleItem{0}", i));
        piece->InitPuzzleItem(i);
        piece->OnClick.Set(*this, [this, piece] { OnPieceTapped(piece); });
        _puzzleItems.push_back(piece);
    }
    for (int i = 1; i <= PuzzleActivityProfile::BoxCount; ++i) {
        Handle<PuzzleBoxItem> box = Content()->Need<PuzzleBoxItem>(Format("GiftBox{0}", i));
        box->InitGiftBox(i);
        box->OnClick.Set(*this, [this, box] { OnBoxTapped(box); });
        _puzzleBoxs.push_back(box);
    }
    _puzzleGroup->Need("FullMask")->SetIcon(PhotoUrl(*_profile, "whole"));
    // Whoever has seen the ending gets the whole picture at once, since CheckBox doesn't play it
    // for them again.
    if (HasSeenWhole(*_profile)) _puzzleGroup->Need("FullMask")->SetAlpha(1);
    RefreshTable(0);
    RefreshCountDownDisplay();
    Timer::Register(1, [this] { RefreshCountDownDisplay(); },
                    {.IsLooped = true, .UsesRealTime = true, .LinkedObject = this});
    Messages().RegisterMessage(MessageKey::Puzzle_ToDoTasks, this, &PuzzleActivityMainWindow::CloseWindow);
    // If OnShown asks for news at the same time, ShowNews joins both calls into one run.
    Messages().RegisterMessage(MessageKey::Puzzle_CloseTaskWindow, this,
                               [this](const std::shared_ptr<PuzzleTaskItem>&) { ShowNews().Detach(); });
    return {};
}

// It is shown again when a window that covered it has closed.
void PuzzleActivityMainWindow::OnShown() {
    UIWindowView::OnShown();
    for (const char* motion : {"Tick", "Paw"}) Content()->Transition(motion).Play({}, -1);
    // Music and introduction start only the first time; later showings just look for news.
    if (!std::exchange(_hasBegun, true)) {
        BGMSwitcher::FadeIn(Bgm::PuzzleBG);
        Explain().Detach();
    }
    _profile->CheckLastLoginTime();
    ShowNews().Detach();
}

// On the first visit: the whole thing in one picture, then a finger on the first piece.
Task<> PuzzleActivityMainWindow::Explain() {
    if (Guides().CheckGuideComplete(PuzzleActivityProfile::Introduction)) co_return;
    // Awaited until closed, so that the guide starts on a window that is no longer covered.
    if (Handle<PuzzleHelpWindow> help = co_await System().Open<PuzzleHelpWindow>()) co_await help->WaitUntilClosed();
    Guides().CheckGuideTrigger<TriggerGuideType::FirstInPanel>({ClassViewName});
    // Meanwhile Rosa speaks there, not here.
    Content()->Need("Report")->SetVisible(!Guides().IsInGuide());
    Messages().RegisterMessage(MessageKey::Guide_Close, this, [this] { Content()->Need("Report")->SetVisible(true); });
    // Marked as soon as the guide has been triggered, not when it ends; the check at the top then
    // skips all this next time.
    Guides().Complete(PuzzleActivityProfile::Introduction, false);
}

void PuzzleActivityMainWindow::RefreshCountDownDisplay() {
    const auto left = std::max<int64_t>(0, static_cast<int64_t>(_profile->GetEndRemainTime()));
    Content()->Need("CompTiner/TextTime")->SetText(TimeKit::GetLeftTimeText(left));
    // Repeated with each tick after the end, so the words change in an open window once the status
    // is no longer active.
    if (left == 0) RefreshTable(0);
}

// Touches

void PuzzleActivityMainWindow::OnPieceTapped(const Handle<PuzzleItem>& piece) {
    // A piece without a task doesn't answer, nor does any piece once all is clear.
    if (_profile->CheckIsAllClear() || !piece->GetTaskItem()) return;
    _rewardTip->ImmediatelyHide();
    System().Open<PuzzleTaskWindow>({.TaskItem = piece->GetTaskItem()}).Detach();
}

void PuzzleActivityMainWindow::OnBoxTapped(const Handle<PuzzleBoxItem>& box) {
    // A claimed box only shows in the bubble what it held; one not yet claimed opens the task
    // window with its message.
    if (_profile->CheckGiftBoxIsClaimed(box->GetBoxIndex())) return TouchPuzzleGift(box);
    System()
        .Open<PuzzleTaskWindow>({.TaskMessageItem = std::make_shared<TaskMessage>(box->GetBoxMessageData())})
        .Detach();
}

void PuzzleActivityMainWindow::TouchPuzzleGift(const Handle<PuzzleBoxItem>& box) {
    _rewardTip->ImmediatelyHide();
    _rewardTip->Initialized(_profile->GetBoxRewards(box->GetBoxIndex()));
    const Vec2 size = _rewardTip->Size();
    // A point in the box's own coordinates, turned into those of the window: the bubble sits above
    // the box, its middle 100 to the right of the box's left edge. A width of 300 gives -150 + 100
    // = -50.
    Vec2 place = box->ToOther({-size.X / 2 + 100, -size.Y}, *Content());
    // Keeps the bubble inside the window. The inner max covers a bubble wider than the window, for
    // which the upper bound would fall below the lower one.
    place.X = std::clamp(place.X, 0.0f, std::max(0.0f, Content()->Width() - size.X));
    _rewardTip->SetPosition(place);
    _rewardTip->Show();
}

// What is new

// One at a time: who comes meanwhile lets it look once more.
Task<> PuzzleActivityMainWindow::ShowNews() {
    // Raised before the test, so that a call during a run leaves its wish behind and returns. The
    // loop lowers the flag before each round, not after it, so such a wish isn't lost; five calls
    // during one round still cause just one more.
    _hasMoreNews = true;
    if (std::exchange(_isShowingNews, true)) co_return;
    while (std::exchange(_hasMoreNews, false) && !IsClosing()) {
        // Pieces come first, because the ones unlocked here can make a box ready in the same
        // round.
        co_await CheckPuzzleUnlock();
        co_await CheckBox();
    }
    _isShowingNews = false;
}

Task<> PuzzleActivityMainWindow::CheckPuzzleUnlock() {
    for (const auto& piece : _puzzleItems) {
        piece->RefreshTask();
        if (!piece->CheckNeedUnLock()) continue;
        // The last index among the pieces, which draws this one above its neighbours while it
        // unlocks.
        _puzzles->MoveTo(*piece, PuzzleActivityProfile::PuzzleCount - 1);
        co_await piece->Unlock();
        // Once for each piece, so the evening draws in step by step when several are unlocked in a
        // row.
        RefreshTable(1);
    }
    for (const auto& box : _puzzleBoxs) box->RefershBoxState();
}

Task<> PuzzleActivityMainWindow::CheckBox() {
    if (HasSeenWhole(*_profile)) co_return;
    for (const auto& box : _puzzleBoxs) {
        if (!_profile->CheckBoxCanClaim(box->GetBoxIndex())) continue;
        // Set before the claim, so that leaving during the light or the opening is noticed on the
        // next visit.
        _profile->SetBoxClaimTag(true);
        // Claimed before anything is shown: light and opening only present what has been claimed
        // already.
        Granted reward = _profile->ClaimBox(box->GetBoxIndex(), ClassViewName);
        co_await LoadUnLockLight(box->GetBoxIndex());
        co_await box->ShowReward(std::move(reward));
    }
    // Also reached when no box was ready, which clears a tag left by an interrupted visit and lets
    // the ending follow.
    _profile->SetBoxClaimTag(false);
    if (_profile->CheckIsAllClear()) co_await ShowWhole();
}

Task<> PuzzleActivityMainWindow::LoadUnLockLight(int box) {
    // The first boxes stand for columns, the rest for rows: with three pieces across, boxes 1 to 3
    // are columns and box 4 is the first row.
    const bool isColumn = box <= PuzzleActivityProfile::PuzzleHorizontalQuantity;
    // The light starts at the first piece of its line. Piece numbers begin at 1, hence the
    // subtraction.
    const auto first = static_cast<size_t>(PuzzleActivityProfile::PiecesOfBox(box).front() - 1);
    auto light = _puzzles->Need<UIComponent>(isColumn ? "CompDirectionLightMask" : "CompTransverseLightMask");
    TouchHold hold;
    light->SetPosition(_puzzleItems[first]->Position());
    light->SetVisible(true);
    PlaySound(SoundEffect::PuzzleLight);
    co_await light->Transition("ShowLight").PlayToEnd();
    light->SetVisible(false);
}

static constexpr const char* ColorBeltLeftEffectPath = "Assets/Game/Puzzle/Prefab/ColorBeltLeft.prefab";
static constexpr const char* ColorBeltRightEffectPath = "Assets/Game/Puzzle/Prefab/ColorBeltRight.prefab";

static Task<> CreatColorBeltEffect(Handle<UIGraph> place, const char* path) {
    co_await UIHolder::Put(path, place);
    // The window may have closed during the loading, so the place is tested again.
    if (place) place->SetVisible(true);
}

// Grandma has stood with her back to the camera all the time.
Task<> PuzzleActivityMainWindow::ShowWhole() {
    RefreshTable(1);
    {
        // Touches are held only within this block; the colour belts after it are decoration and
        // are not waited for.
        TouchHold hold;
        auto place = _puzzleGroup->Need<UIGraph>("Stage/Grandma/Figure");
        auto grandma = co_await UIHolder::Put("Dialogue/Prefabs/Roles/Grandma.prefab", place, {0.72f, 0.72f, 0.72f});
        // If the figure didn't load, the ending plays without her laughing.
        if (auto motion = grandma ? grandma->GetInChildren<SkeletalAnimation>(true) : nullptr)
            motion->PlaySkeletonAnim("laughing", false, "happy", true);
        PlaySound(SoundEffect::PuzzleClearAll);
        co_await _puzzleGroup->Transition("AllClear").PlayToEnd();
    }
    CreatColorBeltEffect(Content()->Need<UIGraph>("GraphColorBeltRight"), ColorBeltRightEffectPath).Detach();
    CreatColorBeltEffect(Content()->Need<UIGraph>("GraphColorBeltLeft"), ColorBeltLeftEffectPath).Detach();
}

// The light of the day, and what Rosa says to it.
void PuzzleActivityMainWindow::RefreshTable(float seconds) {
    const auto pieces = static_cast<int>(_profile->EventParameters.UnlockPuzzles.size());
    const bool isOver = _profile->GetStatus() != ActivityStatus::IsActive;
    // The first case that fits wins, so a finished puzzle still says so after the event has ended.
    // With nine pieces, eight unlocked give the words for the last one, and four (9 / 2, rounded
    // down) those for the half.
    Content()
        ->Need("Report/TextReport")
        ->SetText(StringUtils::GetLocalizedString(_profile->CheckIsAllClear() ? "PUZZLE_SAY_WON"
                                                  : isOver                    ? "PUZZLE_SAY_MISSED"
                                                  : pieces >= PuzzleActivityProfile::PuzzleCount - 1 ? "PUZZLE_SAY_LAST"
                                                  : pieces >= PuzzleActivityProfile::PuzzleCount / 2
                                                      ? "PUZZLE_SAY_HALF"
                                                      : "PUZZLE_SAY_FIRST"));
    // With three of nine pieces, Evening and Lamp stand at a third and Morning at two thirds.
    const float evening = static_cast<float>(pieces) / PuzzleActivityProfile::PuzzleCount;
    for (auto [name, alpha] : {std::pair{"Morning", 1 - evening}, {"Evening", evening}, {"Lamp", evening}}) {
        Handle<UIObject> light = Content()->Need(name);
        // Zero seconds sets the light at once. Otherwise the fade starts from the present alpha,
        // so one that follows closely on another doesn't jump.
        if (seconds <= 0)
            light->SetAlpha(alpha);
        else
            Tween::FromTo<float>(light.Life(), light->Alpha(), alpha, seconds,
                                 [light](float now) { light->SetAlpha(now); });
    }
}

void PuzzleActivityMainWindow::CloseWindow() {
    // The button and the Puzzle_ToDoTasks message can both lead here; a second call while closing
    // does nothing.
    if (IsClosing()) return;
    _rewardTip->ImmediatelyHide();
    Close();
}

void PuzzleActivityMainWindow::OnDispose() {
    Window::OnDispose();
    // Gives back the music that OnShown replaced with the puzzle's own.
    Messages().DispatchMessage(MessageKey::BgMusic_RestoreNormal);
}

}  // namespace Game
