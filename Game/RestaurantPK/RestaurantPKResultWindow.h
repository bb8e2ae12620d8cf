// How a duel has ended.
#pragma once

#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

class RestaurantPKResultWindow : public UnbuiltWindow<> {
    WINDOW(RestaurantPKResultWindow)
};

}  // namespace Game
