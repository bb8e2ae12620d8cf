// Where a start ends that can't go on: says why, and begins again from the start screen when the player wants to.
#pragma once

#include <exception>

#include "Engine/Core/Task.h"
#include "Game/Engine.h"

namespace Game {

Task<> TellStartTrouble(std::exception_ptr error);

}  // namespace Game
