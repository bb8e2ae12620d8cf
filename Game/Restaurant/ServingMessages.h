// A finger serves from the kitchen, rightly or not.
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
NUMBERED_MESSAGE(135, LevelManager_ServeWrongDish, Handle<ProductHolder>, int, Handle<SceneObject>)
NUMBERED_MESSAGE(142, LevelManager_OrderOnServe, Handle<SceneObject>)
}  // namespace MessageKey

}  // namespace Game
