/*
 * Tracks how far the player has come in the town and answers what is passed, open or next. LevelId
 * is the highest level passed, below 1 before the first one, and most answers come from comparing
 * it with the level table. UpdatePassedLevel hands a result to the record of its restaurant and
 * raises LevelId if that record reports a pass. The same restaurant records hold the current extra
 * level and the counters that move its difficulty. Methods that change something save to the cache
 * before they return.
 */
#include "Game/Restaurant/Model/LevelProgress.h"

#include <algorithm>

#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/DebugProfile.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/Restaurant/LevelStartMessages.h"
#include "Game/Restaurant/Model/ExtraLevelConfig.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"
#include "Game/WorldMap/CityProfile.h"

namespace Game {

constexpr int LastTownRestaurant = 35900;  // events have the ids beyond

// Before the first pass LevelId is in no row, so this and the next two methods log a missing level
// and give -1.
int LevelProgress::MaxPassRegionId() const {
    return Config<LevelConfig>().GetRegionById(LevelId);
}

int LevelProgress::MaxPassLvl() const {
    return Config<LevelConfig>().GetTotalLvById(LevelId);
}

int LevelProgress::MaxPassCityId() const {
    return Config<LevelConfig>().GetCityId(LevelId);
}

// The restaurant of the next level, not of the last one passed: after the final level of
// restaurant 2 this is 3. At the end of the game it stays with the last restaurant.
int LevelProgress::CurRegionId() const {
    if (LevelId < 1) return 1;
    const auto& levels = Config<LevelConfig>();
    int next = levels.GetNextLevelId(LevelId);
    return levels.GetRegionById(next == -1 ? LevelId : next);
}

// For unlocking, the answer is the next level of the whole town, or LevelId itself at the end.
// Otherwise the next level counts only if it lies in the current city. Before the first pass both
// ways give the first row, or -1 for an empty table.
int LevelProgress::GetNextLevelId(bool isForUnlock) {
    const auto& levels = Config<LevelConfig>();
    if (LevelId < 1) return levels.AllEntries().empty() ? -1 : levels.AllEntries().front().Id;
    int next = levels.GetNextLevelId(LevelId);
    if (isForUnlock) return next == -1 ? LevelId : next;
    if (next != -1 && levels.GetCityId(next) == CurCityId()) return next;
    // The current city has nothing new to offer, so the player gets the highest level of the
    // restaurant played last, or LevelId if that level is unknown.
    const LevelEntry* last = levels.QueryById(LastLevelId);
    return last ? levels.GetMaxLevelIdByRegion(last->Region) : LevelId;
}

bool LevelProgress::IsPassedAllLevelByCity(int cityId) const {
    int last = Config<LevelConfig>().GetMaxLevelIdByCityId(cityId);
    // A city without levels gives -1 and must be ruled out first, as every LevelId from -1 up
    // would pass the comparison. UnlockedLevel caps the demand: if a city ends at 21002040 and the
    // cap is 21002030, reaching 21002030 is enough.
    return last != -1 && LevelId >= std::min(last, SharedConsts::UnlockedLevel);
}

bool LevelProgress::IsPassedAllLevelOnRegion(int region) const {
    int last = Config<LevelConfig>().GetMaxLevelIdByRegion(region);
    return last != -1 && LevelId >= last;
}

int LevelProgress::GetMaxPassedRegion() const {
    if (LevelId < 1) return 0;
    const auto& levels = Config<LevelConfig>();
    int region = levels.GetRegionById(LevelId);
    if (region < 1) return 0;
    // Takes restaurants to be numbered in the order of play. Halfway through restaurant 4 the
    // answer is 3, and with its last level passed it is 4; within restaurant 1 it is 0.
    return LevelId == levels.GetMaxLevelIdByRegion(region) ? region : region - 1;
}

bool LevelProgress::CheckRestaurantUnlock(int restaurantId) const {
    // Event restaurants don't depend on progress in the town.
    if (restaurantId > LastTownRestaurant) return true;
    const auto& restaurants = Config<RestaurantConfig>();
    return restaurants.CheckIsRestaurant(restaurantId) && restaurants.GetRegionId(restaurantId) <= GetMaxPassedRegion();
}

int LevelProgress::GetPassedMaxLevelIdByCity(int cityId) const {
    if (LevelId < 1) return 0;
    const auto& levels = Config<LevelConfig>();
    int city = levels.GetCityId(LevelId);
    if (cityId == city) return LevelId;
    // An earlier city counts as passed to its end, a later one as not begun. This relies on city
    // numbers that rise in the order of play.
    return cityId < city ? levels.GetMaxLevelIdByCityId(cityId) : 0;
}

int LevelProgress::GetPassedMaxLvlByCity(int cityId) const {
    int level = GetPassedMaxLevelIdByCity(cityId);
    // Catches both 0 for a city not reached and -1 for one without levels, so neither is looked up
    // and logged.
    return level < 1 ? 0 : Config<LevelConfig>().GetCityLvlById(level);
}

void LevelProgress::SetLastLevelId(int lastLevelId) {
    LastLevelId = lastLevelId;
    SaveToCache();
}

void LevelProgress::UpdatePassedLevel(int levelUid, int levelScore, int levelRecord, int combo) {
    const auto& levels = Config<LevelConfig>();
    int region = levels.GetRegionById(levelUid);
    // An unknown level leaves before anything is changed or saved.
    if (region == -1) return;
    auto restaurant = GetRestaurantEntryByRegionId(region);
    if (restaurant->UpdatePassedLevel(levels.GetRegionLvlById(levelUid), levelScore, levelRecord, combo)) {
        // The maximum keeps progress from falling when an old level is won again.
        LevelId = std::max(LevelId, levelUid);
        // Compared after LevelId was raised, so that passing the last level of a city counts at
        // once.
        if (levels.GetMaxLevelIdByCityId(levels.GetCityId(levelUid)) == LevelId)
            Profile<CityProfile>()->TryPreUnlockNextCity();
        // Sent after the change, so that listeners already read the new progress.
        Messages().DispatchMessage(MessageKey::RestaurantProfile_UpdatePassedLevel);
    }
    // Saves even without a pass, since the restaurant's record has been given the score and combo.
    SaveToCache();
}

// Like the next two methods, finds the record by restaurant and by the level's place in it. An
// unknown level gives 0.
int LevelProgress::GetLevelScore(int levelUId) {
    const LevelEntry* level = Config<LevelConfig>().QueryById(levelUId);
    return level ? GetRestaurantEntryByRegionId(level->Region)->GetLevelScore(level->RegionLvl) : 0;
}

// Returns what the record keeps as the level's history, not the goal in the level's row.
int LevelProgress::GetLevelGoal(int levelUId) {
    const LevelEntry* level = Config<LevelConfig>().QueryById(levelUId);
    return level ? GetRestaurantEntryByRegionId(level->Region)->GetLevelHistory(level->RegionLvl) : 0;
}

int LevelProgress::GetLevelCombo(int levelUId) {
    const LevelEntry* level = Config<LevelConfig>().QueryById(levelUId);
    return level ? GetRestaurantEntryByRegionId(level->Region)->GetLevelCombo(level->RegionLvl) : 0;
}

int LevelProgress::GetExtraLevelOnRegion(int region) {
    auto restaurant = GetRestaurantEntryByRegionId(region);
    // The extra level is drawn on first demand and then kept until ReRandomExtraLevel is called.
    // The new id is read back through the same restaurant record.
    if (restaurant->ExtraLevelId <= 0) ReRandomExtraLevel(region);
    return restaurant->ExtraLevelId;
}

void LevelProgress::ReRandomExtraLevel(int region) {
    auto restaurant = GetRestaurantEntryByRegionId(region);
    const auto& levels = Config<ExtraLevelConfig>();
    // Both ways are told the former level; the debug setting steps on from it instead of drawing.
    restaurant->ExtraLevelId = DebugProfile::ExtraDontRandom
                                   ? levels.GetNextLevel(region, restaurant->ExtraLevelId)
                                   : levels.RandomLevelFromPool(region, restaurant->ExtraLevelId);
    SaveToCache();
}

void LevelProgress::OnExtraLevelWin(int region) {
    auto restaurant = GetRestaurantEntryByRegionId(region);
    // The wins needn't be consecutive, because a loss leaves VictoryTimes alone: win, loss, win
    // raises the limit by 1. Both counters then start anew, and the limit stops at ExtraLimitDiff.
    if (++restaurant->VictoryTimes >= 2) {
        restaurant->CurDiffLimit = std::min(restaurant->CurDiffLimit + 1, SharedConsts::ExtraLimitDiff);
        restaurant->FailTimes = restaurant->VictoryTimes = 0;
    }
    SaveToCache();
}

void LevelProgress::OnExtraLevelFail(int region) {
    auto restaurant = GetRestaurantEntryByRegionId(region);
    // Takes three losses where a rise takes two wins. A single win between them doesn't clear the
    // count. A limit of 2 falls to 1 and stays there after three more losses.
    if (++restaurant->FailTimes >= 3) {
        restaurant->CurDiffLimit = std::max(restaurant->CurDiffLimit - 1, 1);
        restaurant->FailTimes = restaurant->VictoryTimes = 0;
    }
    SaveToCache();
}

// This setter and the two after it store the value as given, without a range check. Each call
// saves, so setting both kinds of points saves twice.
void LevelProgress::SetBalancePoints(double value) {
    BalancePoints = value;
    SaveToCache();
}

void LevelProgress::SetBasePoints(double value) {
    BasePoints = value;
    SaveToCache();
}

void LevelProgress::SetGameResult(bool state) {
    LastGameWin = state;
    SaveToCache();
}

}  // namespace Game
