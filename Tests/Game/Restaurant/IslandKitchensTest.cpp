// The last two kitchens: a fire that fills itself, and guests who take any dish.
#include "Game/Common/Prop/Boosters.h"
#include "Game/Common/Prop/ConsumablesProfile.h"
#include "Game/Restaurant/RestaurantEntity/ControllableProductContainer.h"
#include "Tests/Game/Restaurant/InKitchen.h"

namespace Game {

constexpr int Island = 34005;

class EmberBeach : public InKitchen {
protected:
    // Set before Enter, like the city of the other kitchens.
    EmberBeach() { Profile<RestaurantProfile>()->SetCurCityId(Island); }
};

// Follows one place of the grate through its whole course: filled without a touch, emptied onto a
// plate, filled again at once, lifted, lowered and burnt.
TEST_F(EmberBeach, TheNextFishComesByItselfAndNoneBurnsWhileTheGrateIsLifted) {
    constexpr int Fish = 23001601;
    Enter(21016002);
    ASSERT_TRUE(Level() && Level()->IsRunning());
    Pass(9);
    ASSERT_TRUE(Place("Grate/Place1")->IsReadyToServe()) << "nobody has touched anything yet";
    TapOn("Grate/Place1");
    EXPECT_EQ(On(Place("FishPlates/Place1")), Food{Fish});
    EXPECT_EQ(On(Place("Grate/Place1")), Food{Fish}) << "he never stops";
    Pass(8);
    ASSERT_TRUE(Place("Grate/Place1")->IsReadyToServe());
    TapOn("Crank");
    // Twice the 10 s that burn the fish further below, so the lifted grate must be what keeps it
    // whole.
    Pass(20);
    EXPECT_TRUE(Place("Grate/Place1")->IsReadyToServe());
    TapOn("Crank");
    Pass(10);
    EXPECT_TRUE(Place("Grate/Place1")->IsBurnt());
    for (const std::string& error : Log.Texts(LogLevel::Error)) ADD_FAILURE() << error;
}

// Nobody serves the fish here, so it burns and the level is lost. After the booster is used, the
// level must run again with fresh fish on the grate, neither burnt nor missing.
TEST_F(EmberBeach, AfterASecondChanceTheFishermanGoesOn) {
    Enter(21016003);
    ASSERT_TRUE(Level() && Level()->IsRunning());
    // Waits up to 60 times 0.5 s, thus 30 s, for the window that tells why the level was lost.
    for (int i = 0; i < 60 && !Windows().IsShowingWindow("GameFailReasonWindow"); ++i) Pass(0.5);
    ASSERT_EQ(Level()->Result(), LevelResult::Burned);
    // The booster must be owned before the button that uses it is touched.
    Profile<ConsumablesProfile>()->AddConsumable(Boosters::SecondChance);
    TouchIn("GameFailReasonWindow", "BaseInfo/BtnUse");
    Pass(4);
    ASSERT_TRUE(Level()->IsRunning());
    EXPECT_FALSE(Place("Grate/Place1")->IsBurnt());
    EXPECT_FALSE(Place("Grate/Place1")->IsEmpty());
}

class EmptyPage : public InKitchen {
protected:
    static constexpr int Lamplighter = 28030, Tourist = 28005;
    static constexpr int Rice = 23001701, Mango = 23001702, Cream = 23001703, Sesame = 23001704;
    static constexpr int Plain = 24017001, WithMango = 24017002, HalfAPage = 24017005, Page = 24017004;

    EmptyPage() { Profile<RestaurantProfile>()->SetCurCityId(Island); }
    // Brings in one guest with a given order and allows 6 s for the walk to the counter. Gives
    // null if no waiting guest has this Id by then, so callers must check the result.
    Handle<CustomerEntity> Seat(int who, std::vector<int> order) {
        Level()->CustomerManager->ForceCreateCustomer(order, 0, -1, who);
        Pass(6);
        for (const auto& guest : Level()->CustomerManager->GetWaitingCustomers())
            if (guest->Id == who) return guest;
        return nullptr;
    }
};

// The lamplighter sits down first, yet the mango rice goes to the tourist who ordered it. The
// second dish is on nobody's order, so it falls to the lamplighter. A guest who has been served no
// longer answers true to IsCanComplete.
TEST_F(EmptyPage, TheLamplighterTakesAnyDishButOnlyAfterThoseWhoOrderedIt) {
    Enter(21017004);
    ASSERT_TRUE(Level() && Level()->IsRunning());
    auto lamplighter = Seat(Lamplighter, {Plain});
    auto tourist = Seat(Tourist, {WithMango});
    ASSERT_TRUE(lamplighter && tourist);
    EXPECT_TRUE(lamplighter->IsUniversalMenu());
    Place("Leaves/Place1")->ForceReceivedDish(WithMango);
    Place("Leaves/Place2")->ForceReceivedDish(HalfAPage);  // nobody can order it yet
    TapOn("Leaves/Place1");
    EXPECT_FALSE(tourist->IsCanComplete());
    EXPECT_TRUE(lamplighter->IsCanComplete());
    TapOn("Leaves/Place2");
    EXPECT_FALSE(lamplighter->IsCanComplete());
    EXPECT_TRUE(Place("Leaves/Place2")->IsEmpty());
}

TEST_F(EmptyPage, SesameComesLastAndMakesThePageThreeTimesAsDearAsPlainRice) {
    Enter(21017009);
    ASSERT_TRUE(Level() && Level()->IsRunning());
    // The rice is laid down directly, as this test is about the order of toppings and not about
    // cooking.
    Place("Leaves/Place1")->ForceReceivedDish(Plain);
    // Refused on plain rice: the leaf must hold the same food as before. The same tap works once
    // cream and mango are on it.
    TapOn("Sesame");
    EXPECT_EQ(On(Place("Leaves/Place1")), Food{Rice});
    TapOn("Cream");
    TapOn("Mango");
    TapOn("Sesame");
    EXPECT_EQ(On(Place("Leaves/Place1")), (Food{Rice, Cream, Mango, Sesame}));
    EXPECT_EQ(Place("Leaves/Place1")->DishId(), Page);
    EXPECT_EQ(Config<DishConfig>().GetDishPrice(Page), 3 * Config<DishConfig>().GetDishPrice(Plain));
}

}  // namespace Game
