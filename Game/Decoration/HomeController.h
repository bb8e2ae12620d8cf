// The home of a city: its rooms, and what the player does in them. It stands on the root of the home's template.
#pragma once

#include <optional>
#include <vector>

#include "Engine/Core/Task.h"
#include "Engine/Stage/Component.h"
#include "Game/Engine.h"

namespace Game {

class DecorationItemBase;
class RoomController;
class TouchItemBase;
struct DecorationTaskEntry;

class HomeController : public Component {
public:
    void Init();
    Task<> Arrive();  // the display, and whatever waits for the player here

private:
    Handle<RoomController> Room(int id) const;  // absent when the home has no such room
    Handle<DecorationItemBase> Piece(int id) const;
    Task<> LookAt(Handle<SceneObject> place);
    void OnHeldDown(const Handle<TouchItemBase>& item);

    // The player tries skins on; none when he leaves it as it was.
    Task<std::optional<int>> ChooseSkin(Handle<DecorationItemBase> piece, bool isFree);
    Task<> Redecorate(Handle<DecorationItemBase> piece);

    Task<> Perform(const DecorationTaskEntry* task);
    Task<bool> Do(const DecorationTaskEntry& task);
    bool PayStep(const DecorationTaskEntry& task);

    std::vector<Handle<RoomController>> _rooms;
    bool _isBusy = false;  // with a task, or a piece that is being changed

    CLASS(HomeController, Component)
};

}  // namespace Game
