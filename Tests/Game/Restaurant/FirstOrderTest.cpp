/*
 * Measures how soon a player can do something: the time from the play button to the first open
 * order bubble, and whether cooking already works before the level runs. Both tests load real
 * scenes and step frame by frame until what they wait for appears.
 */
#include <gtest/gtest.h>

#include "Game/Restaurant/Customer/CustomerEntity.h"
#include "Tests/Game/Restaurant/ScriptedPlayer.h"

namespace Game {

class FirstOrder : public testing::Test, protected ScriptedPlayer {
protected:
    // An empty list while the restaurant is loading makes HasOrdered() false. Level() itself is
    // not checked here, so callers do that first.
    std::vector<Handle<CustomerEntity>> Guests() {
        if (!Level()->RestaurantGO) return {};  // still on its way
        return Level()->RestaurantGO->GetAllInChildren<CustomerEntity>();
    }
    bool HasOrdered() {
        return std::ranges::any_of(Guests(), [](const auto& guest) { return guest->Menu->IsOpening(); });
    }
};

TEST_F(FirstOrder, ComesWithinFiveSeconds) {
    Scene::Load("MainTown", false);
    Pass(3);
    TouchIn("MainMapWindow", "CompBottomRight/BtnLevel");
    Handle<UIObject> play = Find("LevelSelectWindow", "CompLevelSelect/BtnPlay");
    // Taken just before the tap, so loading counts too. The loop waits up to 10 seconds, so that a
    // late order fails the check instead of hanging the test.
    const double pressed = Clock::Time();
    GameWindows::Tap(play);
    while (Clock::Time() < pressed + 10 && !(Level() && HasOrdered())) Frame::Step(Step);
    EXPECT_LT(Clock::Time() - pressed, 5);
}

TEST_F(FirstOrder, CanBePreparedWhileNewDevicesAreShown) {
    Profile<RestaurantProfile>()->LevelId = 21001001;
    PersistentObjectLocator::Get<LevelInfo>().SetLevelId(21001002);
    Scene::Load("GameScene", false);
    while (!Windows().IsShowingWindow("GameGoalWindow")) Frame::Step(Step);
    while (!UITouchController::IsEnabled()) Frame::Step(Step);
    // Shows that the tap below comes before the start, yet the patty must reach the griddle.
    EXPECT_FALSE(Level()->IsRunning());
    Tap(*Level()->WorkTable->Find("Patties"));
    Pass(2.5);
    EXPECT_FALSE(Level()->WorkTable->Find("Griddle/Place1")->Get<ProductContainer>()->IsEmpty());
}

}  // namespace Game
