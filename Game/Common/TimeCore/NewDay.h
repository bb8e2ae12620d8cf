// For what comes anew with each day of the player's own calendar, which a journey or a wrong clock turns back.
#pragma once

#include <string>

#include "Engine/Data/DateTime.h"
#include "Game/Engine.h"

namespace Game {

// Whether today is later than the noted day; it is noted then. Who flies west lives a day twice, and it counts once. A
// day further ahead is that of a clock that was wrong, and the next one counts again.
bool BeginsNewDay(std::string& noted, DateTime today);

}  // namespace Game
