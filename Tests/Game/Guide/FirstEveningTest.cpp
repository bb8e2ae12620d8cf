// From the first start to the sixth level, by touches alone.
#include <gtest/gtest.h>

#include "Game/Common/Energy/EnergyManager.h"
#include "Tests/Game/Guide/Beginner.h"

namespace Game {
namespace {

TEST(FirstEvening, LeadsToTheSixthLevel) {
    Beginner player;
    ASSERT_TRUE(player.Start());
    player.KnowsTheWay = true;
    for (int level = 1; level <= 6; ++level) {
        EnergyManager::Instance().ImmediatelyRestoreToMaxEnergy();
        ASSERT_TRUE(player.GoOn([&] { return player.HasWon(level); }))
            << "level " << level << ", " << Scene::Active().Name() << " after step "
            << (player.Steps.empty() ? 0 : player.Steps.back());
        Photograph("Won" + std::to_string(level));
    }
    // Nothing is explained twice.
    std::set<int> steps(player.Steps.begin(), player.Steps.end());
    EXPECT_EQ(steps.size(), player.Steps.size());
}

}  // namespace
}  // namespace Game
