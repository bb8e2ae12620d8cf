// Several served in quick succession.
#pragma once

#include "Engine/Core/Handle.h"
#include "Engine/Core/Math.h"
#include "Game/Common/Message/Message.h"

namespace Engine {
class SceneObject;
}

namespace Game {

namespace MessageKey {
NUMBERED_MESSAGE(80, ComboBrand_AddCombo, int)  // the combo's level
NUMBERED_MESSAGE(81, ComboBrand_SettleGold, int, int)  // coins; those of them that a pet brought
// Coins; from where; whether a picture is made for the flight
NUMBERED_MESSAGE(82, ComboBrand_FlyGold, int, Handle<SceneObject>, bool)
NUMBERED_MESSAGE(83, ComboPlayControl_ShowCombo, Vec3, int)  // the combo's level
}  // namespace MessageKey

}  // namespace Game
