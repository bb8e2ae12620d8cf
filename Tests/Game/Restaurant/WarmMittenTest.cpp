// The hut where chocolate boils over, unless it is made finer.
#include "Tests/Game/Restaurant/InKitchen.h"

namespace Game {

class WarmMitten : public InKitchen {
protected:
    static constexpr int Mountain = 34003;
    static constexpr int Chocolate = 23001101, Cinnamon = 23001102, Cream = 23001103;

    // The city is set before any test enters a level.
    WarmMitten() { Profile<RestaurantProfile>()->SetCurCityId(Mountain); }
};

TEST_F(WarmMitten, WhatIsMadeFinerStartsAnewAndDoesNotBoilOver) {
    Enter(21011009);
    ASSERT_TRUE(Level() && Level()->IsRunning());
    Pass(1.5);  // the goals are still on their way to the display
    TapOn("Chocolate");
    TapOn("Cinnamon");
    EXPECT_EQ(On(Place("Pots/Place1")), Food{Chocolate}) << "it isn't hot yet";
    // The first chocolate is in Place1, so this one goes to Place2 and is never refined. It stands
    // there for 9 + 6 + 6 = 21 s and burns, while each addition starts the cooking in Place1 anew,
    // which therefore never stands longer than 9 s at a stretch.
    TapOn("Chocolate");
    Pass(9);
    TapOn("Cream");
    EXPECT_EQ(On(Place("Pots/Place1")), Food{Chocolate}) << "cinnamon comes first";
    TapOn("Cinnamon");
    EXPECT_FALSE(Place("Pots/Place1")->IsReadyToServe());
    Pass(6);
    TapOn("Cream");
    Pass(6);
    EXPECT_TRUE(Place("Pots/Place2")->IsBurnt()) << "nobody cared for it";
    ASSERT_TRUE(Place("Pots/Place1")->IsReadyToServe());
    TapOn("Pots/Place1");
    EXPECT_EQ(On(Place("Mugs/Place1")), (Food{Chocolate, Cinnamon, Cream}));
    for (const std::string& error : Log.Texts(LogLevel::Error)) ADD_FAILURE() << error;
}

}  // namespace Game
