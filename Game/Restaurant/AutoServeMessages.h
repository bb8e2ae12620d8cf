// The kitchen serves by itself for a while.
#pragma once

#include "Engine/Core/Handle.h"
#include "Game/Common/Message/Message.h"

namespace Engine {
class SceneObject;
}

namespace Game {

namespace MessageKey {
NUMBERED_MESSAGE(137, LevelManager_ActiveAutoServer, float)  // seconds
NUMBERED_MESSAGE(140, LevelManager_CheckAutoPickUp, Handle<SceneObject>, Callback)
}  // namespace MessageKey

}  // namespace Game
