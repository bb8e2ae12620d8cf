/*
 * Works out how one list entry stands when its record is made: locked, open or just opened, and
 * complete, recommended or neither. The constructor compares the entry's minimum level with
 * ReachedLevelId, while RefreshData can be called again alone and lets a complete entry outrank a
 * recommended one.
 */
#include "Game/Restaurant/UI/WorkTableUpgrade/WorkTableItemData.h"

#include <algorithm>

#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"

namespace Game {

int ReachedLevelId() {
    Handle<RestaurantProfile> progress = Profile<RestaurantProfile>();
    const auto& levels = Config<LevelConfig>();
    int won = progress->LevelId, chosen = ChosenLevel().LevelId();
    bool isOfTown = chosen == 0 || levels.QueryById(chosen);  // and no extra level or one of an event
    int region = progress->CurRegionId();  // maybe of the next town
    int first = levels.GetMinLevelIdByRegion(region), last = levels.GetMaxLevelIdByRegion(region);
    if (first == -1) return isOfTown ? std::max(won, chosen) : won;  // all restaurants are done
    // With nothing chosen, 20 won and a region of levels 21 to 40, this gives max(20, max(0, 21))
    // = 21, so the region's first level counts before it is won. With an event level chosen and 25
    // won it gives clamp(26, 21, 40) = 26.
    return std::max(won, isOfTown ? std::max(chosen, first) : std::clamp(won + 1, first, last));
}

WorkTableItemData::WorkTableItemData(int id, bool isRec) : Id(id) {
    Handle<RestaurantProfile> restaurants = Profile<RestaurantProfile>();
    UpgradableEntityEntry = restaurants->GetUpgradableEntryById(id);
    RefreshData(isRec);
    int reached = ReachedLevelId();
    if (reached < restaurants->GetWorkTableMinLevel(id)) return;
    CurLockedType = LockedType::UnLocked;
    if (!restaurants->IsNewLockedItem(id, reached, false)) return;
    CurLockedType = LockedType::UnLocking;
    restaurants->AddUnLockedItem(id, false);
}

void WorkTableItemData::RefreshData(bool isRec) {
    CurLevelType = UpgradableEntityEntry->IsMaxLevel() ? LevelType::MaxLv
                   : isRec                             ? LevelType::Recommend
                                                       : LevelType::Normal;
}

}  // namespace Game
