// Pointer events of a scene object: what a finger does to the topmost collider at or below it, unless a window is in
// the way. A collider without a target among its parents covers those behind it all the same.
#pragma once

#include "Engine/Core/Event.h"
#include "Engine/Stage/Component.h"
#include "Engine/Stage/EventBinding.h"

namespace Engine {

struct Pointer {
    int FingerId = -1;
    Vec2 Screen;
    Vec2 World;
};

class PointerTarget : public Component {
public:
    Event<const Pointer&> Down;
    Event<const Pointer&> Up;     // where it went down, wherever the finger is now
    Event<const Pointer&> Click;  // released where it went down
    Event<const Pointer&> Enter;  // also while a finger slides over it
    Event<const Pointer&> Exit;   // and when the finger lifts
    EventBinding OnClick;         // authored; runs after Click

    void RaiseClick(const Pointer& pointer = {});

    CLASS(PointerTarget, Component, OnClick)
};

}  // namespace Engine
