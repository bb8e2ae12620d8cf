// Carries out what the player has chosen in the list of tasks: the camera goes there, something is cleared away, put up
// or opened, and the stars are paid in that moment. Stories may come before and after it; then the list is back.
#pragma once

#include <string>

#include "Engine/Core/Task.h"
#include "Engine/Stage/Component.h"
#include "Game/Engine.h"

namespace Game {

class DecorationItemBase;
class RoomController;
struct DecorationTaskEntry;

class DecorationTaskController : public Component {
protected:
    void OnCreate() override;

private:
    Task<> Perform(const DecorationTaskEntry* task);
    Task<> Do(const DecorationTaskEntry& task);
    Task<> Replace(const DecorationTaskEntry& task, Handle<DecorationItemBase> piece);
    Task<> Unlock(const DecorationTaskEntry& task, Handle<DecorationItemBase> piece);
    Task<> Remove(const DecorationTaskEntry& task, Handle<DecorationItemBase> piece);
    Task<> UnlockRoom(const DecorationTaskEntry& task, Handle<RoomController> room);
    Task<> NewDay(const DecorationTaskEntry& task);
    Task<> Admire(Handle<RoomController> room);
    Task<> Celebrate(const DecorationTaskEntry& task, Handle<RoomController> room);
    Task<> ThrowPaper(std::string side, Vec3 from);
    bool PayStep(const DecorationTaskEntry& task);

    bool _isBusy = false;
    CLASS(DecorationTaskController, Component)
};

}  // namespace Game
