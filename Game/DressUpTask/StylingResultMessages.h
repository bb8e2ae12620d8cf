// How styling tasks go.
#pragma once

#include <string>

#include "Game/Common/Message/Message.h"

namespace Game {

namespace MessageKey {
NUMBERED_MESSAGE(414, DressUpTask_SystemTaskStart, int)  // the task
NUMBERED_MESSAGE(415, DressUpTask_SystemTaskCompleted, int, int, int)  // the task, points, its new stage
NUMBERED_MESSAGE(416, DressUpTask_SystemTaskFail, int, int)  // the task, points
NUMBERED_MESSAGE(417, DressUpTask_DailyTaskShow, int, std::string, int, std::string)  // style, difficulty, goal, kind
// Style, difficulty, points, kind
NUMBERED_MESSAGE(418, DressUpTask_DailyTaskComplete, int, std::string, int, std::string)
NUMBERED_MESSAGE(419, DressUpTask_DailyTaskFail, int, std::string, int, std::string)  // style, difficulty, points, kind
}  // namespace MessageKey

}  // namespace Game
