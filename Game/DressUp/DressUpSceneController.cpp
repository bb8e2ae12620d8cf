#include "Game/DressUp/DressUpSceneController.h"

namespace Game {

SCENE_CONTROLLER(DressUpSceneController, "DressUp");

}  // namespace Game
