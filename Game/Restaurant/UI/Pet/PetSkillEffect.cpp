/*
 * Turns a plain call into the pet-light message, with the flag set so that the light doesn't stay.
 */
#include "Game/Restaurant/UI/Pet/PetSkillEffect.h"

#include "Game/Common/Message/MessageManager.h"
#include "Game/Restaurant/UI/Pet/PetSkillEffectMessages.h"

namespace Game {

void ShowPetSkillEffect(const Handle<SceneObject>& target, const Callback& onArrival) {
    Messages().DispatchMessage(MessageKey::PetSkill_ShowPetSkillEffect, false, target, onArrival);
}

}  // namespace Game
