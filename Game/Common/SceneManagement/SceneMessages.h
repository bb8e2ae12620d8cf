// How far a scene is on its way to the screen.
#pragma once

#include <string>

#include "Game/Common/Message/Message.h"

namespace Game {

namespace MessageKey {
// The scene, with its town where it has one: "MainTown_34001"
NUMBERED_MESSAGE(7, SceneController_SceneEntered, std::string)
NUMBERED_MESSAGE(9, SceneController_BuildSceneProgress, float)  // 0 to 1
NUMBERED_MESSAGE(10, SceneController_BuildSceneEnd)
NUMBERED_MESSAGE(11, SceneLoader_SceneLoadCompleted)
NUMBERED_MESSAGE(12, Loading_UpdateProBar, float, bool)  // 0 to 1; whether at once
}  // namespace MessageKey

}  // namespace Game
