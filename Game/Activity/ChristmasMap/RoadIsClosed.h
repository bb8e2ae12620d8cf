// The event has ended while the player was on his way.
#pragma once

#include "Game/Engine.h"

namespace Game {

void TellThatRoadIsClosed(Callback afterwards);
void GoBackToTown();  // from which he came

}  // namespace Game
