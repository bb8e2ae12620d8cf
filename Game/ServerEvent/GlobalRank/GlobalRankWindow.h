// The best players of the world.
#pragma once

#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

class GlobalRankWindow : public UnbuiltWindow<> {
    WINDOW(GlobalRankWindow)
};

}  // namespace Game
