#pragma once

#include <memory>

#include "Engine/Core/Handle.h"
#include "Game/Common/Message/ApplicationMessages.h"
#include "Game/Common/Message/Message.h"

namespace Engine {
class SceneObject;
}

namespace Game {

enum class BoosterUsedLocation : int;
enum class LevelResult : int;
enum class SideGoal : int;
struct LevelBuffEntry;
struct LevelInfo;
struct LevelStatistics;
class ProductHolder;

namespace MessageKey {
NUMBERED_MESSAGE(96, LevelStatistics_UsedReservePetSkill)
NUMBERED_MESSAGE(97, LevelStatistics_AddLeftCustomerCount, SideGoal)
NUMBERED_MESSAGE(98, LevelStatistics_AddIntervalTime, SideGoal)
NUMBERED_MESSAGE(99, LevelStatistics_AddExtraCustomer, SideGoal)
NUMBERED_MESSAGE(100, LevelStatistics_AddExtraLimitTimer, SideGoal)
NUMBERED_MESSAGE(101, LevelStatistics_AddUseProp, int)
NUMBERED_MESSAGE(102, LevelStatistics_AutoServeTimeChange, float)
NUMBERED_MESSAGE(103, LevelStatistics_IncreaseComboGoldTimeChange, float)
NUMBERED_MESSAGE(104, LevelStatistics_AddFreezingTime, int, Handle<SceneObject>)
NUMBERED_MESSAGE(105, LevelStatistics_FreezingTimeChange, float)
NUMBERED_MESSAGE(106, RestaurantPause_AddBuff, std::shared_ptr<LevelBuffEntry>)
NUMBERED_MESSAGE(123, LevelManager_OnDoubleTouch, Handle<ProductHolder>, int, Handle<SceneObject>)
NUMBERED_MESSAGE(126, LevelManager_GameSettlementFail, LevelResult, Callback)
NUMBERED_MESSAGE(127, LevelManager_LevelComplete, std::shared_ptr<LevelStatistics>, std::shared_ptr<LevelInfo>)
NUMBERED_MESSAGE(128, LevelManager_TimeOverWin)
NUMBERED_MESSAGE(129, LevelManager_CustomerOverWin)
NUMBERED_MESSAGE(130, LevelManager_LimitTimerExpire)
NUMBERED_MESSAGE(131, LevelManager_UnCostCustomerExpire)
NUMBERED_MESSAGE(132, LevelManager_StartSettlement)
NUMBERED_MESSAGE(133, LevelManager_ClearingExpense)
NUMBERED_MESSAGE(134, LevelManager_InitWorkTable)
NUMBERED_MESSAGE(135, LevelManager_ServeWrongDish, Handle<ProductHolder>, int, Handle<SceneObject>)
NUMBERED_MESSAGE(136, LevelManager_BuffCountChanged)
NUMBERED_MESSAGE(137, LevelManager_ActiveAutoServer, float)
NUMBERED_MESSAGE(138, LevelManager_ActiveIncreaseComboGoldTime, float)
NUMBERED_MESSAGE(139, LevelManager_CheckAutoServe)
NUMBERED_MESSAGE(140, LevelManager_CheckAutoPickUp, Handle<SceneObject>, Callback)
NUMBERED_MESSAGE(141, LevelManager_AutoServeOrder, Handle<SceneObject>, Callback)
NUMBERED_MESSAGE(142, LevelManager_OrderOnServe, Handle<SceneObject>)
NUMBERED_MESSAGE(143, LevelManager_UsePropInLevel, int, int)
NUMBERED_MESSAGE(144, LevelManager_GameStart, std::shared_ptr<LevelStatistics>, std::shared_ptr<LevelInfo>)
NUMBERED_MESSAGE(145, LevelManager_GameFailed, std::shared_ptr<LevelStatistics>, std::shared_ptr<LevelInfo>)
NUMBERED_MESSAGE(146, LevelManager_GameFailTriggered, std::shared_ptr<LevelStatistics>, std::shared_ptr<LevelInfo>)
NUMBERED_MESSAGE(147, LevelManager_GameAbandoned, std::shared_ptr<LevelStatistics>, std::shared_ptr<LevelInfo>)
NUMBERED_MESSAGE(148, LevelManager_TriggerTimeFreezer)
NUMBERED_MESSAGE(149, LevelManager_FlyGoalTargetEnd)
NUMBERED_MESSAGE(150, LevelManager_FlyPetEnd)
NUMBERED_MESSAGE(151, LevelManager_LevelGoalChanged)
NUMBERED_MESSAGE(152, LevelManager_LevelStart)
NUMBERED_MESSAGE(153, LevelManager_LevelCompleted)
NUMBERED_MESSAGE(154, LevelManager_LevelFailed)
NUMBERED_MESSAGE(155, LevelManager_LevelQuited, std::shared_ptr<LevelStatistics>, std::shared_ptr<LevelInfo>)
NUMBERED_MESSAGE(156, LevelManager_GetExtraGolds, int)
NUMBERED_MESSAGE(157, LevelManager_UsePropResume, int)
NUMBERED_MESSAGE(158, LevelManager_BoosterUsed, int, BoosterUsedLocation)
NUMBERED_MESSAGE(159, LevelManager_GetExtraGoal, int)
NUMBERED_MESSAGE(160, LevelManager_UpdateDeviceSpeedRate, int)
NUMBERED_MESSAGE(164, RestaurantProfile_UpdatePassedLevel)
}  // namespace MessageKey

}  // namespace Game
