// What the level keeps count of beyond its goals.
#pragma once

#include "Engine/Core/Handle.h"
#include "Game/Common/Message/Message.h"

namespace Engine {
class SceneObject;
}

namespace Game {

enum class SideGoal : int;

namespace MessageKey {
NUMBERED_MESSAGE(96, LevelStatistics_UsedReservePetSkill)
NUMBERED_MESSAGE(97, LevelStatistics_AddLeftCustomerCount, SideGoal)
NUMBERED_MESSAGE(98, LevelStatistics_AddIntervalTime, SideGoal)
NUMBERED_MESSAGE(99, LevelStatistics_AddExtraCustomer, SideGoal)
NUMBERED_MESSAGE(100, LevelStatistics_AddExtraLimitTimer, SideGoal)
NUMBERED_MESSAGE(101, LevelStatistics_AddUseProp, int)  // how many
NUMBERED_MESSAGE(102, LevelStatistics_AutoServeTimeChange, float)  // seconds left
NUMBERED_MESSAGE(103, LevelStatistics_IncreaseComboGoldTimeChange, float)  // seconds left
NUMBERED_MESSAGE(104, LevelStatistics_AddFreezingTime, int, Handle<SceneObject>)  // seconds; the button
NUMBERED_MESSAGE(105, LevelStatistics_FreezingTimeChange, float)  // seconds left
}  // namespace MessageKey

}  // namespace Game
