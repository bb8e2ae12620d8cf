#include "Game/Decoration/HomeSceneController.h"

namespace Game {

SCENE_CONTROLLER(HomeSceneController, "Home");

}  // namespace Game
