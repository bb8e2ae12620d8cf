// The shop.
#pragma once

#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

struct ShopWindowParameter {
    int OpenIndex = 0;  // of the tab; 1: boosters
};

class ShopWindow : public UnbuiltWindow<ShopWindowParameter> {
    WINDOW(ShopWindow)
};

}  // namespace Game
