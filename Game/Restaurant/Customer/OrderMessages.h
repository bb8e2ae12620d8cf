// An order is complete.
#pragma once

#include "Engine/Core/Math.h"
#include "Game/Common/Message/Message.h"

namespace Game {

namespace MessageKey {
NUMBERED_MESSAGE(84, OrderEntity_CompleteOrder, Vec3)
}  // namespace MessageKey

}  // namespace Game
