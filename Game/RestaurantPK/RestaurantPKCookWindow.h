// The moment before a duel: both cooks meet, then the session says that the scene is ready and waits for the start.
#pragma once

#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

class RestaurantPKCookWindow : public UnbuiltWindow<> {
public:
    bool IsClose = false;  // the level may go on, or the session is lost

private:
    WINDOW(RestaurantPKCookWindow)
};

}  // namespace Game
