#pragma once

#include "Game/Common/Message/Message.h"

namespace Game::MessageKey {

MESSAGE(GameSave_Stored, bool)  // everything is on the disk; true: the cloud should have it at once

}  // namespace Game::MessageKey
