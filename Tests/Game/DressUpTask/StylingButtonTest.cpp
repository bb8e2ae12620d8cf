// The way to the styling clients, over the town.
#include "Game/DressUpTask/DressUpTaskProfile.h"
#include "Game/Restaurant/Model/Places.h"
#include "Tests/Game/MainHud/TownWithDisplay.h"

namespace Game {
namespace {

class StylingButton : public testing::Test, public TownWithDisplay {
protected:
    std::string Status() { return Part("CompBottomRight/BtnDressUpTask")->Page("Status"); }
};

TEST_F(StylingButton, RingsForSomebodyNewUntilSheHasBeenSeen) {
    constexpr int Styling = 401024;
    Win(21002003, 1);
    Profile<BuildingProfile>()->DebugUnlock(Restaurants::Second);  // else its opening is celebrated first
    Profile<SystemProfile>()->Unlock(Styling);
    Come();
    Pass(6);
    Save("Styling_Button");
    EXPECT_TRUE(Part("CompBottomRight/BtnDressUpTask")->IsVisible());
    EXPECT_FALSE(Profile<DressUpTaskProfile>()->SystemTasks.empty());
    EXPECT_FALSE(Profile<DressUpTaskProfile>()->IsNeedShowNewTaskTips) << "it has rung";
    EXPECT_EQ(Status(), "work");
    Profile<DressUpTaskProfile>()->UpdateTaskNewStatusToNotActiveStatus();
    Come();
    EXPECT_EQ(Status(), "done");
}

TEST_F(StylingButton, IsNotThereBeforeItsLevel) {
    Win(21002002);
    Come();
    EXPECT_FALSE(Part("CompBottomRight/BtnDressUpTask")->IsVisible());
}

}  // namespace
}  // namespace Game
