// The courtyard in Desert Town, where done bread leaps onto a free cloth.
#include "Tests/Game/Restaurant/InKitchen.h"

namespace Game {

class LeapingLoaf : public InKitchen {
protected:
    static constexpr int Desert = 34004;
    static constexpr int Bread = 23001201, Cream = 23001202, Peppers = 23001203;

    LeapingLoaf() { Profile<RestaurantProfile>()->SetCurCityId(Desert); }
};

TEST_F(LeapingLoaf, BreadLeapsOntoAFreeClothAndBurnsWhereThereIsNone) {
    Enter(21012006);
    ASSERT_TRUE(Level() && Level()->IsRunning());
    Pass(1.5);  // the goals are still on their way to the display
    TapOn("Dough");
    TapOn("Dough");
    Pass(5);
    EXPECT_EQ(On(Place("Cloths/Place1")), Food{Bread});
    EXPECT_EQ(On(Place("Cloths/Place2")), Food{Bread});
    EXPECT_TRUE(Place("Stones/Place1")->IsEmpty());

    TapOn("Dough");
    TapOn("Dough");
    Pass(5);
    ASSERT_TRUE(Place("Stones/Place1")->IsReadyToServe()) << "no cloth is free";
    TouchTwice(At("Cloths/Place1"));  // into the bin
    ASSERT_TRUE(Place("Cloths/Place1")->IsEmpty());
    TapOn("Stones/Place1");
    Pass(0.5);
    EXPECT_EQ(On(Place("Cloths/Place1")), Food{Bread}) << "a tap still helps";
    TapOn("Peppers");
    EXPECT_EQ(On(Place("Cloths/Place1")), Food{Bread}) << "cream comes first";
    TapOn("Cream");
    TapOn("Peppers");
    EXPECT_EQ(On(Place("Cloths/Place1")), (Food{Bread, Cream, Peppers}));
    Pass(6);
    EXPECT_TRUE(Place("Stones/Place2")->IsBurnt());
    for (const std::string& error : Log.Texts(LogLevel::Error)) ADD_FAILURE() << error;
}

}  // namespace Game
