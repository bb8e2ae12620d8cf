// The way to the styling clients, over the town.
#include "Game/Common/Dialogue/DialogueManager.h"
#include "Game/Common/Dialogue/DialogueProfile.h"
#include "Game/DressUpTask/DressUpTaskProfile.h"
#include "Game/Restaurant/Model/Places.h"
#include "Tests/Game/MainHud/TownWithDisplay.h"

namespace Game {
namespace {

// Enters the town at a given progress and checks the button that leads to the styling clients:
// whether it is visible, which page its status is on, and when the call that introduces it is
// remembered. Progress and unlocks are set before the town is entered. Status looks the button up
// at each call, so it also holds after a second entry.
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

// It appears only once: whoever closes the game meanwhile must hear Ann's story later.
TEST_F(StylingButton, RemembersWhoCallsAsSoonAsItRings) {
    constexpr int Styling = 401024, AnnNeedsHands = 3700014;
    Win(21002003, 1);
    Profile<BuildingProfile>()->DebugUnlock(Restaurants::Second);
    // The talk must count as not yet heard, or it would not be due again. The manager is reset
    // after that.
    std::erase(Profile<DialogueProfile>()->CompletedDialogues, AnnNeedsHands);
    DialogueManager::Instance()->Reset();
    auto isThere = [] { return Profile<SystemProfile>()->QuerySystemIsUnlockById(Styling); };
    ASSERT_FALSE(isThere());
    Scene::Load("MainTown", false);
    for (int i = 0; i < 1500 && !isThere(); ++i) {
        Pass(Step);
        // Presses back once in 60 steps to clear what covers the town. The second look at isThere,
        // after the step, keeps a press from hitting the call itself.
        if (i % 60 == 59 && !isThere()) PressBack();  // praise comes first
    }
    ASSERT_TRUE(isThere());
    // Checked on the step that unlocks the button, before the dialogue window exists.
    EXPECT_EQ(Profile<DialogueProfile>()->LeftDialogue, AnnNeedsHands);
    EXPECT_FALSE(Windows().FindUIView("DialogueWindow")) << "the phone rings first";
    Pass(3);
    EXPECT_TRUE(Windows().FindUIView("DialogueWindow"));
}

TEST_F(StylingButton, IsNotThereBeforeItsLevel) {
    Win(21002002);
    Come();
    EXPECT_FALSE(Part("CompBottomRight/BtnDressUpTask")->IsVisible());
}

}  // namespace
}  // namespace Game
