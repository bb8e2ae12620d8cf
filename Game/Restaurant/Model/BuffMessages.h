// The boosters that work in a level for a number of times.
#pragma once

#include <memory>

#include "Game/Common/Message/Message.h"

namespace Game {

enum class EffectType : int;
struct LevelBuffEntry;

namespace MessageKey {
NUMBERED_MESSAGE(106, RestaurantPause_AddBuff, std::shared_ptr<LevelBuffEntry>)
NUMBERED_MESSAGE(121, LevelBuffData_CostBuff, EffectType)
NUMBERED_MESSAGE(122, LevelBuffData_LostBuff, EffectType, bool)  // always yes
NUMBERED_MESSAGE(136, LevelManager_BuffCountChanged)
}  // namespace MessageKey

}  // namespace Game
