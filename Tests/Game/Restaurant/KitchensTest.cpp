/*
 * Plays two kitchens through their devices and checks what surrounds them: the looks of upgrades
 * and pets, the card of special guests and the templates that restaurants load. Tests enter a
 * level where they need one, let game time run with Pass and compare what lies on the places. Most
 * end by turning logged errors into failures, since a broken asset may show itself only in the
 * log.
 */
#include "Engine/Assets/AssetPackage.h"
#include "Engine/Stage/Template.h"
#include "Game/PetHome/PetConfig.h"
#include "Game/Restaurant/LevelGoalMessages.h"
#include "Game/Restaurant/RestaurantEntity/UpgradableEntity.h"
#include "Game/Restaurant/UI/LevelEntry/GameGoalWindow.h"
#include "Tests/Game/Restaurant/InKitchen.h"

namespace Game {

// The authored kitchens: each device does what it is there for, by touches alone.
class Kitchens : public InKitchen {
protected:
    Food OnPlate(const std::string& path) { return On(At(path)->Get<ProductContainer>()); }
    // Looks at the log as it is now, so it belongs at the end of a test. What is logged later, or
    // after an ASSERT has left the test early, isn't seen.
    void ExpectNoErrors() {
        for (const std::string& error : Log.Texts(LogLevel::Error)) ADD_FAILURE() << error;
    }
};

// The devices work side by side. While three oranges take 2 s each, the patty fries, and it is
// ready about 6.6 s after its tap.
TEST_F(Kitchens, TheDinerServesBurgersCoffeeWafflesAndJuice) {
    Enter(21001010);
    ASSERT_TRUE(Level() && Level()->IsRunning());
    Pass(1.5);  // the goals are still on their way to the display
    TapOn("Buns");
    TapOn("Patties");
    TapOn("Batter");
    TapOn("WaffleSwitch");
    for (int orange = 0; orange < 3; ++orange) {
        TapOn("Oranges");
        Pass(2);
    }
    EXPECT_TRUE(At("Griddle/Place1")->Get<ProductContainer>()->IsReadyToServe());
    // The patty moves onto the bun laid out by the first tap, which is why the buns come before
    // it.
    TapOn("Griddle/Place1");
    TapOn("Cheese");
    EXPECT_EQ(OnPlate("BurgerBoard/Place1"), (Food{23000101, 23000102, 23000104}));
    TapOn("WaffleSwitch");
    Pass(7.2);
    TapOn("WaffleIrons/Place1");
    TapOn("Strawberries");
    EXPECT_EQ(OnPlate("WafflePlates/Place1"), (Food{23000109, 23000110}));
    // Has asks only whether juice is in the cup, not whether it is alone there.
    EXPECT_TRUE(Has(OnPlate("Cups/Place1"), 23000106));
    EXPECT_TRUE(Has(OnPlate("Cups/Place2"), 23000106));
    ExpectNoErrors();
}

// Everything is started first and a single wait of 9.2 s serves for all devices. The finished food
// is then moved and topped, so each plate must hold its base as well as its topping.
TEST_F(Kitchens, TheNoodleHouseServesSoupsDumplingsPancakesAndTea) {
    Enter(21002010);
    ASSERT_TRUE(Level() && Level()->IsRunning());
    Pass(1.5);  // the goals are still on their way to the display
    TapOn("Firewood");
    TapOn("SpicyBroth");
    TapOn("Noodles");
    TapOn("Dumplings");
    TapOn("PancakeDough");
    TapOn("Urn");
    Pass(9.2);
    TapOn("Stove/Place1");
    TapOn("Pork");
    EXPECT_EQ(OnPlate("Bowls/Place1"), (Food{23000201, 23000203, 23000206}));
    TapOn("Lid");
    TapOn("ChilliOil");
    EXPECT_EQ(OnPlate("DumplingPlates/Place1"), (Food{23000207, 23000208}));
    TapOn("PancakePan/Place1");
    EXPECT_EQ(OnPlate("Board/Place1"), Food{23000209});
    TapOn("Honey");
    EXPECT_EQ(OnPlate("TeaCups/Place1"), (Food{23000210, 23000211}));
    ExpectNoErrors();
}

// Nobody can buy a better crate of beans, so it would stay the only shabby one.
TEST_F(Kitchens, WhatOnlyAMachineNeedsLooksAsGoodAsTheMachine) {
    // Bought before the level is entered, so that the kitchen is set up with the better devices.
    BuyUpgrades(1000000, 21001010);
    Enter(21001010);
    const int machine = At("CoffeeMaker/Place1")->Get<UpgradableEntity>()->Level;
    // Without this the next check would prove nothing, as two devices that were never improved are
    // equal too.
    EXPECT_GT(machine, 1);
    EXPECT_EQ(At("Beans")->Get<UpgradableEntity>()->Level, machine);
}

TEST_F(Kitchens, ThePetFliesFromTheGoalsToItsPlaceInTheDisplay) {
    int landed = 0;
    // The pet and the listener must both be in place before Enter, because the flight belongs to
    // the level's opening.
    auto& info = PersistentObjectLocator::Get<LevelInfo>();
    info.PetId = 26002001;
    Messages().RegisterMessage(MessageKey::LevelManager_FlyPetEnd, LifeId(Windows()), [&landed] { ++landed; });
    Enter(21001010);
    Pass(1.5);
    // Exactly one landing: none would leave the place empty, and two would mean that the flight
    // was told twice.
    EXPECT_EQ(landed, 1);
    ExpectNoErrors();
}

TEST_F(Kitchens, EveryPetHasALookThatCanDoWhatPetsDo) {
    for (const PetEntry* pet : Config<PetConfig>().QueryAllPets()) {
        auto written = AssetPackage::Default().LoadNow<Template>(pet->QueryAssetPath());
        ASSERT_TRUE(written) << pet->QueryAssetPath();
        auto look = written->Instantiate()->GetInChildren<SkeletalAnimation>();
        // A pet without a skeleton fails for each name instead of ending the run with a null
        // access.
        for (const char* name : {"idle", "interact", "food", "depressed"})
            EXPECT_TRUE(look && look->IsExistAnimation(name)) << pet->ArtResources << " " << name;
    }
    ExpectNoErrors();
}

TEST_F(Kitchens, TheCardOfSpecialGuestsStaysUntilItHasBeenSeen) {
    Enter(21001001);
    Task<Handle<SpecificMissionsLoadingWindow>> opening = Windows().Open<SpecificMissionsLoadingWindow>();
    Pass(0.3);
    ASSERT_TRUE(opening.IsDone());
    Handle<SpecificMissionsLoadingWindow> card = opening.await_resume();
    card->CloseWindow();
    Pass(0.3);
    EXPECT_TRUE(card && card->IsShowing());
    Pass(0.5);
    card->CloseWindow();
    Pass(1);
    // The handle turns false when the window is gone, so no call to the window itself is needed.
    EXPECT_FALSE(card);
    ExpectNoErrors();
}

// Most of these are needed only in rare moments of a level.
TEST_F(Kitchens, EveryTemplateOfTheRestaurantsCanBeRead) {
    int count = 0;
    for (const char* folder : {"Assets/Game/Restaurants/", "Assets/Game/Effect/", "SpecialCustomer/"})
        for (const std::string& address : AssetPackage::Default().AddressesBelow(folder)) {
            // Other files in these folders aren't read as templates, and neither is the order
            // layout, though it ends in .txt as well.
            if (!address.ends_with(".txt") || address.ends_with("/OrderLayout.txt")) continue;
            auto written = AssetPackage::Default().LoadNow<Template>(address);
            ASSERT_TRUE(written) << address;
            // Reading alone isn't enough: building the objects brings out errors in their parts,
            // which the log then shows.
            written->Instantiate();
            ++count;
        }
    // Guards against folders that were moved or renamed, with which the loop would pass without
    // reading anything.
    EXPECT_GT(count, 60);
    ExpectNoErrors();
}

}  // namespace Game
