// Windows, and scenes that a test writes:
//
//     AddScene("Home", "object Controller\n    HomeSceneController");
//     Enter("GameStart");
//     Go("Home");
#pragma once

#include "Engine/Stage/Scene.h"
#include "Engine/Stage/Stage.h"
#include "Game/Common/Resource/ContentSources.h"
#include "Game/Common/SceneManagement/GoToScene.h"
#include "Tests/Game/ContentWorld.h"
#include "Tests/Game/WindowWorld.h"

namespace Game {

// Scenes are kept as text, in which indentation makes an object the child of the one above it.
// AddScene stores such a text as content and Enter loads it by name.
class SceneWorld : public WithContent<WindowWorld> {
protected:
    SceneWorld() {
        Start();
        InstallContentSources();
        PersistentObjectLocator::Register(DataObject::Read("UISystem", "SceneWindows"));
        // A loading screen that each test gets without writing one; LoadWindow=Screen points at
        // the object Screen below.
        AddScene("Loading", R"(
object Controller
    LoadingSceneController LoadWindow=Screen
object Screen
    AsyncLoadWindow
    object BG
        object LoadingBackground
            CanvasImage
        object LoadSlider
            CanvasSlider
            object TextContent
                object LoadPercentText
                    CanvasText
                object TipText
                    CanvasText)");
    }
    // This body runs before the base fixtures are destroyed, so the stage is cleared while they
    // still exist. The source is emptied so that it doesn't outlive this fixture.
    ~SceneWorld() override {
        Stage::Clear();
        Scene::SetSource({});
    }

    void AddScene(const std::string& name, const std::string& text) { AddContent("Scenes/" + name + ".scene", text); }
    void Enter(const std::string& scene) {
        Scene::Load(scene, false);
        Pass(0.2);
    }
    // No time passes here, unlike in Enter, so a test calls Pass before it looks at what is
    // loaded.
    static void Go(const std::string& scene) { GoToScene(scene); }
    static std::vector<std::string> Loaded() { return Scene::LoadedNames(); }
};

}  // namespace Game
