// What stands before a town's home. Once the home is done, the player decorates that, too.
#pragma once

#include "Engine/Stage/Component.h"
#include "Game/Engine.h"

namespace Game {

class YardController : public Component {
public:
    int LastTask = 0;  // of the home

protected:
    void OnStart() override;
    CLASS(YardController, Component, LastTask)
};

}  // namespace Game
