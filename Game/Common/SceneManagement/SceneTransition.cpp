/*
 * Carries out a scene change while the loading scene stands: the old scene goes, the next one is
 * loaded and built, and then the loading scene goes too. Each step waits for the one before it,
 * and an error ends the chain before the completion message is sent. The steps report to one
 * method that turns stage and progress into a single value for the bar; a controller's own build
 * progress reaches it by message.
 */
#include "Game/Common/SceneManagement/SceneTransition.h"

#include <numeric>
#include <stdexcept>

#include "Game/Audio/SEManager.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/SceneManagement/SceneChange.h"
#include "Game/Common/SceneManagement/SceneController.h"
#include "Game/Common/SceneManagement/SceneMessages.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/Utilities/SharedConsts.h"

namespace Game {

// The steps wait for each other, so one that throws keeps the later ones from running.
Task<> SceneChange::Run(Moment moment) {
    for (const SceneChange& step : Registered<SceneChange>::All())
        if (step.At == moment) co_await step.Act();
}

SceneTransition::SceneTransition() {
    Messages().RegisterMessage(MessageKey::SceneController_BuildSceneProgress, this,
                               &SceneTransition::UpdateBuildingProgress);
}

Task<> SceneTransition::TryTransitSceneAndCatchErrors(std::string sceneToUnload, std::string sceneToLoad) {
    if (SEManager::IsPlaced()) SEManager::Instance()->Stop();
    co_await UnloadScene(std::move(sceneToUnload));
    co_await LoadScene(sceneToLoad);
    co_await BuildScene(sceneToLoad);
    co_await UnloadScene(std::string(SharedConsts::SceneNameLoading), LoadingStage::UnloadLoadingScene);
    AssetsManager::Instance().ReleaseLoadingAssets();
    Messages().DispatchMessage(MessageKey::SceneLoader_SceneLoadCompleted);
}

Task<> SceneTransition::UnloadScene(std::string sceneToUnload) {
    co_await ReleaseResources();
    co_await UnloadScene(std::move(sceneToUnload), LoadingStage::UnloadPreviousScene);
    UITouchController::Reset();
}

Task<> SceneTransition::ReleaseResources() {
    // Runs first, while the old scene and its windows are still there for the steps to use.
    co_await SceneChange::Run(SceneChange::Leaving);
    if (PersistentObjectLocator::Has<UISystem>()) Windows().DestroyAllWindows();
    co_await Frames(2);  // whatever still runs in the windows ends
    AssetsManager::Instance().Release();
    co_await NextFrame();
}

Task<> SceneTransition::UnloadScene(std::string sceneName, LoadingStage stage) {
    // A scene that isn't loaded has nothing to wait for, but the unused assets are still unloaded
    // and the stage still ends at 1.
    if (Scene::FindLoaded(sceneName)) {
        Scene::ProgressRef unloading = Scene::Unload(sceneName);
        while (!unloading->IsDone) {
            co_await NextFrame();
            UpdateLoadingProgress(stage, unloading->Ratio);
        }
    }
    UpdateLoadingProgress(stage, 1);
    UpdateLoadingProgress(stage, 0);
    co_await AssetsManager::Instance().ForceUnloadUnusedAssets();
    UpdateLoadingProgress(stage, 1);
}

Task<> SceneTransition::LoadScene(std::string sceneName) {
    // By this the next scene's controller knows that it is built from here.
    if (Scene* loading = Scene::FindLoaded(SharedConsts::SceneNameLoading)) Scene::SetActive(*loading);
    // Additive, so that the loading scene stays on while the next one comes in.
    Scene::ProgressRef loading = Scene::Load(sceneName, true);
    while (!loading->IsDone) {
        co_await NextFrame();
        UpdateLoadingProgress(LoadingStage::LoadNextScene, loading->Ratio);
    }
    Scene* scene = Scene::FindLoaded(sceneName);
    // Checked after the loop, since being done doesn't mean that it worked, and before the pointer
    // is followed.
    if (loading->Failed || !scene) throw std::runtime_error("The scene " + sceneName + " can't be loaded");
    Scene::SetActive(*scene);
    UpdateLoadingProgress(LoadingStage::LoadNextScene, 1);
}

Task<> SceneTransition::BuildScene(std::string sceneName) {
    // Throws for a name without a registered controller. Controllers register in OnCreate, so the
    // scene has to be loaded before this.
    const RecordType& type = SceneManagerUtility::GetSceneControllerType(sceneName);
    Handle<SceneController> found;
    // The loading scene is still loaded, so the search can meet controllers that aren't meant; the
    // type picks the right one.
    for (const auto& controller : SceneObject::FindComponents<SceneController>())
        if (controller->GetType().Is(type)) found = controller;
    if (!found) throw std::runtime_error("The scene " + sceneName + " has no " + type.Name);
    co_await found->BuildScene();
    UpdateLoadingProgress(LoadingStage::BuildNextScene, 1);
}

void SceneTransition::UpdateBuildingProgress(float progress) {
    UpdateLoadingProgress(LoadingStage::BuildNextScene, progress);
}

void SceneTransition::UpdateLoadingProgress(LoadingStage stage, float progress, bool isForce) {
    // The stage is the index into the weights, so both must keep the same order. BuildNextScene at
    // 0.5 gives 0.2 + 0.2 + 0.3 for the stages before it and 0.5 * 0.2 of its own: 0.8.
    const float* weight = ProgressWeight + static_cast<int>(stage);
    float total = std::accumulate(std::begin(ProgressWeight), weight, 0.0f) + Clamp01(progress) * *weight;
    Messages().DispatchMessage(MessageKey::Loading_UpdateProBar, total, isForce);
}

}  // namespace Game
