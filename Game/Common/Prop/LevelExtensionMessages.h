// A booster gives a level more guests or more time.
#pragma once

#include "Game/Common/Message/Message.h"

namespace Game {

namespace MessageKey {
NUMBERED_MESSAGE(87, ConsumablesData_AddCustomer, int)  // how many
NUMBERED_MESSAGE(88, ConsumablesData_AddTime, float)  // seconds
}  // namespace MessageKey

}  // namespace Game
