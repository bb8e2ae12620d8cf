// What devices and ingredients have in common: the restaurant they belong to, the level that unlocks them, and what
// each upgrade costs. Lists are by level: the first element belongs to level 1, and of a cost to the step from 1 to 2.
#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "Game/Common/DataConfiguration/DataCollection.h"

namespace Game {

struct UpgradableEntry : DataEntry {
    int Flag = 1;  // 0: no list of the restaurant has it
    int CityId = 0;
    int Region = 0;
    int MinLevel = 0;  // the level that unlocks it
    int MaxLevel = 1;
    int DishGroup = 0;
    std::string TextId;  // of its name
    int NotUpgrade = 0;  // 1: it can't be upgraded
    std::vector<int> UpgradeDiamond, UpgradeGold;
    std::vector<int> UpgradeTime;  // seconds of delivery; 0: at once
    std::vector<int> RecomLevels;  // the levels for which level 2, 3 … is recommended

    bool IsUpgradableBy(int levelId) const;  // -1: at any time
    int GetRecommendedLevel(int levelId) const;

    CLASS(UpgradableEntry, DataEntry, Flag, CityId, Region, MinLevel, MaxLevel, DishGroup, TextId, NotUpgrade,
          UpgradeDiamond, UpgradeGold, UpgradeTime, RecomLevels)
};

// The element of a level. A save may hold a higher level than a table that has changed: then the last one counts.
template <class T>
T AtLevel(const std::vector<T>& list, int level) {
    if (list.empty()) return T{};
    return list[static_cast<size_t>(std::clamp(level, 1, static_cast<int>(list.size())) - 1)];
}

// Without a row the answers are -1 for places and levels, 0 for costs, and nothing for texts and lists.
template <class T>
class UpgradableConfig : public DataCollection<T> {
public:
    int GetMinLevel(int id) const {
        return Of(id, -1, [](const T& row) { return row.MinLevel; });
    }
    int GetMaxLevel(int id) const {
        return Of(id, -1, [](const T& row) { return row.MaxLevel; });
    }
    int GetRegion(int id) const {
        return Of(id, -1, [](const T& row) { return row.Region; });
    }
    int GetUpgradeGold(int id, int lv) const {
        return Of(id, 0, [lv](const T& row) { return AtLevel(row.UpgradeGold, lv); });
    }
    int GetUpgradeDiamond(int id, int lv) const {
        return Of(id, 0, [lv](const T& row) { return AtLevel(row.UpgradeDiamond, lv); });
    }
    int GetUpgradeGoldAndDiamond(int id, int lv, int& diamond) const {
        diamond = GetUpgradeDiamond(id, lv);
        return GetUpgradeGold(id, lv);
    }
    int GetUpgradeTime(int id, int level) const {  // 0 from the highest level on
        return Of(id, 0, [level](const T& row) {
            return level > static_cast<int>(row.UpgradeTime.size()) ? 0 : AtLevel(row.UpgradeTime, level);
        });
    }
    std::vector<int> GetRecomLevels(int id) const {
        return Of(id, std::vector<int>(), [](const T& row) { return row.RecomLevels; });
    }
    std::string GetTextId(int id) const {
        return Of(id, std::string(), [](const T& row) { return row.TextId; });
    }

protected:
    template <class Result, class Get>
    Result Of(int id, Result other, Get get) const {
        const T* row = this->QueryById(id);
        return row ? get(*row) : other;
    }
    std::vector<const T*> RowsOf(int region) const {
        return Where([region](const T& row) { return row.Region == region && row.Flag != 0; });
    }
    template <class Matches>
    std::vector<const T*> Where(Matches matches) const {
        std::vector<const T*> rows;
        for (const T& row : this->Entries)
            if (matches(row)) rows.push_back(&row);
        return rows;
    }
    static std::vector<int> IdsOf(const std::vector<const T*>& rows) {
        std::vector<int> ids;
        for (const T* row : rows) ids.push_back(row->Id);
        return ids;
    }
    std::vector<int> UpgradableIdsOf(int region, int curLevel) const {
        return IdsOf(
            Where([=](const T& row) { return row.Region == region && row.Flag != 0 && row.IsUpgradableBy(curLevel); }));
    }

private:
    CLASS(UpgradableConfig, DataCollection<T>)
};

void CheckUpgradable(TableCheck& check, const UpgradableEntry& row);

}  // namespace Game
