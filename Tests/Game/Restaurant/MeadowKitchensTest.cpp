/*
 * Drives two levels by taps and passing time, then checks what lies on the moulds, the cheese
 * board, the oven and the pie plates. Each test opens its level first and waits before the first
 * tap. The order of taps and waits matters, because one stone serves both moulds and a filling is
 * taken only after some baking.
 */
#include "Tests/Game/Restaurant/InKitchen.h"

namespace Game {

class MeadowKitchens : public InKitchen {
protected:
    void Open(int level) {
        Enter(level);
        Pass(1.5);  // the goals are still on their way to the display
    }
};

TEST_F(MeadowKitchens, OneStonePressesOneCheeseUntilItIsTakenOut) {
    Open(21007012);
    TapOn("Milk");
    TapOn("Can");
    EXPECT_TRUE(Place("BigMould/Place1")->IsEmpty()) << "the stone is on the other mould";
    Pass(4.2);
    TapOn("Can");
    EXPECT_TRUE(Place("BigMould/Place1")->IsEmpty()) << "done, but still below the stone";
    TapOn("SmallMould/Place1");
    TapOn("Can");
    EXPECT_FALSE(Place("BigMould/Place1")->IsEmpty());
    TapOn("Milk");
    EXPECT_TRUE(Place("SmallMould/Place1")->IsEmpty());
}

// A wheel that found no room would keep the stone for ever.
TEST_F(MeadowKitchens, AWheelIsPressedOnlyForAnEmptyBoard) {
    Open(21007012);
    TapOn("Can");
    Pass(14.3);
    TapOn("BigMould/Place1");
    EXPECT_FALSE(Place("CheeseBoard/Place1")->IsEmpty());
    TapOn("Can");
    EXPECT_TRUE(Place("BigMould/Place1")->IsEmpty());
    // Emptying the board by hand makes room, so the next tap can press a wheel although nobody was
    // served.
    Place("CheeseBoard/Place1")->RemoveProduct();
    TapOn("Can");
    EXPECT_FALSE(Place("BigMould/Place1")->IsEmpty());
}

TEST_F(MeadowKitchens, ABaseBecomesWhatComesOntoItAtHalfTime) {
    constexpr int Dough = 23000801, Cherries = 23000803;
    Open(21008012);
    TapOn("Dough");
    TapOn("Apples");
    EXPECT_EQ(On(Place("Ovens/Place1")), Food{Dough}) << "not before it is half baked";
    // The two waits split the baking: after the first 5.3 the dough takes a filling, after the
    // second it can go to the plate.
    Pass(5.3);
    TapOn("Cherries");
    TapOn("Apples");
    EXPECT_EQ(On(Place("Ovens/Place1")), (Food{Dough, Cherries})) << "one filling is enough";
    Pass(5.3);
    TapOn("Ovens/Place1");
    EXPECT_EQ(On(Place("PiePlates/Place1")), (Food{Dough, Cherries}));
}

}  // namespace Game
