/*
 * Runs one home task from the click in the list until the list is back, as a chain of coroutines
 * that wait for the camera, the stories and the player's choice. A message starts Perform, which
 * keeps a second task out, waits for the opening story, hands over to Do and then asks the profile
 * whether the task is completed or just one step further. Do looks up the piece for the current
 * step and picks the routine for the type. These routines pay through PayStep, which takes the
 * stars and advances the profile together, so the piece must be looked up before it.
 */
#include "Game/Decoration/DecorationTaskController.h"

#include <algorithm>
#include <optional>

#include "Engine/Animation/ParticleSystem.h"
#include "Engine/Core/Guard.h"
#include "Engine/Core/Log.h"
#include "Engine/Data/Format.h"
#include "Game/Common/CommonRewardUI/Sale.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Dialogue/DialogueManager.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Decoration/DecorationConfig.h"
#include "Game/Decoration/DecorationItemBase.h"
#include "Game/Decoration/DecorationMainWindow.h"
#include "Game/Decoration/DecorationMessages.h"
#include "Game/Decoration/DecorationProfile.h"
#include "Game/Decoration/DecorationTaskConfig.h"
#include "Game/Decoration/DecorationTaskProfile.h"
#include "Game/Decoration/DecorationTaskWindow.h"
#include "Game/Decoration/HomeCamera.h"
#include "Game/Decoration/HomeController.h"
#include "Game/Decoration/HomeNpcController.h"
#include "Game/Decoration/RoomController.h"
#include "Game/Guide/GuideManager.h"
#include "Game/MainTown/Camera/CameraController.h"

namespace Game {

REGISTER_CLASS(DecorationTaskController);

void DecorationTaskController::OnCreate() {
    // The handler can't wait, so Perform runs on by itself; a second click during that time is
    // turned away there.
    Messages().RegisterMessage(MessageKey::Decoration_DecorationTaskOnClick, LifeId(this),
                               [this](const DecorationTaskEntry* task) { Perform(task).Detach(); });
}

// What has been done is seen before the next window covers it, and so is what the display says about the next task.
static Task<> LookAround() {
    TouchHold hold;
    co_await Seconds(0.5f);
}

// Goes through the whole table. A task counts as soon as it is completed, with its reward still
// waiting, so the one just done is included: two finished and one completed of three give true. A
// room without tasks gives true as well.
static bool IsFinished(int room) {
    return std::ranges::all_of(Config<DecorationTaskConfig>().AllEntries(), [room](const DecorationTaskEntry& task) {
        return task.RoomId != room || Profile<DecorationTaskProfile>()->IsDone(task.Id);
    });
}

// Nothing lies over a big moment.
class WithoutDisplay {
public:
    WithoutDisplay() {
        if (_display) _display->HideByDialogue();
    }
    ~WithoutDisplay() {
        if (_display && !DialogueManager::Instance()->InDialogue()) _display->ShowByDialogue();
    }
    // A copy would bring the display back when it dies, while the first still wants it hidden.
    // That is why Perform builds its own in place with emplace.
    WithoutDisplay(const WithoutDisplay&) = delete;
    WithoutDisplay& operator=(const WithoutDisplay&) = delete;

private:
    Handle<DecorationMainWindow> _display = Windows().FindUIView<DecorationMainWindow>();
};

Task<> DecorationTaskController::Perform(const DecorationTaskEntry* task) {
    // The first call gets the old false and goes on; a second one gets true and leaves. The guard
    // that clears the flag is made after this line, so the call that is turned away can't clear it
    // for the one that runs.
    if (std::exchange(_isBusy, true)) co_return;
    // Clears the flag on each way out below. It holds a Handle and not the bare pointer because
    // the component may be gone when the coroutine ends after one of its waits.
    AtScopeEnd done([self = Handle(this)] {
        if (self) self->_isBusy = false;
    });
    Handle<HomeController> home = GetObject().Get<HomeController>();
    Handle<RoomController> room = home->Room(task->RoomId);
    // Leaves before any story or payment, so the task can be chosen again later.
    if (room && room->FetchMissing()) co_return;
    DialogueManager& stories = *DialogueManager::Instance();
    auto inStory = [] { return DialogueManager::Instance()->InDialogue(); };
    stories.CheckDialogueTrigger<TriggerDialogueType::DecorationTaskStart>(task->Id);
    co_await While(inStory);
    // Stays empty for the other types. For a feast it keeps the display hidden through Do and the
    // closing story, longer than a local inside Celebrate could.
    std::optional<WithoutDisplay> feast;
    if (task->Type == TaskType::Celebrate) feast.emplace();
    co_await Do(*task);
    if (room) GlideTo(room->RoomCenter()->Position()).Detach();
    // With three pieces and one just paid the task is still Activated, so all this is skipped and
    // the list opens for the next step. The same happens when the player chose nothing or didn't
    // pay.
    if (Profile<DecorationTaskProfile>()->CheckIsCompleted(task->Id)) {  // and not only one of its steps
        co_await LookAround();
        co_await home->ReRefreshRoom();  // some pieces change with the story
        if (room && task->Type != TaskType::Celebrate && IsFinished(task->RoomId)) co_await Admire(room);
        stories.CheckDialogueTrigger<TriggerDialogueType::DecorationTaskFinish>(task->Id);
        co_await While(inStory);
        if (auto people = GetObject().GetInChildren<HomeNpcController>()) people->EndFeast();
    }
    // The display has to be back before the list opens, not when the coroutine ends.
    feast.reset();
    if (!Guides().IsInGuide()) co_await Windows().Open<DecorationTaskWindow>();
}

// The stars and what they were paid for reach the disk together: whoever calls this changes the home before he waits.
bool DecorationTaskController::PayStep(const DecorationTaskEntry& task) {
    Handle<DecorationTaskProfile> tasks = Profile<DecorationTaskProfile>();
    // Null when the task isn't active in the player's home; then IsOffered refuses the sale. A
    // completed task is refused too, so its last step isn't paid twice.
    TaskRef active = tasks->GetActivatedTasksEntry(task.Id);
    return Sell({.CurrencyId = CurrencyConfig::DecorateCoin,
                 .Price = task.Stars,
                 .Reason = {"DecorationTask"},
                 .IsOffered = [&] { return active && active->Status == TaskStatus::Activated; },
                 .Mark =
                     [&] {
                         // There is a next task here just when the last step of the last active
                         // task was done and another group follows; otherwise no notice is sent.
                         if (const DecorationTaskEntry* next = tasks->CompletedTask(task.Id))
                             Messages().DispatchMessage(MessageKey::Decoration_ShowNotice, next, task.Type);
                     }})
        .has_value();
}

Task<> DecorationTaskController::Do(const DecorationTaskEntry& task) {
    Handle<HomeController> home = GetObject().Get<HomeController>();
    Handle<RoomController> room = home->Room(task.RoomId);
    // A room still to be opened is entered in UnlockRoom, after the payment.
    if (task.Type != TaskType::UnlockRoom) co_await home->MoveIntoNewRoom(task.RoomId);  // its pieces come with it
    TaskRef active = Profile<DecorationTaskProfile>()->GetActivatedTasksEntry(task.Id);
    // Progress counts the steps done and so points at the next one: with the pieces 11, 12, 13 and
    // Progress 1 it is 12. PayStep raises it, so this can't be read later.
    Handle<DecorationItemBase> piece = active ? home->Piece(task.TargetAt(active->Progress)) : nullptr;
    const bool isAboutPiece = task.ProgressMax() > 0;
    // A task with pieces needs its piece, one without needs its room. Nothing has been paid yet
    // when it stops here.
    if (isAboutPiece ? !piece : !room) {
        Log::Error(Format("Decoration task {0} is about something that this home doesn't have", task.Id));
        co_return;
    }
    switch (task.Type) {
        case TaskType::Replace:
        case TaskType::Repair: co_return co_await Replace(task, piece);
        case TaskType::Unlock:
        case TaskType::GiveAway: co_return co_await Unlock(task, piece);
        case TaskType::Remove: co_return co_await Remove(task, piece);
        case TaskType::UnlockRoom: co_return co_await UnlockRoom(task, room);
        case TaskType::NewDay: co_return co_await NewDay(task);
        case TaskType::Celebrate: co_return co_await Celebrate(task, room);
        // Dialog comes here: it changes nothing in the home and is just paid.
        default: PayStep(task);
    }
}

Task<> DecorationTaskController::Replace(const DecorationTaskEntry& task, Handle<DecorationItemBase> piece) {
    const std::optional<int> skin = co_await piece->ChooseSkin(true);
    // Without a choice PayStep isn't reached, so going back costs nothing. Skin 0 is a real
    // choice; that is why the optional is tested and not the number.
    if (!skin || !PayStep(task)) co_return;
    co_await piece->SaveSkin(*skin);
}

// It stands there first; whoever likes another one better may have that instead.
Task<> DecorationTaskController::Unlock(const DecorationTaskEntry& task, Handle<DecorationItemBase> piece) {
    TouchHold hold;
    co_await GlideTo(piece->GetObject().Position());
    if (!PayStep(task)) co_return;
    const int worn = piece->CurSkinIndex();
    // Keeps the skin it has if its entry knows that one, else takes the first, 0.
    const int first = piece->Entry()->HasSkin(worn) ? worn : 0;
    // Saved before the choice is offered, so what was paid for stands there even if the player
    // picks nothing.
    co_await piece->SaveSkin(first);
    // The choice below needs his touches again.
    hold.Release();
    if (task.Type == TaskType::GiveAway || piece->Entry()->SkinCount() < 2) co_return;
    const std::optional<int> skin = co_await piece->ChooseSkin(true);
    if (skin && *skin != first) co_await piece->SaveSkin(*skin);
}

Task<> DecorationTaskController::Remove(const DecorationTaskEntry& task, Handle<DecorationItemBase> piece) {
    TouchHold hold;
    co_await GlideTo(piece->GetObject().Position());
    if (!PayStep(task)) co_return;
    // The record changes at once, together with the payment; the picture follows after the effect.
    Profile<DecorationProfile>()->ClearDecoration(piece->Id);
    co_await piece->ShowClearEffect();
    piece->RefreshDisplay();
}

Task<> DecorationTaskController::UnlockRoom(const DecorationTaskEntry& task, Handle<RoomController> room) {
    TouchHold hold;
    co_await GlideTo(room->RoomCenter()->Position());
    if (!PayStep(task)) co_return;
    // Both records change before the next wait, so the payment is never kept without the opened
    // room.
    Profile<DecorationTaskProfile>()->UpgradeCurrentRoom(task.RoomId);
    Profile<DecorationProfile>()->TryUnlockRoom(task.RoomId);
    co_await GetObject().Get<HomeController>()->MoveIntoNewRoom(task.RoomId);
    co_await room->Unlock();
}

Task<> DecorationTaskController::NewDay(const DecorationTaskEntry& task) {
    TouchHold hold;
    // Nothing in the home has to be changed together with the payment, so the night may pass
    // first.
    if (auto display = Windows().FindUIView<DecorationMainWindow>()) co_await display->LetNightPass();
    PayStep(task);
}

Task<> DecorationTaskController::Admire(Handle<RoomController> room) {
    TouchHold hold;
    WithoutDisplay moment;
    co_await GlideTo(room->RoomCenter()->Position());
    if (auto people = GetObject().GetInChildren<HomeNpcController>())
        co_await people->Cheer(room->RoomCenter()->Position());
}

// Paper streamers fall into the picture from both sides, while everybody sits down at the table.
Task<> DecorationTaskController::Celebrate(const DecorationTaskEntry& task, Handle<RoomController> room) {
    if (!PayStep(task)) co_return;
    TouchHold hold;
    co_await GlideTo(room->RoomCenter()->Position());
    // Half the view is the way from the middle to its edges: a view of 8 by 12 lets the paper
    // start 4 to the left and right and 6 along Y.
    const Vec2 corner = CameraController::Instance()->Camera2D()->ViewSize() / 2;
    const Vec3 middle = room->RoomCenter()->Position();
    ThrowPaper("Left", middle + Vec3{-corner.X, corner.Y}).Detach();
    ThrowPaper("Right", middle + Vec3{corner.X, corner.Y}).Detach();
    if (auto people = GetObject().GetInChildren<HomeNpcController>()) co_await people->Celebrate(middle);
}

// The side is taken by value because this runs detached and may outlive the caller's text.
Task<> DecorationTaskController::ThrowPaper(std::string side, Vec3 from) {
    constexpr int OverPeople = 63;
    Handle<SceneObject> paper = co_await AssetsManager::Instance().LoadAndInstanceAsync(
        Format("Assets/Game/Effect/Effect_ColorBelt/PE_ColorBelt_{0}.txt", side), Owner());
    if (!paper) co_return;
    paper->SetPosition(from);
    paper->SetLocalScale(0.7f);
    SetSortingOrder(*paper, OverPeople);
    paper->DestroyAfter(8);
    co_await Seconds(3.5f);
    // Stopping at 3.5 of 8 seconds leaves 4.5 for the last pieces to come down. The object may
    // have gone during the wait, so it is asked for again.
    if (paper) paper->Get<ParticleSystem>()->Stop();  // what is in the air still falls
}

}  // namespace Game
