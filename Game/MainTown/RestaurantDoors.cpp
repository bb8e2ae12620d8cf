#include "Game/MainTown/RestaurantDoors.h"

#include "Engine/Assets/AssetPackage.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/Restaurant/Manager/RestaurantSceneController.h"

namespace Game::RestaurantDoors {

bool HasKitchen(int restaurantId) {
    return restaurantId <= SharedConsts::UnlockedRestaurant &&
           AssetPackage::Default().Has(RestaurantSceneController::AddressOf(restaurantId));
}

}  // namespace Game::RestaurantDoors
