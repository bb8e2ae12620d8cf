#include "Game/MainTown/RestaurantDoors.h"

#include <algorithm>

#include "Engine/Assets/AssetPackage.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/MainTown/BuildingProfile.h"
#include "Game/MainTown/NewModuleUnlockWindow.h"
#include "Game/Restaurant/Manager/RestaurantSceneController.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"

namespace Game::RestaurantDoors {

static int KeysMissing(const RestaurantDataEntry& restaurant) {
    return restaurant.UnLockKey - Profile<RestaurantProfile>()->QueryKeyCountByCityId(restaurant.CityId);
}

// The first restaurant asks for no levels.
static bool IsEverythingBeforeWon(const RestaurantDataEntry& restaurant) {
    return restaurant.Region == 1 || Profile<RestaurantProfile>()->IsPassedAllLevelOnRegion(restaurant.Region - 1);
}

bool HasKitchen(int restaurantId) {
    return restaurantId <= SharedConsts::UnlockedRestaurant &&
           AssetPackage::Default().Has(RestaurantSceneController::AddressOf(restaurantId));
}

bool IsOpen(int restaurantId) {
    return HasKitchen(restaurantId) && Profile<BuildingProfile>()->QueryIsUnlockById(restaurantId);
}

std::string WhatIsMissing(int restaurantId) {
    const auto& restaurants = Config<RestaurantConfig>();
    const RestaurantDataEntry* restaurant = restaurants.QueryById(restaurantId);
    if (!restaurant || !HasKitchen(restaurantId)) return StringUtils::GetLocalizedString("COMING_SOON");
    if (IsOpen(restaurantId)) return "";
    if (!IsEverythingBeforeWon(*restaurant))
        return StringUtils::GetLocalizedString("TOWN_WIN_LEVELS_FIRST",
                                               restaurants.GetNameByRegionId(restaurant->Region - 1));
    return StringUtils::GetLocalizedString("TOWN_KEYS_MISSING", std::max(KeysMissing(*restaurant), 0),
                                           restaurants.GetNameByRegionId(restaurant->Region));
}

Task<> TellWhatIsMissing(int restaurantId) {
    NewModuleUnlockWindowData data{.Id = Config<RestaurantConfig>().GetRegionId(restaurantId),
                                   .NewModuleType = NewModuleType::Restaurant};
    if (!co_await Windows().Open<NewModuleUnlockWindow>(data)) UIWindowHelper::ShowTips(WhatIsMissing(restaurantId));
}

}  // namespace Game::RestaurantDoors
