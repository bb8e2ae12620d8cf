/*
 * Answers what a device does at a given level and what its next upgrade costs, from lists in its
 * row that hold one value per level or per upgrade. Player levels come from RestaurantProfile, and
 * a running level can change the cooking time. The rules for upgradable rows stand apart from
 * those for devices, and DeviceConfig::Check applies both to each row.
 */
#include "Game/Restaurant/Model/DeviceConfig.h"

#include "Game/Common/DataConfiguration/TableCheck.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/ActivityLevelConfig.h"
#include "Game/Restaurant/Model/DishGroupConfig.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"

namespace Game {

REGISTER_CLASS(DeviceConfig);

namespace {

// Compares the first two values only: {5, 4} counts as growing although it falls, {4, 4, 6}
// doesn't, and neither does a list with fewer than two values.
bool IsGrowing(const std::vector<int>& list) {
    return list.size() > 1 && list[0] != list[1];
}

}  // namespace

// A level of -1 skips the test of MinLevel but not NotUpgrade, so a fixed row is refused in either
// case.
bool UpgradableEntry::IsUpgradableBy(int levelId) const {
    return NotUpgrade != 1 && (levelId == -1 || levelId >= MinLevel);
}

// Searches from the end for the last upgrade whose level is reached. Entry i recommends the step
// to level i + 2: with {5, 12}, level 8 gives 2, level 12 gives 3 and level 3 gives 1. This needs
// the rising order that CheckUpgradable asks for.
int UpgradableEntry::GetRecommendedLevel(int levelId) const {
    for (size_t i = RecomLevels.size(); i-- > 0;)
        if (RecomLevels[i] <= levelId) return static_cast<int>(i) + 2;
    return 1;
}

// Also points the check at the row, which DeviceConfig::Check relies on, as it makes no such call
// itself.
void CheckUpgradable(TableCheck& check, const UpgradableEntry& row) {
    check.At(row);
    NeedsLevels(check, "MinLevel", {row.MinLevel});
    NeedsLevels(check, "RecomLevels", row.RecomLevels);
    check.Needs<DishGroupConfig>("DishGroup", row.DishGroup);
    check.That(Config<RestaurantConfig>().CheckIsValidRegionId(row.Region),
               "belongs to a restaurant that doesn't exist");
    check.That(!row.TextId.empty(), "needs the key of its name in TextId");
    check.That(row.MaxLevel > 0, "needs a MaxLevel of 1 or more");
    check.That(std::is_sorted(row.RecomLevels.begin(), row.RecomLevels.end()), "needs RecomLevels in rising order");
    // A row that can't be upgraded needs no upgrade lists, but the rules above hold for it too.
    if (row.NotUpgrade == 1) return;
    const std::pair<const char*, const std::vector<int>&> lists[] = {{"UpgradeGold", row.UpgradeGold},
                                                                     {"UpgradeDiamond", row.UpgradeDiamond},
                                                                     {"UpgradeTime", row.UpgradeTime},
                                                                     {"RecomLevels", row.RecomLevels}};
    // There is one upgrade fewer than there are levels: a MaxLevel of 3 needs two entries.
    for (const auto& [name, list] : lists) check.Covers(name, list.size(), row.MaxLevel - 1);
}

// The top level has to be caught first, since UpgradeGold has to cover only MaxLevel - 1 upgrades
// and has no price for another.
int DeviceEntry::CurCost() const {
    int level = Profile<RestaurantProfile>()->GetEntityLevel(Id);
    return level >= MaxLevel ? 0 : AtLevel(UpgradeGold, level);
}

int DeviceEntry::CurRecLevel() const {
    int level = Profile<RestaurantProfile>()->GetEntityLevel(Id);
    return level >= MaxLevel ? 0 : AtLevel(RecomLevels, level);
}

float DeviceConfig::GetCookTime(int id, int lv) const {
    const DeviceEntry* device = QueryById(id);
    if (!device) return -1;
    auto seconds = static_cast<float>(AtLevel(device->CookTime, lv));
    Handle<LevelManager> level = Level();
    // The rate is asked for only when there is a level with statistics; otherwise the table's
    // seconds hold. A rate of 0.5 turns 8 seconds into 4. The -1 for an unknown device has
    // returned before and is never scaled.
    return level && level->LevelStatistics ? seconds * level->DeviceSpeedRate() : seconds;
}

int DeviceConfig::GetOverCookTime(int id, int lv) const {
    return Of(id, -1, [lv](const DeviceEntry& device) { return AtLevel(device.OverCook, lv); });
}

int DeviceConfig::GetCookerNum(int id, int lv) const {
    return Of(id, -1, [lv](const DeviceEntry& device) { return AtLevel(device.Portions, lv); });
}

// An unknown device gives an empty list, which IsGrowing then takes as not growing.
std::vector<int> DeviceConfig::GetCookTime(int id) const {
    return Of(id, std::vector<int>(), [](const DeviceEntry& device) { return device.CookTime; });
}

std::vector<int> DeviceConfig::GetOverCookTime(int id) const {
    return Of(id, std::vector<int>(), [](const DeviceEntry& device) { return device.OverCook; });
}

std::vector<int> DeviceConfig::GetPortions(int id) const {
    return Of(id, std::vector<int>(), [](const DeviceEntry& device) { return device.Portions; });
}

bool DeviceConfig::IsGrowingCookTime(int id) const {
    return IsGrowing(GetCookTime(id));
}

bool DeviceConfig::IsGrowingOverCook(int id) const {
    return IsGrowing(GetOverCookTime(id));
}

bool DeviceConfig::IsGrowingPortions(int id) const {
    return IsGrowing(GetPortions(id));
}

// Includes devices that can't be upgraded, unlike GetCountOfLessLevel, and those whose MinLevel is
// the given level itself.
std::vector<int> DeviceConfig::GetDevicesIdByRegionAndLevel(int region, int levelId) const {
    return IdsOf(
        Where([=](const DeviceEntry& device) { return device.Region == region && device.MinLevel <= levelId; }));
}

int DeviceConfig::GetCountOfLessLevel(int level) const {
    return static_cast<int>(
        Where([=](const DeviceEntry& device) { return device.MinLevel <= level && device.NotUpgrade != 1; }).size());
}

void DeviceConfig::Check(TableCheck& check) const {
    check.IdsBeginWith("22");
    for (const DeviceEntry& device : Entries) {
        CheckUpgradable(check, device);
        // These lists hold a value for each level, the first included, so they need one entry more
        // than the upgrade lists.
        check.Covers("CookTime", device.CookTime.size(), device.MaxLevel);
        check.Covers("OverCook", device.OverCook.size(), device.MaxLevel);
        check.Covers("Portions", device.Portions.size(), device.MaxLevel);
    }
}

}  // namespace Game
