// The kiosk whose cones melt.
#include "Engine/Stage/SpriteRenderer.h"
#include "Tests/Game/Restaurant/InKitchen.h"

namespace Game {

class Frosty : public InKitchen {
protected:
    // The first is the cone itself, the other two are the sauces that can come onto it.
    static constexpr int SoftIce = 23000501, Cherry = 23000502, Chocolate = 23000503;

    Frosty() {
        Enter(21005012);
        Pass(1.5);  // the goals are still on their way to the display
    }
    // Errors are gathered before the base class destroys the work table, so what is logged while
    // the kitchen is taken down doesn't count against the test.
    void TearDown() override {
        for (const std::string& error : Log.Texts(LogLevel::Error)) ADD_FAILURE() << error;
        InKitchen::TearDown();
    }
};

// The cone's clock runs on from the first tap whatever is poured on it. With 0.1 s for each TapOn,
// the puddle is there after about 12.6 s, although the cherry came on only 2.3 s earlier.
TEST_F(Frosty, SauceComesOntoAFullConeAndGivesItNoTime) {
    TapOn("SoftIce");
    TapOn("Cherry");
    EXPECT_EQ(On(Place("Stands/Place1")), Food{SoftIce}) << "it isn't full yet";
    Pass(3);
    ASSERT_TRUE(Place("Stands/Place1")->IsReadyToServe());
    Pass(7);
    TapOn("Cherry");
    TapOn("Chocolate");
    EXPECT_EQ(On(Place("Stands/Place1")), (Food{SoftIce, Cherry})) << "one sauce is enough";
    EXPECT_TRUE(Place("Stands/Place1")->IsReadyToServe());
    Pass(2.2);
    EXPECT_TRUE(Place("Stands/Place1")->IsBurnt()) << "a puddle";
}

TEST_F(Frosty, TheWrongSauceFreesItsStandThoughNothingMelts) {
    // With this buff the cone can't melt, so its stand can be freed only because of the sauce that
    // nobody wants.
    Level()->LevelInfo()->LevelBuffs.AddBuff(1, -1, EffectType::NoBurnt, -1);
    TapOn("SoftIce");
    Pass(3);
    TapOn("Cherry");
    // The guests are sent away first, as one of them might take the cone at the touch meant to
    // throw it out.
    Level()->CustomerManager->WalkOffAllCustomer();
    Pass(0.5);
    EXPECT_TRUE(TouchTwice(At("Stands/Place1")));
    EXPECT_TRUE(Place("Stands/Place1")->IsEmpty());
    EXPECT_EQ(Level()->LevelStatistics->ThrowCount, 1);
}

TEST_F(Frosty, AGuestTakesTheConeFromItsStand) {
    Level()->CustomerManager->ForceCreateCustomer({24005001}, -1, 0);
    TapOn("SoftIce");
    // Both must hold in the same moment: a full cone, and a guest whose order for it is already
    // open. The loop waits at most 100 times 0.1 s, thus 10 s.
    auto isTime = [&] { return Place("Stands/Place1")->IsReadyToServe() && Has(WantedDishes(), Food{SoftIce}); };
    for (int i = 0; i < 100 && !isTime(); ++i) Pass(0.1);
    ASSERT_TRUE(isTime());
    const int served = Level()->LevelStatistics->CurDishCount;
    const std::string cone = Place("Stands/Place1")->ProductHolder->Name();
    // Tap is used instead of TapOn, which would let 0.1 s pass before the scene is searched for a
    // flying copy.
    Tap(*At("Stands/Place1"));
    for (const auto& picture : SceneObject::FindComponents<SpriteRenderer>()) {
        // A picture may hang deep below the object that flies, so its topmost parent is compared
        // with the name of the served cone.
        Handle<SceneObject> top = picture->Owner();
        while (top->Parent()) top = top->Parent();
        EXPECT_FALSE(top->Name().starts_with(cone)) << "a second one is in the air";
    }
    Pass(1);
    EXPECT_EQ(Level()->LevelStatistics->CurDishCount, served + 1);
    EXPECT_TRUE(Place("Stands/Place1")->IsEmpty());
}

}  // namespace Game
