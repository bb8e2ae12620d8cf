// The first kitchen of Meadow Town, by touches alone, and what its coins buy.
#include <gtest/gtest.h>

#include "Tests/Game/Restaurant/ScriptedPlayer.h"

namespace Game {

class Farm : public testing::Test, protected ScriptedPlayer {
protected:
    static constexpr int City = 34002, EggPans = 22000601;

    Farm() { Profile<RestaurantProfile>()->SetCurCityId(City); }
    // Devices that still work must fall silent before the sounds themselves are gone.
    void TearDown() override {
        if (!Level()) return;
        Level()->WorkTable->Destroy();
        Pass(0.1);
    }
    Handle<ProductContainer> Place(const std::string& path) {
        return Level()->WorkTable->Find(path)->Get<ProductContainer>();
    }
    void TapOn(const std::string& path) {
        ASSERT_TRUE(Level()->WorkTable->Find(path)) << path;
        Tap(*Level()->WorkTable->Find(path));
        Pass(0.1);
    }
    // Seconds until an egg is done.
    double Fry() {
        TapOn("Eggs");
        double begun = Clock::Time();
        while (!Place("EggPans/Place1")->IsReadyToServe() && Clock::Time() < begun + 20) Frame::Step(Step);
        return Clock::Time() - begun;
    }
    static int CountPans() {
        int pans = 0;
        for (int i = 1; i <= 4; ++i) pans += Level()->WorkTable->Find("EggPans/Place" + std::to_string(i))->IsActive();
        return pans;
    }
};

TEST_F(Farm, ServesEggsMilkBreadAndJuice) {
    Enter(21006010);
    ASSERT_TRUE(Level() && Level()->IsRunning());
    Pass(1.5);  // the goals are still on their way to the display
    TapOn("Dough");
    Fry();
    TapOn("EggPans/Place1");
    TapOn("Ham");
    TapOn("Tomatoes");
    EXPECT_EQ(On(Place("EggPlates/Place1")), (Food{23000601, 23000603, 23000604}));
    for (int apple = 0; apple < 3; ++apple) {
        TapOn("Apples");
        Pass(3.5);
    }
    EXPECT_EQ(Level()->LevelStatistics->CurDishCount, 1) << "the press serves its glass itself";
    TapOn("Oven/Place1");
    EXPECT_EQ(On(Place("BreadBoard/Place1")), Food{23000608});
    TapOn("Honey");
    EXPECT_EQ(On(Place("Mugs/Place1")), (Food{23000605, 23000606})) << "the cow has filled it by herself";
    for (const std::string& error : Log.Texts(LogLevel::Error)) ADD_FAILURE() << error;
}

TEST_F(Farm, ItsFirstLevelIsWonByTouchesAlone) {
    Enter(21006001);
    ASSERT_TRUE(Level() && Level()->IsRunning());
    PlayOn(300);
    ASSERT_TRUE(Level());
    EXPECT_EQ(Level()->Result(), LevelResult::CustomerOverWin);
}

TEST_F(Farm, WhatItsCoinsBuyIsSeenInTheNextLevel) {
    Profile<RestaurantProfile>()->LevelId = 21006002;
    Enter(21006003);
    Pass(1.5);
    const double before = Fry();
    const int pansBefore = CountPans();

    auto purse = Profile<CurrencyProfile>()->GetCurrencyData(Config<CurrencyConfig>().CurrentCityCoin());
    purse->Amount = 200;
    EXPECT_EQ(BuyUpgrade(EggPans), UpgradeResult::Risen);
    EXPECT_EQ(purse->Amount, 0);
    Enter(21006004);
    Pass(5);
    EXPECT_LT(Fry(), before - 1);
    EXPECT_GT(CountPans(), pansBefore);
}

}  // namespace Game
