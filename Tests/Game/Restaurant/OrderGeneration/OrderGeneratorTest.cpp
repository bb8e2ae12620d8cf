/*
 * Dishes are drawn by weight, complexity or money and then split into orders, and the tests check
 * these steps singly and together on the small menu of OrderWorld. Generator copies Row into a new
 * controller at the moment of the call, so a test has to change Row first. Dishes then flattens
 * the orders, which lets a test count dishes without caring how they were grouped.
 */
#include "Game/Restaurant/OrderGeneration/OrderGenerator.h"

#include <numeric>

#include "Tests/Game/Restaurant/OrderGeneration/OrderWorld.h"

namespace Game {
namespace {

std::vector<int> Dishes(const OrderList& orders) {
    std::vector<int> dishes;
    for (const auto& order : orders) dishes.insert(dishes.end(), order.begin(), order.end());
    return dishes;
}

class Ordering : public OrderWorld {
protected:
    // The controller is kept in the fixture because the generator is handed a reference to it,
    // which must outlive this function. The next call destroys the previous controller, so
    // generators from two calls shouldn't be used side by side.
    SimpleDishOrderGenerator Generator(float complexity = 0) {
        Controller = std::make_unique<LevelController>(std::make_shared<LevelEntry>(Row), 0.0f, false);
        Controller->TargetComplexity = complexity;
        return SimpleDishOrderGenerator(*Controller, 3);
    }
    std::unique_ptr<LevelController> Controller;
};

TEST_F(Ordering, PoolsAreSplitIntoOrdersOfOneToThree) {
    struct Case {
        int Dishes, Orders, Made;
    };
    // The wished number of orders gives way to the size limits. Ten dishes don't fit into three
    // orders of three, so four are made; three dishes can't fill nine orders, so three are made;
    // and seven dishes with no wish take the fewest possible, three.
    for (auto [dishes, orders, made] : {Case{5, 2, 2}, Case{6, 3, 3}, Case{4, 4, 4}, Case{10, 3, 4}, Case{3, 9, 3},
                                        Case{7, 0, 3}, Case{0, 2, 0}, Case{200, 90, 90}}) {
        std::vector<int> sizes = SimpleDishOrderGenerator::OrderNumAndQueue(dishes, orders);
        EXPECT_EQ(sizes.size(), static_cast<size_t>(made)) << dishes << " in " << orders;
        EXPECT_EQ(std::accumulate(sizes.begin(), sizes.end(), 0), dishes);
        for (int size : sizes) EXPECT_TRUE(size >= 1 && size <= 3) << size;
    }
}

TEST_F(Ordering, GroupsAreOrderedByTheirWeight) {
    std::vector<int> dishes = Dishes(Generator().CreateOrdersWithDish(20, 40));
    EXPECT_EQ(dishes.size(), 40u);
    EXPECT_EQ(std::ranges::count(dishes, Coffee), 10) << "a quarter, exactly: the pool is kept balanced";
    EXPECT_EQ(std::ranges::count(dishes, LateBurger), 0) << "not unlocked yet";

    // The 2 is the group's Num in the table, not its id 25001002.
    Row.Orders.DishGroupWeight = {{.DishGroup = 2, .Weight = 5}};
    dishes = Dishes(Generator().CreateOrdersWithDish(20, 40));
    EXPECT_EQ(std::ranges::count(dishes, Coffee), 40) << "a group that the level doesn't name is never ordered";
}

TEST_F(Ordering, PoolsOfGroupsFollowTheirShares) {
    WeightedDishGenerator picker(Row, false, 3);
    // Weights of 3 and 1 split eight draws into exactly 6 and 2.
    std::vector<int> groups = picker.DishGroupPoolWithWeights(8);
    EXPECT_EQ(std::ranges::count(groups, 25001001), 6);
    EXPECT_EQ(std::ranges::count(groups, 25001002), 2);
    std::vector<int> dishes = picker.DishPoolWithWeights(400);
    EXPECT_EQ(dishes.size(), 400u);
    // A quarter of 400 is 100, but here the count may stray by 40, unlike the exact count of the
    // balanced pool.
    EXPECT_NEAR(static_cast<double>(std::ranges::count(dishes, Coffee)), 100, 40);
}

TEST_F(Ordering, ComplexityComesNearTheTarget) {
    auto average = [this](float target) {
        return OrderGeneratorUtility::CalculateComplexityForOrders(Generator(target).CreateOrdersWithDish(20, 40));
    };
    EXPECT_NEAR(average(1.3f), 1.3f, 0.1f);
    EXPECT_NEAR(average(3), 3, 0.1f);
    // BigBurger has the highest complexity on sale, 4. LateBurger would have 9 but is still locked
    // at this level.
    EXPECT_EQ(average(19), 4) << "nothing more complex is there";
}

TEST_F(Ordering, MoneyIsCountedAtTheRecommendedUpgrades) {
    // The price is the sum of the ingredients, here 10 + 20. From level 21001005 on the first
    // ingredient is expected one upgrade higher, which gives 12 + 20. Food level 9 lies beyond the
    // three prices, so the last ones count: 14 + 24.
    EXPECT_EQ(OrderGeneratorUtility::ExpectedDishPrice(21001004, BigBurger), 30);
    EXPECT_EQ(OrderGeneratorUtility::ExpectedDishPrice(21001005, BigBurger), 32);
    EXPECT_EQ(OrderGeneratorUtility::DishPriceByFoodLevel(BigBurger, 9), 38) << "the last price goes on";

    int money = 0;
    std::vector<int> dishes = Dishes(Generator().CreateOrdersWithMoneyAndDensity(500, 2));
    for (int dish : dishes) money += OrderGeneratorUtility::ExpectedDishPrice(Row.Id, dish);
    EXPECT_GE(money, 500);
    // The dearest dish brings 30, so a pool that stops at the first dish reaching 500 stays below
    // 530.
    EXPECT_LT(money, 530);
    EXPECT_TRUE(Generator().CreateOrdersWithMoneyAndDensity(0, 2).empty());
}

TEST_F(Ordering, ALevelThatCanEarnNothingIsReportedInsteadOfHanging) {
    // Without Gold no dish brings money, so adding dishes would never reach the 500.
    Use<IngredientConfig>("23000101 Region=1\n23000102 Region=1");
    Generator().CreateOrdersWithMoneyAndDensity(500, 2);
    EXPECT_EQ(Log.Count(LogLevel::Error), 1u);
    // With no dishes at all both ways of ordering give up, and each adds one error to the first.
    Use<DishConfig>("");
    EXPECT_TRUE(Generator().CreateOrdersWithMoneyAndDensity(500, 2).empty());
    EXPECT_TRUE(Generator().CreateOrdersWithDish(5, 10).empty());
    EXPECT_EQ(Log.Count(LogLevel::Error), 3u);
}

TEST_F(Ordering, FixedOrdersAreTakenAsTheyAre) {
    Row.Orders.FixedOrders = {{{Burger}}, {{Coffee, Coffee}}};
    OrderList fixed{{Burger}, {Coffee, Coffee}};
    EXPECT_EQ(Generator().CreateOrdersWithDish(20, 40), fixed);
    EXPECT_EQ(Generator().CreateOrdersWithComboMoneyCpdAndDensity(100, 0, 2), fixed);
}

TEST_F(Ordering, CombosEarnMoreTheLongerTheyAre) {
    struct Case {
        int Dishes, Longest, Coins;
    };
    // Ten dishes bring 60 with combos of five and 80 with combos of eight, but nothing for a
    // length of 2 or 9, which lie outside the paid range.
    for (auto [dishes, longest, coins] :
         {Case{10, 5, 60}, Case{10, 8, 80}, Case{15, 8, 140}, Case{7, 4, 30}, Case{10, 2, 0}, Case{10, 9, 0}})
        EXPECT_EQ(SimpleDishOrderGenerator::MaxComboWithDishNum(dishes, longest), coins) << dishes << " " << longest;
    EXPECT_EQ(SimpleDishOrderGenerator::MaxComboWithDishNum(2), 0);
    EXPECT_EQ(SimpleDishOrderGenerator::MaxComboWithDishNum(3), 1);
    EXPECT_EQ(SimpleDishOrderGenerator::MaxComboWithDishNum(15), 101);
}

}  // namespace
}  // namespace Game
