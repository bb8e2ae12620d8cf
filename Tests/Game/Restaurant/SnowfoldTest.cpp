// The kitchen where dumplings are folded, by touches alone.
#include "Game/Restaurant/RestaurantEntity/MultipleTouchContainer.h"
#include "Tests/Game/Restaurant/InKitchen.h"

namespace Game {

class Snowfold : public InKitchen {
protected:
    static constexpr int Mountain = 34003;

    Snowfold() { Profile<RestaurantProfile>()->SetCurCityId(Mountain); }
};

// One sheet needs three taps on the board: two leave it folded there, the third sends it to the
// pot.
TEST_F(Snowfold, ThreeTapsMakeADumpling) {
    constexpr int dumpling = 23001001, butter = 23001002, onions = 23001003;
    Enter(21010009);
    ASSERT_TRUE(Level() && Level()->IsRunning());
    Pass(1.5);  // the goals are still on their way to the display
    // The board is still empty, so this tap must not count. If it did, the two after the dough
    // would make three and the pot would already be filled at the check below.
    TapOn("FoldBoard/Place1");
    TapOn("Dough");
    TapOn("FoldBoard/Place1");
    TapOn("FoldBoard/Place1");
    EXPECT_TRUE(Place("Pots/Place1")->IsEmpty()) << "it is only folded";
    TapOn("Dough");
    TapOn("FoldBoard/Place1");
    EXPECT_EQ(On(Place("Pots/Place1")), Food{dumpling});
    EXPECT_TRUE(Place("FoldBoard/Place1")->IsEmpty()) << "a sheet on a full board is refused";
    Pass(7.5);
    TapOn("Pots/Place1");
    // Refused now, while the same tap after the butter is accepted.
    TapOn("Onions");
    EXPECT_EQ(On(Place("Bowls/Place1")), Food{dumpling}) << "butter comes first";
    TapOn("Butter");
    TapOn("Onions");
    EXPECT_EQ(On(Place("Bowls/Place1")), (Food{dumpling, butter, onions}));
    for (const std::string& error : Log.Texts(LogLevel::Error)) ADD_FAILURE() << error;
}

}  // namespace Game
