/*
 * Answers whether a restaurant can be entered, from the game's own limit and from the assets.
 */
#include "Game/MainTown/RestaurantDoors.h"

#include "Engine/Assets/AssetPackage.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/HotUpdate/AssetUpdateHelper.h"
#include "Game/HotUpdate/HotUpdaterConfigHelper.h"
#include "Game/Restaurant/Manager/RestaurantSceneController.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"

namespace Game::RestaurantDoors {

// Both must hold: the id lies within the limit, and the package has the scene. Beyond the limit
// the package isn't asked.
bool HasKitchen(int restaurantId) {
    return restaurantId <= SharedConsts::UnlockedRestaurant &&
           AssetPackage::Default().Has(RestaurantSceneController::AddressOf(restaurantId));
}

// Takes a region, unlike HasKitchen, and turns it into the restaurant id that ends the asset
// label.
bool IsOnDevice(int region) {
    const int restaurant = Config<RestaurantConfig>().GetIdByRegionId(region);
    return AssetUpdateHelper::Instance().IsExistsAsset(HotUpdaterConfigHelper::RestaurantLabel +
                                                       std::to_string(restaurant));
}

}  // namespace Game::RestaurantDoors
