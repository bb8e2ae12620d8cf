// Which restaurants the player may enter, and what the others wait for.
#pragma once

#include <string>

#include "Engine/Core/Task.h"
#include "Game/Engine.h"

namespace Game::RestaurantDoors {

bool HasKitchen(int restaurantId);  // else it is still to be built
bool IsOpen(int restaurantId);
std::string WhatIsMissing(int restaurantId);  // a sentence for the player; empty when it is open
Task<> TellWhatIsMissing(int restaurantId);   // in the window for it, else in one sentence

}  // namespace Game::RestaurantDoors
