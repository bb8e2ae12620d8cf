#pragma once

#include "Engine/Core/Math.h"
#include "Game/Common/Message/Message.h"

namespace Game {

namespace MessageKey {
NUMBERED_MESSAGE(297, TimeLine_InitCameraPos, Vec3)
NUMBERED_MESSAGE(298, TimeLine_Complete, int)  // the timeline
NUMBERED_MESSAGE(299, TimeLine_Start, int)  // the timeline
}  // namespace MessageKey

}  // namespace Game
