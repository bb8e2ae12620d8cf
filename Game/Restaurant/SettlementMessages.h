// A level is over and is being added up.
#pragma once

#include "Game/Common/Message/Message.h"

namespace Game {

namespace MessageKey {
NUMBERED_MESSAGE(132, LevelManager_StartSettlement)
}  // namespace MessageKey

}  // namespace Game
