#pragma once

#include "Game/Common/Message/Message.h"

namespace Game {

namespace MessageKey {
NUMBERED_MESSAGE(393, ReturnTask_DailyRewards, int)  // day, from 1
NUMBERED_MESSAGE(394, ReturnTask_Shown, int)  // the task
NUMBERED_MESSAGE(395, ReturnTask_Completed, int, int)  // the task; the score with it
NUMBERED_MESSAGE(397, PlayerReturnedOnDay7AndAbove)
}  // namespace MessageKey

}  // namespace Game
