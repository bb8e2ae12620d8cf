// The player has earned money, and where.
#pragma once

#include <string>

#include "Game/Common/Message/Message.h"

namespace Game {

namespace MessageKey {
NUMBERED_MESSAGE(62, UserResources_GetCurrency, int, int, std::string)  // item, amount, who gave it
}  // namespace MessageKey

}  // namespace Game
