/*
 * Checks the lookups of the device, ingredient, dish, dish group and customer tables against small
 * tables written as text. The fixture fills four of them and keeps the player's restaurant save,
 * because costs and dish prices follow the levels stored there. Some answers also depend on the
 * level being played, so two tests set one up before they ask. Unknown ids are asked for as well,
 * since their fallback differs from lookup to lookup: -1, 0 or 1.
 */
#include "Game/Restaurant/Model/CustomerConfig.h"
#include "Game/Restaurant/Model/DeviceConfig.h"
#include "Game/Restaurant/Model/DishConfig.h"
#include "Game/Restaurant/Model/DishGroupConfig.h"
#include "Game/Restaurant/Model/IngredientConfig.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Tests/Game/Restaurant/Model/TableWorld.h"

namespace Game {
namespace {

class KitchenTables : public TableWorld {
protected:
    KitchenTables() {
        // The values after "each" hold for the rows below unless a row gives its own. CookTime
        // lists one value per level, three here, while the upgrade lists have one per step, so two
        // are enough for MaxLevel 3.
        Rows<DeviceConfig>(R"(
each Region=1 MaxLevel=3 CookTime=10,8,6 OverCook=5 Portions=1,1,2 UpgradeGold=100,200 UpgradeTime=0,60 RecomLevels=21001004,21001007
22000101 MinLevel=21001001
22000102 MinLevel=21001005 NotUpgrade=1
22000103 MinLevel=21001005 Flag=0
22000104 MinLevel=21001005
)");
        Rows<IngredientConfig>(R"(
each Region=1 MaxLevel=2 MinLevel=21001001 UpgradeGold=50
23000101 Gold=10,15
23000102 Gold=20,30 Step=2
23000103 Gold=5 Step=3 NotUpgrade=1
)");
        Rows<DishGroupConfig>(R"(
25001001 Region=1 Num=1 Type=1 Machines=22000101
25001002 Region=1 Num=2 Type=4
)");
        Rows<DishConfig>(R"(
each Region=1
24001001 DishGroup=25001001 MinLevel=21001001 Ingredients=23000101,23000102,23000103
24001002 DishGroup=25001002 MinLevel=21001009 Ingredients=23000101
24002001 Region=2 MinLevel=21001001
)");
        Save = Profile<RestaurantProfile>();
    }
    Handle<RestaurantProfile> Save;
};

TEST_F(KitchenTables, GiveEachLevelItsOwnFigures) {
    const auto& devices = Config<DeviceConfig>();
    EXPECT_EQ(devices.GetCookTime(22000101, 3), 6);
    EXPECT_EQ(devices.GetCookerNum(22000101, 3), 2);
    EXPECT_EQ(devices.GetOverCookTime(22000101, 3), 5) << "a list that is too short goes on with its last element";
    // An upgrade is looked up by the level it starts from: 0 from level 1 to 2, 60 from level 2 to
    // 3.
    EXPECT_EQ(devices.GetUpgradeTime(22000101, 2), 60);
    EXPECT_EQ(devices.GetUpgradeTime(22000101, 3), 0) << "from the highest level nothing is delivered";
    EXPECT_TRUE(devices.IsGrowingCookTime(22000101));
    // Portions are 1,1,2, so the step from level 1 to 2 adds nothing, and the later rise to 2 is
    // not looked at.
    EXPECT_FALSE(devices.IsGrowingPortions(22000101)) << "only the first upgrade counts";
    EXPECT_EQ(devices.GetCookTime(7, 1), -1);
    // The rate multiplies the time, 6 * 0.5 = 3. It has to be set after the plain figures are
    // checked, or they would be halved too.
    StartLevel().DeviceSpeedRate = 0.5f;
    EXPECT_EQ(devices.GetCookTime(22000101, 3), 3) << "in a level that speeds them up";
    EXPECT_EQ(devices.GetUpgradeGold(7, 1), 0);
}

TEST_F(KitchenTables, RecommendLevelsByProgress) {
    const DeviceEntry& pan = *Config<DeviceConfig>().QueryById(22000101);
    // Every threshold in RecomLevels that is reached adds one to level 1: 21001003 is below both,
    // 21001004 meets the first, 21001099 is past both.
    EXPECT_EQ(pan.GetRecommendedLevel(21001003), 1);
    EXPECT_EQ(pan.GetRecommendedLevel(21001004), 2);
    EXPECT_EQ(pan.GetRecommendedLevel(21001099), 3);
    EXPECT_EQ(pan.CurCost(), 100);
    EXPECT_EQ(pan.CurRecLevel(), 21001004);
    // Level 3 is the device's MaxLevel, so there is no next upgrade to price or recommend.
    Save->GetUpgradableEntryById(22000101)->Level = 3;
    EXPECT_EQ(pan.CurCost(), 0);
    EXPECT_EQ(pan.CurRecLevel(), 0);
    // The next level earns 30 instead of 20 for an upgrade that costs 50, which is 10 / 50.
    EXPECT_FLOAT_EQ(Config<IngredientConfig>().QueryById(23000102)->CostPerformance(), 10.0f / 50);
}

TEST_F(KitchenTables, ListWhatCanBeUpgraded) {
    const auto& devices = Config<DeviceConfig>();
    using Ids = std::vector<int>;
    // With -1 no level limits the list, and only the NotUpgrade row and the Flag=0 row drop out.
    // With 21001004 the device 22000104 goes too, as it starts at 21001005.
    EXPECT_EQ(devices.GetCanUpgradeDeviceIdsByRegion(1, -1), (Ids{22000101, 22000104}));
    EXPECT_EQ(devices.GetCanUpgradeDeviceIdsByRegion(1, 21001004), (Ids{22000101}));
    EXPECT_EQ(devices.GetDevicesIdByRegion(1), (Ids{22000101, 22000102, 22000104}));
    EXPECT_EQ(devices.GetDevicesIdByRegionAndLevel(1, 21001005).size(), 4u) << "hidden ones too";
    EXPECT_EQ(devices.GetCountOfLessLevel(21001005), 3) << "without those that can't be upgraded";
    EXPECT_EQ(Config<IngredientConfig>().GetCountOfLessLevel(21001005), 3) << "with them";
}

TEST_F(KitchenTables, PriceADishByTheLevelsOfItsIngredients) {
    const auto& dishes = Config<DishConfig>();
    // Ingredients without a saved record count as level 1: 10 + 20 + 5 = 35. Raising the second
    // one to level 2 swaps its 20 for 30, which gives 45.
    EXPECT_EQ(dishes.GetDishPrice(24001001), 35);
    Save->GetUpgradableEntryById(23000102)->Level = 2;
    EXPECT_EQ(dishes.GetDishPrice(24001001), 45);
    EXPECT_EQ(dishes.GetDishPrice(7), 0);
}

TEST_F(KitchenTables, OfferEveryDishAtOnceInWaveChallenges) {
    auto level = std::make_shared<LevelInfo>();
    // The table finds the level through the locator, so the change of LevelType further down
    // reaches it by way of this shared object.
    PersistentObjectLocator::Register(level);
    const auto& dishes = Config<DishConfig>();
    using Ids = std::vector<int>;
    EXPECT_EQ(dishes.DishesForRegionAndLevel(1, 21001008), (Ids{24001001}));
    EXPECT_EQ(dishes.DishesForRegionAndLevelByType(1, 21001009, 4), (Ids{24001002}));
    level->LevelType = LevelType::HungerChallenge;
    // The second dish starts at 21001009, yet it is offered at 21001001, because this type ignores
    // MinLevel. The dish of region 2 still stays out.
    EXPECT_EQ(dishes.DishesForRegionAndLevel(1, 21001001), (Ids{24001001, 24001002}));
}

TEST_F(KitchenTables, FindDishGroupsByTheirNumber) {
    const auto& groups = Config<DishGroupConfig>();
    // A group's number counts within its region, so both are needed to find it.
    EXPECT_EQ(groups.GetGroupId(1, 2), 25001002);
    EXPECT_EQ(groups.GetGroupId(1, 9), 0);
    EXPECT_EQ(groups.GetGroupId(5, 1), 0);
    EXPECT_EQ(groups.GetType(7), -1);
}

TEST_F(KitchenTables, KnowWhoIsSpecial) {
    const auto& customers = Rows<CustomerConfig>("28001\n28101 Type=HungryMan WalkSpeed=1.5 DeductPoints=3");
    EXPECT_FALSE(customers.IsSpecial(28001));
    EXPECT_TRUE(customers.IsSpecial(28101));
    EXPECT_EQ(customers.GetCustomersByType(CustomerType::HungryMan), (std::vector{28101}));
    EXPECT_EQ(customers.GetWalkSpeed(28101), 1.5f);
    EXPECT_EQ(customers.GetWalkSpeed(7), 1);
    EXPECT_EQ(customers.GetType(7), -1);
}

}  // namespace
}  // namespace Game
