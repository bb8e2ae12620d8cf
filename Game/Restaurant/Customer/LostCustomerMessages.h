// Guests who leave without having been served.
#pragma once

#include "Engine/Core/Handle.h"
#include "Game/Common/Message/Message.h"

namespace Engine {
class SceneObject;
}

namespace Game {

namespace MessageKey {
// The guest's kind, how many; the guest
NUMBERED_MESSAGE(65, CustomerEntity_FailToLeave, int, int, Handle<SceneObject>)
NUMBERED_MESSAGE(68, CustomerEntity_CustomerLeft, int, int)  // the guest's kind, how many
NUMBERED_MESSAGE(69, CustomerEntity_CustomerKill, int)  // how many
}  // namespace MessageKey

}  // namespace Game
