// The home that the player furnishes.
#pragma once

#include "Game/Common/SceneManagement/SceneController.h"

namespace Game {

// The scene's two phases share _home: BuildScene fills it during loading, and OnLoadingCompleted
// then starts Arrive, detached, which checks it before use.
class HomeController;

struct HomeSceneArgs : SceneArgs {};

class HomeSceneController : public AbstractSceneController<HomeSceneController, HomeSceneArgs> {
public:
    Task<> BuildScene() override;

protected:
    void OnLoadingCompleted() override { Arrive().Detach(); }

private:
    Task<> Arrive();
    Handle<HomeController> _home;

    CLASS(HomeSceneController, SceneController)
};

}  // namespace Game
