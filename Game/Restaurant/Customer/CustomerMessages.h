#pragma once

#include <memory>

#include "Engine/Core/Handle.h"
#include "Engine/Core/Math.h"
#include "Game/Common/Message/Message.h"

namespace Engine {
class SceneObject;
}

namespace Game {

enum class BuffType : int;
struct LeaveExpenseData;
class CustomerEntity;
class Expense;

namespace MessageKey {
NUMBERED_MESSAGE(64, CustomerEntity_PayBill)
NUMBERED_MESSAGE(65, CustomerEntity_FailToLeave, int, int, Handle<SceneObject>)
NUMBERED_MESSAGE(66, CustomerEntity_FinishOrder, int, bool)
NUMBERED_MESSAGE(67, CustomerEntity_SettleHeart, int)
NUMBERED_MESSAGE(68, CustomerEntity_CustomerLeft, int, int)
NUMBERED_MESSAGE(69, CustomerEntity_CustomerKill, int)
NUMBERED_MESSAGE(70, CustomerEntity_FlyGoalTarget, Handle<SceneObject>, bool, int)
NUMBERED_MESSAGE(71, CustomerEntity_LeaveExpense, std::shared_ptr<LeaveExpenseData>)
NUMBERED_MESSAGE(72, CustomerEntity_CheckBuffEffect, BuffType, Handle<SceneObject>, Callback)
NUMBERED_MESSAGE(73, CustomerEntity_WolfScream, Handle<CustomerEntity>)
NUMBERED_MESSAGE(74, CustomerEntity_MagicThief, Handle<CustomerEntity>)
NUMBERED_MESSAGE(75, CustomerManager_GenerateCustomer, int)
NUMBERED_MESSAGE(76, CustomerManager_UpdatePresentStatus, bool)
NUMBERED_MESSAGE(77, ExpenseEntity_GetExpense, Handle<Expense>)
NUMBERED_MESSAGE(78, ExpenseEntity_CreateExpense, Handle<Expense>)
NUMBERED_MESSAGE(80, ComboBrand_AddCombo, int)
NUMBERED_MESSAGE(81, ComboBrand_SettleGold, int, int)
NUMBERED_MESSAGE(82, ComboBrand_FlyGold, int, Handle<SceneObject>, bool)
NUMBERED_MESSAGE(83, ComboPlayControl_ShowCombo, Vec3, int)
NUMBERED_MESSAGE(84, OrderEntity_CompleteOrder, Vec3)
NUMBERED_MESSAGE(85, OrderEntity_CompleteOrderEnd, Handle<SceneObject>, bool, int)
NUMBERED_MESSAGE(86, OrderEntity_PayForTheOrder, int)
}  // namespace MessageKey

}  // namespace Game
