// The activity pass.
#pragma once

#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

class ActivityPassWindow : public UnbuiltWindow<> {
    WINDOW(ActivityPassWindow)
};

}  // namespace Game
