// Offers to feed a pet that is too hungry for the level, or to go without it.
#pragma once

#include <functional>

#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

struct PetEnergyNotEnoughTipsWindowData {
    int PetId = 0;
    std::function<void(int petId)> EnterLevel;  // 0: without a pet
};

class PetEnergyNotEnoughTipsWindow : public UnbuiltWindow {
    WINDOW(PetEnergyNotEnoughTipsWindow)
};

}  // namespace Game
