// What a won level has brought. Opened with the list of its rewards, which the player has already.
#pragma once

#include "Engine/Toolkit/UIGraph.h"
#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

class GameWinWindow : public UnbuiltWindow {
public:
    bool IsSkipAnimation = false;  // everything from now on takes no time
    Handle<UIGraph> PetPlace;

    void SkipAnimation() {}  // shows all that is still to come

    WINDOW(GameWinWindow)
};

}  // namespace Game
