// The diving event.
#pragma once

#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

class VorazDivingWindow : public UnbuiltWindow<> {
    WINDOW(VorazDivingWindow)
};

}  // namespace Game
