#include "Game/MainTown/LevelDebugSceneController.h"

#include "Game/Common/UI/UISystem.h"

namespace Game {

SCENE_CONTROLLER(LevelDebugSceneController, "LevelDebug");

Task<> LevelDebugSceneController::BuildScene() {
    co_await UISystem().Initialize();
    if (DebugPanel) DebugPanel->Initialize();
}

}  // namespace Game
