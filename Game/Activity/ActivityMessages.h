#pragma once

#include <string>

#include "Game/Common/Message/Message.h"

namespace Game {

namespace MessageKey {
NUMBERED_MESSAGE(371, ServerActivity_RefreshData, std::string)  // the event's name
NUMBERED_MESSAGE(372, ServerActivity_ShowTipsBubble)
}  // namespace MessageKey

}  // namespace Game
