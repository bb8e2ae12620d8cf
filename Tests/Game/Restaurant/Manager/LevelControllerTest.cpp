/*
 * Checks the numbers that a level is built from: waiting time, goals, tips, combos, intervals and
 * orders. Level makes a bare controller whose calculations are asked one at a time, while Build
 * goes through the factory, which picks a preset and fills the controller in. Both copy Row when
 * they are called, so a test changes Row or LastTry first and then builds anew. Changes to Row
 * stay in force for the later lines of the same test.
 */
#include "Game/Restaurant/Manager/LevelController.h"

#include "Game/Restaurant/OrderGeneration/LevelControllerFactory.h"
#include "Tests/Game/Restaurant/OrderGeneration/OrderWorld.h"

namespace Game {
namespace {

class LevelNumbers : public OrderWorld {
protected:
    LevelController Level(float controlPoint = 0, bool simpleMode = false) {
        return LevelController(std::make_shared<LevelEntry>(Row), controlPoint, simpleMode);
    }
    std::shared_ptr<LevelController> Build(float controlPoint = 0, bool simpleMode = false) {
        return LevelControllerFactory::Create(std::make_shared<LevelEntry>(Row), controlPoint, simpleMode,
                                              LevelType::Normal);
    }
};

TEST_F(LevelNumbers, TheBetterThePlayerTheNearerToTheHardEnd) {
    EXPECT_EQ(Level(0).WaitTime, 40);
    EXPECT_EQ(Level(1).WaitTime, 20);
    // A quarter of the way from 40 down to 20: 40 - 0.25 * 20 = 35.
    EXPECT_EQ(Level(0.25f).WaitTime, 35);
    EXPECT_EQ(Level().CalculateTipsWithControlPoint(0.7f), 0.2f) << "a row without tips";
    EXPECT_EQ(Level().CalculateSpawnWithMax(0.5f, 1), 2.5f);
}

TEST_F(LevelNumbers, WhoIsStuckGetsItEasierThanAtTheLastFailure) {
    // Simple mode adds 6 seconds to the easy end, 40 + 6, and turns the control point of 1 into 0.
    // Once there is a last try, the 6 seconds go on top of its 50.
    EXPECT_EQ(Level(1, true).WaitTime, 46) << "also at the first try";
    EXPECT_EQ(Level(1, true).ControlPoint(), 0);
    EXPECT_NEAR(Level(0, true).CalculateDensity(0, true), 1.7f, 0.001f);
    EXPECT_NEAR(Level(0, true).CalculateDensity(0, false), 2.4f, 0.001f);
    EXPECT_EQ(Level(0, true).CalculateSpawn(0, false), 3);

    LastTry().WaitTime = 50;
    LastTry().DishNum = 30;
    LastTry().GoalReachedMax = 12;
    EXPECT_EQ(Level(0, true).WaitTime, 56);
    // A goal of 20 with 12 reached leaves 8 missing: 20 + 8 = 28, although the last try had 30
    // dishes.
    EXPECT_EQ(Level(0, true).CalculateGoalDish(0), 28) << "what was missing comes on top of the goal, no more";
    EXPECT_EQ(Level(0, true).TargetCombo, -20);
    EXPECT_EQ(Level(0, false).WaitTime, 40) << "only who is stuck";

    LastTry().TipsRate = 0.6f;
    EXPECT_NEAR(Level(0, true).CalculateTips(0), 0.65f, 0.001f);
    // The larger of the last rate and the row's 0.2 counts, and 0.05 is added: 0.6 gives 0.65, but
    // 0.1 gives 0.25 and not 0.15.
    LastTry().TipsRate = 0.1f;
    EXPECT_NEAR(Level(0, true).CalculateTips(0), 0.25f, 0.001f) << "the row gives more";
}

TEST_F(LevelNumbers, GoalsGetOneToSpare) {
    // The spare dish is there at 0.4 and gone at 0.5. A row of grade 2 goes without it even at 0,
    // and a set Limits.Dishes replaces the computed goal.
    EXPECT_EQ(Level().CalculateGoalDish(0.4f), 21);
    EXPECT_EQ(Level().CalculateGoalDish(0.5f), 20);
    Row.Diff = 2;
    EXPECT_EQ(Level().CalculateGoalDish(0), 20);
    Row.Limits.Dishes = 25;
    EXPECT_EQ(Level().CalculateGoalDish(0), 25);
    Row.Limits.Visitors = 4;
    EXPECT_EQ(Level(0, true).CalculateOrderNumForGoalHeart(0), 4);
    Row.Limits.Visitors = 3;
    EXPECT_EQ(Level().CalculateOrderNumForGoalHeart(0), 8) << "half a heart of each, when the row says nothing";
}

TEST_F(LevelNumbers, CombosPerDishStayWithinWhatCanBePlayed) {
    EXPECT_EQ(Level().CalculateComboPerDish(0), 2.5f) << "a row without them";
    Row.Orders.MinCpd = 4;
    Row.Orders.MaxCpd = 8;
    EXPECT_EQ(Level().CalculateComboPerDish(0.5f), 6);
    LastTry().ComboPerDish = 7;
    // In simple mode the row's range no longer binds: a control point of 0 gives 2.5, below its
    // minimum of 4.
    EXPECT_EQ(Level(0, true).CalculateComboPerDish(1), 4.5f);
    EXPECT_EQ(Level(0, true).CalculateComboPerDish(0), 2.5f);
}

TEST_F(LevelNumbers, SizesOfOrdersAreDrawnByTheirWeight) {
    // The place in the list stands for the size, so a weight in the third place alone gives 10
    // orders of 3 dishes.
    EXPECT_EQ(LevelController::GetDishNumByOrderNumAndDishesWight(10, {0, 0, 1}), 30);
    EXPECT_EQ(LevelController::GetDishNumByOrderNumAndDishesWight(10, {}), 0);
    // Three orders in four have one dish and the fourth has two, 1.25 on average. The sum of 1000
    // draws strays by about 14, well inside 60.
    EXPECT_NEAR(LevelController::GetDishNumByOrderNumAndDishesWight(1000, {3, 1}), 1250, 60);
}

TEST_F(LevelNumbers, ASingleOrderHasAnInterval) {
    // One order leaves no gap to divide the time by, so the interval is 8, or the row's MaxSpawn
    // once that is set.
    EXPECT_EQ(Level().CalculateMaxSpawn(60, 1), 8);
    Row.Orders.MaxSpawn = 5;
    EXPECT_EQ(Level().CalculateMaxSpawn(60, 1), 5);
    EXPECT_EQ(Level().CalculateMaxSpawn(60, 10), 6);
}

TEST_F(LevelNumbers, OrdersComeOneByOneAndThenAgainByChance) {
    // Kept in a variable because the controller remembers its orders and which one comes next.
    LevelController level = Level();
    EXPECT_TRUE(level.Generate().empty());
    OrderList orders{{Burger}, {Coffee, Burger}};
    level.SetOrders(orders);
    EXPECT_EQ(level.Generate(), orders[0]);
    EXPECT_EQ(level.Generate(), orders[1]);
    // Two calls have used up the list. From here on the orders are drawn at random, so only their
    // membership can be checked.
    for (int i = 0; i < 5; ++i) EXPECT_EQ(std::ranges::count(orders, level.Generate()), 1);
    EXPECT_EQ(level.DishNum(), 3);
    EXPECT_EQ(level.GetPriceThatTheCheapestDish(), 10);
    EXPECT_NEAR(level.Complexity(), 4.0f / 3, 0.001f);

    EXPECT_EQ(level.GenerateOrderByType(4, 2), (std::vector{Coffee, Coffee}));
    EXPECT_EQ(level.GenerateOrderByTypes({4, 4}), (std::vector{Coffee, Coffee}));
    EXPECT_NE(level.GenerateRandomDish(Burger), Burger);
    EXPECT_FALSE(level.GenerateOrderByType(2, 1).empty()) << "a type that the level lacks";
    // The one error belongs to the type that the level lacks; the calls before it logged none.
    EXPECT_EQ(Log.Count(LogLevel::Error), 1u);
}

TEST_F(LevelNumbers, EveryKindOfGoalHasItsOwnPreset) {
    struct Case {
        LevelGoal Goal;
        const char *Untimed, *Timed, *Ranged;
    };
    for (const Case& each : {
             Case{LevelGoal::Gold, "Money", "MoneyTimeWithoutSpawn", "MoneyTimeWithSpawn"},
             Case{LevelGoal::Undefined, "Money", "MoneyTimeWithoutSpawn", "MoneyTimeWithSpawn"},
             Case{LevelGoal::Like, "GoalLike", "LikeTimeWithoutSpawn", "LikeTimeWithSpawn"},
             Case{LevelGoal::Dish, "GoalDish", "GoalDishTimeWithoutSpawn", "GoalDishTimeWithSpawn"},
             Case{LevelGoal::Heart, "GoalHeart", "HeartTimeWithoutSpawn", "HeartTimeWithSpawn"},
             Case{LevelGoal::Tips, "Tips", "TipsWithoutSpawn", "TipsWithSpawn"},
             Case{LevelGoal::Combo, "ComboMoney", "ComboMoneyTimeWithoutSpawn", "ComboMoneyTimeWithSpawn"},
             Case{LevelGoal::GoalTime, "Time", "Time", "Time"},
         }) {
        auto check = [&](const std::string& name) {
            auto level = Build();
            EXPECT_EQ(level->Preset, "LevelControllerFor" + name);
            EXPECT_GT(level->OrderNum(), 0) << name;
            EXPECT_GT(level->Spawn, 0) << name;
            EXPECT_GT(level->TipsRate, 0) << name;
        };
        // Assigning whole structs also puts the Timer of the previous case back to its default, or
        // the next goal would start out timed. Combos is filled in because a combo goal without it
        // is reported, and no error may be logged here.
        Row.Goal = {each.Goal, {50, 70, 90}};
        Row.Limits = {.Visitors = 20, .Combos = 5};
        Row.Orders.MinSpawn = Row.Orders.MaxSpawn = 0;
        check(each.Untimed);
        Row.Limits.Timer = 200;
        check(each.Timed);
        Row.Orders.MinSpawn = 3;
        Row.Orders.MaxSpawn = 6;
        check(each.Ranged);
    }
    EXPECT_EQ(Log.Count(LogLevel::Error), 0u);
}

TEST_F(LevelNumbers, ATimedDishGoalBringsAsManyOrdersAsFitIntoItsTime) {
    Row.Limits.Timer = 66;
    Row.Orders.MinSpawn = 3;
    Row.Orders.MaxSpawn = 6;
    auto level = Build(1);
    // Ten orders have nine gaps, and 60 / 9 = 6.67 is more than MaxSpawn, which caps it at 6. Only
    // 60 of the 66 seconds are shared out.
    EXPECT_NEAR(level->Spawn, 6, 0.001f) << "20 dishes in orders of 2 may come 6.67 seconds apart";
    EXPECT_EQ(level->TargetOrderNum, 10);
    EXPECT_EQ(level->DishNum(), 20);
    level = Build(0);
    // At the easy end the 60 seconds hold 20 orders, as many as a MinSpawn of 3 allows.
    EXPECT_EQ(level->TargetOrderNum, 20);

    // Without a minimum there is no range, so the MaxSpawn of 6 does not cap the interval either.
    Row.Orders.MinSpawn = 0;
    level = Build(1);
    EXPECT_EQ(level->OrderNum(), 10);
    EXPECT_NEAR(level->Spawn, 60.0f / 9, 0.001f) << "spread evenly";
}

TEST_F(LevelNumbers, AComboGoalWithoutCombosIsReportedAndPlayable) {
    Row.Goal = {LevelGoal::Combo, {50}};
    // The level still gets its 20 dishes, and the log names the field that has to be filled in.
    auto level = Build();
    EXPECT_EQ(level->DishNum(), 20);
    EXPECT_TRUE(Log.Has("Limits.Combos"));
}

}  // namespace
}  // namespace Game
