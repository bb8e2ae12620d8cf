// Sells or gives hearts to a player who has too few.
#pragma once

#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

class MoreEnergyWindow : public UnbuiltWindow {
    WINDOW(MoreEnergyWindow)
};

}  // namespace Game
