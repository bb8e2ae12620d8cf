// What was reached flies to the display and counts there.
#pragma once

#include "Game/Common/Message/Message.h"

namespace Game {

namespace MessageKey {
NUMBERED_MESSAGE(149, LevelManager_FlyGoalTargetEnd)
NUMBERED_MESSAGE(150, LevelManager_FlyPetEnd)
NUMBERED_MESSAGE(151, LevelManager_LevelGoalChanged)
NUMBERED_MESSAGE(156, LevelManager_GetExtraGolds, int)  // coins
NUMBERED_MESSAGE(159, LevelManager_GetExtraGoal, int)  // how much nearer to the goal
}  // namespace MessageKey

}  // namespace Game
