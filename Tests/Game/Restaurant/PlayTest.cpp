#include <gtest/gtest.h>

#include "Tests/Game/Restaurant/ScriptedPlayer.h"

namespace Game {

class Play : public testing::Test, protected ScriptedPlayer {
protected:
    std::string Course() {
        const LevelStatistics& level = *Level()->LevelStatistics;
        return EnumName(Level()->Result()) + " after " + std::to_string(level.IntervalTime) + " s, goal at " +
               std::to_string(Level()->GetCurLevelGoal()) + ", " + std::to_string(level.CurDishCount) + " dishes, " +
               std::to_string(level.CurLostCustomerCount) + " customers lost";
    }
};

TEST_F(Play, TheFirstLevelIsWonByTouchesAlone) {
    Enter(21001001);
    ASSERT_TRUE(Level() && Level()->IsRunning());
    PlayOn(300);
    ASSERT_TRUE(Level());
    EXPECT_EQ(Level()->Result(), LevelResult::CustomerOverWin) << Course();
    for (const std::string& error : Log.Texts(LogLevel::Error)) ADD_FAILURE() << error;
}

}  // namespace Game
