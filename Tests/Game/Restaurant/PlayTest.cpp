#include "Tests/Game/Restaurant/PlayedLevel.h"

namespace Game {

TEST_F(PlayedLevel, TheFirstLevelStarts) {
    Enter(21001001);
    ASSERT_TRUE(Level());
    EXPECT_TRUE(Level()->IsRunning());
    Pass(20);
    for (const std::string& error : Log.Texts(LogLevel::Error)) ADD_FAILURE() << error;
    for (const std::string& error : Log.Texts(LogLevel::Warn)) std::cout << "W " << error << "\n";
}

}  // namespace Game
