/*
 * Finds bonus levels by level id or by restaurant, and draws one that suits the player's
 * difficulty there. Loading fills an index from level id to row, which Find reads for the lookups
 * by id. The queries by region walk the table instead and so keep its order, which decides what
 * counts as the first and the last level. Check relies on the same index, so the entries must have
 * been loaded before it runs.
 */
#include "Game/Restaurant/Model/ExtraLevelConfig.h"

#include "Engine/Core/Random.h"
#include "Engine/Data/Format.h"
#include "Engine/Data/Records.h"
#include "Game/Common/DataConfiguration/TableCheck.h"
#include "Game/Common/Logging/Logger.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"

namespace Game {

REGISTER_CLASS(ExtraLevelConfig);

namespace {

int LogMissing(int id) {
    Logger::Error(Format("[GetLvlById] LevelID:{0} is not exist!!!", id));
    return -1;
}

}  // namespace

void ExtraLevelConfig::OnEntriesLoaded() {
    _byLevel.clear();
    // When two rows hold the same level id, try_emplace keeps the first one, and Check reports the
    // later ones.
    for (size_t i = 0; i < Entries.size(); ++i) _byLevel.try_emplace(Entries[i].LevelEntry.Id, i);
}

const ExtraLevelEntry* ExtraLevelConfig::Find(int levelId) const {
    auto found = _byLevel.find(levelId);
    return found == _byLevel.end() ? nullptr : &Entries[found->second];
}

int ExtraLevelConfig::RandomLevelFromPool(int region, int otherThan) const {
    std::vector<const LevelEntry*> all = GetLevelsByRegion(region);
    if (all.empty()) return -1;
    // A restaurant's only level stays in the list even if it is the present one, so there is still
    // something to draw.
    if (all.size() > 1) std::erase_if(all, [=](const LevelEntry* level) { return level->Id == otherThan; });

    int difficulty = Profile<RestaurantProfile>()->GetRestaurantEntryByRegionId(region)->GetCurrentDiff();
    // At difficulty 4 the easier pool takes classes 1 to 3 and the other one class 4 alone. At
    // difficulty 1 the limit stays 1, so both pools hold class 1.
    int limit = std::max(1, difficulty - 1);
    bool isEasier = Random::Shared().Range(0, 2) == 1;
    std::vector<const LevelEntry*> pool;
    // The second try switches to the other pool when the first came out empty. If both are empty,
    // the draw below falls back to all levels left.
    for (int tries = 0; pool.empty() && tries < 2; ++tries, isEasier = !isEasier) {
        for (const LevelEntry* level : all)
            if (isEasier ? level->DiffControl <= limit : level->DiffControl == difficulty) pool.push_back(level);
    }
    const LevelEntry* drawn = Random::Shared().Pick(pool.empty() ? all : pool);
    Logger::Info(Format("[RandomLevelFromPool] DiffControl:{0}", drawn->DiffControl));
    return drawn->Id;
}

int ExtraLevelConfig::GetNextLevel(int region, int extraLevelId) const {
    Logger::Debug(Format("[GetNextLevel] region:{0} extraLevelId:{1}", region, extraLevelId));
    const ExtraLevelEntry* present = Find(extraLevelId);
    // The next level is the one whose RegionLvl is one higher. An unknown id, the last level and a
    // gap in the numbers all lead back to the first level.
    if (present && !IsTheLastLevelOfRegion(region, extraLevelId)) {
        for (const LevelEntry* level : GetLevelsByRegion(region))
            if (level->RegionLvl == present->LevelEntry.RegionLvl + 1) return level->Id;
    }
    return GetFirstLevelByRegion(region);
}

bool ExtraLevelConfig::IsTheLastLevelOfRegion(int region, int extraLevelId) const {
    std::vector<const LevelEntry*> levels = GetLevelsByRegion(region);
    return !levels.empty() && levels.back()->Id == extraLevelId;
}

int ExtraLevelConfig::GetFirstLevelByRegion(int region) const {
    std::vector<const LevelEntry*> levels = GetLevelsByRegion(region);
    return levels.empty() ? -1 : levels.front()->Id;
}

float ExtraLevelConfig::GetGoldTimes(int levelId, bool isMax) const {
    if (const ExtraLevelEntry* row = Find(levelId)) return isMax ? row->MaxUserCoin : row->MinUserCoin;
    return static_cast<float>(LogMissing(levelId));
}

int ExtraLevelConfig::GetDiffControl(int levelId) const {
    const ExtraLevelEntry* row = Find(levelId);
    return row ? row->LevelEntry.DiffControl : LogMissing(levelId);
}

// The caller gets a level of its own and can change it without touching the table.
std::shared_ptr<LevelEntry> ExtraLevelConfig::GetDeepCopy(int id) const {
    if (const ExtraLevelEntry* row = Find(id)) return std::make_shared<LevelEntry>(DeepCopy(row->LevelEntry));
    LogMissing(id);
    return nullptr;
}

int ExtraLevelConfig::GetCityId(int levelId) const {
    const ExtraLevelEntry* row = Find(levelId);
    return row ? row->LevelEntry.CityId : -1;
}

int ExtraLevelConfig::GetRegionByLevelId(int levelId) const {
    const ExtraLevelEntry* row = Find(levelId);
    return row ? row->LevelEntry.Region : -1;
}

// The pointers lead into Entries and hold only as long as the table isn't loaded again.
std::vector<const LevelEntry*> ExtraLevelConfig::GetLevelsByRegion(int region) const {
    std::vector<const LevelEntry*> levels;
    for (const ExtraLevelEntry& row : Entries)
        if (row.LevelEntry.Region == region) levels.push_back(&row.LevelEntry);
    return levels;
}

void ExtraLevelConfig::Check(TableCheck& check) const {
    for (const ExtraLevelEntry& row : Entries) {
        check.At(row);
        CheckLevel(check, row.LevelEntry);
        check.That(row.MinUserCoin <= row.MaxUserCoin, "needs a MaxUserCoin that is no lower than MinUserCoin");
        // Find returns the first row with this id, so a later duplicate sees another row's address
        // here.
        check.That(Find(row.LevelEntry.Id) == &row, "holds a level that another row has");
        check.That(row.LevelEntry.LevelType == LevelType::Extra, "needs the LevelType Extra");
        check.That(row.LevelEntry.DiffControl >= 1 && row.LevelEntry.DiffControl <= SharedConsts::ExtraLimitDiff,
                   "needs a DiffControl from 1 to 6");
        // Every draw must find its difficulty, and class 1 a level other than the present one.
        std::vector<int> classes(SharedConsts::ExtraLimitDiff + 1, 0);
        for (const LevelEntry* level : GetLevelsByRegion(row.LevelEntry.Region))
            if (level->DiffControl >= 1 && level->DiffControl <= SharedConsts::ExtraLimitDiff)
                ++classes[static_cast<size_t>(level->DiffControl)];
        // The counts are the same for all rows of a restaurant, so only its first row reports
        // them.
        if (row.LevelEntry.Id != GetFirstLevelByRegion(row.LevelEntry.Region)) continue;
        // Class 1 needs two levels because at difficulty 1 no other class can step in once the
        // present level is left out.
        for (int i = 1; i <= SharedConsts::ExtraLimitDiff; ++i)
            check.That(classes[static_cast<size_t>(i)] >= (i == 1 ? 2 : 1),
                       "belongs to a restaurant with too few extra levels of the DiffControl " + std::to_string(i));
    }
}

}  // namespace Game
