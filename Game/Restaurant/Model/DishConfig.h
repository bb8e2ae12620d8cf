// Everything that customers can order. A dish has no price of its own: it costs what its ingredients cost at the levels
// to which the player has upgraded them.
#pragma once

#include <vector>

#include "Game/Common/DataConfiguration/DataCollection.h"

namespace Game {

struct DishEntry : DataEntry {
    int CityId = 0;
    double Cmplx = 0;  // how much work it is; orders are balanced by it
    std::vector<int> Dishes;
    int DishGroup = 0;
    int DishGroupIndex = 0;  // its position in the group
    std::vector<int> Ingredients;
    int MinLevel = 0;  // the level from which it is ordered
    int Region = 0;
    CLASS(DishEntry, DataEntry, CityId, Cmplx, Dishes, DishGroup, DishGroupIndex, Ingredients, MinLevel, Region)
};

class DishConfig : public DataCollection<DishEntry> {
public:
    const std::vector<int>& GetIngredients(int id) const;  // empty for an unknown dish
    int GetDishGroup(int id) const;                        // -1
    int GetDishGroupIndex(int id) const;                   // -1
    float GetDishCmplx(int id) const;
    int GetDishPrice(int id) const;

    // Ids. In the two wave challenges whose customers are all special, every dish of the restaurant is there at once.
    std::vector<int> DishesForRegionAndLevel(int region, int level) const;
    std::vector<int> DishesForRegionAndLevelByType(int region, int level, int type) const;
    std::vector<int> DishesForRegion(int region) const;
    std::vector<int> DishesForLevel(int level) const;

    std::vector<const DishEntry*> GetDishInfosByRegion(int region) const;
    std::vector<const DishEntry*> GetDishInfosByDishGroup(int dishGroup) const;

    void Check(TableCheck& check) const override;

private:
    CLASS(DishConfig, DataCollection<DishEntry>)
};

}  // namespace Game
