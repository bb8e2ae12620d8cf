/*
 * Runs the home: it decides which room is seen, finds rooms and pieces by id and puts in order
 * what happens when the player arrives. Init has to come first, as it collects _rooms, on which
 * the lookups and the room changes rely. With OnlyActiveOneRoom a single room is active and
 * MoveIntoNewRoom swaps it behind a cover; otherwise that method does nothing. Arrive opens the
 * display, lets due stories play one by one and ends with a lesson or the task window.
 */
#include "Game/Decoration/HomeController.h"

#include <algorithm>

#include "Game/Common/Dialogue/DialogueManager.h"
#include "Game/Common/Dialogue/DialogueMessages.h"
#include "Game/Common/Dialogue/DialogueWindowMessages.h"
#include "Game/Common/Download/DownloadMessages.h"
#include "Game/Common/GameComponent/CommonSwitchWindow/CommonSwitchWindow.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Timeline/TimelineMessages.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/Utilities/GameObjectExtensions.h"
#include "Game/Decoration/DecorationItemBase.h"
#include "Game/Decoration/DecorationMainWindow.h"
#include "Game/Decoration/DecorationMessages.h"
#include "Game/Decoration/DecorationProfile.h"
#include "Game/Decoration/DecorationTaskProfile.h"
#include "Game/Decoration/DecorationTaskWindow.h"
#include "Game/Decoration/HomeCamera.h"
#include "Game/Decoration/HomeNpcController.h"
#include "Game/Decoration/RoomController.h"
#include "Game/Guide/GuideManager.h"
#include "Game/MainTown/Camera/CameraController.h"

namespace Game {

REGISTER_CLASS(HomeController);

// Calls back even when there is no place to go to, so that whoever sent the message isn't left
// waiting.
static Task<> ShowPlace(Handle<SceneObject> place, Callback seen) {
    if (place) co_await GlideTo(place->Position());
    if (seen) seen();
}

Task<> HomeController::Init() {
    Profile<DecorationTaskProfile>()->CheckActivatedTask();  // the first visit brings some, and so may an update
    _rooms = GetObject().GetAllInChildren<RoomController>(true);
    ListenToStories();
    Messages().RegisterMessage(MessageKey::Decoration_MoveCameraToTarget, LifeId(this),
                               [](Handle<SceneObject> place, Callback seen) { ShowPlace(place, seen).Detach(); });
    Messages().RegisterMessage(MessageKey::DownLoad_EndDownload, LifeId(this), [this] { ReRefreshRoom().Detach(); });
    Handle<DecorationProfile> home = Profile<DecorationProfile>();
    Handle<RoomController> last = Room(OnlyActiveOneRoom ? home->GetSelectRoom() : home->GetMaxUnlockedRoom());
    // The list can't be empty here, because last was found in it.
    if (last && OnlyActiveOneRoom && last->IsMissing()) last = _rooms.front();  // whose door fetches it
    if (last) ShowRoom(last);
    // Needs ShowRoom before it, since it passes over rooms that aren't active. The people follow
    // once it is done, as they find their way round the pieces that stand in the scene.
    co_await ReRefreshRoom();
    if (auto people = GetObject().GetInChildren<HomeNpcController>()) people->Init();
}

Handle<RoomController> HomeController::Room(int id) const {
    auto found = std::ranges::find(_rooms, id, &RoomController::Id);
    return found == _rooms.end() ? nullptr : *found;
}

Handle<DecorationItemBase> HomeController::Piece(int id) const {
    for (const auto& room : _rooms)
        if (auto piece = room->GetDecorationItemById(id)) return piece;
    return nullptr;
}

void HomeController::ShowRoom(const Handle<RoomController>& shown) {
    if (OnlyActiveOneRoom)
        for (const auto& room : _rooms) TrySetActive(room, room == shown);
    for (const auto& door : GetObject().GetAllInChildren<RoomDoor>(true)) door->Refresh();
    // Zero seconds: the camera is there at once instead of gliding.
    CameraController::Instance()->MoveToTarget(shown->RoomCenter()->Position(), 0, 0, true);
}

Task<> HomeController::ReRefreshRoom() {
    // Walks over a copy and checks each handle again, because the list or a room may change while
    // an earlier room is being set up.
    for (const auto& room : std::vector(_rooms))
        if (room && room->GetObject().IsActive()) co_await room->InitDecoration();
}

Task<> HomeController::MoveIntoNewRoom(int id) {
    Handle<RoomController> room = Room(id);
    // FetchMissing stands last on purpose: it is asked just for a room that exists and isn't seen
    // yet. If it returns true, the player stays where he is.
    if (!OnlyActiveOneRoom || !room || room->GetObject().IsActive() || room->FetchMissing()) co_return;
    TouchHold hold;
    Handle<CommonSwitchWindow> cover = co_await Windows().Open<CommonSwitchWindow>();
    // The cover is for looks; when it can't be opened the room changes all the same.
    if (cover) co_await cover->ShowSwitchWindow();
    // Stored before the room is shown, so that doors refreshed by ShowRoom find the new choice,
    // and so does Init on the next visit.
    Profile<DecorationProfile>()->SetSelectRoom(id);
    ShowRoom(room);
    co_await ReRefreshRoom();
    if (auto people = GetObject().GetInChildren<HomeNpcController>()) people->MoveIn();
    if (cover) co_await cover->HideSwitchWindow();
}

// The display makes room for stories, and the camera comes back from where they led it.
void HomeController::ListenToStories() {
    Messages().RegisterMessage(MessageKey::Dialogue_Start, LifeId(this), [](int) {
        if (auto display = Windows().FindUIView<DecorationMainWindow>()) display->HideByDialogue();
    });
    Messages().RegisterMessage(MessageKey::TimeLine_InitCameraPos, LifeId(this),
                               [](Vec3 place) { CameraController::Instance()->MoveToTarget(place, 0.1f, 0, true); });
    Messages().RegisterMessage(MessageKey::Dialogue_CompleteAndCloseDialogueWindowFinished, LifeId(this), [](int) {
        CameraController::Instance()->UpdateScreenSize(RoomSize, 0.5f);
        if (auto display = Windows().FindUIView<DecorationMainWindow>()) display->ShowByDialogue();
    });
}

// A story that is due comes first. A lesson may follow; without one, the list of tasks opens when something can be
// done.
Task<> HomeController::Arrive() {
    DialogueManager& stories = *DialogueManager::Instance();
    auto inStory = [] { return DialogueManager::Instance()->InDialogue(); };
    co_await While(inStory);  // the one that has led here
    co_await Windows().Open<DecorationMainWindow>();
    stories.CheckDialogueTrigger<TriggerDialogueType::EnterHome>();
    // A trigger may or may not begin a story. Waiting after each one keeps two stories, or a story
    // and a window, from running into each other.
    co_await While(inStory);
    // The game may have ended after a task, but before its story had.
    for (const TaskRef& task : Profile<DecorationTaskProfile>()->CurDecTaskEntry().GetActivatedTasks()) {
        if (task->Status != TaskStatus::Completed) continue;
        stories.CheckDialogueTrigger<TriggerDialogueType::DecorationTaskFinish>(task->Id);
        co_await While(inStory);
    }
    Guides().CheckGuideTrigger<TriggerGuideType::EnterHome>();
    // Asked after the guides have had their chance, so the task window doesn't open over a lesson
    // that has just begun.
    if (!Guides().IsInGuide() && Profile<DecorationTaskProfile>()->CheckAutoOpenTaskWindow())
        co_await Windows().Open<DecorationTaskWindow>();
}

}  // namespace Game
