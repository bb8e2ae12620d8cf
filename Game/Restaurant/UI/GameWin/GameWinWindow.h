// What a won level has brought. Opened with the list of its rewards, which the player has already.
#pragma once

#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

class GameWinWindow : public UnbuiltWindow {
    WINDOW(GameWinWindow)
};

}  // namespace Game
