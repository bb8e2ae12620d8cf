// A lost level goes on with the guests that it lacked.
#pragma once

#include "Engine/Core/Math.h"
#include "Game/Common/Message/Message.h"

namespace Game {

namespace MessageKey {
NUMBERED_MESSAGE(89, ConsumablesData_OneMoreTime)
NUMBERED_MESSAGE(90, OneMoreTime_RecoverAllCustomer, Vec3, bool)  // from where; whether for all guests
}  // namespace MessageKey

}  // namespace Game
