/*
 * One tray from the oven goes into up to three baskets, and the tests check which baskets it fills
 * and what happens when none is free. The Bakery fixture starts a level in a real kitchen and
 * drives it by taps. The BakeryRoad tests need no kitchen: they write old progress into
 * RestaurantProfile, let FixErrorData repair it and ask for the next level.
 */
#include "Game/Restaurant/Model/Places.h"
#include "Tests/Game/Restaurant/InKitchen.h"

namespace Game {

class Bakery : public InKitchen {
protected:
    static constexpr int Dough = 23000301, Jam = 23000302;

    Bakery() {
        Enter(21003012);
        Pass(1.5);  // the goals are still on their way to the display
    }
    void Bake() {
        TapOn("Dough");
        // Tapped any earlier, the tray could still be raw and would stay in the oven.
        Pass(9.2);
        TapOn("Oven/Place1");
    }
    Food In(int basket) { return On(Place("Baskets/Place" + std::to_string(basket))); }
};

TEST_F(Bakery, OneTrayFillsEveryFreeBasketAndLeavesTheOthersAlone) {
    Bake();
    for (int basket : {1, 2, 3}) EXPECT_EQ(In(basket), Food{Dough}) << basket;
    TapOn("Jam");
    Place("Baskets/Place2")->RemoveProduct();
    Place("Baskets/Place3")->RemoveProduct();
    // The jam may have gone to any basket. Baskets two and three have just been emptied, so it can
    // only be checked if it landed in the first.
    const int withJam = In(1).size() == 2 ? 1 : 0;
    Bake();
    EXPECT_EQ(In(2), Food{Dough});
    EXPECT_EQ(In(3), Food{Dough});
    if (withJam) EXPECT_EQ(In(1), (Food{Dough, Jam}));
    EXPECT_TRUE(Place("Oven/Place1")->IsEmpty());
}

TEST_F(Bakery, ATrayWaitsInTheOvenWhileNoBasketIsFree) {
    Bake();
    TapOn("Dough");
    Pass(9.2);
    TapOn("Oven/Place1");
    EXPECT_TRUE(Place("Oven/Place1")->IsReadyToServe()) << "nothing is lost";
    // One free basket is enough for the waiting tray; it needn't fill all three.
    Place("Baskets/Place3")->RemoveProduct();
    TapOn("Oven/Place1");
    EXPECT_EQ(In(3), Food{Dough});
}

TEST(BakeryRoad, WhoMovedOnBeforeItOpenedFindsHisNextLevelThere) {
    ScriptedPlayer player;
    Handle<RestaurantProfile> progress = Profile<RestaurantProfile>();
    progress->LevelId = 21002012;
    // The save stands in the second town although the bakery, in the first, has not been played.
    // The repair has to bring the player back there.
    progress->SetCurCityId(Cities::Second);
    progress->FixErrorData();
    EXPECT_EQ(progress->CurCityId(), Cities::First);
    EXPECT_EQ(progress->GetNextLevelId(false), 21003001);
}

// The oldest restaurants once had ten levels.
TEST(BakeryRoad, WhoHadWonAllTenLevelsFindsTheEleventh) {
    ScriptedPlayer player;
    Handle<RestaurantProfile> progress = Profile<RestaurantProfile>();
    for (int level = 21001001; level <= 21001010; ++level) progress->UpdatePassedLevel(level, 3, 100, 0);
    progress->FixErrorData();
    EXPECT_EQ(progress->GetNextLevelId(false), 21001011);
    // And whoever was further on by then, without losing his place.
    progress->UpdatePassedLevel(21002004, 3, 100, 0);
    EXPECT_TRUE(progress->CheckLevelUnLocked(21001011));
    // Winning the level made up for doesn't lead on to its neighbour but back to the furthest
    // point, the level after 21002004.
    progress->UpdatePassedLevel(21001011, 1, 100, 0);
    EXPECT_EQ(progress->GetNextLevelId(false), 21002005);
    EXPECT_EQ(progress->GetRestaurantPassedLvByRegionId(1), 11);
}

}  // namespace Game
