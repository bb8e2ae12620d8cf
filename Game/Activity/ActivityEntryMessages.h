// An event leaves the town.
#pragma once

#include <string>

#include "Game/Common/Message/Message.h"

namespace Game {

namespace MessageKey {
NUMBERED_MESSAGE(374, ActivityEntryClosed, std::string)  // the event's name
NUMBERED_MESSAGE(375, ServerActivityEntryClosed, std::string)  // the event's name
}  // namespace MessageKey

}  // namespace Game
