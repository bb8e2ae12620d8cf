// Guests come, wait, leave and do their tricks.
#pragma once

#include "Engine/Core/Handle.h"
#include "Game/Common/Message/Message.h"

namespace Engine {
class SceneObject;
}

namespace Game {

enum class BuffType : int;
class CustomerEntity;

namespace MessageKey {
NUMBERED_MESSAGE(64, CustomerEntity_PayBill)
NUMBERED_MESSAGE(65, CustomerEntity_FailToLeave, int, int, Handle<SceneObject>)
NUMBERED_MESSAGE(67, CustomerEntity_SettleHeart, int)
NUMBERED_MESSAGE(68, CustomerEntity_CustomerLeft, int, int)
NUMBERED_MESSAGE(69, CustomerEntity_CustomerKill, int)
NUMBERED_MESSAGE(70, CustomerEntity_FlyGoalTarget, Handle<SceneObject>, bool, int)
NUMBERED_MESSAGE(72, CustomerEntity_CheckBuffEffect, BuffType, Handle<SceneObject>, Callback)
NUMBERED_MESSAGE(73, CustomerEntity_WolfScream, Handle<CustomerEntity>)
NUMBERED_MESSAGE(74, CustomerEntity_MagicThief, Handle<CustomerEntity>)
NUMBERED_MESSAGE(75, CustomerManager_GenerateCustomer, int)
NUMBERED_MESSAGE(76, CustomerManager_UpdatePresentStatus, bool)
}  // namespace MessageKey

}  // namespace Game
