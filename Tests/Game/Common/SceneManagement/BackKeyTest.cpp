/*
 * Presses the back key in different scenes and checks what comes of it: a question window in the
 * town and at the start, a way to MainTown from a feature scene, nothing while the player cannot
 * act. The fixture starts the windows and notes in WentTo the scene that was asked for, so no real
 * scene change has to be awaited. Each test calls Stand before Press, because the responder sits
 * on an object of the scene that Stand makes active.
 */
#include "Engine/Platform/Input.h"
#include "Engine/Stage/Scene.h"
#include "Engine/Stage/Stage.h"
#include "Game/Common/GameComponent/CommonTips/CommonTipsWindow.h"
#include "Game/Common/SceneManagement/GoToScene.h"
#include "Game/GameStart/AndroidBackButtonResponder.h"
#include "Game/Server/NetOffLineWindow.h"
#include "Tests/Game/WindowWorld.h"

namespace Game {

class BackKey : public WindowWorld {
protected:
    BackKey() {
        Start();
        PersistentObjectLocator::Register(DataObject::Read("UISystem", "Windows"));
        AddContent("CommonWindowPackage");
        Windows().Initialize().Detach();
        OnGoToScene(_listener, [this](const std::string& scene) { WentTo = scene; });
    }
    ~BackKey() override { Stage::Clear(); }

    void Stand(const std::string& scene) {
        Scene::SetActive(*Scene::Create(scene));
        SceneObject::Create("Back")->Add<AndroidBackButtonResponder>();
    }
    // The key is down for one short pass and then cleared, so that a press counts once; the second
    // pass gives a window time to open or close.
    void Press() {
        RawInput::OfFrame().Keys = {{Key::Back}};
        Pass(0.02);
        RawInput::OfFrame().Clear();
        Pass(1);
    }
    static bool IsAsking() { return Windows().IsShowingWindow("CommonTipsWindow"); }

    std::string WentTo;

private:
    struct : Object {
    } _listener;
};

TEST_F(BackKey, InTheTownItAsksAndASecondPressTakesTheQuestionBack) {
    Stand("MainTown");
    Press();
    EXPECT_TRUE(IsAsking());
    Press();
    EXPECT_FALSE(IsAsking());
    EXPECT_FALSE(Phone.HasQuit);
    EXPECT_EQ(WentTo, "");
}

TEST_F(BackKey, LeavingEndsTheGame) {
    Stand("GameStart");
    Press();
    ASSERT_TRUE(IsAsking());
    Tap(Windows().FindUIView<CommonTipsWindow>()->Content()->Need("CompCommonTips/BtnQuit"));
    EXPECT_TRUE(Phone.HasQuit);
}

TEST_F(BackKey, FromAFeatureItLeadsToTheTown) {
    Stand("Home");
    Press();
    EXPECT_FALSE(IsAsking());
    EXPECT_EQ(WentTo, "MainTown");
}

TEST_F(BackKey, ItWaitsWhileThePlayerCannotAct) {
    Stand("Home");
    {
        // The hold lives until the closing brace, so the second press below meets the Loading
        // scene alone.
        TouchHold hold;
        Press();
    }
    EXPECT_EQ(WentTo, "");
    Scene::Create("Loading");
    Press();
    EXPECT_EQ(WentTo, "");
}

TEST_F(BackKey, WhoeverWasAlwaysOnTopIsSoAgain) {
    Stand("MainTown");
    auto first = Open<NetOffLineWindow>();
    Pass(1);
    first->SetAlwaysOnTop(true);
    first->HideImmediately();  // it waits behind something
    Press();
    ASSERT_TRUE(IsAsking());
    // The question takes the top place even from a hidden window, and its closing must give it
    // back.
    EXPECT_FALSE(first->AlwaysOnTop());
    Press();
    EXPECT_TRUE(first->AlwaysOnTop());
}

}  // namespace Game
