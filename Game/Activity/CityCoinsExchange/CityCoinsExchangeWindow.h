// Sells things for the coins of the city that the player has just left.
#pragma once

#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

class CityCoinsExchangeWindow : public UnbuiltWindow<> {
    WINDOW(CityCoinsExchangeWindow)
};

}  // namespace Game
