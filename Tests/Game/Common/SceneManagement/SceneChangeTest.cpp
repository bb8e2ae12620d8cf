/*
 * Sends the game from scene to scene and checks which scenes are loaded, whether touch is on, and
 * what the controllers were told. Small controllers stand in for real ones: the one of Cellar
 * writes its steps to g_story, while the one of Yard does nothing. The fixture adds both scenes as
 * text and collects the loading progress from messages. Tests enter a first scene with Enter, ask
 * for the next with Go, and let time pass before they look.
 */
#include <gmock/gmock.h>

#include "Game/Common/SceneManagement/SceneController.h"
#include "Game/Common/SceneManagement/SceneMessages.h"
#include "Game/Common/SceneManagement/SceneTransition.h"
#include "Tests/Game/SceneWorld.h"

namespace Game {

using testing::ElementsAre;

namespace {

// Global because the scene creates the controllers itself, and a test has no other hold on them;
// the fixture empties it before each test.
std::vector<std::string> g_story;

struct CellarSceneArgs : SceneArgs {
    int Bottles = 0;
};
class CellarSceneController : public AbstractSceneController<CellarSceneController, CellarSceneArgs> {
public:
    // Static, so that a test can set it before the controller exists. It outlives the test, which
    // is why the fixture resets it.
    static inline bool Fails = false;

    Task<> BuildScene() override {
        // IsNull tells an entry without arguments from one with them: 7 bottles give "build with
        // 7", no arguments give plain "build".
        g_story.push_back(Args().IsNull ? "build" : "build with " + std::to_string(Args().Bottles));
        // The body is a coroutine, so the exception goes into the task. Nothing below runs then,
        // and the scene is not reported as entered.
        if (Fails) throw std::runtime_error("no light");
        DispatchBuildProgress(0.5f);
        co_await NextFrame();
        DispatchSceneEntered();
    }

protected:
    void OnLoadingCompleted() override { g_story.push_back("complete"); }
    CLASS(CellarSceneController, SceneController)
};
SCENE_CONTROLLER(CellarSceneController, "Cellar");

class PlainSceneController : public AbstractSceneController<PlainSceneController, SceneArgs> {
public:
    // Not a coroutine: it hands back an empty task and never calls DispatchSceneEntered.
    Task<> BuildScene() override { return {}; }
    CLASS(PlainSceneController, SceneController)
};

class YardSceneController : public PlainSceneController {
    CLASS(YardSceneController, PlainSceneController)
};
SCENE_CONTROLLER(YardSceneController, "Yard");

// Registered as a class, so that a scene can name it, but without SCENE_CONTROLLER it is tied to
// no scene.
class NamelessSceneController : public PlainSceneController {
    CLASS(NamelessSceneController, PlainSceneController)
};
REGISTER_CLASS(NamelessSceneController);

}  // namespace

class SceneChange : public SceneWorld {
protected:
    SceneChange() {
        g_story.clear();
        CellarSceneController::Fails = false;
        AddScene("Cellar", "object Controller\n    CellarSceneController");
        AddScene("Yard", "object Controller\n    YardSceneController\nobject Tree");
        Messages().RegisterMessage(MessageKey::Loading_UpdateProBar, _listener,
                                   [this](float progress, bool) { Progress.push_back(progress); });
    }
    std::vector<float> Progress;

private:
    struct : Object {
    } _listener;
};

TEST_F(SceneChange, AFirstSceneBuildsItself) {
    Enter("Cellar");
    EXPECT_THAT(g_story, ElementsAre("build", "complete"));
}

TEST_F(SceneChange, TheOldSceneGoesBeforeTheNextOneComes) {
    Enter("Yard");
    // The change must end with touch switched on, even if it was already off when the change
    // began.
    UITouchController::DisableTouch();  // by somebody who goes with the scene
    Go("Cellar");
    EXPECT_FALSE(UITouchController::IsEnabled());
    bool wereBothThere = false;
    for (int i = 0; i < 60; ++i) {
        Pass(0.02);
        // Looks after every short pass, since an overlap of a few frames would be gone by the end.
        wereBothThere |= Scene::FindLoaded("Yard") && Scene::FindLoaded("Cellar");
    }
    EXPECT_FALSE(wereBothThere);
    EXPECT_THAT(Loaded(), ElementsAre("Cellar"));
    EXPECT_EQ(Scene::Active().Name(), "Cellar");
    EXPECT_FALSE(SceneObject::FindActive("Tree"));
    EXPECT_TRUE(UITouchController::IsEnabled());
    EXPECT_THAT(g_story, ElementsAre("build", "complete"));

    // Each stage ends where the next one begins, and half a built scene is half of its stage.
    for (float reached : {0.2f, 0.7f, 0.8f, 0.9f})
        EXPECT_TRUE(std::ranges::any_of(Progress, [=](float p) { return std::abs(p - reached) < 1e-4f; })) << reached;
    EXPECT_FLOAT_EQ(Progress.back(), 1);
}

TEST_F(SceneChange, ASceneCanBeEnteredAnew) {
    Enter("Cellar");
    Go("Cellar");
    Pass(1);
    EXPECT_THAT(Loaded(), ElementsAre("Cellar"));
    EXPECT_THAT(g_story, ElementsAre("build", "complete", "build", "complete"));
}

TEST_F(SceneChange, TheGameGoesToOneSceneAtATime) {
    Enter("Yard");
    Go("Cellar");
    // This request comes while the way to Cellar is under way and must be dropped, not queued. The
    // same goes for the one made while Loading is there; the one after the arrival counts.
    Go("Yard");
    while (!Scene::FindLoaded("Loading")) Pass(0.02);
    EXPECT_FALSE(UITouchController::IsEnabled());
    Go("Yard");
    Pass(1);
    EXPECT_THAT(Loaded(), ElementsAre("Cellar"));
    Go("Yard");
    Pass(1);
    EXPECT_THAT(Loaded(), ElementsAre("Yard"));
}

TEST_F(SceneChange, ARecordReachesTheSceneThatItWasLeftForOnce) {
    Enter("Yard");
    auto args = std::make_shared<CellarSceneArgs>();
    args->Bottles = 7;
    SceneManagerUtility::LoadSceneWithLoadingScene("Yard", "Cellar", args);
    Pass(1);
    // Cellar is entered again without arguments, and the 7 bottles of the first visit must not
    // turn up a second time.
    Go("Cellar");
    Pass(1);
    EXPECT_THAT(g_story, ElementsAre("build with 7", "complete", "build", "complete"));
}

TEST_F(SceneChange, WithoutALoadingSceneThePlayerStaysWhereSheIs) {
    Enter("Yard");
    // Set after Enter, because from here on the source throws for whatever is asked of it. The
    // lambda has no co_ keyword, so it throws at the call itself and not through a task.
    Scene::SetSource([](std::string) -> Task<std::string> { throw std::runtime_error("the disk is gone"); });
    Go("Cellar");
    Pass(1);
    EXPECT_THAT(Loaded(), ElementsAre("Yard"));
    EXPECT_TRUE(UITouchController::IsEnabled());
}

TEST_F(SceneChange, FromASceneThatCannotBeBuiltTheGameReturnsToItsStart) {
    AddScene("GameStart", "object Nothing");
    Enter("Yard");
    CellarSceneController::Fails = true;
    // The start scene of the game needs more than this test has; that it is on its way is enough.
    Go("Cellar");
    Pass(1);
    EXPECT_TRUE(Scene::FindLoaded("GameStart"));
    EXPECT_FALSE(Scene::FindLoaded("Cellar"));
    EXPECT_TRUE(Log.Has("no light"));
}

TEST_F(SceneChange, AControllerWithoutASceneSaysSo) {
    AddScene("Nowhere", "object Controller\n    NamelessSceneController");
    Enter("Nowhere");
    EXPECT_TRUE(Log.Has("SceneControllerAttribute"));
}

}  // namespace Game
