#include "Game/Loading/LoadingSceneController.h"

#include "Engine/Core/Guard.h"
#include "Engine/Core/Log.h"
#include "Game/Common/SceneManagement/SceneTransition.h"
#include "Game/Common/Utilities/SharedConsts.h"

namespace Game {

SCENE_CONTROLLER(LoadingSceneController, "Loading");

Task<> LoadingSceneController::BuildScene() {
    co_await LoadWindow->Init();
    co_await ChangeScene(Args().SceneToUnload, Args().SceneToLoad);
}

// Not a member: the loading scene, and this controller with it, goes before the change is complete.
Task<> LoadingSceneController::ChangeScene(std::string from, std::string to) {
    bool hasFailed = false;
    try {
        SceneTransition transition;
        co_await transition.TryTransitSceneAndCatchErrors(from, to);
    } catch (...) {
        LogError("going to the scene " + to, std::current_exception());
        hasFailed = true;
    }
    if (hasFailed && Scene::FindLoaded(SharedConsts::SceneNameLoading)) {
        // The old scene may be gone and the new one half built. The start scene looks after missing content and leads
        // back into the game.
        SceneTransition wayOut;
        co_await wayOut.TryTransitSceneAndCatchErrors(Scene::FindLoaded(to) ? to : from,
                                                      std::string(SharedConsts::SceneNameGameStart));
    }
    Log::Info("正在加载的场景 " + to);
}

}  // namespace Game
