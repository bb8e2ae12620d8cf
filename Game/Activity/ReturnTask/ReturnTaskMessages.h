#pragma once

#include "Game/Common/Message/Message.h"

namespace Game {

namespace MessageKey {
NUMBERED_MESSAGE(393, ReturnTask_DailyRewards, int)
NUMBERED_MESSAGE(394, ReturnTask_Shown, int)
NUMBERED_MESSAGE(395, ReturnTask_Completed, int, int)
NUMBERED_MESSAGE(397, PlayerReturnedOnDay7AndAbove)
}  // namespace MessageKey

}  // namespace Game
