// Which restaurants there are to enter.
#pragma once

namespace Game::RestaurantDoors {

bool HasKitchen(int restaurantId);  // else it is still to be built

}  // namespace Game::RestaurantDoors
