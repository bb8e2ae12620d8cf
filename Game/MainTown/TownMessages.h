// The camera of the town.
#pragma once

#include "Game/Common/Message/Message.h"

namespace Game {

namespace MessageKey {
NUMBERED_MESSAGE(3, Main_CameraMove, bool)
NUMBERED_MESSAGE(47, MainTown_MoveCameraToTarget, int, Callback)
}  // namespace MessageKey

}  // namespace Game
