#pragma once

#include "Game/Common/Message/Message.h"

namespace Game {

enum class DailyTaskType : int;
enum class SetValueMethod : int;

namespace MessageKey {
NUMBERED_MESSAGE(13, DailyTaskWindow_CheckTask, DailyTaskType, int, SetValueMethod)  // by how much, or to what
}  // namespace MessageKey

}  // namespace Game
