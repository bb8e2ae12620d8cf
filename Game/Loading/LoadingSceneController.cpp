#include "Game/Loading/LoadingSceneController.h"

#include "Engine/Core/Guard.h"
#include "Engine/Core/Log.h"
#include "Game/Common/SceneManagement/SceneTransition.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/PersistentScene/StartTrouble.h"

namespace Game {

SCENE_CONTROLLER(LoadingSceneController, "Loading");

Task<> LoadingSceneController::BuildScene() {
    co_await LoadWindow->Init();
    co_await ChangeScene(Args().SceneToUnload, Args().SceneToLoad);
}

static Task<std::exception_ptr> TryToGo(std::string from, std::string to) {
    try {
        SceneTransition transition;
        co_await transition.TryTransitSceneAndCatchErrors(from, to);
        co_return nullptr;
    } catch (...) {
        LogError("going to the scene " + to, std::current_exception());
        co_return std::current_exception();
    }
}

// Not a member: the loading scene, and this controller with it, goes before the change is complete.
Task<> LoadingSceneController::ChangeScene(std::string from, std::string to) {
    std::exception_ptr failure = co_await TryToGo(from, to);
    // The old scene may be gone and the new one half built. The start scene looks after missing content and leads back
    // into the game.
    if (failure && Scene::FindLoaded(SharedConsts::SceneNameLoading))
        failure = co_await TryToGo(Scene::FindLoaded(to) ? to : from, std::string(SharedConsts::SceneNameGameStart));
    if (failure && Scene::FindLoaded(SharedConsts::SceneNameLoading)) co_await TellStartTrouble(failure);
    Log::Info("正在加载的场景 " + to);
}

}  // namespace Game
