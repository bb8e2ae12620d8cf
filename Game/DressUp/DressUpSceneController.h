// The scene in which the heroine and her pet are dressed.
#pragma once

#include "Game/Common/SceneManagement/UnbuiltSceneController.h"

namespace Game {

struct DressUpSceneArgs : SceneArgs {};

class DressUpSceneController : public UnbuiltSceneController<DressUpSceneController, DressUpSceneArgs> {
    CLASS(DressUpSceneController, SceneController)
};

}  // namespace Game
