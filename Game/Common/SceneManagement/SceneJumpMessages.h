// The way to another scene begins. To go there or to hear of it, see GoToScene.h.
#pragma once

#include <string>

#include "Game/Common/Message/Message.h"

namespace Game {

namespace MessageKey {
NUMBERED_MESSAGE(8, SceneController_JumpScene, std::string)  // the scene
}  // namespace MessageKey

}  // namespace Game
