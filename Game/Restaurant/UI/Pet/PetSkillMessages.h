#pragma once

#include <vector>

#include "Engine/Core/Handle.h"
#include "Game/Common/Message/Message.h"

namespace Engine {
class SceneObject;
}

namespace Game {

enum class PetSkillType : int;

namespace MessageKey {
NUMBERED_MESSAGE(94, PetManager_AddReservePetSkill, PetSkillType, std::vector<float>)
NUMBERED_MESSAGE(95, PetManager_AllDevicesSpeedUp)
NUMBERED_MESSAGE(310, PetSkill_CookingDevicesSpeedUp, Handle<SceneObject>, float, float)
NUMBERED_MESSAGE(311, PetSkill_ShowPetSkillEffect, bool, Handle<SceneObject>, Callback)
NUMBERED_MESSAGE(312, PetSkill_AddLimitTime)
NUMBERED_MESSAGE(313, PetSkill_AddGetCoinWhenServing)
NUMBERED_MESSAGE(314, PetSkill_AddOrganicFoodEffectiveness)
}  // namespace MessageKey

}  // namespace Game
