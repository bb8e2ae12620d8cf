// The advent calendar.
#pragma once

#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

class ChristmasCalendarWindow : public UnbuiltWindow<> {
    WINDOW(ChristmasCalendarWindow)
};

}  // namespace Game
