// The devices and ingredients of the player's kitchens: their levels, which of them are new, and which to raise next.
// They are named by id. Reading a level makes its record without saving it.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Game/Restaurant/Model/LevelProgress.h"

namespace Game {

class KitchenProgress : public LevelProgress {
public:
    std::shared_ptr<UpgradableEntityEntry> FindEntity(int entityId) const;  // null: nobody has touched it yet
    std::shared_ptr<UpgradableEntityEntry> GetUpgradableEntryById(int uId);
    std::shared_ptr<UpgradableEntityEntry> DebugGetUpgradableEntryById(int uId);  // null when no table has it
    int GetEntityLevel(int uId) { return GetUpgradableEntryById(uId)->Level; }
    bool UpdateRestaurantEntity(int uId);  // after the price was paid; true when the level rose at once
    bool UpgradeEntityLevel(int uId);      // rises along with another one; saved by that one
    int GetWorkTableUpgradeGoldAndDiamond(int itemId, int level, int& costDiamond) const;
    int GetWorkTableMinLevel(int itemId) const { return RestaurantEntry::GetItemMinLevel(itemId); }
    std::vector<int> GetWorkTablesIdByRegion(SlotType type, int restaurantId) const;
    std::string GetWorkTableNameByRegionId(int itemId) const;

    bool IsNewLockedItem(int itemId, int levelId, bool isInLevel);  // it is to be announced
    void AddUnLockedItem(int itemId, bool isInLevel);
    bool CheckNeedPlayUpgradeAnimation(int entryId) const;
    void SetPlayedUpgradeEffectInRestaurant(int entryId);

    SlotType GetLowestLevelTypeInRestaurant(int restaurantId) const;  // the upgrade page to open first
    bool CheckIsAllMaxLevelInRestaurant(int restaurantId, bool isDevice) const;
    bool CheckAnyDeviceOrIngredientCanUpgradeOnCity(int cityId, int currency) const;

private:
    std::shared_ptr<RestaurantEntry> RestaurantOf(int entityId);
};

}  // namespace Game
