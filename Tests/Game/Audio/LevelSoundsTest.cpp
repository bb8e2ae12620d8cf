// What is to be heard of a kitchen when its level is lost, and goes on all the same.
#include "Game/Restaurant/Customer/CustomerEntity.h"
#include "Game/Restaurant/Manager/CustomerManager.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Tests/Game/Audio/HeardSounds.h"
#include "Tests/Game/Restaurant/ScriptedPlayer.h"

namespace Game {
namespace {

// Ann is declared before Sounds, because the sound channels are loaded into a game that is already
// running. On the way out the channels go first.
class LevelSounds : public testing::Test {
protected:
    ScriptedPlayer Ann;
    HeardSounds Sounds;
    LevelSounds() {
        Ann.Enter(21001003, LevelType::Normal);
        // Taps the middle of the screen to get past what comes before the level, for ten seconds
        // at most.
        for (int i = 0; i < 20 && !Level()->IsRunning(); ++i) {
            Ann.Tap(Ann.Phone.ScreenSize / 2);
            Ann.Pass(0.5);
        }
    }
    bool IsHeard(const char* name) const { return Sounds.Has(name); }
    // Ann goes on cooking while it listens, so that sounds that need her work can come up. It
    // returns as soon as the sound is there.
    bool Hears(const char* name, double seconds) {
        for (; seconds > 0 && !IsHeard(name); seconds -= 0.1) {
            Ann.Act();
            Ann.Pass(0.1);
        }
        return IsHeard(name);
    }
};

TEST_F(LevelSounds, WhoGetsAnotherChanceHearsTheKitchenAgain) {
    ASSERT_TRUE(Hears("Frying1", 20));
    Level()->EndWith(LevelResult::TimeOverFail);
    Ann.Pass(0.3);
    ASSERT_FALSE(Level()->IsRunning());
    Ann.Pass(1);
    EXPECT_TRUE(IsHeard("Frying1")) << "it waits";
    Level()->ChangeStatus(LevelStatus::Running);
    Ann.Pass(1);
    EXPECT_TRUE(IsHeard("Frying1"));
}

TEST_F(LevelSounds, FinishedFoodWarnsBeforeItBurnsAndItsEndIsHeard) {
    ASSERT_TRUE(Hears("Frying1", 20));
    // Unlike Hears() this lets time pass without Ann acting, so the food stays where it is until
    // it burns. It gives up after 600 steps of 0.05, or 30 seconds.
    auto wait = [&](const char* name) {
        for (int i = 0; i < 600 && !IsHeard(name); ++i) Ann.Pass(0.05);
        return IsHeard(name);
    };
    EXPECT_TRUE(wait("MicrowaveReady"));
    EXPECT_TRUE(wait("Escaping"));
    EXPECT_FALSE(IsHeard("MealBurnt"));
    ASSERT_TRUE(wait("MealBurnt"));
    // A sound that was merely held by the pause would still be listed after the 1.2 seconds below.
    Level()->ChangeStatus(LevelStatus::Paused);
    Ann.Pass(0.2);
    EXPECT_TRUE(IsHeard("MealBurnt"));
    Ann.Pass(1);
    EXPECT_FALSE(IsHeard("MealBurnt")) << "it doesn't wait for the level to go on";
}

TEST_F(LevelSounds, TheGuestWhoseLeavingLosesTheLevelYawns) {
    // Works on a copy of the level's row, so that the rule is changed for this test and not in the
    // table that other tests share.
    auto row = std::make_shared<LevelEntry>(ChosenLevel().Row());
    row->Limits.NoAwayVistors = true;
    ChosenLevel().SetLevelEntry(row);
    for (int i = 0; i < 300 && Level()->CustomerManager->GetWaitingCustomers().empty(); ++i) Ann.Pass(0.1);
    ASSERT_FALSE(Level()->CustomerManager->GetWaitingCustomers().empty());
    // Almost no patience is left, so the guest gives up within the two seconds that the loop
    // allows.
    Level()->CustomerManager->GetWaitingCustomers()[0]->Mood = 0.05f;
    for (int i = 0; i < 40 && Level()->IsRunning(); ++i) Ann.Pass(0.05);
    ASSERT_EQ(Level()->Result(), LevelResult::LostCustomer);
    EXPECT_TRUE(IsHeard("Yawn"));
    Ann.Pass(4);
    EXPECT_FALSE(IsHeard("Yawn")) << "it doesn't wait for the level to go on";
}

}  // namespace
}  // namespace Game
