// The home that the player furnishes.
#pragma once

#include "Game/Common/SceneManagement/UnbuiltSceneController.h"

namespace Game {

struct HomeSceneArgs : SceneArgs {};

class HomeSceneController : public UnbuiltSceneController<HomeSceneController, HomeSceneArgs> {
    CLASS(HomeSceneController, SceneController)
};

}  // namespace Game
