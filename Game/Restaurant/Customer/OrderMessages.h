// An order is complete, and paid for.
#pragma once

#include "Engine/Core/Handle.h"
#include "Engine/Core/Math.h"
#include "Game/Common/Message/Message.h"

namespace Engine {
class SceneObject;
}

namespace Game {

namespace MessageKey {
NUMBERED_MESSAGE(66, CustomerEntity_FinishOrder, int, bool)
NUMBERED_MESSAGE(84, OrderEntity_CompleteOrder, Vec3)
NUMBERED_MESSAGE(85, OrderEntity_CompleteOrderEnd, Handle<SceneObject>, bool, int)
NUMBERED_MESSAGE(86, OrderEntity_PayForTheOrder, int)
}  // namespace MessageKey

}  // namespace Game
