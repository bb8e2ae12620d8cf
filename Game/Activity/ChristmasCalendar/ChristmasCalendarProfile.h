// The advent calendar.
#pragma once

#include "Game/Activity/BaseActivity.h"

namespace Game {

class ChristmasCalendarProfile : public ServerActivity {
public:
    ChristmasCalendarProfile() { ActivityName = "general_advent_calendar"; }
    CLASS(ChristmasCalendarProfile, ServerActivity)
};

}  // namespace Game
