// What those boosters do in the kitchen and to the guests.
#pragma once

#include "Game/Common/Message/Message.h"

namespace Game {

namespace MessageKey {
NUMBERED_MESSAGE(116, LevelBuffData_CheckBuffNoBurnt)
NUMBERED_MESSAGE(117, LevelBuffData_AddBuffFlashPot)
NUMBERED_MESSAGE(118, LevelBuffData_AddMusicalPerformance)
NUMBERED_MESSAGE(119, LevelBuffData_AddCountMusicalPerformance)
NUMBERED_MESSAGE(120, LevelBuffData_AddBuffAutoServer)
}  // namespace MessageKey

}  // namespace Game
