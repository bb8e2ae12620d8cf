// The hut in Mountain Town, by touches alone: its cowbell serves what boards and mugs can't serve themselves.
#include "Tests/Game/Restaurant/InKitchen.h"

namespace Game {

class Fondue : public InKitchen {
protected:
    static constexpr int City = 34003;
    static constexpr int BreadFondue = 24009001, PotatoFondue = 24009002, HotJuice = 24009004;

    Fondue() { Profile<RestaurantProfile>()->SetCurCityId(City); }
    int Served() { return Level()->LevelStatistics->CurDishCount; }
};

TEST_F(Fondue, OneRingServesAllThatIsReadyAndNothingElseServes) {
    Enter(21009006);
    ASSERT_TRUE(Level() && Level()->IsRunning());
    Pass(1.5);  // the goals are still on their way to the display
    for (int dish : {BreadFondue, PotatoFondue, HotJuice})
        Level()->CustomerManager->ForceCreateCustomer({dish}, -1, -1);
    for (const char* crate : {"Cheese", "Cheese", "Bread", "Potatoes"}) TapOn(crate), Pass(0.5);
    Pass(8);
    for (const char* full : {"Pots/Place1", "Pots/Place2", "Boards/Place1", "Boards/Place2", "Mugs/Place1"})
        TapOn(full), Pass(0.5);
    EXPECT_EQ(On(Place("Boards/Place2")), (Food{23000902, 23000903}));
    EXPECT_EQ(Served(), 0) << "only the bell serves";
    TapOn("Bell");
    Pass(1.5);
    EXPECT_GE(Served(), 3) << "and whoever of the level's own guests wanted juice";
    EXPECT_TRUE(Place("Boards/Place1")->IsEmpty());
    TapOn("Bell");  // for nobody
    for (const std::string& error : Log.Texts(LogLevel::Error)) ADD_FAILURE() << error;
}

TEST_F(Fondue, ItsFirstLevelIsWonByTouchesAlone) {
    Enter(21009001);
    ASSERT_TRUE(Level() && Level()->IsRunning());
    PlayOn(300);
    ASSERT_TRUE(Level());
    EXPECT_EQ(Level()->Result(), LevelResult::CustomerOverWin);
}

}  // namespace Game
