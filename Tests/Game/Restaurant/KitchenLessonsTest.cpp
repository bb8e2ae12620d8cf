// Each kitchen's lessons, followed by touches alone.
#include "Tests/Game/Guide/Beginner.h"

namespace Game {
namespace {

// The parameter is the id of the level whose lesson is played.
class KitchenLesson : public testing::TestWithParam<int> {};

TEST_P(KitchenLesson, LeadsToTheFirstGuestOfANewDevice) {
    Beginner player;
    // Set before the level is entered, so that the player comes into it with this step already
    // reached.
    Guides().SetGuideStep(GuideManager::MaxForceGuideId);
    player.Enter(GetParam());
    // The lesson may begin some frames after entering, so up to 300 frames are given to it.
    for (int i = 0; i < 300 && !Guides().IsInGuide(); ++i) Frame::Step(Beginner::Step);
    EXPECT_TRUE(player.GoOn([] { return !Guides().IsInGuide(); }));
    // Leaves time for the last dish to reach its guest and be counted.
    player.Pass(4);
    EXPECT_GE(player.Level()->LevelStatistics->CurDishCount, 1);
}

// Every id becomes a test of its own with the id at the end of its name, such as 21003001, so one
// lesson can be run by a filter. A level with a new lesson has to be added here.
INSTANTIATE_TEST_SUITE_P(Level, KitchenLesson,
                         testing::Values(21003001, 21003004, 21004001, 21004004, 21004009, 21005001, 21005004, 21006002,
                                         21006004, 21006007, 21007001, 21007003, 21008001, 21008004, 21009001, 21009004,
                                         21010001, 21010004, 21011001, 21011004, 21012001, 21012004, 21013001, 21013004,
                                         21014001, 21014004, 21015001, 21015004, 21016001, 21016004, 21017001, 21017006,
                                         21017008),
                         testing::PrintToStringParamName());

}  // namespace
}  // namespace Game
