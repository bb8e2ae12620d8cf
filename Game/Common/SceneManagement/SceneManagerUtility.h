// Which controller builds which scene, and what a scene is entered with. A scene change may leave a record for the next
// scene, whose controller takes it when it is created:
//
//     SceneManagerUtility::LoadSceneWithLoadingScene("MainTown", "Kitchen", std::make_shared<KitchenSceneArgs>(...));
//
// Most scenes need none: GoToScene is enough for them.
#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "Engine/Core/Fields.h"
#include "Engine/Stage/Scene.h"
#include "Game/Engine.h"

namespace Game {

struct SceneArgs {
    virtual ~SceneArgs() = default;
    bool IsNull = false;  // nobody left a record for the scene
};

struct LoadingSceneArgs : SceneArgs {
    std::string SceneToUnload;
    std::string SceneToLoad;
};

// In a controller's .cpp file: REGISTER_CLASS, and the scene that it builds.
#define SCENE_CONTROLLER(Class, SceneName) \
    REGISTER_CLASS(Class);                 \
    static const ::Game::SceneControllerAttribute g_sceneOf##Class(Class::DescribeRecord(), SceneName)

class SceneControllerAttribute {
public:
    SceneControllerAttribute(const RecordType& controller, std::string sceneName);
};

namespace SceneManagerUtility {

const std::string& GetSceneNameFromAttribute(const RecordType& controller);  // also one that its base has
void RegisterSceneControllerType(const RecordType& controller);              // the first one of a scene stays
const RecordType& GetSceneControllerType(std::string_view sceneName);

void LeaveArgs(const std::string& sceneName, std::shared_ptr<SceneArgs> args);  // instead of an older record
std::shared_ptr<SceneArgs> TakeArgs(const RecordType& controller);              // or none

template <class T>
std::shared_ptr<T> NullArgs() {
    auto args = std::make_shared<T>();
    args->IsNull = true;
    return args;
}
// What was left for the controller's scene if it is a T, else a record that says that there is none.
template <class T>
std::shared_ptr<T> GetArgs(const RecordType& controller) {
    auto args = std::dynamic_pointer_cast<T>(TakeArgs(controller));
    return args ? args : NullArgs<T>();
}

template <class T>
Scene::ProgressRef LoadSceneWithArgs(const std::string& sceneName, std::shared_ptr<T> args, bool additive) {
    LeaveArgs(sceneName, args ? std::move(args) : NullArgs<T>());
    return Scene::Load(sceneName, additive);
}

// The loading scene comes first and does all the rest.
template <class T>
Scene::ProgressRef LoadSceneWithLoadingScene(std::string sceneToUnload, std::string sceneToLoad,
                                             std::shared_ptr<T> args = {}) {
    auto loading = std::make_shared<LoadingSceneArgs>();
    loading->SceneToUnload = std::move(sceneToUnload);
    loading->SceneToLoad = sceneToLoad;
    LeaveArgs(sceneToLoad, args ? std::move(args) : NullArgs<T>());
    return LoadSceneWithArgs("Loading", std::move(loading), true);
}

}  // namespace SceneManagerUtility
}  // namespace Game
