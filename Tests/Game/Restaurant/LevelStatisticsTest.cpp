/*
 * Checks how a level's statistics add up coins, dishes, likes, time and skills. The tests feed
 * them by the messages that the game sends, with Tell, and then read the totals from Record. Buffs
 * go straight into the level's Info, which the statistics ask as well. No kitchen or guest is
 * needed for this.
 */
#include "Game/Restaurant/LevelStatistics.h"

#include "Game/PetHome/PetSkillType.h"
#include "Game/Restaurant/AutoServeMessages.h"
#include "Game/Restaurant/Customer/CollectedExpenseMessages.h"
#include "Game/Restaurant/Customer/ComboMessages.h"
#include "Game/Restaurant/Customer/Expense.h"
#include "Game/Restaurant/Customer/ExpenseMessages.h"
#include "Game/Restaurant/Customer/ServedOrderMessages.h"
#include "Game/Restaurant/LevelGoalMessages.h"
#include "Game/Restaurant/LevelStatisticsMessages.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/UI/Pet/ReservedPetSkillMessages.h"
#include "Tests/Game/Restaurant/LevelWorld.h"

namespace Game {
namespace {

using namespace MessageKey;

class Counting : public LevelWorld {
protected:
    // Starts a level with the given goal and three steps for it. The other columns of the row keep
    // their usual values. Counting begins anew, which lets one test play several levels in a row.
    void PlayFor(LevelGoal goal) {
        LevelEntry row;
        row.Goal = {goal, {100, 200, 300}};
        Play(row);
    }
    // Pays once, as if a guest's coins had been collected. Half of the tips are marked as the
    // pet's share.
    void Collect(float dishes, float tips) {
        Handle<Expense> payment = SceneObject::Create("Payment")->Add<Expense>();
        payment->OrdersPrice = dishes;
        payment->Tips = tips;
        payment->PetIncreasingTips = tips / 2;
        Tell(ExpenseEntity_GetExpense, payment);
    }
};

// Tips and the whole sum are rounded down, and the dishes get what remains. For 39.6 and 7.9 the
// sum is 47.5, so 47 coins: 7 are tips and 40 dishes, though 39.6 alone would give 39.
TEST_F(Counting, FractionsThatMakeAWholeCoinCountWithTheDishes) {
    struct Case {
        float Dishes, Tips;
        int DishCoins, TipCoins, Sum;
    };
    for (const Case& each :
         {Case{10.4f, 0.4f, 10, 0, 10}, Case{10.6f, 0.6f, 11, 0, 11}, Case{39.6f, 7.9f, 40, 7, 47}}) {
        PlayFor(LevelGoal::Gold);
        Collect(each.Dishes, each.Tips);
        EXPECT_EQ(Record().CurDishGolds(), each.DishCoins) << each.Dishes;
        EXPECT_EQ(Record().TipGolds(), each.TipCoins) << each.Dishes;
        EXPECT_EQ(Record().SumGolds(), each.Sum) << each.Dishes;
    }
    Tell(ComboBrand_SettleGold, 6, 2);
    Tell(LevelManager_GetExtraGolds, 5);
    EXPECT_EQ(Record().SumGolds(), 58) << "47.5 + 6, and 5 that are no takings";
    EXPECT_EQ(Record().PetIncreasingGolds(), 5);
    // The extra 5 count in the sum but not towards the goal: 47.5 + 6 is 53.5, thus 53. A goal
    // that isn't counted here gives -1.
    EXPECT_EQ(Record().GetGameCurGoalValue(LevelGoal::Gold), 53);
    EXPECT_EQ(Record().GetGameCurGoalValue(LevelGoal::GoalTime), -1);
}

// Coins, dishes and a guest who leaves no like are still counted, but change nothing the display
// shows. The last guest's like and the 3 extra ones make 4, in two announcements.
TEST_F(Counting, OnlyTheGoalOfTheLevelIsAnnounced) {
    PlayFor(LevelGoal::Like);
    auto changes = Count(LevelManager_LevelGoalChanged);
    Collect(10, 1);
    Tell(OrderEntity_PayForTheOrder, 2);
    Tell(CustomerEntity_FinishOrder, 28001, false);
    EXPECT_EQ(*changes, 0);
    Tell(CustomerEntity_FinishOrder, 28001, true);
    Tell(LevelManager_GetExtraGoal, 3);
    EXPECT_EQ(*changes, 2);
    EXPECT_EQ(Record().CurLikeCount, 4);
    EXPECT_EQ(Record().CurServerCustomerCount, 2);
    EXPECT_EQ(Record().CurDishCount, 2);
}

// The two freezes add up to 7 s. The waiter's 3 s run out within them, while the level's own time
// stands at 0 and moves again with the eighth second.
TEST_F(Counting, AFrozenLevelLosesNoTimeButItsBoostersRunOut) {
    Info->LevelBuffs.AddBuff(1, 5, EffectType::TimeFreezer, 1);
    Tell(LevelStatistics_AddFreezingTime, 2, Handle<SceneObject>());
    Tell(LevelStatistics_AddFreezingTime, 5, Handle<SceneObject>());
    Tell(LevelManager_ActiveAutoServer, 3.0f);
    for (int second = 0; second < 7; ++second) Record().AddIntervalTime(1);
    EXPECT_EQ(Record().IntervalTime, 0);
    EXPECT_EQ(Record().TotalCostFreezingTime, 7);
    EXPECT_FALSE(Record().IsFreezingTime());
    EXPECT_FALSE(Record().IsAutoServer());
    EXPECT_FALSE(Info->LevelBuffs.CheckBuffEnable(EffectType::TimeFreezer)) << "spent when the freeze ends";
    Record().AddIntervalTime(1);
    EXPECT_EQ(Record().IntervalTime, 1);
}

// The second reservation of 99 is ignored and 15 stays. The call without a list only asks, while
// the one that fetches the values uses the skill up, so a second fetch fails.
TEST_F(Counting, APetsSkillStaysAsItWasFirstReserved) {
    Tell(PetManager_AddReservePetSkill, PetSkillType::AddLimitTime, std::vector{15.0f});
    Tell(PetManager_AddReservePetSkill, PetSkillType::AddLimitTime, std::vector{99.0f});
    std::vector<float> values;
    EXPECT_TRUE(Record().CheckReservePetSkill(PetSkillType::AddLimitTime)) << "asking alone takes nothing";
    ASSERT_TRUE(Record().CheckReservePetSkill(PetSkillType::AddLimitTime, values));
    EXPECT_EQ(values, std::vector{15.0f});
    EXPECT_FALSE(Record().CheckReservePetSkill(PetSkillType::AddLimitTime, values)) << "used up";

    float percentage = 0;
    EXPECT_FALSE(Record().CheckBaseDevicesSpeedUp(percentage));
    Tell(PetManager_AddReservePetSkill, PetSkillType::AllDevicesSpeedUp, std::vector{10.0f});
    Info->LevelBuffs.AddBuff(1, 20, EffectType::DeviceBaseSpeedUp, -1);
    EXPECT_TRUE(Record().CheckBaseDevicesSpeedUp(percentage));
    // The pet's 10 and the booster's 20 are added, not multiplied.
    EXPECT_EQ(percentage, 30);
}

// Without a dish there is nothing to divide by, so the answer is 0. After four dishes the 30 coins
// give 30 / 4 = 7.5.
TEST_F(Counting, ComboPerDishIsNothingBeforeTheFirstDish) {
    Tell(ComboBrand_SettleGold, 30, 0);
    EXPECT_EQ(Record().ComboPerDish(), 0);
    Tell(OrderEntity_PayForTheOrder, 4);
    EXPECT_EQ(Record().ComboPerDish(), 7.5f);
}

TEST_F(Counting, AnAutomaticWaiterFromABoosterServesTheWholeLevel) {
    Info->LevelBuffs.AddBuff(1, 0, EffectType::AutoServer, -1);
    // A new record is asked that has received no message, so the answer can come only from the
    // level's buffs and not from a running timer.
    EXPECT_TRUE(LevelStatistics().IsAutoServer());
}

}  // namespace
}  // namespace Game
