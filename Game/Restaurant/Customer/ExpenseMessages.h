// The money that a guest leaves on the counter.
#pragma once

#include <memory>

#include "Engine/Core/Handle.h"
#include "Game/Common/Message/Message.h"

namespace Game {

struct LeaveExpenseData;
class Expense;

namespace MessageKey {
NUMBERED_MESSAGE(71, CustomerEntity_LeaveExpense, std::shared_ptr<LeaveExpenseData>)
NUMBERED_MESSAGE(77, ExpenseEntity_GetExpense, Handle<Expense>)
NUMBERED_MESSAGE(78, ExpenseEntity_CreateExpense, Handle<Expense>)
}  // namespace MessageKey

}  // namespace Game
