// Help that begins while a level is running.
#pragma once

#include "Game/Common/Message/Message.h"

namespace Game {

namespace MessageKey {
NUMBERED_MESSAGE(138, LevelManager_ActiveIncreaseComboGoldTime, float)  // seconds
NUMBERED_MESSAGE(157, LevelManager_UsePropResume, int)  // the booster
}  // namespace MessageKey

}  // namespace Game
