// The offer to go on after a failed level.
#pragma once

#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

class GameFailReasonWindow : public UnbuiltWindow {
public:
    static void GiveUp();  // what declining costs: the heart, the boosters, the level

    WINDOW(GameFailReasonWindow)
};

}  // namespace Game
