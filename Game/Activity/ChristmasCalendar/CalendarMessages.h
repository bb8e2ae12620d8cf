#pragma once

#include <string>

#include "Game/Common/Message/Message.h"

namespace Game {

namespace MessageKey {
NUMBERED_MESSAGE(422, ChristmasCalendar_Login, std::string, int)
}  // namespace MessageKey

}  // namespace Game
