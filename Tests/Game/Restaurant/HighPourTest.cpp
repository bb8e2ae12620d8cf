// The terrace where one pot fills all glasses.
#include "Tests/Game/Restaurant/InKitchen.h"

namespace Game {

class HighPour : public InKitchen {
protected:
    static constexpr int Desert = 34004;
    static constexpr int Tea = 23001401, Sugar = 23001402;

    // The city is set before a test calls Enter, so the level is entered with it as the current
    // one.
    HighPour() { Profile<RestaurantProfile>()->SetCurCityId(Desert); }
};

// Brewing is refused as long as one glass is full. The loop empties glasses 3, 2 and 1 and taps
// the mint before each, so the refusal is seen with three, two and one left. Only the tap after
// the loop starts a new pot.
TEST_F(HighPour, ThePotFillsAllGlassesAndWaitsForTheLast) {
    Enter(21014009);
    ASSERT_TRUE(Level() && Level()->IsRunning());
    Pass(1.5);  // the goals are still on their way to the display
    TapOn("Mint");
    // Far longer than brewing takes, so that a pot which could spoil would have done so.
    Pass(30);
    ASSERT_TRUE(Place("Teapot/Place1")->IsReadyToServe()) << "tea never spoils";
    TapOn("Teapot/Place1");
    for (const char* glass : {"Glasses/Place1", "Glasses/Place2", "Glasses/Place3"})
        EXPECT_EQ(On(Place(glass)), Food{Tea}) << glass;
    TapOn("Sugar");
    EXPECT_EQ(On(Place("Glasses/Place1")), (Food{Tea, Sugar}));
    for (int full = 3; full > 0; --full) {
        TapOn("Mint");
        EXPECT_TRUE(Place("Teapot/Place1")->IsEmpty()) << full << " glasses are still full";
        Place("Glasses/Place" + std::to_string(full))->RemoveProduct();
    }
    TapOn("Mint");
    EXPECT_FALSE(Place("Teapot/Place1")->IsEmpty());
    for (const std::string& error : Log.Texts(LogLevel::Error)) ADD_FAILURE() << error;
}

}  // namespace Game
