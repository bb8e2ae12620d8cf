// The levels of one restaurant with the stars that the player has earned in them.
#pragma once

#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

struct LevelScoreWindowData {
    int RegionId = 0;
};

class LevelScoreWindow : public UnbuiltWindow {
    WINDOW(LevelScoreWindow)
};

}  // namespace Game
