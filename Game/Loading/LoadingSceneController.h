// The scene between two others. It shows how far the way to the next one is and goes when that is complete.
#pragma once

#include "Game/Common/SceneManagement/SceneController.h"
#include "Game/Loading/AsyncLoadWindow.h"

namespace Game {

class LoadingSceneController : public AbstractSceneController<LoadingSceneController, LoadingSceneArgs> {
public:
    Handle<AsyncLoadWindow> LoadWindow;

    Task<> BuildScene() override;

private:
    static Task<> ChangeScene(std::string from, std::string to);

    CLASS(LoadingSceneController, SceneController, LoadWindow)
};

}  // namespace Game
