// What guests do in a wave challenge, and how they are treated there.
#pragma once

#include <string>

#include "Engine/Core/Handle.h"
#include "Engine/Core/Math.h"
#include "Game/Common/Message/Message.h"

namespace Engine {
class SceneObject;
}

namespace Game {

class CustomerEntity;

inline constexpr int CloseCallSeconds = 10;  // after one, until the next can come

namespace MessageKey {
NUMBERED_MESSAGE(261, Challenge_LostCustomer)
NUMBERED_MESSAGE(262, Challenge_BurnFood)
NUMBERED_MESSAGE(263, Challenge_ThrowFood)
NUMBERED_MESSAGE(264, Challenge_ServeWrong)
NUMBERED_MESSAGE(265, Challenge_KindCustomersTriggered, Handle<SceneObject>)
// Whether the player touched it, whether the guest has all; the dish's place
NUMBERED_MESSAGE(267, Challenge_ServerComplete, Handle<CustomerEntity>, bool, bool, Vec3)
NUMBERED_MESSAGE(269, Challenge_TriggerLimit, std::string, int, int)  // the limit's name, what it took, the level
NUMBERED_MESSAGE(270, Challenge_TriggerCloseCall)
NUMBERED_MESSAGE(271, Challenge_CheckCloseCall)
NUMBERED_MESSAGE(272, Challenge_TriggerRuthlessCustomer, bool)  // always yes
NUMBERED_MESSAGE(274, Challenge_TriggerAllYouCanEat, int)  // the dish
}  // namespace MessageKey

}  // namespace Game
