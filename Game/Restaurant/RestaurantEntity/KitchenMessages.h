#pragma once

#include "Engine/Core/Handle.h"
#include "Game/Common/Message/Message.h"

namespace Engine {
class SceneObject;
}

namespace Game {

class ProductHolder;

namespace MessageKey {
NUMBERED_MESSAGE(79, BaseProductEntity_Burnt, Handle<ProductHolder>, int, Handle<SceneObject>)
NUMBERED_MESSAGE(113, ProductContainer_WorkDoneAutoServe)
NUMBERED_MESSAGE(114, RestaurantTouch_OnTouchHandle)
NUMBERED_MESSAGE(115, RestaurantTouch_OnDoubleTouchHandle)
NUMBERED_MESSAGE(134, LevelManager_InitWorkTable)
NUMBERED_MESSAGE(160, LevelManager_UpdateDeviceSpeedRate, int)
}  // namespace MessageKey

}  // namespace Game
