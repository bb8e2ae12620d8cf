/*
 * Shows the pieces and tins as PuzzleActivityProfile has them and plays their animations.
 * InitPuzzleItem and InitGiftBox have to run first, since the other methods use the profile and
 * the number or task they set. The refresh methods only read state and can be repeated at will.
 * Unlock records its piece in the profile itself, while ShowReward gets a reward that was claimed
 * beforehand and only presents it.
 */
#include "Game/Activity/Puzzle/PuzzleBoard.h"

#include "Engine/Core/Frame.h"
#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Activity/Puzzle/PuzzleActivityProfile.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/CommonRewardUI/CommonRewardWindow.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/Utilities/StringUtils.h"

namespace Game {

UI_CLASS(PuzzleItem);
UI_CLASS(PuzzleBoxItem);

// A piece

// Two photos take turns; the event's kind says which.
std::string PhotoUrl(const PuzzleActivityProfile& profile, const std::string& part) {
    // Any other kind, and an event without config, gets the "ico_" photo. At a market, "3_grey"
    // becomes "market_3_grey".
    const bool isMarket = profile.EventConfig && profile.EventConfig->EventType == "market";
    return (isMarket ? "ui://PuzzleActivityPackage/market_" : "ui://PuzzleActivityPackage/ico_") + part;
}

void PuzzleItem::InitPuzzleItem(int puzzleIndex) {
    _profile = Profile<PuzzleActivityProfile>();
    // The same object as in the profile, so a claim made there shows at the next RefreshTask.
    // After a new draw the piece has to be initialised again, or it keeps the old task.
    _taskItem = _profile->GetTaskByIndex(puzzleIndex);
    const std::string number = std::to_string(puzzleIndex);
    Need("puzzleLoader")->SetIcon(PhotoUrl(*_profile, number));
    Need("groundPuzzleLoader")->SetIcon(PhotoUrl(*_profile, number + "_grey"));
    Need("ImgSearch/Number")->SetText(number);
    // A piece that was claimed but not laid yet stays hidden, so that Unlock can still let it
    // fall.
    const bool isThere = _taskItem && _taskItem->State == TaskState::Received && !CheckNeedUnLock();
    Need("puzzleLoader")->SetAlpha(isThere ? 1 : 0);
    RefreshTask();
}

void PuzzleItem::RefreshTask() {
    if (!_taskItem) return;
    Need("ImgSearch")->SetVisible(_taskItem->State != TaskState::Received);
    // Started only when it isn't playing yet, so that repeated refreshes don't throw it back to
    // its beginning.
    UITransition& shine = Transition("ClaimEffect");
    if (_taskItem->State != TaskState::Receivable)
        shine.Stop();
    else if (!shine.IsPlaying())
        shine.Play({}, -1);
    Need("Ready")->SetVisible(_taskItem->State == TaskState::Receivable);
}

bool PuzzleItem::CheckNeedUnLock() const {
    return _taskItem && _taskItem->State == TaskState::Received &&
           _profile->CheckPuzzleUnlocked(_taskItem->PuzzleIndex);
}

// Kept before it moves, so that it never falls twice.
Task<bool> PuzzleItem::Unlock() {
    if (!CheckNeedUnLock()) co_return false;
    _profile->AddUnlockPuzzle(_taskItem->PuzzleIndex);
    RefreshTask();
    // Lives until the coroutine ends and so covers the whole fall.
    TouchHold hold;
    PlaySound(SoundEffect::PuzzleUnlock);
    co_await Transition("Unlock").PlayToEnd();
    co_return true;
}

// A tin

void PuzzleBoxItem::InitGiftBox(int box) {
    _profile = Profile<PuzzleActivityProfile>();
    _giftBoxIndex = box;
    RefershBoxState();
}

void PuzzleBoxItem::RefershBoxState() {
    // Counts finished tasks, not pieces on the table, so the tin may start to beckon before it can
    // be claimed.
    const int finished = _profile->FinishedPiecesOfBox(_giftBoxIndex);
    const int needed = static_cast<int>(PuzzleActivityProfile::PiecesOfBox(_giftBoxIndex).size());
    const bool isClaimed = _profile->CheckGiftBoxIsClaimed(_giftBoxIndex);
    Need("TipsText")->SetText(Format("{0}/{1}", finished, needed));
    SelectPage("GiftBoxCtr", isClaimed ? 1 : 0);
    UITransition& waiting = Transition("BoxComplate");
    if (isClaimed || finished < needed)
        waiting.Stop();
    else if (!waiting.IsPlaying())
        waiting.Play({}, -1);
}

TaskMessage PuzzleBoxItem::GetBoxMessageData() const {
    std::string pieces;
    const std::vector<int> numbers = PuzzleActivityProfile::PiecesOfBox(_giftBoxIndex);
    // Box 2 gives "2,6,10", with no comma in front.
    for (int piece : numbers) pieces += (pieces.empty() ? "" : ",") + std::to_string(piece);
    return {.TitleText = StringUtils::GetLocalizedString("PUZZLE_ACTIVITY_TASKS_24"),
            .IntroduceText = StringUtils::GetLocalizedString("PUZZLE_ACTIVITY_TASKS_25", pieces),
            .MaxProgress = static_cast<int>(numbers.size()),
            .NowProgress = _profile->FinishedPiecesOfBox(_giftBoxIndex),
            .MessageRewards = _profile->GetBoxRewards(_giftBoxIndex)};
}

Task<> PuzzleBoxItem::ShowReward(Granted reward) {
    {
        // The inner block ends the hold with the jump. Kept any longer, it would still be there
        // while the player has to close the reward window.
        TouchHold hold;
        Transition("BoxComplate").Stop();
        UITransition& jump = Transition("BoxJump");
        jump.SetUnscaled(true);
        PlaySound(SoundEffect::PuzzleBoxJump);
        co_await jump.PlayToEnd();
    }
    // ClaimBox records the claim before it returns the reward, so this turns the tin to its
    // claimed page, even when there is no reward to show.
    RefershBoxState();
    if (reward.IsEmpty()) co_return;
    auto look = std::make_shared<CommonRewardWindowData>();
    // Shared between the callback and the wait below, so the callback can still write to it if the
    // window closes after this coroutine is gone.
    auto isClosed = std::make_shared<bool>(false);
    const bool isColumn = _giftBoxIndex <= PuzzleActivityProfile::PuzzleHorizontalQuantity;
    look->IsShowGiftBox = look->IsHaveGiftBoxEnterPos = true;
    // Starts from the middle of the tin, moved by 15 along y for a column and along x for a row.
    look->GiftBoxEnterPos = ToRoot(Size() / 2 + (isColumn ? Vec2{0, -15} : Vec2{15, 0}));
    look->GiftBoxEnterScale = 0.5f;
    look->GiftBoxPath = "Assets/Game/Puzzle/Prefab/BiscuitTin.prefab";
    look->GiftAnimationName = "box_work";
    look->CloseCallBack = [isClosed] { *isClosed = true; };
    co_await RewardHelper::Show(std::move(reward), look);
    // Ties the end to the closing of the window, whenever Show itself returns.
    co_await While([isClosed] { return !*isClosed; });
}

}  // namespace Game
