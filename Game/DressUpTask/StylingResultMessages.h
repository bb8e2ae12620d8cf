// How styling tasks go.
#pragma once

#include <string>

#include "Game/Common/Message/Message.h"

namespace Game {

namespace MessageKey {
NUMBERED_MESSAGE(414, DressUpTask_SystemTaskStart, int)
NUMBERED_MESSAGE(415, DressUpTask_SystemTaskCompleted, int, int, int)
NUMBERED_MESSAGE(416, DressUpTask_SystemTaskFail, int, int)
NUMBERED_MESSAGE(417, DressUpTask_DailyTaskShow, int, std::string, int, std::string)
NUMBERED_MESSAGE(418, DressUpTask_DailyTaskComplete, int, std::string, int, std::string)
NUMBERED_MESSAGE(419, DressUpTask_DailyTaskFail, int, std::string, int, std::string)
}  // namespace MessageKey

}  // namespace Game
