/*
 * Selects dishes by restaurant, level, type or group, and works out what a dish costs. Each
 * selection walks the whole table through one of two helpers, which return either ids or pointers
 * to the rows. Prices depend on the player's profile and some selections on the chosen level's
 * rules, so the same call can give another result later. Check compares each dish with its
 * ingredients and its group.
 */
#include "Game/Restaurant/Model/DishConfig.h"

#include <algorithm>

#include "Game/Common/DataConfiguration/TableCheck.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Restaurant/Model/ActivityLevelConfig.h"
#include "Game/Restaurant/Model/DishGroupConfig.h"
#include "Game/Restaurant/Model/IngredientConfig.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"

namespace Game {

REGISTER_CLASS(DishConfig);

namespace {

template <class Matches>
std::vector<int> IdsWhere(const std::vector<DishEntry>& dishes, Matches matches) {
    std::vector<int> ids;
    for (const DishEntry& dish : dishes)
        if (matches(dish)) ids.push_back(dish.Id);
    return ids;
}

// The pointers lead into the table's own rows, so they hold only as long as Entries is left
// unchanged.
template <class Matches>
std::vector<const DishEntry*> RowsWhere(const std::vector<DishEntry>& dishes, Matches matches) {
    std::vector<const DishEntry*> rows;
    for (const DishEntry& dish : dishes)
        if (matches(dish)) rows.push_back(&dish);
    return rows;
}

// Asks whether there is a LevelInfo before reading the chosen level's rules; without one, the
// usual unlocking by level applies.
bool AreAllDishesThere() {
    return PersistentObjectLocator::Has<LevelInfo>() && ChosenLevel().Rules().HasAllDishes;
}

}  // namespace

const std::vector<int>& DishConfig::GetIngredients(int id) const {
    // Static, because the method returns a reference and an empty local list would be gone by the
    // time the caller reads it.
    static const std::vector<int> none;
    const DishEntry* dish = QueryById(id);
    return dish ? dish->Ingredients : none;
}

int DishConfig::GetDishGroup(int id) const {
    const DishEntry* dish = QueryById(id);
    return dish ? dish->DishGroup : -1;
}

int DishConfig::GetDishGroupIndex(int id) const {
    const DishEntry* dish = QueryById(id);
    return dish ? dish->DishGroupIndex : -1;
}

float DishConfig::GetDishCmplx(int id) const {
    const DishEntry* dish = QueryById(id);
    return dish ? static_cast<float>(dish->Cmplx) : 0;
}

// Adds up the ingredients at the player's current levels, so an upgrade changes the price at once.
// Two ingredients at 10 and 4 give 14, one that is listed twice counts twice, and an unknown dish
// costs 0.
int DishConfig::GetDishPrice(int id) const {
    const auto& ingredients = Config<IngredientConfig>();
    Handle<RestaurantProfile> profile = Profile<RestaurantProfile>();
    int price = 0;
    for (int ingredient : GetIngredients(id))
        price += ingredients.GetPrice(ingredient, profile->GetEntityLevel(ingredient));
    return price;
}

std::vector<int> DishConfig::DishesForRegionAndLevel(int region, int level) const {
    // Asked once, ahead of the walk, as the answer is the same for all rows. It lifts the limit by
    // level but not the one by restaurant.
    bool all = AreAllDishesThere();
    return IdsWhere(Entries,
                    [=](const DishEntry& dish) { return dish.Region == region && (all || dish.MinLevel <= level); });
}

// Narrows the selection above, so the rule that unlocks all dishes carries over. The type belongs
// to the dish's group and takes two lookups per dish.
std::vector<int> DishConfig::DishesForRegionAndLevelByType(int region, int level, int type) const {
    const auto& groups = Config<DishGroupConfig>();
    std::vector<int> dishes = DishesForRegionAndLevel(region, level);
    std::erase_if(dishes, [&](int dish) { return groups.GetType(GetDishGroup(dish)) != type; });
    return dishes;
}

std::vector<int> DishConfig::DishesForRegion(int region) const {
    return IdsWhere(Entries, [=](const DishEntry& dish) { return dish.Region == region; });
}

// Spans all restaurants and, unlike DishesForRegionAndLevel, keeps to the level even where the
// rules unlock everything.
std::vector<int> DishConfig::DishesForLevel(int level) const {
    return IdsWhere(Entries, [=](const DishEntry& dish) { return dish.MinLevel <= level; });
}

std::vector<const DishEntry*> DishConfig::GetDishInfosByRegion(int region) const {
    return RowsWhere(Entries, [=](const DishEntry& dish) { return dish.Region == region; });
}

std::vector<const DishEntry*> DishConfig::GetDishInfosByDishGroup(int dishGroup) const {
    return RowsWhere(Entries, [=](const DishEntry& dish) { return dish.DishGroup == dishGroup; });
}

void DishConfig::Check(TableCheck& check) const {
    check.IdsBeginWith("24");
    const auto& ingredients = Config<IngredientConfig>();
    for (const DishEntry& dish : Entries) {
        check.At(dish);
        NeedsLevels(check, "MinLevel", {dish.MinLevel});
        check.Needs<DishGroupConfig>("DishGroup", dish.DishGroup);
        check.Needs<IngredientConfig>("Ingredients", dish.Ingredients);
        check.That(!dish.Ingredients.empty(), "needs ingredients");
        check.That(dish.Cmplx > 0, "needs a Cmplx above 0");
        for (int id : dish.Ingredients) {
            const IngredientEntry* ingredient = ingredients.QueryById(id);
            // Needs has already been given this id, and without a row there is nothing to compare.
            if (!ingredient) continue;
            check.That(ingredient->Region == dish.Region, "needs " + std::to_string(id) + " of another restaurant");
            // The same level is fine: an ingredient from level 12 suits a dish from level 12, but
            // not one from level 11.
            check.That(ingredient->MinLevel <= dish.MinLevel,
                       "is ordered before its ingredient " + std::to_string(id) + " is unlocked");
        }
        // Dish and group name each other. This covers a dish that its group leaves out, and
        // DishGroupConfig::Check covers a group that lists a dish of another.
        if (const DishGroupEntry* group = Config<DishGroupConfig>().QueryById(dish.DishGroup))
            check.That(std::find(group->Dishes.begin(), group->Dishes.end(), dish.Id) != group->Dishes.end(),
                       "is missing among the Dishes of its group " + std::to_string(group->Id));
    }
}

}  // namespace Game
