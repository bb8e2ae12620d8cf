// The powers that a run of waves may bring along, fired in a running restaurant.
#include "Engine/Canvas/CanvasButton.h"
#include "Game/Activity/AmusementPark/ChallengeHpMessages.h"
#include "Game/Activity/AmusementPark/ChallengePowerMessages.h"
#include "Game/Restaurant/Customer/OrderMessages.h"
#include "Game/Restaurant/Manager/ExclusivePropManager.h"
#include "Game/Restaurant/UI/GameTarget/ChallengeTargetHud.h"
#include "Tests/Game/Restaurant/ScriptedPlayer.h"

namespace Game {
namespace {

// Plays in the loaded game scene. The constructor chooses a skill and waits until a customer can
// be served, so each test begins with somebody there for its power to act on.
class GreatPowers : public testing::Test, protected ScriptedPlayer {
protected:
    using State = ExclusivePropManager::State;
    static constexpr int DiningCar = 44004001, Hormones = 44004002, PeaceOfMind = 44004003;

    GreatPowers() {
        // Has to be set before the scene loads, since the level is started from this info.
        PersistentObjectLocator::Get<LevelInfo>().LevelType = LevelType::DeliveryChallenge;
        Scene::Load("GameScene", false);
        GameWindows::Tap(Find("SkillChooseWindow", "GListSkills").As<UIList>()->ItemAt(1));
        TouchIn("SkillChooseWindow", "BtnOk");
        while (Level()->CustomerManager->GetCanCompleteCustomers().empty()) Pass(0.5);
    }
    static Handle<ExclusivePropManager> Power() {
        return Level()->TargetHud.As<ChallengeTargetHud>()->ExclusivePropManager;
    }
    static void ServeSomebody() { Messages().DispatchMessage(MessageKey::OrderEntity_CompleteOrder, Vec3{}); }
    // Chooses a power, charges it with completed orders and fires it, leaving it in Activation.
    // The ASSERT ends only this helper, not the test that called it.
    void ChargeAndFire(int skill) {
        Messages().DispatchMessage(MessageKey::Challenge_ChooseExclusiveProps, skill);
        Pass(0.1);
        // The limit of 100 orders keeps a power that never fills from hanging the test; the state
        // check below then reports it.
        for (int i = 0; i < 100 && Power()->CurrentState() == State::Charge; ++i) ServeSomebody();
        ASSERT_EQ(Power()->CurrentState(), State::Standby);
        EXPECT_EQ(Power()->EnergySlider->FillAmount, 1);
        Power()->ClickBtn->Click();
        EXPECT_EQ(Power()->CurrentState(), State::Activation);
    }
};

TEST_F(GreatPowers, TheDiningCarServesEverybodyAndIsEmptyThen) {
    int served = Level()->LevelStatistics->CurDishCount;
    // Counted before firing, because the car is expected to serve at least these dishes within 2
    // seconds.
    size_t waiting = ScriptedPlayer::WantedDishes().size();
    ChargeAndFire(DiningCar);
    Pass(2);
    EXPECT_GE(Level()->LevelStatistics->CurDishCount, served + static_cast<int>(waiting));
    EXPECT_TRUE(Level()->IsRunning());
    EXPECT_EQ(Power()->CurrentState(), State::Charge);
    EXPECT_EQ(Power()->EnergySlider->FillAmount, 0);
}

TEST_F(GreatPowers, GoodSpiritsHealWithEveryOrderForAWhile) {
    Object listener;
    int healed = 0;
    // Listens before the power is charged, so a healing caused by the charging orders would be
    // counted too. The total of 1 shows that only the order during the effect heals.
    Messages().RegisterMessage(MessageKey::Challenge_AddHpByEnergyHormones, LifeId(listener),
                               [&](const auto&...) { ++healed; });
    ChargeAndFire(Hormones);
    Pass(3);
    ServeSomebody();
    EXPECT_EQ(healed, 1);
    EXPECT_LT(Power()->EnergySlider->FillAmount, 1) << "its ring tells how long it still acts";
    // 18 seconds after firing the effect is over, and another order leaves the count at 1.
    Pass(15);
    EXPECT_EQ(Power()->CurrentState(), State::Charge);
    ServeSomebody();
    EXPECT_EQ(healed, 1);
}

TEST_F(GreatPowers, PeaceOfMindStopsTheClockOfThoseWhoWait) {
    Handle<CustomerEntity> guest = Level()->CustomerManager->GetCanCompleteCustomers().at(0);
    ChargeAndFire(PeaceOfMind);
    // The mood is read 3 seconds after firing and must be exactly the same at 6. By 15 seconds the
    // effect has ended and the mood has dropped.
    Pass(3);
    float mood = guest->MoodRate();
    Pass(3);
    EXPECT_EQ(guest->MoodRate(), mood);
    Pass(9);
    EXPECT_LT(guest->MoodRate(), mood);
}

}  // namespace
}  // namespace Game
