// A booster gives a level more guests or more time.
#pragma once

#include "Game/Common/Message/Message.h"

namespace Game {

namespace MessageKey {
NUMBERED_MESSAGE(87, ConsumablesData_AddCustomer, int)
NUMBERED_MESSAGE(88, ConsumablesData_AddTime, float)
}  // namespace MessageKey

}  // namespace Game
