// The hut in Island Town, by touches alone: the player calls a fruit, and the monkey chooses the mat.
#include "Engine/Core/Random.h"
#include "Tests/Game/Restaurant/InKitchen.h"

namespace Game {

class Mischief : public InKitchen {
protected:
    static constexpr int Island = 34005, Mango = 23001501, Coconut = 23001502, MangoBowl = 24015001, Mixed = 24015002;

    Mischief() { Profile<RestaurantProfile>()->SetCurCityId(Island); }
    void Call(const char* crate) { TapOn(crate), Pass(0.6); }
    Food Left() { return On(Place("LeftMat/Place1")); }
    Food Right() { return On(Place("RightMat/Place1")); }
};

TEST_F(Mischief, FruitLandsOnEitherMatUntilBothAreFullAndWhatLiesThereIsServed) {
    Enter(21015006);
    ASSERT_TRUE(Level() && Level()->IsRunning());
    Random::Shared().Seed(3);
    Pass(1.5);  // the goals are still on their way to the display
    Level()->CustomerManager->ForceCreateCustomer({Mixed}, -1, -1);
    Level()->CustomerManager->ForceCreateCustomer({MangoBowl}, -1, -1);
    Call("Mango");
    EXPECT_EQ(Left().size() + Right().size(), 1u);
    for (int i = 0; i < 20; ++i) Call("Mango");
    EXPECT_EQ(Left(), Food{Mango}) << "a second mango is no dish, so he shrugs";
    EXPECT_EQ(Right(), Food{Mango});

    Call("Coconut");
    const bool isLeft = Left().size() == 2;
    EXPECT_EQ(isLeft ? Left() : Right(), (Food{Mango, Coconut}));
    EXPECT_EQ(isLeft ? Right() : Left(), Food{Mango});
    Pass(6);  // the guests sit down
    TapOn("LeftMat/Place1"), Pass(0.6);
    TapOn("RightMat/Place1"), Pass(1.5);
    EXPECT_EQ(Level()->LevelStatistics->CurDishCount, 2);
    for (const std::string& error : Log.Texts(LogLevel::Error)) ADD_FAILURE() << error;
}

}  // namespace Game
