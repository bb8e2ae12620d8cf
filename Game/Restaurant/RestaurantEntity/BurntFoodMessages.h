// Food is burnt.
#pragma once

#include "Engine/Core/Handle.h"
#include "Game/Common/Message/Message.h"

namespace Engine {
class SceneObject;
}

namespace Game {

class ProductHolder;

namespace MessageKey {
NUMBERED_MESSAGE(79, BaseProductEntity_Burnt, Handle<ProductHolder>, int, Handle<SceneObject>)  // how many; the place
}  // namespace MessageKey

}  // namespace Game
