// Says that all hearts are there, or for how long they are unlimited.
#pragma once

#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

class FullEnergyWindow : public UnbuiltWindow {
    WINDOW(FullEnergyWindow)
};

}  // namespace Game
