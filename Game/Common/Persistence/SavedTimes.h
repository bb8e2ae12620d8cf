// A clock that was wrong once costs nothing. The save notes when each session began and what time it was when it was
// last written. If a later start finds an earlier time, the clock was ahead until then: whatever the sessions from the
// future have written into the save moves back with it, and what they found there stays.
//
// This concerns every date in a profile, and every whole number whose name ends in "Time": Unix seconds of game time.
#pragma once

#include <cstdint>

#include "Engine/Data/KeyValueFile.h"
#include "Game/Engine.h"

namespace Game::SavedTimes {

int64_t Now();  // game time; the device's until the game has its own
void Mend(KeyValueFile& save, int64_t now);

}  // namespace Game::SavedTimes
