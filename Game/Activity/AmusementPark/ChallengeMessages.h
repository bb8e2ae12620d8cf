#pragma once

#include <string>

#include "Engine/Core/Handle.h"
#include "Engine/Core/Math.h"
#include "Game/Common/Message/Message.h"

namespace Engine {
class SceneObject;
class UIObject;
}  // namespace Engine

namespace Game {

enum class BuffType : int;
class CustomerEntity;

namespace MessageKey {
NUMBERED_MESSAGE(238, Challenge_LostAllHp)
NUMBERED_MESSAGE(239, Challenge_LostHpByLostCustomer, int, int, Handle<SceneObject>)
NUMBERED_MESSAGE(240, Challenge_ChangeHp, int)
NUMBERED_MESSAGE(241, Challenge_RestoreChallenge, int)
NUMBERED_MESSAGE(242, Challenge_ChangeMaxHp, int)
NUMBERED_MESSAGE(243, Challenge_AddShield)
NUMBERED_MESSAGE(244, Challenge_AddWave, int)
NUMBERED_MESSAGE(245, Challenge_AddMoodChangeRate)
NUMBERED_MESSAGE(246, Challenge_AddExtraWaitTime)
NUMBERED_MESSAGE(247, Challenge_ChangeFlashPotCount)
NUMBERED_MESSAGE(248, Challenge_ChangeNoBurnCount)
NUMBERED_MESSAGE(249, Challenge_ChangeMusicalPerformanceCount)
NUMBERED_MESSAGE(250, Challenge_ChangeNoThrowAwayCount)
NUMBERED_MESSAGE(251, Challenge_GetSkill, int)
NUMBERED_MESSAGE(252, Challenge_LostBuff)
NUMBERED_MESSAGE(253, Challenge_SkillShown, int)
NUMBERED_MESSAGE(254, Challenge_Statements)
NUMBERED_MESSAGE(255, Challenge_StopChallenge)
NUMBERED_MESSAGE(256, Challenge_PlayNextWave)
NUMBERED_MESSAGE(257, Challenge_ChangeRestaurantDone)
NUMBERED_MESSAGE(258, Challenge_GetPet)
NUMBERED_MESSAGE(259, Challenge_WatchAdWheelAd)
NUMBERED_MESSAGE(260, Challenge_GetDebuff)
NUMBERED_MESSAGE(261, Challenge_LostCustomer)
NUMBERED_MESSAGE(262, Challenge_BurnFood)
NUMBERED_MESSAGE(263, Challenge_ThrowFood)
NUMBERED_MESSAGE(264, Challenge_ServeWrong)
NUMBERED_MESSAGE(265, Challenge_KindCustomersTriggered, Handle<SceneObject>)
NUMBERED_MESSAGE(266, Challenge_CostBuff, BuffType, int)
NUMBERED_MESSAGE(267, Challenge_ServerComplete, Handle<CustomerEntity>, bool, bool, Vec3)
NUMBERED_MESSAGE(268, Challenge_CustomerEncouragement, Vec3, float)
NUMBERED_MESSAGE(269, Challenge_TriggerLimit, std::string, int, int)
NUMBERED_MESSAGE(270, Challenge_TriggerCloseCall)
NUMBERED_MESSAGE(271, Challenge_CheckCloseCall)
NUMBERED_MESSAGE(272, Challenge_TriggerRuthlessCustomer, bool)
NUMBERED_MESSAGE(273, Challenge_ChangeRestaurant)
NUMBERED_MESSAGE(274, Challenge_TriggerAllYouCanEat, int)
NUMBERED_MESSAGE(275, Challenge_TriggerSuperDiningCar, float)
NUMBERED_MESSAGE(276, Challenge_ShowExclusivePropsEffect, bool, Handle<SceneObject>, Callback)
NUMBERED_MESSAGE(277, Challenge_ChooseExclusiveProps, int)
NUMBERED_MESSAGE(278, Challenge_AddHpByEnergyHormones, float, Vec3)
NUMBERED_MESSAGE(279, Challenge_TransformHpCoating, float)
NUMBERED_MESSAGE(280, Challenge_CostHpCoating, float)
NUMBERED_MESSAGE(281, Challenge_UpdateHpCoating, float)
NUMBERED_MESSAGE(282, Challenge_TriggerEnergyHormones)
NUMBERED_MESSAGE(283, Challenge_CloseEnergyHormones)
NUMBERED_MESSAGE(284, Challenge_WaveFinish)
NUMBERED_MESSAGE(301, ActivityCenter_OnBuyTicket, int, Handle<UIObject>, Callback)
}  // namespace MessageKey

}  // namespace Game
