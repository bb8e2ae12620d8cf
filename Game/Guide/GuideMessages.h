#pragma once

#include "Engine/Core/Value.h"
#include "Game/Common/Message/Message.h"

namespace Game {

namespace MessageKey {
NUMBERED_MESSAGE(203, Guide_OnCheckGuide)
NUMBERED_MESSAGE(204, Guide_ForceGuideOver)
NUMBERED_MESSAGE(205, Guide_TriggerComplete, int, Value)  // the lesson; what it was waited for
NUMBERED_MESSAGE(206, Guide_ForceShowPetSkill)
NUMBERED_MESSAGE(207, Guide_Complete, int, bool)  // the lesson; whether it was skipped
NUMBERED_MESSAGE(208, Guide_Close)
}  // namespace MessageKey

}  // namespace Game
