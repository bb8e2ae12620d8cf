// What follows once an order is complete.
#pragma once

#include "Engine/Core/Handle.h"
#include "Game/Common/Message/Message.h"

namespace Engine {
class SceneObject;
}

namespace Game {

namespace MessageKey {
NUMBERED_MESSAGE(66, CustomerEntity_FinishOrder, int, bool)  // how many guests; whether still content
// From where; whether a picture is made for the flight; how many
NUMBERED_MESSAGE(85, OrderEntity_CompleteOrderEnd, Handle<SceneObject>, bool, int)
}  // namespace MessageKey

}  // namespace Game
