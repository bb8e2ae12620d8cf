// The vault where a veil falls over every order, and the chosen sack gives lentils their colour.
#include "Game/Restaurant/Customer/OrderEntity.h"
#include "Tests/Game/Guide/Beginner.h"
#include "Tests/Game/Restaurant/InKitchen.h"

namespace Game {

class SevenSacks : public InKitchen {
protected:
    static constexpr int Desert = 34004;
    static constexpr int Lentils = 23001301, Red = 23001302, Green = 23001304, Lemon = 23001305;

    // The city is set in the constructor, so it is in place before a test enters a level.
    SevenSacks() { Profile<RestaurantProfile>()->SetCurCityId(Desert); }
};

TEST_F(SevenSacks, LentilsHaveTheColourOfTheChosenSack) {
    Enter(21013010);
    ASSERT_TRUE(Level() && Level()->IsRunning());
    Pass(1.5);  // the goals are still on their way to the display
    TapOn("Lentils");
    EXPECT_TRUE(Place("Pots/Place1")->IsEmpty()) << "no sack is chosen";
    // A sack counts for the lentils tapped after it: green goes into the first pot, red into the
    // second.
    TapOn("GreenSack");
    TapOn("Lentils");
    TapOn("RedSack");
    TapOn("Lentils");
    Pass(7.5);
    for (const char* pot : {"Pots/Place1", "Pots/Place2"}) TapOn(pot);
    // One tap is enough to tell the bowls apart: the green one stays at two ingredients, the red
    // one gets its third.
    TapOn("Lemon");
    EXPECT_TRUE(Same(On(Place("Bowls/Place1")), {Lentils, Green}));
    EXPECT_TRUE(Same(On(Place("Bowls/Place2")), {Lentils, Red, Lemon})) << "lemon goes only with red ones";
    for (const std::string& error : Log.Texts(LogLevel::Error)) ADD_FAILURE() << error;
}

TEST_F(SevenSacks, AllGuestsHideTheirOrdersAndShowThemAgain) {
    Enter(21013010);
    ASSERT_TRUE(Level() && Level()->IsRunning());
    std::set<int> seen;
    int veiled = 0, unveiled = 0;
    // Sixty looks, half a second apart. An order is counted anew at each look, so the two sums
    // measure how long orders were veiled or open, not how many there were.
    for (int i = 0; i < 60; ++i) {
        Pass(0.5);
        for (const Handle<CustomerEntity>& guest : Level()->CustomerManager->GetWaitingCustomers()) {
            seen.insert(guest->Id);
            ASSERT_TRUE(guest->Menu.As<MysteryOrderEntity>()) << guest->Id;
            for (const OrderRef& order : guest->GetAllCanCompleteOrders())
                ++(order->Go->GetInChildren<ProductHolder>(true)->GetObject().IsActiveSelf() ? unveiled : veiled);
        }
    }
    EXPECT_GE(seen.size(), 3u);
    EXPECT_GT(veiled, 0);
    // With 40 veiled looks, more than 20 open ones are needed.
    EXPECT_GT(unveiled, veiled / 2) << "who looked away sees it again";
}

TEST(SevenSacksLesson, TellsWhoForgetsTheSack) {
    Beginner player;
    Guides().SetGuideStep(GuideManager::MaxForceGuideId);
    player.Enter(21013005);
    player.Pass(1.5);
    // The same tap without a sack as in the first test; here the guide has to answer it with its
    // dialogue.
    player.Tap(*player.Level()->WorkTable->Find("Lentils"));
    player.Pass(0.5);
    ASSERT_TRUE(Guides().IsInGuide());
    EXPECT_EQ(Guides().CurrentEntry()->Dialogue.TextId, "GUIDE_MISTAKE_LENTILS");
}

}  // namespace Game
