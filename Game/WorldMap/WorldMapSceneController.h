// The map of all cities.
#pragma once

#include "Game/Common/SceneManagement/UnbuiltSceneController.h"

namespace Game {

struct WorldMapSceneArgs : SceneArgs {};

class WorldMapSceneController : public UnbuiltSceneController<WorldMapSceneController, WorldMapSceneArgs> {
    CLASS(WorldMapSceneController, SceneController)
};

}  // namespace Game
