// A window with one button, for trying the tutorial on.
#pragma once

#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

class GuideDemoWindow : public UnbuiltWindow<> {
    WINDOW(GuideDemoWindow)
};

}  // namespace Game
