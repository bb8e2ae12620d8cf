/*
 * Connects the rows of the device and ingredient tables with the player's saved records of them.
 * An entity id leads to its row, the row's region to the restaurant, and the kind of entity to the
 * right list there. The const queries go through FindEntity or FindRestaurant and treat a missing
 * record as an answer of its own, whereas GetUpgradableEntryById makes one. Some changes are
 * written to the cache here, but UpgradeEntityLevel leaves that to its caller.
 */
#include "Game/Restaurant/Model/KitchenProgress.h"

#include <algorithm>

#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Restaurant/Model/ActivityLevelConfig.h"
#include "Game/Restaurant/Model/DeviceConfig.h"
#include "Game/Restaurant/Model/IngredientConfig.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/WorldMap/CityConfig.h"

namespace Game {

// Cities from this number up belong to activities, whose levels stand in a table of their own.
constexpr int FirstEventCity = static_cast<int>(ActivityLevelType::MiniMap_1);

static const UpgradableEntry* RowOf(int entityId) {
    return PersistentObjectLocator::Get<GameConfig>().QueryById<UpgradableEntry>(entityId);
}

// Whatever isn't a device counts as an ingredient, even an id that no table has, so callers look
// for the row first.
static SlotType TypeOfEntity(int entityId) {
    return Config<DeviceConfig>().CheckIsDevice(entityId) ? SlotType::Device : SlotType::Ingredient;
}

std::shared_ptr<RestaurantEntry> KitchenProgress::RestaurantOf(int entityId) {
    const UpgradableEntry* row = RowOf(entityId);
    return GetRestaurantEntryByRegionId(row ? row->Region : 0);
}

std::shared_ptr<UpgradableEntityEntry> KitchenProgress::FindEntity(int entityId) const {
    const UpgradableEntry* row = RowOf(entityId);
    auto restaurant = row ? FindRestaurant(row->Region) : nullptr;
    if (!restaurant) return nullptr;
    return TypeOfEntity(entityId) == SlotType::Device ? restaurant->QueryDeviceEntity(entityId)
                                                      : restaurant->QueryIngredientEntity(entityId);
}

// Never returns null, which GetEntityLevel and UpgradeEntityLevel rely on. For an unknown id the
// record is a temporary one, and changes to it are lost.
std::shared_ptr<UpgradableEntityEntry> KitchenProgress::GetUpgradableEntryById(int uId) {
    // What no table has belongs to no restaurant, and its record would stay in the save for good.
    if (!RowOf(uId)) return std::make_shared<UpgradableEntityEntry>(uId);
    return RestaurantOf(uId)->GetOrCreateEntity(TypeOfEntity(uId), uId);
}

std::shared_ptr<UpgradableEntityEntry> KitchenProgress::DebugGetUpgradableEntryById(int uId) {
    return RowOf(uId) ? GetUpgradableEntryById(uId) : nullptr;
}

bool KitchenProgress::UpdateRestaurantEntity(int uId) {
    if (!RowOf(uId)) return false;
    bool hasRisen = RestaurantOf(uId)->UpdateEntity(TypeOfEntity(uId), uId);
    // Saved even when the level hasn't risen at once.
    SaveToCache();
    return hasRisen;
}

bool KitchenProgress::UpgradeEntityLevel(int uId) {
    return GetUpgradableEntryById(uId)->Rise();
}

// Both prices are 0 for an unknown item, so 0 alone doesn't prove that an upgrade is free.
int KitchenProgress::GetWorkTableUpgradeGoldAndDiamond(int itemId, int level, int& costDiamond) const {
    const UpgradableEntry* row = RowOf(itemId);
    costDiamond = row ? AtLevel(row->UpgradeDiamond, level) : 0;
    return row ? AtLevel(row->UpgradeGold, level) : 0;
}

std::vector<int> KitchenProgress::GetWorkTablesIdByRegion(SlotType type, int restaurantId) const {
    return type == SlotType::Device ? Config<DeviceConfig>().GetDevicesIdByRegion(restaurantId)
                                    : Config<IngredientConfig>().GetIngredientsIdByRegion(restaurantId);
}

std::string KitchenProgress::GetWorkTableNameByRegionId(int itemId) const {
    const UpgradableEntry* row = RowOf(itemId);
    return row ? row->TextId : "";
}

// Within a level, only the item whose MinLevel is that very level counts. What is there from the
// restaurant's first level on is never announced: if that level is 101, an item with MinLevel 101
// is not new, while for one with 105 the restaurant's own record decides.
bool KitchenProgress::IsNewLockedItem(int itemId, int levelId, bool isInLevel) {
    const UpgradableEntry* row = RowOf(itemId);
    if (!row || (isInLevel && levelId != row->MinLevel)) return false;
    int first = row->CityId >= FirstEventCity ? Config<ActivityLevelConfig>().GetMinLevelIdByRegion(row->Region)
                                              : Config<LevelConfig>().GetMinLevelIdByRegion(row->Region);
    return row->MinLevel != first && RestaurantOf(itemId)->IsUnLockedItem(itemId, isInLevel);
}

void KitchenProgress::AddUnLockedItem(int itemId, bool isInLevel) {
    RestaurantOf(itemId)->AddUnLockedItem(itemId, isInLevel);
    SaveToCache();
}

// Without a record there has been no upgrade to show, so the answer is false.
bool KitchenProgress::CheckNeedPlayUpgradeAnimation(int entryId) const {
    auto entity = FindEntity(entryId);
    return entity && !entity->IsPlayedUpgradeAnimInLevel;
}

void KitchenProgress::SetPlayedUpgradeEffectInRestaurant(int entryId) {
    if (auto entity = FindEntity(entryId)) entity->IsPlayedUpgradeAnimInLevel = true;
    SaveToCache();
}

// Compares the lowest level among the devices with that among the ingredients, leaving out those
// at their maximum. Devices at 3 and 5 against ingredients at 2 and 6 give Ingredient; a tie gives
// Device.
SlotType KitchenProgress::GetLowestLevelTypeInRestaurant(int restaurantId) const {
    auto restaurant = FindRestaurant(restaurantId);
    if (!restaurant) return SlotType::Device;
    // One that has no record yet is still at level 1.
    auto lowest = [](const Entities& entities, const std::vector<int>& ids) {
        // Remains 100 when nothing is left to upgrade, so that the other kind wins as long as its
        // levels are lower.
        int level = 100;
        for (int id : ids) {
            auto entity = FindById(entities, id);
            if (!entity) return 1;
            if (!entity->IsMaxLevel()) level = std::min(level, entity->Level);
        }
        return level;
    };
    int device =
        lowest(restaurant->Devices, Config<DeviceConfig>().GetCanUpgradeDeviceIdsByRegion(restaurantId, LevelId));
    int ingredient = lowest(restaurant->Ingredients,
                            Config<IngredientConfig>().GetCanUpgradeIngredientIdsByRegion(restaurantId, LevelId));
    return ingredient < device ? SlotType::Ingredient : SlotType::Device;
}

bool KitchenProgress::CheckIsAllMaxLevelInRestaurant(int restaurantId, bool isDevice) const {
    auto restaurant = FindRestaurant(restaurantId);
    if (!restaurant) return false;
    std::vector<int> ids = isDevice ? Config<DeviceConfig>().GetCanUpgradeDeviceIdsByRegion(restaurantId, -1)
                                    : Config<IngredientConfig>().GetCanUpgradeIngredientIdsByRegion(restaurantId, -1);
    // An entity without a record is not at its maximum. A restaurant with nothing to upgrade
    // counts as finished, since all_of is true for an empty list.
    return std::all_of(ids.begin(), ids.end(), [&](int id) {
        auto entity = isDevice ? restaurant->QueryDeviceEntity(id) : restaurant->QueryIngredientEntity(id);
        return entity && entity->IsMaxLevel();
    });
}

// Goes through the restaurants in the player's progress, so one of this city that has no entry
// there can't make the answer true.
bool KitchenProgress::CheckAnyDeviceOrIngredientCanUpgradeOnCity(int cityId, int currency) const {
    std::vector<int> regions = Config<CityConfig>().GetRestaurantById(cityId);
    return std::any_of(Restaurants.begin(), Restaurants.end(), [&](const auto& restaurant) {
        return std::find(regions.begin(), regions.end(), restaurant->Id) != regions.end() &&
               restaurant->CheckAnyEntryUpgradable(currency);
    });
}

}  // namespace Game
