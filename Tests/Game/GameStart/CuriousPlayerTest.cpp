// Somebody who touches whatever there is, for a minute, while stories and lessons come: nothing may hold him for good.
#include <gtest/gtest.h>

#include "Game/Common/Dialogue/DialogueProfile.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Tests/Game/GameStart/Wanderer.h"

namespace Game {
namespace {

class CuriousPlayer : public testing::TestWithParam<int> {};

TEST_P(CuriousPlayer, IsNeverHeld) {
    constexpr int LevelThatOpensTheHome = 21001008;
    Wanderer player("", static_cast<uint64_t>(GetParam()));
    for (int level = 21001001; level <= LevelThatOpensTheHome; ++level)
        Profile<RestaurantProfile>()->UpdatePassedLevel(level, 2, 100, 0);
    Profile<DialogueProfile>()->CompletedDialogues.clear();
    DialogueManager::Instance()->Reset();
    DebugProfile::IsSkipAllGuide = false;
    Guides().Init();
    Guides().Reset();
    player.Wander(90);
    for (const auto& [error, times] : player.Errors) EXPECT_FALSE(error.starts_with("HELD")) << error;
}
INSTANTIATE_TEST_SUITE_P(Of, CuriousPlayer, testing::Range(1, 7));

}  // namespace
}  // namespace Game
