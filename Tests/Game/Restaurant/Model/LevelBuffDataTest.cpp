/*
 * Checks how boosters and skills act during a level: adding them, spending their uses, and reading
 * their strength. A booster is added by its id and takes its effect from the table, while a skill
 * brings its own strength, effect and number of uses. A count of -1 means unlimited. Message
 * counters are created before the calls they watch, so that they see each one.
 */
#include "Game/Restaurant/Model/LevelBuffData.h"

#include "Game/Common/Prop/ConsumablesConfig.h"
#include "Game/PetHome/PetSkillType.h"
#include "Game/Restaurant/Model/BuffEffectMessages.h"
#include "Game/Restaurant/Model/BuffMessages.h"
#include "Tests/Game/Restaurant/Model/TableWorld.h"

namespace Game {
namespace {

class LevelBuffs : public TableWorld {
protected:
    LevelBuffs() {
        Rows<ConsumablesConfig>(R"(
12020041 Effect=FlashPot EffectParam=50
12020051 Effect=NoBurnt EffectParam=-1
12020081 Effect=NoThrowAway CostType=CostCount DurationTime=3
)");
    }
    LevelBuffData Buffs;
};

TEST_F(LevelBuffs, AreThereOnceForEachEffect) {
    auto shown = Count(MessageKey::LevelBuffData_AddBuffFlashPot);
    auto added = Count(MessageKey::RestaurantPause_AddBuff);
    Buffs.AddBuff(12020041, true);
    Buffs.AddBuff(12020041, true);
    EXPECT_EQ(Buffs.GetEnablePropIds(), (std::vector{12020041}));
    // The second add announces the effect again but makes no new entry, so RestaurantPause_AddBuff
    // is sent just once.
    EXPECT_EQ(*shown, 2);
    EXPECT_EQ(*added, 1);
    Buffs.AddBuff(7, false);
    EXPECT_EQ(Buffs.Entries.size(), 1u) << "a booster that doesn't exist";
}

TEST_F(LevelBuffs, EndWithTheirLastUse) {
    auto spent = Count(MessageKey::LevelBuffData_CostBuff);
    auto lost = Count(MessageKey::LevelBuffData_LostBuff);
    // For a booster with CostType=CostCount, DurationTime is the number of uses, here 3, and not a
    // time.
    Buffs.AddBuff(12020081, false);
    for (int i = 0; i < 3; ++i) {
        EXPECT_EQ(*lost, 0);
        Buffs.CostBuff(EffectType::NoThrowAway, true);
    }
    EXPECT_EQ(*spent, 3);
    EXPECT_EQ(*lost, 1);
    EXPECT_FALSE(Buffs.CheckBuffEnable(EffectType::NoThrowAway));
    Buffs.CostBuff(EffectType::NoThrowAway, true);
    EXPECT_EQ(*spent, 3) << "nothing is left to spend";
}

TEST_F(LevelBuffs, ThatAreUnlimitedStaySo) {
    // The unlimited count replaces the 2, and the later 3 can't bring a limit back. Nine uses then
    // leave -1 as it is instead of counting it down.
    Buffs.AddBuff(1, 0, EffectType::NoBurnt, 2);
    Buffs.AddBuff(1, 0, EffectType::NoBurnt, -1);
    Buffs.AddBuff(1, 0, EffectType::NoBurnt, 3);
    for (int i = 0; i < 9; ++i) Buffs.CostBuff(EffectType::NoBurnt, false);
    EXPECT_EQ(Buffs.QueryByEffectType(EffectType::NoBurnt)->Count, -1);

    Buffs.Reset();
    Buffs.AddBuff(1, 0, EffectType::NoBurnt, 2);
    Buffs.AddBuff(12020051, false);
    for (int i = 0; i < 9; ++i) Buffs.CostBuff(EffectType::NoBurnt, false);
    EXPECT_TRUE(Buffs.CheckBuffEnable(EffectType::NoBurnt)) << "a booster for the whole level outdoes a counted skill";
}

TEST_F(LevelBuffs, TellHowStrongTheyAre) {
    // Both start with values that the call must overwrite, which shows that it sets them even when
    // it returns false.
    float value = 0;
    bool isMax = true;
    EXPECT_FALSE(Buffs.CheckFlashPotEnable(value, isMax));
    EXPECT_EQ(value, 1);
    EXPECT_FALSE(isMax);
    Buffs.AddBuff(12020041, false);
    EXPECT_TRUE(Buffs.CheckFlashPotEnable(value, isMax));
    // The strength is a factor: 1 + 50 / 100 = 1.5. At 100 per cent the pot counts as being at its
    // maximum.
    EXPECT_EQ(value, 1.5f);
    Buffs.QueryByEffectType(EffectType::FlashPot)->EffectParam = 100;
    Buffs.CheckFlashPotEnable(value, isMax);
    EXPECT_TRUE(isMax);

    // Strengths of different sources with the same effect add up, 10 + 15 = 25.
    Buffs.AddBuff(1, 10, EffectType::DeviceBaseSpeedUp, 0);
    Buffs.AddBuff(2, 15, EffectType::DeviceBaseSpeedUp, 0);
    EXPECT_TRUE(Buffs.CheckBuffEnable(EffectType::DeviceBaseSpeedUp, value));
    EXPECT_EQ(value, 25);

    Buffs.AddBuff(3, 20, EffectType::OrganicFood, 0);
    // The pet raises the 20 by its per cent and the result is rounded up: 20 * 1.5 = 30, 20 * 1.25
    // = 25, and 20 * 1.01 = 20.2 becomes 21.
    for (auto [skill, strength] : {std::pair{50.0f, 30.0f}, {25.0f, 25.0f}, {1.0f, 21.0f}}) {
        StartLevel().AddReservePetSkill(PetSkillType::AddOrganicFoodEffectiveness, {skill});
        EXPECT_TRUE(Buffs.CheckBuffEnable(EffectType::OrganicFood, value));
        EXPECT_EQ(value, strength) << "with the pet's " << skill << " per cent";
    }
    EXPECT_FALSE(Buffs.CheckMaxNoBurntEnable());
    Buffs.AddBuff(12020051, false);
    EXPECT_TRUE(Buffs.CheckMaxNoBurntEnable());
}

}  // namespace
}  // namespace Game
