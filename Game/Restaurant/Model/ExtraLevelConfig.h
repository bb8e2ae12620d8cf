// Bonus levels. Each restaurant offers one at a time, about as hard as the player has managed so far there; it pays a
// share of the coins earned in it.
#pragma once

#include <memory>

#include "Game/Restaurant/Model/LevelConfig.h"

namespace Game {

struct ExtraLevelEntry : DataEntry {
    Game::LevelEntry LevelEntry;             // its id is the level's; the row's own id only finds the row
    float MinUserCoin = 0, MaxUserCoin = 0;  // percent of the coins earned
    CLASS(ExtraLevelEntry, DataEntry, LevelEntry, MinUserCoin, MaxUserCoin)
};

class ExtraLevelConfig : public DataCollection<ExtraLevelEntry> {
public:
    // For the restaurant's present difficulty, or easier. Another level than the present one if there is any; -1 only
    // for a restaurant without extra levels.
    int RandomLevelFromPool(int region, int otherThan = -1) const;
    int GetNextLevel(int region, int extraLevelId) const;  // in the table's order; after the last comes the first
    bool IsTheLastLevelOfRegion(int region, int extraLevelId) const;
    int GetFirstLevelByRegion(int region) const;  // -1

    // By the level's id. The first three log a missing level.
    float GetGoldTimes(int levelId, bool isMax) const;
    int GetDiffControl(int levelId) const;
    std::shared_ptr<LevelEntry> GetDeepCopy(int id) const;
    int GetCityId(int levelId) const;           // -1
    int GetRegionByLevelId(int levelId) const;  // -1

    std::vector<const LevelEntry*> GetLevelsByRegion(int region) const;

    void Check(TableCheck& check) const override;

protected:
    void OnEntriesLoaded() override;

private:
    const ExtraLevelEntry* Find(int levelId) const;
    std::unordered_map<int, size_t> _byLevel;
    CLASS(ExtraLevelConfig, DataCollection<ExtraLevelEntry>)
};

}  // namespace Game
