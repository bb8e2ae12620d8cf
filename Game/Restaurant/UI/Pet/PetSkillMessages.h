// What a pet does for a running level.
#pragma once

#include "Engine/Core/Handle.h"
#include "Game/Common/Message/Message.h"

namespace Engine {
class SceneObject;
}

namespace Game {

namespace MessageKey {
NUMBERED_MESSAGE(310, PetSkill_CookingDevicesSpeedUp, Handle<SceneObject>, float, float)  // the pet; per cent, seconds
NUMBERED_MESSAGE(312, PetSkill_AddLimitTime)
NUMBERED_MESSAGE(313, PetSkill_AddGetCoinWhenServing)
NUMBERED_MESSAGE(314, PetSkill_AddOrganicFoodEffectiveness)
}  // namespace MessageKey

}  // namespace Game
