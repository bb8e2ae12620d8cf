// The entrance to the duel of two restaurants.
#pragma once

#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

class RestaurantPKMainWindow : public UnbuiltWindow<> {
    WINDOW(RestaurantPKMainWindow)
};

}  // namespace Game
