#include "Game/Activity/ChristmasCalendar/ChristmasCalendarProfile.h"

namespace Game {

REGISTER_CLASS(ChristmasCalendarProfile);

}  // namespace Game
