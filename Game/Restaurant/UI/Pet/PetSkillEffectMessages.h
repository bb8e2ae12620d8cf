// The rays of light on what a pet has helped. To show them, see PetSkillEffect.h.
#pragma once

#include "Engine/Core/Handle.h"
#include "Game/Common/Message/Message.h"

namespace Engine {
class SceneObject;
}

namespace Game {

namespace MessageKey {
// Whether the light stays with the target
NUMBERED_MESSAGE(311, PetSkill_ShowPetSkillEffect, bool, Handle<SceneObject>, Callback)
}  // namespace MessageKey

}  // namespace Game
