#pragma once

#include "Game/Common/Message/Message.h"

namespace Game {

namespace MessageKey {
NUMBERED_MESSAGE(315, Debug_CloseWindow)
}  // namespace MessageKey

}  // namespace Game
