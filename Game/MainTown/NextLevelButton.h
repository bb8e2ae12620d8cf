// The big button of the town: the start of the player's next level.
#pragma once

#include "Engine/Stage/Component.h"
#include "Game/Engine.h"

namespace Game {

class NextLevelButton : public Component {
public:
    void Play();

    CLASS(NextLevelButton, Component)
    OPERATIONS(NextLevelButton, Play)
};

}  // namespace Game
