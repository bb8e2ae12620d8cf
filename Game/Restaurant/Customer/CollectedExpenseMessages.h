// The money on the counter is taken.
#pragma once

#include "Engine/Core/Handle.h"
#include "Game/Common/Message/Message.h"

namespace Game {

class Expense;

namespace MessageKey {
NUMBERED_MESSAGE(77, ExpenseEntity_GetExpense, Handle<Expense>)
NUMBERED_MESSAGE(78, ExpenseEntity_CreateExpense, Handle<Expense>)
NUMBERED_MESSAGE(133, LevelManager_ClearingExpense)
}  // namespace MessageKey

}  // namespace Game
