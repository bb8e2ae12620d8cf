// What dishes are made of. An ingredient's price rises with its level, and the price of a dish is that of its
// ingredients.
#pragma once

#include <map>

#include "Game/Restaurant/Model/UpgradableConfig.h"

namespace Game {

struct IngredientEntry : UpgradableEntry {
    std::vector<int> Gold;  // coins it adds to a dish
    int Step = 1;           // 1 begins a plate; any other needs one of the step before it there

    float CostPerformance() const;  // what the next upgrade adds to the price for each coin it costs

    CLASS(IngredientEntry, UpgradableEntry, Gold, Step)
};

class IngredientConfig : public UpgradableConfig<IngredientEntry> {
public:
    int GetPrice(int id, int level) const;
    std::vector<int> GetPrice(int id) const;
    int GetStep(int id) const;
    int GetDishGroupById(int id) const;

    std::vector<int> GetIngredientsIdByRegion(int region) const { return IdsOf(RowsOf(region)); }
    std::vector<const IngredientEntry*> GetIngredientsByRegion(int region) const { return RowsOf(region); }
    // Those that can be upgraded once the player has reached the level; -1: all.
    std::vector<int> GetCanUpgradeIngredientIdsByRegion(int region, int curLevel) const {
        return UpgradableIdsOf(region, curLevel);
    }
    int GetCountOfLessLevel(int level) const;  // of all restaurants, those that can't be upgraded too
    std::map<int, std::vector<const IngredientEntry*>> DictionaryByRegion() const;

    void Check(TableCheck& check) const override;

private:
    CLASS(IngredientConfig, UpgradableConfig<IngredientEntry>)
};

}  // namespace Game
