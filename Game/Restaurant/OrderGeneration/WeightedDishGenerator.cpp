/*
 * Draws dishes in two steps, first a group by its share and then a dish of that group by its own
 * share. The constructor builds the groups from the dishes that the level offers and turns raw
 * weights into shares that add up to 1, on which the later draws rely. Dishes can be drawn singly,
 * to even out an existing pool, or as a whole new pool. The replacing methods go by complexity
 * instead and use the same groups.
 */
#include <algorithm>
#include <cmath>

#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Restaurant/Model/DeviceConfig.h"
#include "Game/Restaurant/Model/DishConfig.h"
#include "Game/Restaurant/Model/DishGroupConfig.h"
#include "Game/Restaurant/Model/IngredientConfig.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/OrderGeneration/OrderGenerator.h"

namespace Game {

namespace {

constexpr float GroupWeights[] = {5.0f, 2.5f};  // of groups whose tables say nothing, by chance

// Weights 5 and 2.5 become about 0.67 and 0.33. If all weights are 0, each entry gets an equal
// share, so that a list with entries can still be drawn from.
template <class T>
void MakeShares(std::vector<T>& list) {
    float sum = 0;
    for (const T& each : list) sum += each.Weight;
    for (T& each : list) each.Weight = sum > 0 ? each.Weight / sum : 1 / static_cast<float>(list.size());
}

// An id without a row counts as level 1, so it still adds to a weight.
template <class Table>
float RecommendedLevel(int id, int levelId) {
    const auto* row = Config<Table>().QueryById(id);
    return row ? static_cast<float>(row->GetRecommendedLevel(levelId)) : 1;
}

float ComplexityOf(int dish) {
    return Config<DishConfig>().GetDishCmplx(dish);
}

}  // namespace

// A seed below 1 means that none was given, and the shared generator supplies one. _random has to
// be ready before the body runs, since RawWeightOf may draw from it.
WeightedDishGenerator::WeightedDishGenerator(const LevelEntry& levelInfo, bool enableAllDishes, int seed)
    : _random(seed < 1 ? Random::Shared().Next() : static_cast<uint64_t>(seed)) {
    const auto& table = Config<DishConfig>();
    std::vector<int> available = enableAllDishes ? table.DishesForRegion(levelInfo.Region)
                                                 : table.DishesForRegionAndLevel(levelInfo.Region, levelInfo.Id);
    for (const DishGroupEntry* row : Config<DishGroupConfig>().DishGroupsForRegion(levelInfo.Region)) {
        Group group{row->Id, 0, {}};
        for (int dish : row->Dishes) {
            if (std::find(available.begin(), available.end(), dish) == available.end()) continue;
            float weight = 0;
            for (int ingredient : table.GetIngredients(dish))
                weight += RecommendedLevel<IngredientConfig>(ingredient, levelInfo.Id);
            group.Dishes.push_back({dish, weight});
        }
        // Groups without an available dish are left out. Simplest and MostComplex need this,
        // because the minimum or maximum of an empty list is undefined.
        if (group.Dishes.empty()) continue;
        group.Weight = RawWeightOf(levelInfo, group.Id);
        MakeShares(group.Dishes);
        _groups.push_back(std::move(group));
    }
    // Shares can be made only now that all groups are known, as each depends on the sum.
    MakeShares(_groups);
}

// The first source that has something to say wins: the level's own list, then the group's row,
// then a mix of chance and device levels. If the level has a list, a group that is not on it gets
// 0.
float WeightedDishGenerator::RawWeightOf(const LevelEntry& levelInfo, int groupId) {
    const auto& groups = Config<DishGroupConfig>();
    if (const auto& chosen = levelInfo.Orders.DishGroupWeight; !chosen.empty()) {
        for (const DishGroupWeight& each : chosen)
            if (groups.GetGroupId(levelInfo.Region, each.DishGroup) == groupId) return static_cast<float>(each.Weight);
        return 0;
    }
    if (int weight = groups.GetWeight(groupId)) return static_cast<float>(weight);

    float base = GroupWeights[_random.Range(0, 2)];
    std::vector<int> devices = groups.GetMachines(groupId);
    if (devices.empty()) return base;
    float levels = 0;
    for (int device : devices) levels += RecommendedLevel<DeviceConfig>(device, levelInfo.Id);
    // With a base of 2.5 and two devices of recommended levels 2 and 4, the weight is 2.5 + 6 / 2
    // = 5.5.
    return base + levels / static_cast<float>(devices.size());
}

// The result points into _groups, which lets the pool count below get the group's index by
// subtraction. A dish listed in several groups belongs to the first.
const WeightedDishGenerator::Group* WeightedDishGenerator::GroupOf(int dish) const {
    for (const Group& group : _groups)
        for (const Dish& each : group.Dishes)
            if (each.Id == dish) return &group;
    return nullptr;
}

// Rounding may leave a little more than all weights together: that is the last one's.
template <class T>
const T* WeightedDishGenerator::Draw(const std::vector<T>& list) {
    double left = _random.Next() / 4294967296.0;
    const T* drawn = nullptr;
    for (const T& each : list) {
        // An entry of weight 0 must not even become the fallback for rounding. With shares 0.5,
        // 0.3 and 0.2, a start of 0.6 falls to 0.1 and then to -0.2, which picks the second entry.
        if (each.Weight <= 0) continue;
        drawn = &each;
        left -= each.Weight;
        if (left < 0) break;
    }
    return drawn;
}

// 0 stands for no dish, as when there are no groups to draw from.
int WeightedDishGenerator::DrawDishOf(const Group* group) {
    const Dish* dish = group ? Draw(group->Dishes) : nullptr;
    return dish ? dish->Id : 0;
}

int WeightedDishGenerator::RandomDishWithWeights() {
    return DrawDishOf(Draw(_groups));
}

// The group that lags furthest behind its share comes next. A group of weight 0 ends the search, so that behind it
// chance alone decides.
int WeightedDishGenerator::RandomDishWithWeights(const std::vector<int>& pool) {
    const Group* chosen = Draw(_groups);
    std::vector<int> counts(_groups.size());
    for (int dish : pool)
        if (const Group* group = GroupOf(dish)) ++counts[static_cast<size_t>(group - _groups.data())];

    float furthest = 0;
    for (size_t i = 0; i < _groups.size() && _groups[i].Weight > 0; ++i) {
        // A group that the pool lacks comes at once, whatever the others lag. An empty pool also
        // ends here, so the division below never meets a size of 0.
        if (counts[i] == 0) return DrawDishOf(&_groups[i]);
        // With shares 0.6 and 0.4 and a pool of four dishes to one, the first group is at 0.6 -
        // 0.8 = -0.2 and the second at 0.4 - 0.2 = 0.2, so the second is chosen.
        float behind = _groups[i].Weight - static_cast<float>(counts[i]) / static_cast<float>(pool.size());
        if (behind < furthest) continue;
        furthest = behind;
        chosen = &_groups[i];
    }
    return DrawDishOf(chosen);
}

// Rounding up gives every group with a share at least one entry when size is positive, so the pool
// can be longer than asked: size 10 with shares 0.67 and 0.33 makes 7 + 4 = 11 entries.
std::vector<int> WeightedDishGenerator::DishGroupPoolWithWeights(int size) {
    std::vector<int> pool;
    for (const Group& group : _groups)
        pool.insert(pool.end(), static_cast<size_t>(std::ceil(group.Weight * static_cast<float>(std::max(0, size)))),
                    group.Id);
    OrderGeneratorUtility::Shuffle(pool);
    return pool;
}

std::vector<int> WeightedDishGenerator::DishPoolWithWeights(int size) {
    std::vector<int> groups = DishGroupPoolWithWeights(size), dishes;
    // Picking leaves the entry in the list, so the groups match their shares only on average. The
    // search always succeeds, because the ids in the list were taken from _groups.
    for (int i = 0; i < size && !groups.empty(); ++i)
        dishes.push_back(DrawDishOf(&*std::ranges::find(_groups, _random.Pick(groups), &Group::Id)));
    return dishes;
}

int WeightedDishGenerator::Simplest(const Group& group) {
    return std::ranges::min(group.Dishes, {}, [](const Dish& dish) { return ComplexityOf(dish.Id); }).Id;
}
int WeightedDishGenerator::MostComplex(const Group& group) {
    return std::ranges::max(group.Dishes, {}, [](const Dish& dish) { return ComplexityOf(dish.Id); }).Id;
}

int WeightedDishGenerator::ReplaceWithSimpleDishInSameDishGroup(int dish) const {
    const Group* group = GroupOf(dish);
    return group ? Simplest(*group) : dish;
}
int WeightedDishGenerator::ReplaceWithComplexDishInSameDishGroup(int dish) const {
    const Group* group = GroupOf(dish);
    return group ? MostComplex(*group) : dish;
}
int WeightedDishGenerator::ReplaceWithSimpleDish(int dish) {
    return ReplaceByAnyGroup(dish, Simplest, false);
}
int WeightedDishGenerator::ReplaceWithComplexDish(int dish) {
    return ReplaceByAnyGroup(dish, MostComplex, true);
}

// Each group offers one candidate, its simplest or most complex dish, and only a strict
// improvement counts. For a dish of complexity 3 and simplest dishes of 1, 3 and 2, the first and
// third group remain. A dish that belongs to no group, or that nothing improves on, comes back
// unchanged.
int WeightedDishGenerator::ReplaceByAnyGroup(int dish, int (*pick)(const Group& group), bool isMoreComplex) {
    if (!GroupOf(dish)) return dish;
    std::vector<int> others;
    for (const Group& group : _groups) {
        int other = pick(group);
        float difference = ComplexityOf(other) - ComplexityOf(dish);
        if (isMoreComplex ? difference > 0 : difference < 0) others.push_back(other);
    }
    // The levels are balanced with the last of several never being taken.
    return others.empty() ? dish : others[static_cast<size_t>(_random.Range(0, static_cast<int>(others.size()) - 1))];
}

}  // namespace Game
