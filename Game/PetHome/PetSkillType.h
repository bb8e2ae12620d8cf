#pragma once

#include "Engine/Core/Fields.h"
#include "Game/Engine.h"

namespace Game {

ENUM(PetTrigger, None, Dish, Second, Combo, Orders)  // what charges a pet's skill

ENUM(PetSkillType, None = 0, GetCoinWhenGameWin = 1, GetCoinWhenServing = 2, AddCustomerWaitTimePercent = 3,
     CustomerSlowDown = 4, DecreaseThiefProbability = 5, AddLimitTime = 7, AllDevicesSpeedUp = 8,
     AddCustomerWaitTime = 9, RestoreEnergyWhenPlayAtDifficult = 10, GetExtraGoal = 11,
     ActiveSkills = 50,  // no skill: those above it are fired
     RecoverCustomerMood = 51, RecoverCustomerHeart = 52, PauseCustomerMood = 53, AddTips = 54, AutomaticServing = 55,
     CookingDevicesSpeedUp = 56, IncreaseComboGold = 57, GetMoreCoinWhenGetLike = 58, AddOrganicFoodEffectiveness = 59)

}  // namespace Game
