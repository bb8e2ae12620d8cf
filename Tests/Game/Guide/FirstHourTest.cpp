/*
 * Plays a new player's first lessons up to one common goal, HasLearntAll, in three ways:
 * undisturbed, interrupted after each new step, and with the player misbehaving at each hand.
 * Beginner does the playing; its GoOn asks the condition before every frame, and its hook Instead
 * runs before a pointed touch. The tests differ in what they put into these two. GoOn gives up
 * when nothing leads on for its span of patience, and that is how a dead end shows up as a
 * failure.
 */
#include <gtest/gtest.h>

#include "Game/Common/Energy/EnergyManager.h"
#include "Game/Common/Prop/ConsumablesProfile.h"
#include "Tests/Game/Guide/Beginner.h"

namespace Game {
namespace {

constexpr int Chocolate = 12010011, Griddle = 22000101, LessonOfBoosters = 3220036;

// All three are needed: the third level won, the griddle above level 1 and the lesson complete.
bool HasLearntAll(const Beginner& player) {
    return player.HasWon(3) && Profile<RestaurantProfile>()->GetUpgradableEntryById(Griddle)->Level > 1 &&
           Guides().CheckGuideComplete(LessonOfBoosters);
}

TEST(FirstHour, TheHandLeadsToTheFirstUpgradeAndTheFirstBooster) {
    Beginner player;
    ASSERT_TRUE(player.Start());
    int chocolates = 0;
    // Overwritten before each touch that a hand asks for, so in the end it holds the count from
    // just before the last one. Counting once at the start would miss chocolates received on the
    // way.
    player.Instead = [&](int) { chocolates = Profile<ConsumablesProfile>()->GetCount(Chocolate); };
    EXPECT_TRUE(player.GoOn([&] { return HasLearntAll(player); })) << "after step " << player.Steps.back();
    // The last step that was followed has to use up exactly one.
    EXPECT_EQ(Profile<ConsumablesProfile>()->GetCount(Chocolate), chocolates - 1);
    for (const std::string& error : player.Log.Texts(LogLevel::Error))
        if (!error.starts_with("[GetRewardById]") && !error.starts_with("maxPassLevelId")) ADD_FAILURE() << error;
}

TEST(FirstHour, WhoeverIsInterruptedAfterAnyStepIsLedOn) {
    // Outlives the players below: each is built on this folder, so that it finds what the one
    // before it saved.
    FakeDevice phone;
    std::set<int> seen;
    for (bool isDone = false; !isDone;) {
        Beginner player(phone.PersistentFolder);
        EnergyManager::Instance().ImmediatelyRestoreToMaxEnergy();  // the next day
        ASSERT_TRUE(player.Start());
        ASSERT_TRUE(player.GoOn([&] {
            isDone = HasLearntAll(player);
            // The insertion succeeds just the first time a step is the last one followed. A step
            // known from an earlier round does not stop him, so each round gets at least one step
            // further or reaches the goal.
            bool isNew = !player.Steps.empty() && seen.insert(player.Steps.back()).second;
            return isDone || isNew;  // here the process dies
        })) << Scene::Active().Name()
            << (Windows().GetTopWindow() ? Windows().GetTopWindow()->ViewName() : "none")
            << UITouchController::IsEnabled() << Guides().IsInGuide() << Guides().GuideStep() << " after "
            << seen.size() << " steps, the last one " << (player.Steps.empty() ? 0 : player.Steps.back());
    }
    // Guards against a loop that reaches the goal with hardly any interruption and so proves
    // little.
    EXPECT_GT(seen.size(), 20u);
}

TEST(FirstHour, NobodyIsEverStuck) {
    struct Case {
        const char* Who;
        std::function<void(Beginner&)> Does;
    };
    for (const Case& each : {
             Case{"who does nothing for two minutes", [](Beginner& player) { player.Pass(120); }},
             {"who touches everything else",
              [](Beginner& player) {
                  // Twelve points, four across and three down, as shares of the screen: on
                  // 1920x1080 the first is at about 77, 65.
                  for (float x : {0.04f, 0.35f, 0.65f, 0.96f})
                      for (float y : {0.06f, 0.5f, 0.94f}) {
                          static_cast<RunningGame&>(player).Tap(player.Phone.ScreenSize * Vec2{x, y});
                          player.Pass(0.05);
                      }
              }},
             {"who presses back",
              [](Beginner& player) {
                  player.PressBack();
                  player.Pass(0.5);
                  player.PressBack();
              }},
         }) {
        // A fresh player for each case, without a save folder, so no case profits from what
        // another has learnt.
        Beginner player;
        ASSERT_TRUE(player.Start());
        // Where no hand points, he may look for the next level himself after 10 of the 20 seconds
        // of patience. Otherwise a mere gap between lessons would count as being stuck.
        player.KnowsTheWay = true;
        // Runs before the touch. Beginner then asks again for the step and touches only if it is
        // still the same, so a misdeed that changes the lesson is followed by a new look.
        player.Instead = [&](int) { each.Does(player); };
        EXPECT_TRUE(player.GoOn([&] { return HasLearntAll(player); }))
            << Scene::Active().Name() << " "
            << (Windows().GetTopWindow() ? Windows().GetTopWindow()->ViewName() : "none")
            << UITouchController::IsEnabled() << Guides().IsInGuide() << Profile<RestaurantProfile>()->LevelId
            << " choc " << Profile<ConsumablesProfile>()->GetCount(Chocolate) << each.Who << ", after step "
            << (player.Steps.empty() ? 0 : player.Steps.back());
    }
}

}  // namespace
}  // namespace Game
