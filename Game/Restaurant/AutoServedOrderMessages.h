// An order that is served by itself.
#pragma once

#include "Engine/Core/Handle.h"
#include "Game/Common/Message/Message.h"

namespace Engine {
class SceneObject;
}

namespace Game {

namespace MessageKey {
NUMBERED_MESSAGE(139, LevelManager_CheckAutoServe)
NUMBERED_MESSAGE(141, LevelManager_AutoServeOrder, Handle<SceneObject>, Callback)
}  // namespace MessageKey

}  // namespace Game
