// Somebody who touches whatever there is while stories and lessons come, and turns round at many a door: nothing may
// hold him for good. MINUTES=60 lets him play longer.
#include <gtest/gtest.h>

#include "Game/Common/Dialogue/DialogueManager.h"
#include "Game/Common/Dialogue/DialogueProfile.h"
#include "Game/Common/SceneManagement/SceneController.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Tests/Game/GameStart/Endurance.h"
#include "Tests/Game/GameStart/Wanderer.h"
#include "Tests/Game/SkipStories.h"

namespace Game {
namespace {

// The parameter is the seed, for the wanderer as well as for the test's own chance, so a failing
// case can be repeated by its number.
class CuriousPlayer : public testing::TestWithParam<int> {};

TEST_P(CuriousPlayer, IsNeverHeld) {
    constexpr int LevelThatOpensTheHome = 21001008;
    Wanderer player("", static_cast<uint64_t>(GetParam()));
    // Wins the eight levels 21001001 to 21001008, so that there are several places to walk
    // between.
    for (int level = 21001001; level <= LevelThatOpensTheHome; ++level)
        Profile<RestaurantProfile>()->UpdatePassedLevel(level, 2, 100, 0);
    DebugProfile::IsSkipAllGuide = false;
    Guides().Init();
    Guides().Reset();

    Random chance(static_cast<uint64_t>(GetParam()));
    std::string place;
    // Without MINUTES the walk lasts 2 * 60 = 120 seconds of the unscaled clock.
    for (const double end = Clock::UnscaledTime() + 60 * Setting("MINUTES", 2); Clock::UnscaledTime() < end;) {
        const std::string now = Scene::Active().Name();
        // True while travelling or while the scene is the same as last time. The order matters: on
        // the way, place is not touched, so an arrival is noticed once, when the journey is over.
        // The first scene counts as one too, since place begins empty.
        if (SceneController::IsOnTheWay() || std::exchange(place, now) == now) {
            player.Wander(0.1);
            continue;
        }
        Profile<DialogueProfile>()->CompletedDialogues.clear();  // each visit is like the first
        DialogueManager::Instance()->Reset();
        // About half of the arrivals are left alone; at the others the player presses back 1 to 39
        // times, in the midst of whatever has just begun.
        if (chance.Range(0, 2) == 0) continue;
        for (int times = chance.Range(1, 40); times > 0; --times) player.PressBack();
    }
    // A story that is merely still being told is no failure: it gets 900 steps with skipping to
    // come to its end.
    for (int i = 0; i < 900 && DialogueManager::Instance()->InDialogue(); ++i) {
        SkipStories();
        Frame::Step(RunningGame::Step);
    }
    EXPECT_FALSE(DialogueManager::Instance()->InDialogue())
        << DialogueManager::Instance()->DialogueId() << " never ends";
    for (const auto& [error, times] : player.Errors) EXPECT_FALSE(error.starts_with("HELD")) << error;
}
INSTANTIATE_TEST_SUITE_P(Of, CuriousPlayer, testing::Range(1, 7));

}  // namespace
}  // namespace Game
