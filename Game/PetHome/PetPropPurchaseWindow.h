// Sells three of a pet food.
#pragma once

#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

struct PetPropPurchaseWindowData {
    int PropId = 0;
};

class PetPropPurchaseWindow : public UnbuiltWindow<PetPropPurchaseWindowData> {
    WINDOW(PetPropPurchaseWindow)
};

}  // namespace Game
