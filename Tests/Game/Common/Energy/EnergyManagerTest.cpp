/*
 * Checks how hearts grow, are spent, are given back and are kept over a restart. Set writes a
 * number of hearts and a starting time into the profile and resets the manager, which works out
 * the present state from them. PassTime moves the clock, and the tests then compare the count and
 * LeftTime. Hearts that are won are parked first and count only after CheckUseCacheEnergy.
 */
#include "Game/Common/Energy/EnergyManager.h"

#include "Game/Common/Energy/EnergyMessages.h"
#include "Game/Common/Message/ApplicationMessages.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Tests/Game/EconomyWorld.h"

namespace Game {
namespace {

class Hearts : public EconomyWorld {
protected:
    // The level info is registered so that the manager can find it, and it is kept here so that a
    // test can change the type of the level.
    Hearts() {
        Level = std::make_shared<LevelInfo>();
        PersistentObjectLocator::Register(Level);
        Set(5, 0);
    }
    // Hearts of which the next one began to grow so many seconds ago.
    void Set(int hearts, int64_t growingSince) {
        // The profile is written before Reset, because the manager takes its state from there. A
        // negative growingSince puts the start into the future.
        Saved()->PlayerEnergy = hearts;
        Saved()->LastUseEnergyTime = TimeKit::GetServerUnixTime() - growingSince;
        Manager.Reset();
    }
    Handle<EnergyProfile> Saved() { return Profile<EnergyProfile>(); }
    using EconomyWorld::Count;
    int Count() { return Manager.PlayerCurrentEnergy; }

    std::shared_ptr<LevelInfo> Level;
    EnergyManager Manager;
};

TEST_F(Hearts, GrowEveryHalfHour) {
    // A heart takes 1800 seconds. After 2000 there is one more, and 200 of the next have passed,
    // which leaves 1600. After 4000 two have grown and the limit of 5 is reached, so the rest is
    // dropped and LeftTime is a full 1800. Whoever starts with 5 has a LeftTime of 0.
    struct {
        int Hearts, Seconds, After, LeftTime;
    } cases[] = {{3, 100, 3, 1700}, {3, 2000, 4, 1600}, {3, 4000, 5, 1800}, {0, 1'000'000'000, 5, 1800}, {5, 9, 5, 0}};
    for (const auto& each : cases) {
        Set(each.Hearts, each.Seconds);
        EXPECT_EQ(Count(), each.After) << each.Seconds;
        EXPECT_EQ(Manager.LeftTime, each.LeftTime) << each.Seconds;
        EXPECT_EQ(Saved()->PlayerEnergy, each.After) << each.Seconds;
    }
}

TEST_F(Hearts, GrowWhileTheGameIsClosedAndWhileItRuns) {
    // Two hearts are left. The 2000 seconds away give the third and 200 seconds of the next, so
    // 1600 more complete the fourth.
    ASSERT_TRUE(Manager.UseEnergy(3));
    Messages().DispatchMessage(MessageKey::Application_Quit);
    PassTime(2000);
    Restart();
    EnergyManager next;
    next.Init();
    EXPECT_EQ(next.PlayerCurrentEnergy, 3);
    PassTime(1600);
    Pass(1.1);
    EXPECT_EQ(next.PlayerCurrentEnergy, 4);
}

TEST_F(Hearts, ThoseThatASeasonAddsAreShownAtOnce) {
    Set(5, 100'000);
    auto shown = Count(MessageKey::EnergyManager_UpdateEnergyState);
    // The higher limit alone adds nothing. CheckEnergyState then gives all three at once, from 5
    // to 8, with a single message.
    Manager.PlayerMaxEnergy = EnergyManager::MaxEnergyWithExtend;
    Manager.CheckEnergyState();
    EXPECT_EQ(Count(), 8);
    EXPECT_EQ(*shown, 1);
}

TEST_F(Hearts, AClockThatWasSetBackMakesThemWait) {
    Set(3, -5000);
    EXPECT_EQ(Count(), 3);
    // The start lies 5000 seconds ahead, and the usual 1800 come on top. No heart is lost by it.
    EXPECT_EQ(Manager.LeftTime, 6800);
}

TEST_F(Hearts, TheFirstMissingOneStartsTheClock) {
    Set(5, 5000);
    // The old time of 5000 seconds must not count, or the heart would be back at once. Only
    // leaving the full state starts the clock: the second use, 100 seconds later, lets it run on
    // at 1700.
    Manager.UseEnergy();
    EXPECT_EQ(Manager.LeftTime, 1800);
    PassTime(100);
    Manager.UseEnergy();
    EXPECT_EQ(Manager.LeftTime, 1700);
    EXPECT_EQ(Manager.GetRecoverAllEnergyTime(), 2 * 1800 - 100);
    // Four of three cannot be paid, so the whole use is refused and nothing is taken.
    EXPECT_FALSE(Manager.UseEnergy(4));
    EXPECT_FALSE(Manager.AddEnergy(-1));
    EXPECT_EQ(Count(), 3);
}

TEST_F(Hearts, ALevelTakesOneAndAWinGivesItBack) {
    Manager.EnterRestaurant();
    EXPECT_EQ(Count(), 4);
    Manager.ExitRestaurant(false);
    EXPECT_EQ(Count(), 5);
    Manager.EnterRestaurant();
    // Leaving with true keeps the heart and settles the matter. The second exit has no entry
    // before it and must give nothing, or hearts could be gained from nothing.
    Manager.ExitRestaurant(true);
    Manager.ExitRestaurant(false);  // a level that a pet has made free
    EXPECT_EQ(Count(), 4);
    Level->LevelType = LevelType::RestaurantPK;
    Manager.EnterRestaurant();
    EXPECT_EQ(Count(), 4);
}

TEST_F(Hearts, WithoutAnyNoneIsGivenBack) {
    Set(0, 0);
    // No heart could be taken here, so there is none to give back.
    Manager.EnterRestaurant();
    Manager.ExitRestaurant(false);
    EXPECT_EQ(Count(), 0);
}

TEST_F(Hearts, WonOnesWaitUntilTheyAreShown) {
    Set(4, 0);
    // 4 and 2 would be 6, but the limit cuts it to 5. The surplus is not parked for later, as the
    // second check shows.
    Manager.AddEnergyById(Heart, 2);
    EXPECT_EQ(Count(), 4);
    Manager.CheckUseCacheEnergy();
    EXPECT_EQ(Count(), 5);
    Manager.UseEnergy();
    Manager.CheckUseCacheEnergy();
    EXPECT_EQ(Count(), 4) << "they are used up";
}

TEST_F(Hearts, UnlimitedTimeCountsFromItsUseOrAtTheStartFromItsWin) {
    Set(2, 0);
    Manager.AddEnergyById(12040141);
    PassTime(600);
    // The hour begins here and not 600 seconds earlier, so 3600 are left. The hearts are filled up
    // as well, and a level takes none.
    Manager.CheckUseCacheEnergy();
    EXPECT_TRUE(Manager.IsUseSuperEnergy);
    EXPECT_EQ(Manager.LeftTime, 3600);
    EXPECT_EQ(Count(), 5);
    Manager.EnterRestaurant();
    Manager.ExitRestaurant(false);
    EXPECT_EQ(Count(), 5);
    PassTime(3600);
    // After exactly 3600 seconds this still answers true; CheckEnergyState is what ends the state.
    EXPECT_TRUE(Manager.IsSuperHeartTime());
    Manager.CheckEnergyState();
    EXPECT_FALSE(Manager.IsUseSuperEnergy);

    Manager.AddEnergyById(12040141);
    PassTime(600);
    // Init counts from the win instead: 600 of the 3600 seconds are already gone.
    Manager.Init();
    EXPECT_EQ(Manager.LeftTime, 3000);
}

TEST_F(Hearts, WhatIsAppliedIsNeverAppliedAgain) {
    Set(1, 0);
    Manager.AddEnergyById(Heart, 2);
    GameSave::StoreCacheFile(true);
    // Whoever writes the file first, writes hearts and parked hearts that fit together.
    Messages().RegisterMessage(MessageKey::EnergyManager_UpdateEnergyState, &Store(),
                               [] { GameSave::StoreCacheFile(); });
    // The handler above saves in the middle of this call. Both numbers must have changed before
    // the message goes out; a file with 3 hearts and 2 still parked would give them a second time
    // after the restart.
    Manager.CheckUseCacheEnergy();
    Restart();
    EXPECT_EQ(Saved()->PlayerEnergy, 3);
    EXPECT_EQ(Saved()->EnergyCacheNum, 0);
}

}  // namespace
}  // namespace Game
