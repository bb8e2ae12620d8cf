// Tasks and gifts for a player who comes back after a while.
#pragma once

#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

class ReturnTaskWindow : public UnbuiltWindow<> {
    WINDOW(ReturnTaskWindow)
};

}  // namespace Game
