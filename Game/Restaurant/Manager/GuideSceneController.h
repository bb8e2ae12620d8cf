// A scene with nothing but the tutorial, for those who build it.
#pragma once

#include "Game/Common/SceneManagement/SceneController.h"

namespace Game {

struct GuideSceneArgs : SceneArgs {};

class GuideSceneController : public AbstractSceneController<GuideSceneController, GuideSceneArgs> {
public:
    Task<> BuildScene() override;

    CLASS(GuideSceneController, SceneController)
};

}  // namespace Game
