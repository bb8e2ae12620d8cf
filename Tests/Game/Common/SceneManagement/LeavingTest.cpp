// Whoever turns round at the door: what would have begun behind it must not begin without him.
#include <gtest/gtest.h>

#include "Game/Common/Dialogue/DialogueConfig.h"
#include "Game/Common/Dialogue/DialogueManager.h"
#include "Game/Common/Dialogue/DialogueProfile.h"
#include "Game/Common/SceneManagement/GoToScene.h"
#include "Game/Common/SceneManagement/SceneController.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Tests/Game/GameWindows.h"

namespace Game {
namespace {

// Scene doubles as the name of the test instance, so it may hold nothing but letters, digits and
// underscores.
struct Door {
    const char* Scene;
    int Story;  // that greets whoever comes for the first time
};
void PrintTo(const Door& door, std::ostream* out) {
    *out << door.Scene;
}

class Journey : public testing::Test, protected GameWindows {
protected:
    Journey() {
        Profile<RestaurantProfile>()->LevelId = 21001008;
        Scene::Load("MainTown", false);
        Pass(6);
    }
    // Steps until the scene is active and the change is over, for at most 900 frames. A failed
    // ASSERT_EQ leaves only this method, and the calling test goes on.
    void Travel(const std::string& scene) {
        GoToScene(scene);
        for (int i = 0; i < 900 && (Scene::Active().Name() != scene || SceneController::IsOnTheWay()); ++i)
            Frame::Step(Step);
        ASSERT_EQ(Scene::Active().Name(), scene);
    }
    static bool IsTold() { return DialogueManager::Instance()->InDialogue(); }
};
class Leaving : public Journey, public testing::WithParamInterface<Door> {};

TEST_P(Leaving, TakesNoStoryAlong) {
    const Door door = GetParam();
    // Each number is how many frames the player stays before turning round, so that the back key
    // meets the story at different points of its beginning.
    for (int frames : {0, 1, 2, 5, 10, 20, 25, 30, 40}) {
        SCOPED_TRACE(frames);
        // An earlier round may have left the story completed, so each round makes it new again
        // before the scene is entered.
        std::erase(Profile<DialogueProfile>()->CompletedDialogues, door.Story);
        DialogueManager::Instance()->Reset();
        Travel(door.Scene);
        for (int i = 0; i < frames; ++i) Frame::Step(Step);
        // Presses until either the way back or the story begins. If neither has come after 100
        // presses, the branch below fails at its check of IsTold.
        for (int i = 0; i < 100 && !SceneController::IsOnTheWay() && !IsTold(); ++i) PressBack();
        if (!SceneController::IsOnTheWay()) {  // the story was quicker, and wants to be heard
            EXPECT_TRUE(IsTold());
            for (int i = 0; i < 100 && !Windows().IsShowingWindow("DialogueWindow"); ++i) Frame::Step(Step);
            EXPECT_TRUE(Windows().IsShowingWindow("DialogueWindow"));
            // Once the story has won, longer stays are not tried.
            return;
        }
        EXPECT_FALSE(IsTold());
        for (int i = 0; i < 900 && SceneController::IsOnTheWay(); ++i) Frame::Step(Step);
        // The story could still begin late, after the arrival, so three more seconds pass before
        // the second look.
        Pass(3);
        EXPECT_FALSE(IsTold());
        EXPECT_FALSE(Profile<DialogueProfile>()->IsCompleted(door.Story)) << "it was told to nobody";
    }
}
INSTANTIATE_TEST_SUITE_P(At, Leaving, testing::Values(Door{"Home", 3700071}, Door{"DressUp", 3700007}),
                         [](const auto& door) { return door.param.Scene; });

TEST_F(Journey, LeadsToTheStoryBeforeALevel) {
    constexpr int Level = 21001003, Story = 3700004;
    // The cast allows writing into the entry that the query points to. Trigger and parameter must
    // be in place before the journey, so that entering GameScene with level 21001003 meets them.
    auto& story = const_cast<DialogueEntry&>(*Config<DialogueConfig>().QueryById(Story));  // none waits there yet
    story.Trigger = TriggerDialogueType::EnterGameScene;
    story.TriggerParams = {std::to_string(Level)};
    std::erase(Profile<DialogueProfile>()->CompletedDialogues, Story);
    DialogueManager::Instance()->Reset();
    ChosenLevel().LevelType = LevelType::Normal;
    ChosenLevel().SetLevelId(Level);
    Travel("GameScene");
    EXPECT_TRUE(IsTold());
    Pass(3);
    EXPECT_TRUE(Windows().IsShowingWindow("DialogueWindow"));
}

}  // namespace
}  // namespace Game
