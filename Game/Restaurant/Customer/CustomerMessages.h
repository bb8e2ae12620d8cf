// Guests come and wait.
#pragma once

#include "Engine/Core/Handle.h"
#include "Game/Common/Message/Message.h"

namespace Engine {
class SceneObject;
}

namespace Game {

enum class BuffType : int;

namespace MessageKey {
NUMBERED_MESSAGE(64, CustomerEntity_PayBill)
NUMBERED_MESSAGE(67, CustomerEntity_SettleHeart, int)  // hearts
// From where; whether a picture is made for the flight; how many
NUMBERED_MESSAGE(70, CustomerEntity_FlyGoalTarget, Handle<SceneObject>, bool, int)
NUMBERED_MESSAGE(72, CustomerEntity_CheckBuffEffect, BuffType, Handle<SceneObject>, Callback)
NUMBERED_MESSAGE(75, CustomerManager_GenerateCustomer, int)  // how many
NUMBERED_MESSAGE(76, CustomerManager_UpdatePresentStatus, bool)  // whether presents may come
}  // namespace MessageKey

}  // namespace Game
