#include "Game/MainTown/MainTownSceneController.h"

namespace Game {

SCENE_CONTROLLER(MainTownSceneController, "MainTown");

}  // namespace Game
