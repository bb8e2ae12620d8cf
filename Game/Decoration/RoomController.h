// A room of the home with its furniture. A locked one lies in the dark until its task opens it. Its children are
// Center, where the camera looks at it, Lock, and the pieces. Those may lie in a template of their own, which comes
// when the room is first needed, and until then may still be on the server.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Engine/Core/Task.h"
#include "Game/MainTown/TouchItem.h"

namespace Game {

class DecorationItemBase;

class RoomController : public Component {
public:
    int Id = 0;
    std::string RootNodePath;  // of that template

    bool IsMissing() const;                                          // its furniture isn't on the device
    bool FetchMissing() const;                                       // the same; the player sees it come
    Task<> InitDecoration();                                         // as the save has it; nothing while it is missing
    Handle<DecorationItemBase> GetDecorationItemById(int id) const;  // absent when it stands elsewhere
    Handle<SceneObject> RoomCenter() const { return GetObject().Find("Center"); }
    Task<> Unlock();  // only to be seen

private:
    std::string Download() const;  // that brings its furniture
    std::optional<Task<Handle<SceneObject>>> _content;
    std::vector<Handle<DecorationItemBase>> _decorations;
    CLASS(RoomController, Component, Id, RootNodePath)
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

// The dark over a locked room, or one that isn't on the device. A tap on it tells why.
class RoomMask : public TouchItemBase {
public:
    bool TakesTaps() const override { return true; }
    void OnHeldDown() override;
    CLASS(RoomMask, TouchItemBase)
};

}  // namespace Game
