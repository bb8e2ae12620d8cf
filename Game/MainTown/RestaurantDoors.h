// Which restaurants there are to enter.
#pragma once

namespace Game::RestaurantDoors {

bool HasKitchen(int restaurantId);  // else it is still to be built
bool IsOnDevice(int region);         // with its pictures; else they are still to be downloaded

}  // namespace Game::RestaurantDoors
