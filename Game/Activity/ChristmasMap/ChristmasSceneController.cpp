#include "Game/Activity/ChristmasMap/ChristmasSceneController.h"

namespace Game {

SCENE_CONTROLLER(ChristmasSceneController, "ChristmasMap");

}  // namespace Game
