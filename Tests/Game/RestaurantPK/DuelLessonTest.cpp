/*
 * Triggers the guide for the duel's main panel, waits at most 300 frames for it to begin, and
 * checks that going through it shows this one lesson and marks it complete.
 */
#include "Tests/Game/Guide/Beginner.h"

namespace Game {
namespace {

class DuelLesson : public testing::Test, protected Beginner {};

TEST_F(DuelLesson, MarloShoutsOnce) {
    Guides().SetGuideStep(GuideManager::MaxForceGuideId);
    Guides().CheckGuideTrigger<TriggerGuideType::FirstInPanel>({"RestaurantPKMainWindow"});
    for (int i = 0; i < 300 && !Guides().IsInGuide(); ++i) Frame::Step(Step);
    Pass(1);
    Photograph("Duel_Lesson");
    GoOn([] { return !Guides().IsInGuide(); });
    EXPECT_EQ(Steps, std::vector{Lessons::Duel});
    EXPECT_TRUE(Guides().CheckGuideComplete(Lessons::Duel));
}

}  // namespace
}  // namespace Game
