// Every scene has one controller, which builds what the scene shows and acts once it is complete. A scene that is
// started by itself boots the game if need be; one that is reached from another scene is built behind the loading
// screen.
//
//     struct HomeSceneArgs : SceneArgs {};
//     class HomeSceneController : public AbstractSceneController<HomeSceneController, HomeSceneArgs> {
//     public:
//         Task<> BuildScene() override;   // DispatchBuildProgress on the way, DispatchSceneEntered at the end
//         CLASS(HomeSceneController, SceneController)
//     };
//     SCENE_CONTROLLER(HomeSceneController, "Home");  // in the .cpp file
//
// To leave for another scene, from anywhere: GoToScene. While the game is on its
// way to a scene it takes no other request.
#pragma once

#include "Engine/Core/Task.h"
#include "Engine/Stage/Component.h"
#include "Game/Common/SceneManagement/SceneManagerUtility.h"

namespace Game {

class GameSave;
class UISystem;

class ISceneBuilder {
public:
    virtual ~ISceneBuilder() = default;
    virtual Task<> BuildScene() = 0;
};

// What all controllers have in common; derive from AbstractSceneController.
class SceneController : public Component, public ISceneBuilder {
public:
    std::string SceneToLoad;  // of the last jump that began here

    static bool IsOnTheWay();  // to another scene: what begins now would lose its windows with this one

protected:
    void OnCreate() override;
    virtual void OnLoadingCompleted() {}  // everything is there, and the loading screen is gone
    void OnDestroy() override { UnregisterMessages(); }
    virtual void RegisterMessages();
    virtual void UnregisterMessages();

    Game::UISystem& UISystem() const;
    Game::GameSave& GameSave() const;
    void DispatchBuildProgress(float progress) const;  // 0 to 1
    void DispatchSceneEntered() const;
    static bool IsLoadingByLoadingScene();

private:
    virtual void TakeArgs() = 0;
    Task<> LoadScene();
    static Task<> TryBootStrap();
    void JumpScene(const std::string& sceneToLoad);
    static Task<> Jump(std::string sceneToUnload, std::string sceneToLoad);

    static inline Task<> _jump;  // until the loading scene is there

    CLASS(SceneController, Component)
};

template <class TSceneController, class TSceneArgs>
class AbstractSceneController : public SceneController {
public:
    const TSceneArgs& Args() const { return *_args; }

private:
    void TakeArgs() final { _args = SceneManagerUtility::GetArgs<TSceneArgs>(GetType()); }
    std::shared_ptr<TSceneArgs> _args;
};

}  // namespace Game
