// The player has earned money, and where.
#pragma once

#include <string>

#include "Game/Common/Message/Message.h"

namespace Game {

namespace MessageKey {
NUMBERED_MESSAGE(62, UserResources_GetCurrency, int, int, std::string)
}  // namespace MessageKey

}  // namespace Game
