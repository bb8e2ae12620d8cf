// The way from one scene to the next, behind the loading screen: the old scene and all that it held go first, then the
// next one is loaded and built. The loading screen hears of it by Loading_UpdateProBar.
#pragma once

#include <string>

#include "Engine/Core/Task.h"
#include "Game/Engine.h"

namespace Game {

class SceneTransition : public Object {
public:
    enum class LoadingStage {
        UnloadPreviousScene,
        UnloadPreviousUnusedAssets,
        LoadNextScene,
        BuildNextScene,
        UnloadLoadingScene
    };
    static constexpr float ProgressWeight[] = {0.2f, 0.2f, 0.3f, 0.2f, 0.1f};  // of each stage; 1 together

    SceneTransition();
    // Once. It fails with the first error on its way and stays there.
    Task<> TryTransitSceneAndCatchErrors(std::string sceneToUnload, std::string sceneToLoad);

private:
    Task<> UnloadScene(std::string sceneToUnload);
    Task<> ReleaseResources();
    Task<> UnloadScene(std::string sceneName, LoadingStage stage);
    Task<> LoadScene(std::string sceneName);
    Task<> BuildScene(std::string sceneName);
    void UpdateBuildingProgress(float progress);
    static void UpdateLoadingProgress(LoadingStage stage, float progress, bool isForce = true);
};

}  // namespace Game
