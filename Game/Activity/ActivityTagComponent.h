// The sign of a running event beside the start and the end of a level. It keeps its place and stays hidden until an
// event wants it.
#pragma once

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIComponent.h"
#include "Game/Engine.h"

namespace Game {

class ActivityTagComponent : public UIComponent {
public:
    Vec2 InitPos;  // where its layout has put it

    Task<> Initialize();
};

}  // namespace Game
