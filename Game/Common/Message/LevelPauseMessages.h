// The level stands still and goes on. To follow both, see LevelPause.h.
#pragma once

#include "Game/Common/Message/Message.h"

namespace Game {

namespace MessageKey {
NUMBERED_MESSAGE(124, LevelManager_GamePause)
NUMBERED_MESSAGE(125, LevelManager_GameRunning)
}  // namespace MessageKey

}  // namespace Game
