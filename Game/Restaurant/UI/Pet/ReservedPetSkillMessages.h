// A skill that a pet keeps for later.
#pragma once

#include <vector>

#include "Game/Common/Message/Message.h"

namespace Game {

enum class PetSkillType : int;

namespace MessageKey {
// The skill's numbers, as its row has them
NUMBERED_MESSAGE(94, PetManager_AddReservePetSkill, PetSkillType, std::vector<float>)
NUMBERED_MESSAGE(95, PetManager_AllDevicesSpeedUp)
}  // namespace MessageKey

}  // namespace Game
