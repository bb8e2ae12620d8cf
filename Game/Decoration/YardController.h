// What stands before Grandma's house in the town. Once the home is done, the player decorates that, too.
#pragma once

#include "Engine/Stage/Component.h"
#include "Game/Engine.h"

namespace Game {

class YardController : public Component {
protected:
    void OnStart() override;
    CLASS(YardController, Component)
};

}  // namespace Game
