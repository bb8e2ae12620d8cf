/*
 * Exercises the pet bar of the restaurant HUD in a running level: how a pet's energy builds up,
 * when its skill fires and what the bar shows meanwhile. The constructor loads two pets and their
 * skills, and PlayWith picks one and starts the level. The tests then drive the bar through
 * messages or level time, and read the result from Hud->PetManager, the HUD's parts and the
 * level's statistics.
 */
#include "Game/PetHome/PetConfig.h"
#include "Game/PetHome/PetProfile.h"
#include "Game/Restaurant/AutoServeMessages.h"
#include "Game/Restaurant/Customer/OrderMessages.h"
#include "Game/Restaurant/Model/BuffEffectMessages.h"
#include "Game/Restaurant/UI/Pet/PetSkillMessages.h"
#include "Tests/Game/Restaurant/UI/HudWorld.h"

namespace Game {
namespace {

class PetBarTest : public HudWorld {
protected:
    static constexpr int Waiter = 26001001, Clock = 26001002;

    PetBarTest() {
        Use<PetConfig>(R"(
            26001001 Trigger=Dish ArtResources=Dog MaxLevel=3 UpgradeConsume=1,1,1
            26001002 Trigger=Second ArtResources=Cat MaxLevel=3 UpgradeConsume=1,1,1)");
        // PetLevel is the pet level at which a skill opens. The last row needs level 2, so its pet
        // has a locked skill with one fragment and a working one with two.
        Use<PetSkillConfig>(R"(
            27000001 PetId=26001001 PetLevel=1 Effect=AutomaticServing EffectParams=4 TriggerParam=3
            27000002 PetId=26001001 PetLevel=1 Effect=CustomerSlowDown EffectParams=2.7
            27000003 PetId=26001001 PetLevel=1 Effect=AddLimitTime EffectParams=15 LevelLimit=Time
            27000004 PetId=26001002 PetLevel=2 Effect=AddTips EffectParams=2,10 TriggerParam=20)");
    }
    // The pet and its fragments must be in place before Play builds the level. The counter is
    // attached after that, so Fired holds only what happens once play has begun.
    void PlayWith(int pet, int fragments, int seconds = 80) {
        if (pet != 0) Profile<PetProfile>()->AddFragment(pet, fragments);
        Info->PetId = pet;
        Play(Row(LevelGoal::Gold, {100, 200, 300}, seconds));
        Fired = Count(MessageKey::LevelManager_ActiveAutoServer);
    }
    void FinishDish() { Tell(MessageKey::OrderEntity_CompleteOrder, Vec3{}); }
    float Label() { return Hud->PetManager->TriggerNode->Alpha; }

    std::shared_ptr<int> Fired;
};

TEST_F(PetBarTest, FiresOnceItIsChargedByDishes) {
    PlayWith(Waiter, 1);
    FinishDish();
    FinishDish();
    EXPECT_EQ(TextOf("LeftNode/Pet/Trigger/Text"), "2/3");
    EXPECT_EQ(Label(), 1);
    Pass(0.3);
    EXPECT_NEAR(Hud->PetManager->EnergySlider->FillAmount, 2 / 3.0f, 0.01f);
    Save("HudPet");
    FinishDish();
    EXPECT_EQ(*Fired, 1);
    EXPECT_EQ(Hud->PetManager->CurEnergy(), 0);
    EXPECT_TRUE(Part("LeftNode/Pet/AutoServe")->IsActive());
    // EffectParams=4 keeps the service going for four seconds, so 4.1 is just past its end.
    PassLevelTime(4.1f);
    EXPECT_FALSE(Part("LeftNode/Pet/AutoServe")->IsActive());
    EXPECT_EQ(Label(), 0);
}

TEST_F(PetBarTest, WaitsWhileABoosterDoesItsWork) {
    PlayWith(Waiter, 1);
    Use<ConsumablesConfig>("12020391 Effect=AutoServer Type=RestaurantTool");
    Info->LevelBuffs.AddBuff(12020391, true);
    Tell(MessageKey::LevelBuffData_AddBuffAutoServer);
    ASSERT_TRUE(Level->LevelStatistics->IsAutoServerByProp());
    // Three dishes fill the bar. The fourth must neither fire the skill nor push the energy beyond
    // 3.
    for (int i = 0; i < 4; ++i) FinishDish();
    EXPECT_EQ(*Fired, 0);
    EXPECT_EQ(Hud->PetManager->CurEnergy(), 3) << "full, but kept back";
}

TEST_F(PetBarTest, ShowsTheLastSecondsOfOneThatWaits) {
    PlayWith(Clock, 2);
    // TriggerParam=20 is the wait: after 16.5 seconds 3.5 remain and the label stays hidden, after
    // 17.5 there are 2.5 left and it shows.
    PassLevelTime(16.5f);
    EXPECT_EQ(Label(), 0);
    PassLevelTime(1);
    EXPECT_EQ(Label(), 1);
    EXPECT_EQ(TextOf("LeftNode/Pet/Trigger/Text"), "2.5");
}

TEST_F(PetBarTest, ASkillThatIsStillLockedNeverCharges) {
    PlayWith(Clock, 1);
    PassLevelTime(1);
    EXPECT_EQ(Hud->PetManager->CurEnergy(), 0);
    EXPECT_EQ(Hud->PetManager->EnergySlider->FillAmount, 1) << "grey and full";
}

TEST_F(PetBarTest, PassiveSkillsWorkWhereTheyFit) {
    PlayWith(Waiter, 1, 0);
    EXPECT_FALSE(Level->CheckReservePetSkill(PetSkillType::AddLimitTime)) << "there is no time to add to";
    Hud->CheckPrePetEffect();
    // The slow-down row gives 2.7 and the expected rate is 2, so the fraction is dropped, not
    // rounded.
    EXPECT_EQ(Level->LevelStatistics->ExtraCustomerRate, 2);
}

TEST_F(PetBarTest, GivesItsExtraTimeOnce) {
    PlayWith(Waiter, 1, 20);
    // The whole limit of 20 seconds is spent, so the 15 that remain afterwards come from the skill
    // alone.
    Level->LevelStatistics->IntervalTime = 20;
    Level->ChangeStatus(LevelStatus::Paused);
    Tell(MessageKey::PetSkill_AddLimitTime);
    Pass(0.5);
    EXPECT_TRUE(Level->IsRunning());
    EXPECT_EQ(Level->RemainingTime(), 15);
    Tell(MessageKey::PetSkill_AddLimitTime);
    Pass(0.5);
    EXPECT_EQ(Level->RemainingTime(), 15);
}

}  // namespace
}  // namespace Game
