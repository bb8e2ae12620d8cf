// The camera of the town.
#pragma once

#include "Game/Common/Message/Message.h"

namespace Game {

namespace MessageKey {
NUMBERED_MESSAGE(3, Main_CameraMove, bool)  // whether fingers may move it
NUMBERED_MESSAGE(47, MainTown_MoveCameraToTarget, int, Callback)  // the restaurant; when it is there
}  // namespace MessageKey

}  // namespace Game
