// The first kitchen of Meadow Town, by touches alone.
#include "Tests/Game/Restaurant/InKitchen.h"

namespace Game {

// Sets the city in the constructor, so that the profile already points to it when a test calls
// Enter().
class Farm : public InKitchen {
protected:
    static constexpr int City = 34002;

    Farm() { Profile<RestaurantProfile>()->SetCurCityId(City); }
};

TEST_F(Farm, ServesEggsMilkBreadAndJuice) {
    Enter(21006010);
    ASSERT_TRUE(Level() && Level()->IsRunning());
    Pass(1.5);  // the goals are still on their way to the display
    TapOn("Dough");
    TapOn("Eggs");
    Pass(6);
    // The fried egg has to be on its plate first; ham and tomatoes are then added to it, in the
    // order that the ids show.
    TapOn("EggPans/Place1");
    TapOn("Ham");
    TapOn("Tomatoes");
    EXPECT_EQ(On(Place("EggPlates/Place1")), (Food{23000601, 23000603, 23000604}));
    constexpr int appleJuice = 24006009;
    Level()->CustomerManager->ForceCreateCustomer({appleJuice}, -1, -1);
    for (int apple = 0; apple < 3; ++apple) {
        // The press is tapped before each apple, so with 0, 1 and 2 apples in it nothing may be
        // served. Only the third apple fills the glass, which then goes out without a tap.
        TapOn("Press/Place1");
        EXPECT_EQ(Level()->LevelStatistics->CurDishCount, 0) << "with " << apple << " apples";
        TapOn("Apples");
        Pass(3.5);
    }
    EXPECT_EQ(Level()->LevelStatistics->CurDishCount, 1) << "the press serves its glass itself";
    // The dough has been in the oven since the first tap of this test.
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
    // The level may be gone after playing, so it is looked up again before its result is read.
    ASSERT_TRUE(Level());
    EXPECT_EQ(Level()->Result(), LevelResult::CustomerOverWin);
}

}  // namespace Game
