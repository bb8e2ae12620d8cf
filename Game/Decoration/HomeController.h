// The home of a city with its rooms. It stands on the root of the home's template, beside the DecorationTaskController.
#pragma once

#include <vector>

#include "Engine/Core/Task.h"
#include "Engine/Stage/Component.h"
#include "Game/Engine.h"

namespace Game {

class DecorationItemBase;
class RoomController;

class HomeController : public Component {
public:
    static constexpr float RoomSize = 4.6f;  // half the height of the picture

    bool OnlyActiveOneRoom = false;  // the others are behind a RoomDoor

    Task<> Init();
    Task<> Arrive();  // the display, and whatever waits for the player here

    Handle<RoomController> Room(int id) const;       // absent when the home has no such room
    Handle<DecorationItemBase> Piece(int id) const;  // in a room that has been seen
    Task<> MoveIntoNewRoom(int id);                  // behind a cover; at once where all rooms are seen
    Task<> ReRefreshRoom();                          // what is seen, as the save has it now

private:
    void ListenToStories();
    void ShowRoom(const Handle<RoomController>& shown);
    std::vector<Handle<RoomController>> _rooms;

    CLASS(HomeController, Component, OnlyActiveOneRoom)
};

}  // namespace Game
