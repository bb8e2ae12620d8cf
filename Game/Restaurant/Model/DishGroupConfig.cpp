/*
 * Finds dish groups by id, by restaurant, or by their number within a restaurant, and returns
 * their dishes, devices, weight and type. Lookups by id use the table's own query, while the
 * others walk all rows. Check ties each group to its devices, dishes and restaurant.
 */
#include "Game/Restaurant/Model/DishGroupConfig.h"

#include "Game/Common/DataConfiguration/TableCheck.h"
#include "Game/Restaurant/Model/DeviceConfig.h"
#include "Game/Restaurant/Model/DishConfig.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"

namespace Game {

REGISTER_CLASS(DishGroupConfig);

const std::vector<int>& DishGroupConfig::QueryDishesById(int id) const {
    // Shared by all calls for unknown groups, so that the returned reference stays valid.
    static const std::vector<int> none;
    const DishGroupEntry* group = QueryById(id);
    return group ? group->Dishes : none;
}

int DishGroupConfig::GetWeight(int id) const {
    const DishGroupEntry* group = QueryById(id);
    return group ? group->Weight : -1;
}

int DishGroupConfig::GetType(int id) const {
    const DishGroupEntry* group = QueryById(id);
    return group ? group->Type : -1;
}

std::vector<int> DishGroupConfig::GetMachines(int id) const {
    const DishGroupEntry* group = QueryById(id);
    return group ? group->Machines : std::vector<int>();
}

// The first match in table order wins, which Check uses to find repeated numbers.
int DishGroupConfig::GetGroupId(int region, int num) const {
    for (const DishGroupEntry& group : Entries)
        if (group.Region == region && group.Num == num) return group.Id;
    return 0;
}

std::vector<const DishGroupEntry*> DishGroupConfig::DishGroupsForRegion(int region) const {
    std::vector<const DishGroupEntry*> groups;
    for (const DishGroupEntry& group : Entries)
        if (group.Region == region) groups.push_back(&group);
    return groups;
}

// A restaurant without groups has no key here, so look it up with find or at. The pointers lead
// into Entries.
std::map<int, std::vector<const DishGroupEntry*>> DishGroupConfig::DictionaryByRegion() const {
    std::map<int, std::vector<const DishGroupEntry*>> regions;
    for (const DishGroupEntry& group : Entries) regions[group.Region].push_back(&group);
    return regions;
}

void DishGroupConfig::Check(TableCheck& check) const {
    check.IdsBeginWith("25");
    for (const DishGroupEntry& group : Entries) {
        check.At(group);
        check.Needs<DeviceConfig>("Machines", group.Machines);
        check.Needs<DishConfig>("Dishes", group.Dishes);
        check.That(Config<RestaurantConfig>().CheckIsValidRegionId(group.Region),
                   "belongs to a restaurant that doesn't exist");
        // When two groups of a restaurant share a Num, the lookup returns the earlier one, so the
        // later row is the one that fails.
        check.That(GetGroupId(group.Region, group.Num) == group.Id,
                   "has the Num " + std::to_string(group.Num) + " of another group in its restaurant");
        // A Weight of 0 is allowed only with Machines, from which it is then derived.
        check.That(group.Weight > 0 || !group.Machines.empty(), "needs a Weight or Machines to derive it from");
        for (int dish : group.Dishes)
            check.That(Config<DishConfig>().GetDishGroup(dish) == group.Id,
                       "lists the dish " + std::to_string(dish) + ", which names another group");
    }
}

}  // namespace Game
