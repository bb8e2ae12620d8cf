// Which restaurants the player may enter, and what the others wait for.
#pragma once

#include <string>

namespace Game::RestaurantDoors {

bool HasKitchen(int restaurantId);  // else it is still to be built
bool IsOpen(int restaurantId);
std::string WhatIsMissing(int restaurantId);  // a sentence for the player; empty when it is open
int OpenNext();  // the id of a restaurant that the player has earned since he was here last; 0: none

}  // namespace Game::RestaurantDoors
