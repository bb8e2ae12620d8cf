// The map of the holiday event.
#pragma once

#include "Game/Common/SceneManagement/UnbuiltSceneController.h"

namespace Game {

struct ChristmasSceneArgs : SceneArgs {};

class ChristmasSceneController : public UnbuiltSceneController<ChristmasSceneController, ChristmasSceneArgs> {
    CLASS(ChristmasSceneController, SceneController)
};

}  // namespace Game
