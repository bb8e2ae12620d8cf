// A room of the home with its furniture. A locked one lies in the dark until its task opens it. Its children are the
// pieces, Center, where the camera looks at it, and Lock.
#pragma once

#include <vector>

#include "Engine/Core/Task.h"
#include "Game/MainTown/TouchItem.h"

namespace Game {

class DecorationItemBase;

class RoomController : public Component {
public:
    int Id = 0;

    void InitDecoration();
    Handle<DecorationItemBase> GetDecorationItemById(int id) const;  // absent when it stands elsewhere
    Handle<SceneObject> RoomCenter() const { return GetObject().Find("Center"); }
    Task<> Unlock();  // only to be seen

private:
    std::vector<Handle<DecorationItemBase>> _decorations;
    CLASS(RoomController, Component, Id)
};

// The way to another room, in a home that shows one at a time. It is there when that room is open.
class RoomDoor : public TouchItemBase {
public:
    int NextRoomId = 0;

    void Refresh();
    bool TakesTaps() const override { return true; }
    void OnHeldDown() override;
    CLASS(RoomDoor, TouchItemBase, NextRoomId)
};

// The dark over a locked room. A tap on it tells why.
class RoomMask : public TouchItemBase {
public:
    bool TakesTaps() const override { return true; }
    void OnHeldDown() override;
    CLASS(RoomMask, TouchItemBase)
};

}  // namespace Game
