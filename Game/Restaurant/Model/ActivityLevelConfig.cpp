/*
 * Holds the levels of activities and answers questions about them by level id, region or activity.
 * Loading builds an index from level id to row, on which the lookups by id and the table check
 * rely. A row may borrow its goal, limits and orders from an ordinary level; GetDeepCopy and Check
 * see the level with these filled in, while the region queries point to the rows as they were
 * loaded.
 */
#include "Game/Restaurant/Model/ActivityLevelConfig.h"

#include <algorithm>

#include "Engine/Core/Random.h"
#include "Engine/Data/Format.h"
#include "Engine/Data/Records.h"
#include "Game/Common/DataConfiguration/TableCheck.h"
#include "Game/Common/Logging/Logger.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"

namespace Game {

REGISTER_CLASS(ActivityLevelConfig);

// Works on a copy, so the loaded row stays as it is. If Like finds no level, the row's own goal,
// limits and orders remain.
static LevelEntry Complete(const ActivityLevelEntry& row) {
    LevelEntry level = DeepCopy(row.LevelEntry);
    if (const LevelEntry* like = Config<LevelConfig>().QueryById(row.Like)) {
        level.Goal = like->Goal;
        level.Limits = like->Limits;
        level.Orders = like->Orders;
        // Cleared after the orders are taken over, so neither the other level's dish weights and
        // fixed orders nor the row's own survive.
        level.Orders.DishGroupWeight.clear();
        level.Orders.FixedOrders.clear();
    }
    return level;
}

void ActivityLevelConfig::OnEntriesLoaded() {
    _byLevel.clear();
    // With a repeated id, try_emplace keeps the first row, so lookups never reach the later ones.
    for (size_t i = 0; i < Entries.size(); ++i) _byLevel.try_emplace(Entries[i].LevelEntry.Id, i);
}

std::vector<int> ActivityLevelConfig::GetRandomLevelFromRestaurant(int region) const {
    const std::vector<const LevelEntry*> all = GetLevelsByRegion(region);
    std::vector<int> drawn;
    // Draws one level for each difficulty from 1 to 5. Where the region has none of that
    // difficulty, any of its levels may be drawn, so the same id can appear twice. With levels of
    // difficulty 1 and 3 only, the draws for 2, 4 and 5 use the whole region. An unknown region
    // gives an empty list.
    for (int difficulty = 1; difficulty <= 5 && !all.empty(); ++difficulty) {
        std::vector<const LevelEntry*> pool = all;
        std::erase_if(pool, [=](const LevelEntry* level) { return level->DiffControl != difficulty; });
        drawn.push_back(Random::Shared().Pick(pool.empty() ? all : pool)->Id);
    }
    return drawn;
}

std::shared_ptr<LevelEntry> ActivityLevelConfig::GetDeepCopy(int id) const {
    auto found = _byLevel.find(id);
    if (found != _byLevel.end()) return std::make_shared<LevelEntry>(Complete(Entries[found->second]));
    Logger::Error(Format("[GetLvlById] LevelID:{0} is not exist!!!", id));
    return nullptr;
}

int ActivityLevelConfig::GetRestaurantIdByLevelId(int levelId) const {
    // For an unknown level, the region passed on is -1.
    return Config<RestaurantConfig>().GetIdByRegionId(GetRegionByLevelId(levelId));
}

int ActivityLevelConfig::GetRegionByLevelId(int levelId) const {
    auto found = _byLevel.find(levelId);
    return found == _byLevel.end() ? -1 : Entries[found->second].LevelEntry.Region;
}

int ActivityLevelConfig::GetMinLevelIdByRegion(int region) const {
    std::vector<const LevelEntry*> levels = GetLevelsByRegion(region);
    auto lowest = std::min_element(levels.begin(), levels.end(),
                                   [](const LevelEntry* a, const LevelEntry* b) { return a->Id < b->Id; });
    return lowest == levels.end() ? -1 : (*lowest)->Id;
}

// The pointers lead into Entries and hold only as long as its rows stay in place.
std::vector<const LevelEntry*> ActivityLevelConfig::GetLevelsByRegion(int region) const {
    std::vector<const LevelEntry*> levels;
    for (const ActivityLevelEntry& row : Entries)
        if (row.LevelEntry.Region == region) levels.push_back(&row.LevelEntry);
    return levels;
}

std::vector<const LevelEntry*> ActivityLevelConfig::GetRegionLevelsByActivityId(int regionId, int activityId) const {
    std::vector<const LevelEntry*> levels;
    for (const ActivityLevelEntry& row : Entries)
        if (row.ActivityId == activityId && row.LevelEntry.Region == regionId) levels.push_back(&row.LevelEntry);
    return levels;
}

void ActivityLevelConfig::Check(TableCheck& check) const {
    for (const ActivityLevelEntry& row : Entries) {
        check.At(row);
        if (row.Like) check.Needs<LevelConfig>("Like", row.Like);
        CheckLevel(check, Complete(row));
        // The index holds the first row of each id, so a repeat is reported at the later row: if
        // rows 2 and 5 share an id, row 5 fails. OnEntriesLoaded must have run, as at() throws for
        // an id that isn't indexed.
        check.That(&Entries[_byLevel.at(row.LevelEntry.Id)] == &row, "holds a level that another row has");
        check.That(row.LevelEntry.DiffControl >= 1 && row.LevelEntry.DiffControl <= 5,
                   "needs a DiffControl from 1 to 5");
    }
}

void NeedsLevels(TableCheck& check, std::string_view field, const std::vector<int>& ids) {
    // An id may belong to either table: LevelConfig is asked only when no activity level has it,
    // which -1 tells.
    for (int id : ids)
        if (Config<ActivityLevelConfig>().GetRegionByLevelId(id) == -1) check.Needs<LevelConfig>(field, id);
}

}  // namespace Game
