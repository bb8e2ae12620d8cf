// The entrance to the wave challenges.
#pragma once

#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

class ActivityCenterWindow : public UnbuiltWindow<> {
    WINDOW(ActivityCenterWindow)
};

}  // namespace Game
