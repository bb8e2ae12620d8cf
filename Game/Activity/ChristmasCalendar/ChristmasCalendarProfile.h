// The advent calendar.
#pragma once

#include "Game/Activity/BaseActivity.h"

namespace Game {

class ChristmasCalendarProfile : public ServerActivity {
public:
    CLASS(ChristmasCalendarProfile, ServerActivity)
};

}  // namespace Game
