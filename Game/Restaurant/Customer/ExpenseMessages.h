// The money that a guest leaves on the counter, and what it is for.
#pragma once

#include <memory>

#include "Game/Common/Message/Message.h"

namespace Game {

struct LeaveExpenseData;

namespace MessageKey {
NUMBERED_MESSAGE(71, CustomerEntity_LeaveExpense, std::shared_ptr<LeaveExpenseData>)
NUMBERED_MESSAGE(86, OrderEntity_PayForTheOrder, int)  // how many orders
}  // namespace MessageKey

}  // namespace Game
