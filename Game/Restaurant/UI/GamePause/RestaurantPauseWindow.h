// Stands over a paused level; closing it lets the level go on.
#pragma once

#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

class RestaurantPauseWindow : public UnbuiltWindow {
    WINDOW(RestaurantPauseWindow)
};

}  // namespace Game
