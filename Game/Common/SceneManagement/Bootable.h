// The component that brings the game up, wherever it starts. Every scene waits for it before it is built.
#pragma once

#include "Engine/Core/Task.h"
#include "Engine/Stage/Component.h"
#include "Game/Engine.h"

namespace Game {

class Bootable : public Component {
public:
    virtual Task<> Boot() = 0;  // once; a later call ends at once

    CLASS(Bootable, Component)
};

}  // namespace Game
