/*
 * Plays one authored level by taps alone, to see that a fish needs turning between its two sides
 * and that one lid serves several pots.
 */
#include "Tests/Game/Restaurant/InKitchen.h"

namespace Game {

class Grill : public InKitchen {
protected:
    static constexpr int Sardine = 23000401, Lemon = 23000402, Mussels = 23000404;

    Grill() {
        Enter(21004012);
        Pass(1.5);  // the goals are still on their way to the display
    }
};

TEST_F(Grill, AFishIsOnlyServedOnceItWasTurned) {
    TapOn("Sardines");
    Pass(4.2);
    EXPECT_FALSE(Place("Grill/Place1")->IsReadyToServe());
    TapOn("Grill/Place1");
    EXPECT_TRUE(Place("FishPlates/Place1")->IsEmpty()) << "this tap turned it";
    // The second side needs its own 4.2 seconds before the same tap serves.
    Pass(4.2);
    TapOn("Grill/Place1");
    TapOn("Lemons");
    EXPECT_EQ(On(Place("FishPlates/Place1")), (Food{Sardine, Lemon}));
}

TEST_F(Grill, TheLidServesAllPots) {
    TapOn("Mussels");
    TapOn("Mussels");
    // One tap on the lid must fill both bowls.
    Pass(9.2);
    TapOn("Lid");
    for (const char* bowl : {"MusselPlates/Place1", "MusselPlates/Place2"})
        EXPECT_EQ(On(Place(bowl)), Food{Mussels}) << bowl;
}

}  // namespace Game
