// Announces the season in the town.
#pragma once

#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

class RestaurantPKPreviewWindow : public UnbuiltWindow<> {
    WINDOW(RestaurantPKPreviewWindow)
};

}  // namespace Game
