/*
 * Drives a challenge of two waves by sending the messages that customers, orders and skills would
 * send, then checks what the level, its hit points and the chosen power make of them. The fixture
 * supplies the running level, its Hud and the helpers. Effects that take a while, such as the next
 * wave or the rally, are checked after Pass has let time run.
 */
#include "Game/Restaurant/Manager/AmusementParkManager.h"

#include "Game/Activity/AmusementPark/ChallengePowerMessages.h"
#include "Game/Activity/AmusementPark/ChallengeSkillMessages.h"
#include "Game/Common/Prop/ChallengeTokenMessages.h"
#include "Game/Restaurant/Customer/LostCustomerMessages.h"
#include "Game/Restaurant/Customer/OrderMessages.h"
#include "Game/Restaurant/Manager/ExclusivePropManager.h"
#include "Game/Restaurant/Model/ExclusivePropConfig.h"
#include "Game/Restaurant/ServingMessages.h"
#include "Tests/Game/Activity/AmusementPark/ChallengeWorld.h"

namespace Game {

TEST_F(WaveLevel, GoesFromWaveToWaveAndPaysAtTheEnd) {
    EXPECT_EQ(Level->Status(), LevelStatus::Running);
    EXPECT_EQ(Profile<AmusementParkProfile>()->QueryByEventId(Event)->LeftTimes, 2);
    FinishWave();
    EXPECT_EQ(Level->CurWave(), 1);
    // The level really finishes between two waves; the next one starts it again under its own
    // level id.
    EXPECT_EQ(Level->Status(), LevelStatus::Finish);
    Pass(5);
    EXPECT_EQ(Level->Status(), LevelStatus::Running);
    EXPECT_EQ(Info->LevelId(), 2);

    // Read after the first wave, so that the difference holds just what the second wave and the
    // end pay.
    int64_t gems = Balance(Gem);
    FinishWave();
    Pass(1);
    EXPECT_TRUE(Level->IsPassLevel());
    EXPECT_EQ(Balance(Gem), gems + 20 + 30) << "a perfect wave, and another one right after it";
    EXPECT_EQ(Held(Chocolate), 1) << "for all waves";
    EXPECT_EQ(Scene, "MainTown");
}

TEST_F(WaveLevel, LostCustomersCostHitPointsUntilARallyOrTheEnd) {
    Tell(MessageKey::Challenge_GetSkill, static_cast<int>(Kind));
    Tell(MessageKey::Challenge_GetSkill, static_cast<int>(RallyOnce));
    auto lose = [](int times) {
        while (times-- > 0) Tell(MessageKey::CustomerEntity_FailToLeave, 27000001, 1, Handle<SceneObject>());
    };
    lose(2);
    EXPECT_TRUE(Level->IsFullBlood()) << "kind customers forgive";
    Tell(MessageKey::LevelManager_ServeWrongDish, Handle<ProductHolder>(), 1, Handle<SceneObject>());
    EXPECT_TRUE(Level->IsFullBlood()) << "nothing forbids it";
    // Ten losses use up the hit points in spite of the kind customers. The level pauses first, and
    // the rally sets it running again within the 3 seconds.
    lose(10);
    Pass(0.1);
    EXPECT_EQ(Level->Status(), LevelStatus::Paused);
    Pass(3);
    EXPECT_EQ(Level->Status(), LevelStatus::Running) << "the rally";
    // The rally is spent by now, so the next drain ends the level for good.
    lose(4);
    Pass(1);
    EXPECT_EQ(Level->Result(), LevelResult::LostAllHp);
    EXPECT_EQ(Level->Status(), LevelStatus::Finish);
    EXPECT_EQ(Scene, "MainTown");
}

TEST_F(WaveLevel, LostHitPointsMakeDevicesFaster) {
    Tell(MessageKey::Challenge_GetSkill, static_cast<int>(Hurry));
    struct Case {
        int Hp;
        float Faster;
    };
    // At 30 and 55 lost points each point adds half a percent, 15 and 27.5. At 70 lost the gain is
    // 45, more than the 35 of that rate.
    for (Case each : {Case{100, 0}, {70, 15}, {45, 27.5f}, {30, 45}}) {
        // Refills the hit points before each case. Otherwise the losses would add up: 30 and then
        // 55 would leave 15 instead of 45.
        Tell(MessageKey::ConsumablesData_ChallengeToken);
        Tell(MessageKey::ConsumablesData_ChallengeToken);
        Tell(MessageKey::Challenge_TriggerSuperDiningCar, static_cast<float>(100 - each.Hp));
        float percentage = 0;
        EXPECT_EQ(Level->CheckBaseDevicesSpeedUp(percentage), each.Faster > 0);
        EXPECT_NEAR(percentage, each.Faster, 1e-4) << each.Hp;
    }
}

TEST_F(WaveLevel, TheGreatPowerChargesWithOrdersAndWaitsForCustomers) {
    Use<ExclusivePropConfig>("1 EventId=480001 Type=EnergyHormones Duration=5 MaxEnergy=20");
    Config<ExclusivePropConfig>().AddValue = 8;
    Config<ExclusivePropConfig>().ComboRate = {1, 2};
    auto power = Hud->ExclusivePropManager;
    Tell(MessageKey::OrderEntity_CompleteOrder, Vec3());
    EXPECT_EQ(power->CurrentState(), ExclusivePropManager::State::None) << "none was chosen yet";
    Tell(MessageKey::Challenge_ChooseExclusiveProps, static_cast<int>(Hormones));
    // With AddValue 8 the first order brings 8 * 1, which still leaves it charging. The second
    // brings 8 * 2, and 24 is past MaxEnergy 20.
    for (int combo : {1, 2}) {
        EXPECT_EQ(power->CurrentState(), ExclusivePropManager::State::Charge) << combo;
        Tell(MessageKey::OrderEntity_CompleteOrder, Vec3());
    }
    EXPECT_EQ(power->CurrentState(), ExclusivePropManager::State::Standby);
    power->ClickBtn->Click();
    EXPECT_EQ(power->CurrentState(), ExclusivePropManager::State::Standby) << "nobody is there";
}

}  // namespace Game
