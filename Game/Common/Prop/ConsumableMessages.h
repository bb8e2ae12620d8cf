#pragma once

#include "Engine/Core/Math.h"
#include "Game/Common/Message/Message.h"

namespace Game {

enum class EffectType : int;

namespace MessageKey {
NUMBERED_MESSAGE(87, ConsumablesData_AddCustomer, int)
NUMBERED_MESSAGE(88, ConsumablesData_AddTime, float)
NUMBERED_MESSAGE(89, ConsumablesData_OneMoreTime)
NUMBERED_MESSAGE(90, OneMoreTime_RecoverAllCustomer, Vec3, bool)
NUMBERED_MESSAGE(91, ConsumablesData_ChallengeToken)
NUMBERED_MESSAGE(92, ConsumablesData_AddUnlimitedUseTime, EffectType)
NUMBERED_MESSAGE(232, Consumable_NumberChanged)
NUMBERED_MESSAGE(233, ConsumablesProfile_ConsumableChangeCount, int)
}  // namespace MessageKey

}  // namespace Game
