/*
 * Cooks each kind of food from the shared kitchen prefabs in a real level and follows its state on
 * the griddle. CookAs enters the level and puts the chosen kind before the level's own foods, so a
 * tap on the patties cooks it. The tests then tap, add ingredients and pass time, with State
 * reading the food now on the first griddle place.
 */
#include "Engine/Assets/AssetPackage.h"
#include "Engine/Stage/Template.h"
#include "Game/Restaurant/Manager/ProductManager.h"
#include "Game/Restaurant/RestaurantEntity/Model/ProductStepMachines.h"
#include "Tests/Game/Restaurant/InKitchen.h"

namespace Game {

// What cooking= in a kitchen can name. The diner's griddle stands for the device: six seconds until food is done.
class CookingKinds : public InKitchen {
protected:
    static constexpr int Griddle = 22000101;

    // The level must be entered first, as its product list is what gets changed. The new food
    // takes the griddle's id and goes to the front of the list, ahead of the level's own food for
    // that device. Returned is the prototype, not the food on the griddle.
    Handle<SceneObject> CookAs(const std::string& kind) {
        Enter(21001001);
        Pass(1.5);
        auto written = AssetPackage::Default().LoadNow<Template>("Assets/Game/Restaurants/Common/Prefabs/Kitchen/" +
                                                                 kind + ".txt");
        auto& kinds = Level()->ProductManager->ProductEntities;
        Handle<SceneObject> food = written->Instantiate(kinds.front()->GetObject().Parent());
        food->Get<ProductCooking>()->LinkedId = Griddle;
        kinds.insert(kinds.begin(), food->Get<AbstractProductCooking>());
        return food;
    }
    // Needs food on the place, so call it only after the patties were tapped.
    ProductState State() { return Place("Griddle/Place1")->ProductHolder->ProductCooking->CurrentState(); }
    void Add(int ingredient) { Place("Griddle/Place1")->OnReceived({ingredient}); }
};

TEST_F(CookingKinds, FoodThatIsTurnedWaitsForATapAtHalfTime) {
    CookAs("TurnedOnce");
    TapOn("Patties");
    // Half of six seconds is three; the extra 0.3 steps safely past the boundary.
    Pass(3.3);
    EXPECT_EQ(State(), ProductState::WaitNext);
    Pass(60);
    EXPECT_EQ(State(), ProductState::WaitNext) << "it must not burn meanwhile";
    TapOn("Griddle/Place1");
    EXPECT_EQ(State(), ProductState::Cooking);
    Pass(3.3);
    EXPECT_EQ(State(), ProductState::Burning);
    EXPECT_TRUE(Place("Griddle/Place1")->IsReadyToServe());
}

TEST_F(CookingKinds, FoodThatIsBakedTwiceWaitsForItsFilling) {
    CookAs("BakedTwice");
    TapOn("Patties");
    Pass(3.3);
    TapOn("Griddle/Place1");
    EXPECT_EQ(State(), ProductState::WaitNext) << "a tap alone isn't enough";
    EXPECT_TRUE(Place("Griddle/Place1")->IsAccepting());
    Add(23000104);
    EXPECT_EQ(State(), ProductState::Cooking);
    Pass(3.3);
    EXPECT_TRUE(Place("Griddle/Place1")->IsReadyToServe());
}

TEST_F(CookingKinds, WhatTakesMoreWhileItSpoilsGoesOnSpoiling) {
    CookAs("Topped");
    TapOn("Patties");
    // The food is done at 6 seconds and has spoiled for about 17.3 when the topping comes. Two
    // more seconds burn it, which could not happen if the topping had restarted the count.
    Pass(6.3 + 17);
    Add(23000104);
    EXPECT_EQ(State(), ProductState::Burning);
    Pass(2);
    EXPECT_EQ(State(), ProductState::Burnt);
}

TEST_F(CookingKinds, WhatIsReheatedStartsAnew) {
    Handle<SceneObject> food = CookAs("Reheated");
    // Set on the prototype before the tap, because the cooked food is made from it.
    food->Get<MultipleAddedProductStateMachine>()->StartWorkIngredientId = {{{23000104}}};
    TapOn("Patties");
    Pass(6.3 + 17);
    Add(23000104);
    EXPECT_EQ(State(), ProductState::Cooking);
    // The second spoiling is 15.3 seconds old here. Had the earlier 17.3 seconds been kept, the
    // food would be burnt by now.
    Pass(6.3 + 15);
    EXPECT_EQ(State(), ProductState::Burning);
}

TEST_F(CookingKinds, AFlashIsSpentOnADishHoweverManyStepsItTakes) {
    CookAs("TurnedOnce");
    LevelBuffData& buffs = Level()->LevelInfo()->LevelBuffs;
    // With three uses, both halves finish without any time passing, and the count falls only to 2:
    // the second step doesn't pay again.
    buffs.AddBuff(44002006, 100, EffectType::FlashPot, 3);
    TapOn("Patties");
    ASSERT_EQ(State(), ProductState::WaitNext);
    TapOn("Griddle/Place1");
    EXPECT_TRUE(Place("Griddle/Place1")->IsReadyToServe());
    EXPECT_EQ(buffs.GetBuffByType(EffectType::FlashPot)->Count, 2);
}

}  // namespace Game
