/*
 * Puts a single challenge run through losses, skills and waves without playing a level. The tests
 * call ChallengeRunTimeData directly, and its HP, buffs and wave counts carry over from one call
 * to the next, so the order of steps inside a test matters. The last test asks the config tables
 * which restaurant and which wave come next.
 */
#include "Game/Common/Prop/ChallengeTokenMessages.h"
#include "Tests/Game/Activity/AmusementPark/ChallengeWorld.h"

namespace Game {

class ChallengeRun : public ChallengeWorld {
protected:
    ChallengeRun() : Run(std::make_shared<ChallengeRunTimeData>(Event)) {}
    // Lets one customer leave unserved and returns the HP that this cost, measured from the run
    // itself.
    int LoseCustomer() {
        int before = Run->CurHp();
        Run->CustomerFailToLeave(27000001);
        return before - Run->CurHp();
    }
    std::shared_ptr<ChallengeRunTimeData> Run;
};

TEST_F(ChallengeRun, LossesGrowWithDebuffsAndShrinkWithTheShield) {
    EXPECT_EQ(LoseCustomer(), 10);
    // A shield of 30 keeps back 3 of the 10 points, so 7 are lost.
    Run->GetSkill(Shield30);
    EXPECT_EQ(LoseCustomer(), 7);
    Run->GetSkill(MoreShield);
    int shieldHp = 0;
    // The function returns the loss before the shield and gives the shield's part separately: 10
    // less 3 leaves 7.
    EXPECT_EQ(Run->GetCustomerDeductedPointAndShieldHp(27000001, shieldHp), 10);
    EXPECT_EQ(shieldHp, 3) << "6.5 points are lost, rounded up";
    Run->GetSkill(MoreShield);
    EXPECT_EQ(Run->Shield, 35) << "it can be taken twice";
    // Without the shield the debuffs show by themselves: together they raise the loss from 10 to
    // 45.
    Run->Shield = 0;
    Run->GetSkill(Double);
    Run->GetSkill(Double);
    Run->GetSkill(Excite);
    Run->GetSkill(Important);
    EXPECT_EQ(Run->GetCustomerDeductedPointAndShieldHp(27000001, shieldHp), 45);
}

TEST_F(ChallengeRun, ABurntPlateCostsOnceAndACoatingTakesTheFirstLoss) {
    Run->AddMaxHp(400);
    auto plate = SceneObject::Create("Plate")->Add<ProductHolder>();
    plate->DishGroupId = 25001004;
    Run->ProductBurnt(plate);
    EXPECT_EQ(Run->CurHp(), 360);
    // The plate was paid for when it burnt, so throwing it away must leave the HP at 360.
    Run->ProductThrow(plate);
    EXPECT_EQ(Run->CurHp(), 360);

    // Only whole points of the coating count: 5 of the 12 are taken and 7 get through, from 360 to
    // 353. The rest of the coating is gone as well.
    Run->AddHpCoating(5.6f);
    Run->AddHp(-12);
    EXPECT_EQ(Run->CurHp(), 353);
    EXPECT_EQ(Run->CurHpCoating(), 0);
    Run->AddHpCoating(0.6f);
    Run->AddHp(-10);
    EXPECT_EQ(Run->CurHp(), 343) << "less than a point takes nothing";
}

TEST_F(ChallengeRun, SkillsHealAndAreUsedUp) {
    Run->AddHp(-60);
    EXPECT_TRUE(Run->IsLessHalfBlood());
    // The drink works at once and isn't kept among the buffs.
    Run->GetSkill(Drink);
    EXPECT_EQ(Run->CurHp(), 60);
    EXPECT_FALSE(Run->Buffs.contains(BuffType::EnergyDrink));
    Run->GetSkill(MoreHp);
    EXPECT_EQ(Run->CurHp(), 110);
    Messages().DispatchMessage(MessageKey::ConsumablesData_ChallengeToken);
    EXPECT_TRUE(Run->IsFullBlood());

    // This buff lasts for two uses; the second removes it.
    Run->GetSkill(Kind);
    Run->CostBuff(BuffType::KindCustomers);
    EXPECT_TRUE(Run->CheckBuff(BuffType::KindCustomers));
    Run->CostBuff(BuffType::KindCustomers);
    EXPECT_FALSE(Run->Buffs.contains(BuffType::KindCustomers));
    Run->GetSkill(RallyOnce);
    // A used rally stays in Buffs although CheckBuff denies it, so finding a buff in the map
    // doesn't mean that it can still be used.
    Run->CostBuff(BuffType::Rally);
    EXPECT_TRUE(Run->Buffs.contains(BuffType::Rally));
    EXPECT_FALSE(Run->CheckBuff(BuffType::Rally));
}

TEST_F(ChallengeRun, WavesEarnByHowWellTheyWent) {
    float luck = Run->ExtraRewardControlPoint;
    // Of five waves without a loss the first is Perfect and the other four are ConsecutivePerfect.
    for (int i = 0; i < 5; ++i) Run->AddCurWave(1);
    EXPECT_EQ(Run->WavesOf(WavePerformance::Perfect), 1);
    EXPECT_EQ(Run->WavesOf(WavePerformance::ConsecutivePerfect), 4);
    EXPECT_FLOAT_EQ(Run->ExtraRewardControlPoint, luck + 0.1f);
    for (int i = 0; i < 4; ++i) {
        LoseCustomer();
        Run->AddCurWave(1);
    }
    EXPECT_FLOAT_EQ(Run->ExtraRewardControlPoint, luck) << "the third bad wave costs some of it";
    // 20 for the perfect wave, 30 for each of the four that followed it and 10 for each of the
    // four with a loss: 180.
    EXPECT_EQ(Run->SettlementReward(), 20 + 4 * 30 + 4 * 10);
}

TEST_F(ChallengeRun, PrefersLateRestaurantsThatTheRunHasNotSeen) {
    const auto& events = Config<AmusementParkConfig>();
    Use<RestaurantConfig>("35001 Region=1 CityId=34001");
    EXPECT_EQ(events.GetRestaurantId(Event, {}), 35001) << "the only one that the player has";
    // A restaurant already seen is still returned when there is no other, so a run can go on.
    EXPECT_EQ(events.GetRestaurantId(Event, {35001}), 35001);
    const auto& waves = Config<AmusementParkLevelConfig>();
    EXPECT_EQ(waves.GetLevelEntry(Event, 35001, 2)->Id, 2);
    // The table ends at row 3, and waves beyond it keep using that row.
    EXPECT_EQ(waves.GetLevelEntry(Event, 35001, 9)->Id, 3) << "the table's last row goes on";
}

}  // namespace Game
