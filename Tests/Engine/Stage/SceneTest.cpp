/*
 * Checks loading, activating and unloading of scenes. A source set by the fixture makes up the
 * text of a scene from its name, with a Controller on the first object, so that each load leaves a
 * trace of the active scene and each unload writes to the story. Loads and unloads finish only as
 * frames are stepped.
 */
#include "Engine/Stage/StageRenderer.h"
#include "Tests/Engine/Stage/StageTest.h"

namespace Engine {
namespace {

// Says which scene was active when it was created.
class Controller : public Component {
public:
    // It is shared by all controllers and no test resets it, so it tells only about the latest one
    // created.
    static inline std::string ActiveScene;

protected:
    void OnCreate() override { ActiveScene = Scene::Active().Name(); }
    void OnDestroy() override { g_story += "gone "; }
    CLASS(Controller, Component)
};
REGISTER_CLASS(Controller);

class Scenes : public StageTest {
protected:
    Scenes() {
        // The name is taken by value, so the coroutine keeps its own copy for as long as it lives.
        // For Nowhere the exception ends up in the task and makes the load fail.
        Scene::SetSource([](std::string name) -> Task<std::string> {
            if (name == "Nowhere") throw std::runtime_error("there is no such scene");
            co_return "object " + name + "Root\n    Controller\nobject Second";
        });
    }
    ~Scenes() override { Scene::SetSource({}); }

    static Scene* Load(const std::string& name, bool additive) {
        auto progress = Scene::Load(name, additive);
        EXPECT_FALSE(progress->IsDone);
        // The limit of ten steps turns a load that never ends into a failed expectation instead of
        // a hanging test.
        for (int i = 0; i < 10 && !progress->IsDone; ++i) Step();
        EXPECT_EQ(progress->Ratio, 1);
        return Scene::FindLoaded(name);
    }
};

TEST_F(Scenes, TheFormerSceneIsActiveWhileTheNextOneIsCreated) {
    Scene* loading = Load("Loading", false);
    ASSERT_TRUE(loading);
    EXPECT_EQ(Controller::ActiveScene, "Loading") << "nothing else was there";
    Scene* town = Load("MainTown", true);
    EXPECT_EQ(Controller::ActiveScene, "Loading");
    EXPECT_EQ(&Scene::Active(), loading);
    Scene::SetActive(*town);
    EXPECT_EQ(Scene::LoadedNames(), (std::vector<std::string>{"Loading", "MainTown"}));
    // A new object belongs to the scene that is active at that moment.
    EXPECT_EQ(&SceneObject::Create("New")->GetScene(), town);
    EXPECT_TRUE(SceneObject::FindActive("MainTownRoot"));
}

TEST_F(Scenes, UnloadingDestroysWhatBelongsToTheSceneAndNothingElse) {
    Load("MainTown", false);
    Scene::SetActive(*Load("Game", true));
    auto kept = SceneObject::Create("Kept");
    kept->KeepAlive();
    auto moved = SceneObject::Create("Moved");
    // It was made in Game, the active scene, and must now share the fate of MainTown.
    Scene::FindLoaded("MainTown")->Adopt(moved);
    auto other = SceneObject::Create("Other");
    Scene::Unloaded().Add(*kept, [](std::string name) { g_story += name; });

    auto progress = Scene::Unload("MainTown");
    Step();
    EXPECT_TRUE(progress->IsDone);
    // The single "gone" is MainTown's controller; the one in Game is untouched. The scene's name
    // follows it, so the event comes after the objects are destroyed.
    EXPECT_EQ(Story(), "gone MainTown");
    EXPECT_FALSE(moved);
    EXPECT_TRUE(other);
    EXPECT_TRUE(kept);
    Load("MainTown", true);
    // A load that is not additive replaces every loaded scene, and only the object kept alive
    // outlasts it.
    Load("Home", false);
    EXPECT_EQ(Scene::LoadedNames(), std::vector<std::string>{"Home"});
    EXPECT_FALSE(other);
    EXPECT_TRUE(kept);
    EXPECT_EQ(SceneObject::FindActive("Kept"), kept);
}

TEST_F(Scenes, AMissingSceneFailsAndLeavesWhatIsThere) {
    LogCapture log;
    Load("MainTown", false);
    // Though not additive, it must not remove the old scene before the new one is known to exist.
    auto progress = Scene::Load("Nowhere", false);
    for (int i = 0; i < 3; ++i) Step();
    EXPECT_TRUE(progress->IsDone && progress->Failed);
    EXPECT_TRUE(progress->End.IsDone());
    EXPECT_TRUE(log.Has("no such scene"));
    EXPECT_TRUE(SceneObject::FindActive("MainTownRoot"));
    auto gone = Scene::Unload("Nowhere");
    Step();
    EXPECT_TRUE(gone->Failed);
}

}  // namespace
}  // namespace Engine
