// Dishes that the same devices make, such as everything from the griddle.
#pragma once

#include <map>
#include <vector>

#include "Game/Common/DataConfiguration/DataCollection.h"

namespace Game {

struct DishGroupEntry : DataEntry {
    int CityId = 0;
    int Region = 0;
    int Num = 0;     // its number within the restaurant, by which levels name it
    int Weight = 0;  // how often its dishes are ordered; 0: the better its devices, the more often
    int Type = 0;    // 1 to 4; wave challenges and some customers ask for dishes of one type
    std::vector<int> Machines;
    std::vector<int> Dishes;
    CLASS(DishGroupEntry, DataEntry, CityId, Region, Num, Weight, Type, Machines, Dishes)
};

class DishGroupConfig : public DataCollection<DishGroupEntry> {
public:
    const std::vector<int>& QueryDishesById(int id) const;  // empty for an unknown group
    int GetWeight(int id) const;                            // -1
    int GetType(int id) const;                              // -1
    std::vector<int> GetMachines(int id) const;
    int GetGroupId(int region, int num) const;  // 0 when the restaurant has no such group
    std::vector<const DishGroupEntry*> DishGroupsForRegion(int region) const;
    std::map<int, std::vector<const DishGroupEntry*>> DictionaryByRegion() const;

    void Check(TableCheck& check) const override;

private:
    CLASS(DishGroupConfig, DataCollection<DishGroupEntry>)
};

}  // namespace Game
