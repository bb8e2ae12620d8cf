#pragma once

#include "Engine/Core/Handle.h"
#include "Game/Common/Message/Message.h"

namespace Game {

class VorazDivingUICompBox;

namespace MessageKey {
NUMBERED_MESSAGE(379, VorazDiving_Welcome)
NUMBERED_MESSAGE(380, VorazDiving_Start)
NUMBERED_MESSAGE(381, VorazDiving_ObtainReward)
NUMBERED_MESSAGE(382, VorazDiving_NextLevel, int, int, int)  // event, depth from 1, dives so far
NUMBERED_MESSAGE(383, VorazDiving_NextPhase)
NUMBERED_MESSAGE(384, VorazDiving_Collect)
// Event, depth from 1, dives so far; the chest
NUMBERED_MESSAGE(385, VorazDiving_Octopus, int, int, int, Handle<VorazDivingUICompBox>)
NUMBERED_MESSAGE(386, VorazDiving_Complete)
NUMBERED_MESSAGE(387, VorazDiving_ReTryFromOctopus)
}  // namespace MessageKey

}  // namespace Game
