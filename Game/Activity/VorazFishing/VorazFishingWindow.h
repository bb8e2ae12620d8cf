// The fishing event.
#pragma once

#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

class VorazFishingWindow : public UnbuiltWindow<> {
    WINDOW(VorazFishingWindow)
};

}  // namespace Game
