// Food is thrown away.
#pragma once

#include "Engine/Core/Handle.h"
#include "Game/Common/Message/Message.h"

namespace Engine {
class SceneObject;
}

namespace Game {

class ProductHolder;

namespace MessageKey {
// How many; the place
NUMBERED_MESSAGE(123, LevelManager_OnDoubleTouch, Handle<ProductHolder>, int, Handle<SceneObject>)
}  // namespace MessageKey

}  // namespace Game
