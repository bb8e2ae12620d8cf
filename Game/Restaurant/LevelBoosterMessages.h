// Boosters at work in a running level.
#pragma once

#include "Game/Common/Message/Message.h"

namespace Game {

enum class BoosterUsedLocation : int;

namespace MessageKey {
NUMBERED_MESSAGE(143, LevelManager_UsePropInLevel, int, int)  // level, booster
NUMBERED_MESSAGE(148, LevelManager_TriggerTimeFreezer)
NUMBERED_MESSAGE(158, LevelManager_BoosterUsed, int, BoosterUsedLocation)  // the booster
}  // namespace MessageKey

}  // namespace Game
