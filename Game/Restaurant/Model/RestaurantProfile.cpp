/*
 * Repairs a save against the current tables and gives developers shortcuts through the player's
 * progress. The repair first drops empty records, then corrects the current city, each
 * restaurant's record and the level numbers, and the later steps rely on what the earlier ones
 * removed. The shortcuts all set LevelId, after which the next level is looked for; the two jumps
 * also fill the records up to it through DebugPass() and unlock the buildings that go with them.
 */
#include "Game/Restaurant/Model/RestaurantProfile.h"

#include <algorithm>

#include "Engine/Data/Format.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Logging/Logger.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/MainTown/BuildingProfile.h"
#include "Game/Restaurant/Model/DeviceConfig.h"
#include "Game/Restaurant/Model/IngredientConfig.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/Places.h"
#include "Game/WorldMap/CityConfig.h"
#include "Game/WorldMap/CityProfile.h"

namespace Game {

REGISTER_CLASS(RestaurantProfile);

constexpr int FirstRestaurant = 35000;  // plus its number

void RestaurantProfile::FixErrorData() {
    // Has to come first, because the loop over Restaurants below follows each pointer without a
    // check.
    bool hasChanged = std::erase(Restaurants, nullptr) > 0;
    const auto& cities = Config<CityConfig>();
    for (; cities.GetCityFlag(_curCityId) == -1; hasChanged = true)  // nobody lives in a city that is still to be built
        _curCityId = cities.GetPreCityId(_curCityId);
    // A town before this one has a new restaurant since the player moved on: his next level is there.
    const auto& levels = Config<LevelConfig>().AllEntries();
    // Takes the first match, so it relies on the table being in ascending order of Id. With
    // LevelId 1005 and rows 1005, 1006 (Flag -1) and 1007, it finds 1007.
    auto next = std::ranges::find_if(levels, [this](const LevelEntry& level) {
        return level.Flag != -1 && level.Id > LevelId;
    });
    // The city only ever moves back here. A player with LevelId 0, or with no level left to play,
    // stays where he is.
    if (LevelId > 0 && next != levels.end() && next->CityId < _curCityId) {
        _curCityId = next->CityId;
        hasChanged = true;
    }
    // The |= calls FixRestaurant() even when hasChanged is already true; a short-circuiting ||
    // would skip the remaining restaurants.
    for (const auto& restaurant : Restaurants) hasChanged |= FixRestaurant(*restaurant);
    // Runs after the loop for two reasons: it reads score->Id, so null scores must be gone, and it
    // may add a record to Restaurants, which would invalidate that loop's iterators.
    for (int region : {1, 2, 3, 4}) FixLevelsBeyondContent(region);

    // This one was once sold beyond its highest level.
    if (auto entity = GetRestaurantEntryByRegionId(1)->QueryIngredientEntity(FirstKitchen::Coffee);
        entity && entity->IsMaxLevel()) {
        entity->Level = entity->MaxLevel();
        entity->IsUpgrading = entity->IsNeedPlayUpgradeAnim = false;
        entity->IsPlayedUpgradeAnimInLevel = true;
        entity->LeftTime.clear();
    }
    if (hasChanged) SaveToCache();
}

// Things that have left their tables go, and lost scores come back.
bool RestaurantProfile::FixRestaurant(RestaurantEntry& restaurant) {
    const auto& devices = Config<DeviceConfig>();
    const auto& ingredients = Config<IngredientConfig>();
    size_t gone = std::erase(restaurant.LevelScores, nullptr);
    gone += std::erase_if(restaurant.Devices,
                          [&](const auto& entity) { return !entity || !devices.QueryById(entity->Id); });
    gone += std::erase_if(restaurant.Ingredients,
                          [&](const auto& entity) { return !entity || !ingredients.QueryById(entity->Id); });
    // The key count is cached in the record, so it is dropped here to be counted again from the
    // cleaned lists.
    restaurant.CleanKeyCount();
    // Only a record with passed levels and no score at all gets its stars back; a single surviving
    // score leaves it as it is.
    if (restaurant.PassedLv <= 0 || !restaurant.LevelScores.empty()) return gone > 0;
    restaurant.FixErrorData();
    return true;
}

void RestaurantProfile::FixLevelsBeyondContent(int region) {
    const auto& levels = Config<LevelConfig>();
    int count = levels.GetMaxRegionLvlByRegion(region);
    if (count == -1) return;
    auto restaurant = GetRestaurantEntryByRegionId(region);
    restaurant->PassedLv = std::min(restaurant->PassedLv, count);
    std::erase_if(restaurant->LevelScores, [=](const auto& score) { return score->Id > count; });

    // Ids between this restaurant's last level and the next one's first belong to no level. With
    // last 1040 and next 2001, 1055 becomes 1040, while 1040 and 2001 stay.
    int last = levels.GetMaxLevelIdByRegion(region), next = levels.GetMinLevelIdByRegion(region + 1);
    for (int* level : {&LevelId, &LastLevelId})
        if (*level > last && *level < next) *level = last;
}

bool RestaurantProfile::ClearInfo() {
    LastLevelId = LevelId = 0;
    ShowedFailReasons.clear();
    for (const auto& restaurant : Restaurants) restaurant->ClearInfo();
    Restaurants.clear();
    SaveToCache();
    return true;
}

// Makes newLevel the next one to play by storing the active level before it: with 1001, 1002 and
// 1003 in the table, 1003 stores 1002. The first active level and an unknown number are stored
// unchanged. The maximum keeps LevelId from going down.
void RestaurantProfile::ChangeLevelId(int newLevel) {
    int before = newLevel;
    for (const LevelEntry& level : Config<LevelConfig>().AllEntries()) {
        if (level.Flag == -1) continue;
        if (level.Id == newLevel) {
            newLevel = before;
            break;
        }
        before = level.Id;
    }
    LevelId = std::max(LevelId, newLevel);
    SaveToCache();
}

// Gives each level three stars with no record or combo, and leaves saving the profile to the
// caller.
void RestaurantProfile::DebugPass(const std::vector<const LevelEntry*>& levels) {
    for (const LevelEntry* level : levels)
        GetRestaurantEntryByRegionId(level->Region)->UpdatePassedLevel(level->RegionLvl, 3, 0, 0);
}

void RestaurantProfile::DebugChangePassedLevel(int targetLevel) {
    const auto& all = Config<LevelConfig>().AllEntries();
    const LevelEntry* target = Config<LevelConfig>().QueryById(targetLevel);
    if (target && target->Flag == -1) target = nullptr;
    Logger::Info(Format("[DebugChangePassedLevel] {0} position {1}", targetLevel, target ? target - all.data() : -1));
    if (!target) return;
    // The first row has no predecessor, so it is stored itself and counts as passed. Unlike
    // ChangeLevelId(), this can also lower LevelId.
    LevelId = target == all.data() ? targetLevel : (target - 1)->Id;
    std::vector<const LevelEntry*> passed;
    for (const LevelEntry& level : all) {
        if (level.Flag != -1 && level.Id <= LevelId) passed.push_back(&level);
        // Compares with the target, not with LevelId, so that the target's own restaurant is
        // unlocked too: region 3 is building 35003.
        if (level.Id <= targetLevel) Profile<BuildingProfile>()->DebugUnlock(FirstRestaurant + level.Region);
    }
    DebugPass(passed);
    SaveToCache();
}

void RestaurantProfile::DebugJumpCity(int targetCity) {
    int former = Config<CityConfig>().GetPreCityId(targetCity);
    // A negative answer becomes 0, which stands for no level won.
    LevelId = std::max(Config<LevelConfig>().GetMaxLevelIdByCityId(former), 0);
    std::vector<const LevelEntry*> passed;
    for (const LevelEntry& level : Config<LevelConfig>().AllEntries())
        if (level.Flag != -1 && level.CityId <= former) passed.push_back(&level);
    DebugPass(passed);
    for (int region : Config<CityConfig>().GetRestaurantById(targetCity))
        Profile<BuildingProfile>()->DebugUnlock(FirstRestaurant + region);
    for (int city = Cities::First; city < targetCity; ++city)
        Profile<CityProfile>()->GetCityEntityById(city)->State = CityState::Unlock;
    SaveToCache();
}

}  // namespace Game
