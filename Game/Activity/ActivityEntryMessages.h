// An event leaves the town. Each of its two menus has a message of its own; CloseEntry knows which.
#pragma once

#include <string>

#include "Game/Common/Message/Message.h"

namespace Game {

class IActivity;

namespace MessageKey {
NUMBERED_MESSAGE(374, ActivityEntryClosed, std::string)  // the event's name
NUMBERED_MESSAGE(375, ServerActivityEntryClosed, std::string)  // the event's name
}  // namespace MessageKey

void CloseEntry(const IActivity& event);

}  // namespace Game
