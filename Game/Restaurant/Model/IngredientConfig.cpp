/*
 * Answers questions about ingredients from their table: price by level, step, dish group and
 * restaurant. The lookups by id go through Of and hand it a fallback, -1 or an empty list. Only
 * CostPerformance also reads the player's progress.
 */
#include "Game/Restaurant/Model/IngredientConfig.h"

#include "Game/Common/DataConfiguration/TableCheck.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"

namespace Game {

REGISTER_CLASS(IngredientConfig);

// Divides the rise in price by the cost of the upgrade: from 10 to 14 coins for 200 gold gives
// 0.02. At the top level it is 0, as there is no next price; a free upgrade counts as costing 1,
// which avoids a division by zero.
float IngredientEntry::CostPerformance() const {
    int level = Profile<RestaurantProfile>()->GetEntityLevel(Id);
    if (level >= MaxLevel) return 0;
    auto gain = static_cast<float>(AtLevel(Gold, level + 1) - AtLevel(Gold, level));
    return gain / static_cast<float>(std::max(AtLevel(UpgradeGold, level), 1));
}

int IngredientConfig::GetPrice(int id, int level) const {
    return Of(id, -1, [level](const IngredientEntry& ingredient) { return AtLevel(ingredient.Gold, level); });
}

std::vector<int> IngredientConfig::GetPrice(int id) const {
    return Of(id, std::vector<int>(), [](const IngredientEntry& ingredient) { return ingredient.Gold; });
}

int IngredientConfig::GetStep(int id) const {
    return Of(id, -1, [](const IngredientEntry& ingredient) { return ingredient.Step; });
}

int IngredientConfig::GetDishGroupById(int id) const {
    return Of(id, -1, [](const IngredientEntry& ingredient) { return ingredient.DishGroup; });
}

int IngredientConfig::GetCountOfLessLevel(int level) const {
    return static_cast<int>(
        Where([=](const IngredientEntry& ingredient) { return ingredient.MinLevel <= level; }).size());
}

// A restaurant without ingredients has no key here. The pointers lead into Entries.
std::map<int, std::vector<const IngredientEntry*>> IngredientConfig::DictionaryByRegion() const {
    std::map<int, std::vector<const IngredientEntry*>> regions;
    for (const IngredientEntry& ingredient : Entries) regions[ingredient.Region].push_back(&ingredient);
    return regions;
}

void IngredientConfig::Check(TableCheck& check) const {
    check.IdsBeginWith("23");
    for (const IngredientEntry& ingredient : Entries) {
        CheckUpgradable(check, ingredient);
        check.Covers("Gold", ingredient.Gold.size(), ingredient.MaxLevel);
        check.That(ingredient.Step > 0, "needs a Step of 1 or more");
    }
}

}  // namespace Game
