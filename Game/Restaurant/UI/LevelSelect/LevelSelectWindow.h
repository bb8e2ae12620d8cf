// The start of a level: its goal, its limits, boosters and a pet. The level is the one that LevelInfo holds.
#pragma once

#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

struct LevelSelectWindowData {
    bool IsReplay = false;
};

class LevelSelectWindow : public UnbuiltWindow {
    WINDOW(LevelSelectWindow)
};

}  // namespace Game
