// The devices of a level stand, and how fast they are.
#pragma once

#include "Game/Common/Message/Message.h"

namespace Game {

namespace MessageKey {
NUMBERED_MESSAGE(113, ProductContainer_WorkDoneAutoServe)
NUMBERED_MESSAGE(114, RestaurantTouch_OnTouchHandle)
NUMBERED_MESSAGE(115, RestaurantTouch_OnDoubleTouchHandle)
NUMBERED_MESSAGE(134, LevelManager_InitWorkTable)
NUMBERED_MESSAGE(160, LevelManager_UpdateDeviceSpeedRate, int)  // per cent
}  // namespace MessageKey

}  // namespace Game
