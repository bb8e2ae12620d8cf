#pragma once

#include "Game/Common/Message/Message.h"

namespace Game::MessageKey {

MESSAGE(GameSave_Stored, bool)            // everything is on the disk; true: the cloud should have it at once
MESSAGE(GameSave_ClockSetRight, int64_t)  // by the server; the game time until then, in Unix seconds

}  // namespace Game::MessageKey
