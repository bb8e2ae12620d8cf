// How many boosters the player has.
#pragma once

#include "Game/Common/Message/Message.h"

namespace Game {

enum class EffectType : int;

namespace MessageKey {
NUMBERED_MESSAGE(92, ConsumablesData_AddUnlimitedUseTime, EffectType)
NUMBERED_MESSAGE(232, Consumable_NumberChanged)
NUMBERED_MESSAGE(233, ConsumablesProfile_ConsumableChangeCount, int)  // the booster
}  // namespace MessageKey

}  // namespace Game
