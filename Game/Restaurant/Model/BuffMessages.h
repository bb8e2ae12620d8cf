#pragma once

#include <memory>

#include "Game/Common/Message/Message.h"

namespace Game {

enum class EffectType : int;
struct LevelBuffEntry;

namespace MessageKey {
NUMBERED_MESSAGE(106, RestaurantPause_AddBuff, std::shared_ptr<LevelBuffEntry>)
NUMBERED_MESSAGE(116, LevelBuffData_CheckBuffNoBurnt)
NUMBERED_MESSAGE(117, LevelBuffData_AddBuffFlashPot)
NUMBERED_MESSAGE(118, LevelBuffData_AddMusicalPerformance)
NUMBERED_MESSAGE(119, LevelBuffData_AddCountMusicalPerformance)
NUMBERED_MESSAGE(120, LevelBuffData_AddBuffAutoServer)
NUMBERED_MESSAGE(121, LevelBuffData_CostBuff, EffectType)
NUMBERED_MESSAGE(122, LevelBuffData_LostBuff, EffectType, bool)
NUMBERED_MESSAGE(136, LevelManager_BuffCountChanged)
}  // namespace MessageKey

}  // namespace Game
