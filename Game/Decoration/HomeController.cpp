#include "Game/Decoration/HomeController.h"

#include <algorithm>

#include "Engine/Core/Guard.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Dialogue/DialogueManager.h"
#include "Game/Common/Dialogue/DialogueMessages.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Decoration/ChangeDecorateWindow.h"
#include "Game/Decoration/DecorationConfig.h"
#include "Game/Decoration/DecorationItemBase.h"
#include "Game/Decoration/DecorationMainWindow.h"
#include "Game/Decoration/DecorationMessages.h"
#include "Game/Decoration/DecorationProfile.h"
#include "Game/Decoration/DecorationTaskConfig.h"
#include "Game/Decoration/DecorationTaskProfile.h"
#include "Game/Decoration/DecorationTaskWindow.h"
#include "Game/Decoration/RoomController.h"
#include "Game/Guide/GuideManager.h"
#include "Game/MainTown/Camera/CameraController.h"
#include "Game/MainTown/HeldTouchController.h"
#include "Game/UserData/CurrencyConfig.h"
#include "Game/UserData/CurrencyProfile.h"

namespace Game {

REGISTER_CLASS(HomeController);

static constexpr float RoomSize = 4.6f, PieceSize = 3.2f;  // half heights of the pictures

void HomeController::Init() {
    Profile<DecorationTaskProfile>()->CurDecTaskEntry();  // begins with the first visit
    _rooms = GetObject().GetAllInChildren<RoomController>(true);
    for (const auto& room : _rooms) room->InitDecoration();
    Messages().RegisterMessage(MessageKey::Decoration_DecorationTaskOnClick, LifeId(this),
                               [this](const DecorationTaskEntry* task) { Perform(task).Detach(); });
    Messages().RegisterMessage(MessageKey::Dialogue_Start, LifeId(this), [](int) {
        if (auto display = Windows().FindUIView<DecorationMainWindow>()) display->HideByDialogue();
    });
    Messages().RegisterMessage(MessageKey::Dialogue_End, LifeId(this), [] {
        if (auto display = Windows().FindUIView<DecorationMainWindow>()) display->ShowByDialogue();
    });
    if (auto touch = SceneObject::FindComponent<HeldTouchController>())
        touch->OnHeldDownEvent = [self = Handle(this)](const Handle<TouchItemBase>& item) {
            if (self) self->OnHeldDown(item);
        };
    if (auto room = Room(Profile<DecorationProfile>()->GetMaxUnlockedRoom()))
        CameraController::Instance()->MoveToTarget(room->RoomCenter());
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

Task<> HomeController::LookAt(Handle<SceneObject> place) {
    constexpr float Speed = 10, Longest = 0.6f;
    Handle<CameraController> camera = CameraController::Instance();
    const float seconds = std::min(camera->Get2dDistanceFromTarget(place->Position()) / Speed, Longest);
    camera->MoveToTarget(place->Position(), seconds, 0, true);
    co_await Seconds(seconds);
}

// The player arrives

// A story that is due comes first. A lesson may follow; without one, the list of tasks opens when something can be
// done.
Task<> HomeController::Arrive() {
    co_await Windows().Open<DecorationMainWindow>();
    DialogueManager& stories = *DialogueManager::Instance();
    stories.CheckDialogueTrigger<TriggerDialogueType::EnterHome>();
    co_await While([] { return DialogueManager::Instance()->InDialogue(); });
    Guides().CheckGuideTrigger<TriggerGuideType::EnterHome>();
    if (!Guides().IsInGuide() && Profile<DecorationTaskProfile>()->CheckAutoOpenTaskWindow())
        co_await Windows().Open<DecorationTaskWindow>();
}

// Furniture

void HomeController::OnHeldDown(const Handle<TouchItemBase>& item) {
    if (auto piece = item.As<DecorationItemBase>(); piece && !_isBusy) Redecorate(piece).Detach();
}

Task<std::optional<int>> HomeController::ChooseSkin(Handle<DecorationItemBase> piece, bool isFree) {
    Handle<CameraController> camera = CameraController::Instance();
    CameraController::SetMoveable(false);
    AtScopeEnd moveable([] { CameraController::SetMoveable(true); });
    co_await LookAt(piece->Owner());
    camera->ZoomToValue(PieceSize, 0.5f);
    TaskSource<std::optional<int>> answer;
    co_await Windows().Open<ChangeDecorateWindow>({.Piece = piece->Id,
                                                   .SkinIndex = piece->CurSkinIndex(),
                                                   .IsFree = isFree,
                                                   .Preview =
                                                       [piece](int skin) {
                                                           if (piece) piece->ChangeSkin(skin).Detach();
                                                       },
                                                   .Answer = [answer](std::optional<int> skin) { answer.Set(skin); }});
    const std::optional<int> skin = co_await answer.GetTask();
    if (!skin) piece->RefreshDisplay();
    camera->ZoomToValue(RoomSize, 0.5f);
    co_return skin;
}

Task<> HomeController::Redecorate(Handle<DecorationItemBase> piece) {
    _isBusy = true;
    AtScopeEnd done([self = Handle(this)] {
        if (self) self->_isBusy = false;
    });
    const std::optional<int> skin = co_await ChooseSkin(piece, false);
    if (!skin) co_return;
    piece->SaveSkin(*skin);  // in the frame in which it was paid
    co_await piece->ShowReplaceEffect();
}

// Tasks

// What is paid and what it is paid for reach the disk together.
bool HomeController::PayStep(const DecorationTaskEntry& task) {
    Handle<DecorationTaskProfile> tasks = Profile<DecorationTaskProfile>();
    TaskRef active = tasks->GetActivatedTasksEntry(task.Id);
    if (!active || active->Status != TaskStatus::Activated ||
        !Profile<CurrencyProfile>()->SubCurrencyNumById(CurrencyConfig::DecorateCoin, task.Stars, {"DecorationTask"}))
        return false;
    if (const DecorationTaskEntry* next = tasks->CompletedTask(task.Id))
        Messages().DispatchMessage(MessageKey::Decoration_ShowNotice, next, task.Type);
    return true;
}

// Whether it was done, and not only looked at.
Task<bool> HomeController::Do(const DecorationTaskEntry& task) {
    Handle<DecorationProfile> home = Profile<DecorationProfile>();
    TaskRef active = Profile<DecorationTaskProfile>()->GetActivatedTasksEntry(task.Id);
    Handle<DecorationItemBase> piece = active ? Piece(task.TargetAt(active->Progress)) : nullptr;
    switch (task.Type) {
        case TaskType::Replace:
        case TaskType::Repair: {
            if (!piece) co_return false;
            const std::optional<int> skin = co_await ChooseSkin(piece, true);
            if (!skin || !PayStep(task)) co_return false;
            piece->SaveSkin(*skin);
            co_await piece->ShowReplaceEffect();
            co_return true;
        }
        case TaskType::Unlock:
        case TaskType::GiveAway: {
            if (!piece) co_return false;
            co_await LookAt(piece->Owner());
            if (!PayStep(task)) co_return false;
            piece->SaveSkin(0);
            co_await piece->ShowReplaceEffect();
            if (task.Type == TaskType::GiveAway || piece->Entry()->SkinCount() < 2) co_return true;
            if (const std::optional<int> skin = co_await ChooseSkin(piece, true)) piece->SaveSkin(*skin);
            co_return true;
        }
        case TaskType::Remove: {
            if (!piece) co_return false;
            TouchHold hold;
            co_await LookAt(piece->Owner());
            if (!PayStep(task)) co_return false;
            home->ClearDecoration(piece->Id);
            co_await piece->ShowClearEffect();
            piece->RefreshDisplay();
            co_return true;
        }
        case TaskType::UnlockRoom: {
            Handle<RoomController> room = Room(task.RoomId);
            if (!room) co_return false;
            TouchHold hold;
            co_await LookAt(room->RoomCenter());
            if (!PayStep(task)) co_return false;
            Profile<DecorationTaskProfile>()->UpgradeCurrentRoom(task.RoomId);
            co_await room->Unlock();
            co_return true;
        }
        case TaskType::Celebrate: {
            if (!PayStep(task)) co_return false;
            TouchHold hold;
            Handle<RoomController> room = Room(task.RoomId);
            Handle<SceneObject> place = room ? room->RoomCenter() : Owner();
            co_await LookAt(place);
            auto fireworks = co_await AssetsManager::Instance().LoadAndInstanceAsync(
                "Assets/Game/Effect/Fireworks/Effect_Fireworks.txt", place);
            if (fireworks) fireworks->DestroyAfter(4);
            co_await Seconds(2.5f);
            co_return true;
        }
        default: co_return PayStep(task);
    }
}

Task<> HomeController::Perform(const DecorationTaskEntry* task) {
    if (_isBusy) co_return;
    _isBusy = true;
    AtScopeEnd done([self = Handle(this)] {
        if (self) self->_isBusy = false;
    });
    auto storyIsOver = [] { return !DialogueManager::Instance()->InDialogue(); };
    DialogueManager::Instance()->CheckDialogueTrigger<TriggerDialogueType::DecorationTaskStart>(task->Id);
    if (!storyIsOver()) co_await Until(storyIsOver);
    if (co_await Do(*task)) {
        DialogueManager::Instance()->CheckDialogueTrigger<TriggerDialogueType::DecorationTaskFinish>(task->Id);
        if (!storyIsOver()) co_await Until(storyIsOver);
    }
    if (!Guides().IsInGuide()) co_await Windows().Open<DecorationTaskWindow>();
}

}  // namespace Game
