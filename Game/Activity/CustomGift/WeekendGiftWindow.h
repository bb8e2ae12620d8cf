// The offer of the weekend.
#pragma once

#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

class WeekendGiftWindow : public UnbuiltWindow<> {
    WINDOW(WeekendGiftWindow)
};

}  // namespace Game
