/*
 * Checks that the number of known dishes, as the achievements count it, is the same after an
 * event's level as it was in a town's restaurant.
 */
#include <gtest/gtest.h>

#include "Game/Achievement/AchievementsManager.h"
#include "Game/Restaurant/Model/ActivityLevelConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Tests/Game/RunningGame.h"

namespace Game {
namespace {

class KnownDishes : public testing::Test, public RunningGame {
protected:
    static int Known() { return AchievementsManager::Instance().GetRecordNum(AchievementType::DishesExpert); }
};

// An event's kitchen has dishes of its own, which nobody has to learn.
TEST_F(KnownDishes, AreThoseOfTheTownsAlsoAfterAFeast) {
    Profile<RestaurantProfile>()->DebugChangePassedLevel(21002004);
    Enter(21002003);
    const int known = Known();
    EXPECT_GT(known, 0);
    int feast = 0;
    // Takes the first row of region level 2; the test for 0 keeps later rows from replacing it.
    for (const ActivityLevelEntry& row : Config<ActivityLevelConfig>().AllEntries())
        if (row.LevelEntry.RegionLvl == 2 && feast == 0) feast = row.LevelEntry.Id;
    Enter(feast, LevelType::Activity);
    EXPECT_EQ(Known(), known);
}

}  // namespace
}  // namespace Game
