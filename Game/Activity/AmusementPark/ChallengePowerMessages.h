// The one great power that a player takes into a wave challenge.
#pragma once

#include "Engine/Core/Handle.h"
#include "Game/Common/Message/Message.h"

namespace Engine {
class SceneObject;
}

namespace Game {

namespace MessageKey {
NUMBERED_MESSAGE(275, Challenge_TriggerSuperDiningCar, float)  // seconds
// Whether the light stays with the target
NUMBERED_MESSAGE(276, Challenge_ShowExclusivePropsEffect, bool, Handle<SceneObject>, Callback)
NUMBERED_MESSAGE(277, Challenge_ChooseExclusiveProps, int)  // the skill
}  // namespace MessageKey

}  // namespace Game
