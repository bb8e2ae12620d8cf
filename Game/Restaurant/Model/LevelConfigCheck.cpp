// What the author of a level can get wrong.
#include <tuple>

#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/DataConfiguration/TableCheck.h"
#include "Game/Restaurant/Model/CustomerConfig.h"
#include "Game/Restaurant/Model/DishConfig.h"
#include "Game/Restaurant/Model/DishGroupConfig.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"

namespace Game {

// Looks at the row itself and the tables it points to. Check adds the tests that depend on other
// rows or on the LevelType and CityId.
void CheckLevel(TableCheck& check, const LevelEntry& level) {
    check.That(Config<RestaurantConfig>().CheckIsValidRegionId(level.Region),
               "belongs to a restaurant that doesn't exist");
    const auto& stars = level.Goal.Value;
    // Undefined is the default of Goal.Type, so a row that names no type is reported here.
    check.That(level.Goal.Type != LevelGoal::Undefined && level.Goal.Type != LevelGoal::GoalTime,
               "needs a Goal that counts stars");
    // The size is tested first, because the indexes would run past the end of a shorter list. 10,
    // 20, 30 passes; 10, 10, 30 fails, since two stars must need more than one.
    check.That(stars.size() == 3 && stars[0] > 0 && stars[0] < stars[1] && stars[1] < stars[2],
               "needs three rising numbers in its Goal");
    check.That(level.Rewards.size() <= 3, "has Rewards for more than three stars");
    for (const LevelReward& reward : level.Rewards) {
        // Ids and amounts belong together by index, so an item at index 2 takes the amount at
        // index 2.
        check.That(reward.Ids.size() == reward.Amounts.size(), "needs an amount for each item in Rewards");
        for (int id : reward.Ids) check.NeedsItem("Rewards", id);
    }
    check.That(level.Diff >= 0 && level.Diff <= 2, "needs a Diff from 0 to 2");
    check.That(level.WalkSpeed > 0, "needs a WalkSpeed above 0");

    const Orders& orders = level.Orders;
    // Each name completes its message: "Wait" gives "has a MinWait above its MaxWait". Equal ends
    // pass and make a range of a single value.
    const std::tuple<const char*, double, double> ranges[] = {
        {"Cmplx", orders.MinCmplx, orders.MaxCmplx},
        {"Density", orders.MinDensity, orders.MaxDensity},
        {"Spawn", orders.MinSpawn, orders.MaxSpawn},
        {"Tips", orders.MinTips, orders.MaxTips},
        {"Wait", orders.MinWait, orders.MaxWait},
        {"Cpd", orders.MinCpd, orders.MaxCpd},
        {"Combo", orders.MinCombo, orders.MaxCombo},
        {"HeartPerOrder", orders.MinHeartPerOrder, orders.MaxHeartPerOrder},
        {"TipsPerOrder", orders.MinTipsPerOrder, orders.MaxTipsPerOrder}};
    for (const auto& [name, least, most] : ranges)
        check.That(least <= most, "has a Min" + std::string(name) + " above its Max" + name);
    // One test per end is enough only together with the loop above: 4 to 2 would pass here but is
    // reported there.
    check.That(orders.MinDensity >= 1 && orders.MaxDensity <= 3, "needs a density from 1 to 3");
    check.That(orders.MinWait > 0, "needs a MinWait above 0");
    check.That(level.Goal.Type != LevelGoal::Combo || level.Limits.Combos > 0, "needs Combos above 0 for its Goal");
    for (const Order& order : orders.FixedOrders) check.Needs<DishConfig>("FixedOrders", order.Dishes);
    // DishGroup counts within a restaurant, so it is looked up together with the region; 0 means
    // that there is no such group.
    for (const DishGroupWeight& group : orders.DishGroupWeight)
        check.That(Config<DishGroupConfig>().GetGroupId(level.Region, group.DishGroup) != 0,
                   "weighs the dish group " + std::to_string(group.DishGroup) + ", which its restaurant doesn't have");
    for (const CustomerWeight& customer : level.SpecialCusWeight) {
        check.Needs<CustomerConfig>("SpecialCusWeight", customer.CustomerId);
        check.That(Config<CustomerConfig>().IsSpecial(customer.CustomerId),
                   "invites " + std::to_string(customer.CustomerId) + ", who is no special customer");
    }
    // A restaurant without any dishes passes. If it has some, at least one must be available at
    // this level, or there would be nothing to order.
    const auto& dishes = Config<DishConfig>();
    check.That(
        dishes.DishesForRegion(level.Region).empty() || !dishes.DishesForRegionAndLevel(level.Region, level.Id).empty(),
        "comes before every dish of its restaurant");
}

void LevelConfig::Check(TableCheck& check) const {
    check.IdsBeginWith("21");
    for (const LevelEntry& level : Entries) {
        check.At(level);
        // Placeholders skip the tests of content and place, so their other columns may stay
        // unfilled.
        if (level.Flag == -1) continue;
        CheckLevel(check, level);
        check.That(level.LevelType == LevelType::Normal, "needs the LevelType Normal");
        // Compares addresses, not values. If two rows claim level 5 of restaurant 3, the lookup
        // finds one of them at most, so the other is reported. The loop must therefore go over
        // references; a copy would never match.
        check.That(GetLevelEntry(level.Region, level.RegionLvl) == &level, "has the RegionLvl of another level");
        check.That(GetLevelEntryByTotalLvl(level.TotalLvl) == &level, "has the TotalLvl of another level");
        check.That(level.CityId == Config<RestaurantConfig>().GetCityIdByRegionId(level.Region),
                   "must have the CityId of its restaurant");
    }
}

}  // namespace Game
