#pragma once

#include <string>

#include "Game/Common/Message/Message.h"

namespace Game {

namespace MessageKey {
NUMBERED_MESSAGE(422, ChristmasCalendar_Login, std::string, int)  // the event's name; day, from 1
}  // namespace MessageKey

}  // namespace Game
