// Shows a step of the tutorial over whatever the player sees.
#pragma once

#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

class GuideView : public UnbuiltWindow<> {
    WINDOW(GuideView)
};

}  // namespace Game
