#include "Game/WorldMap/WorldMapSceneController.h"

namespace Game {

SCENE_CONTROLLER(WorldMapSceneController, "WorldMap");

}  // namespace Game
