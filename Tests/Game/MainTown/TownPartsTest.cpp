// The parts that towns are made of, each in a small scene of its own.
#include <gtest/gtest.h>

#include "Engine/Canvas/Canvas.h"
#include "Game/Common/SceneManagement/GoToScene.h"
#include "Game/MainTown/HeldTouchController.h"
#include "Game/MainTown/HomeMessages.h"
#include "Game/MainTown/ScenesBridge.h"
#include "Game/MainTown/TownController.h"
#include "Game/MainTown/TownMovers.h"
#include "Game/MainTown/TownPopups.h"
#include "Game/MainTown/TownWindowMessages.h"
#include "Game/Restaurant/UI/WorkTableUpgrade/WorkTableUpgradeWindow.h"
#include "Tests/Game/SceneWorld.h"

namespace Game {
namespace {

// Builds small scenes from template text and plays fingers by hand, so each part runs without the
// town around it.
class TownParts : public SceneWorld {
protected:
    static Handle<SceneObject> Add(const std::string& text) { return Template::Read(text, "test")->Instantiate(); }
    static void TouchAt(Vec2 world, TouchPhase phase) {
        // The touch exists for one frame of 0.02 s and is then cleared. The main camera translates
        // the place, so a scene needs one before it can be touched.
        RawInput::OfFrame().Touches = {
            {.Phase = phase, .Position = Camera::Main()->ToScreen(world), .Time = Clock::UnscaledTime()}};
        Frame::Step(0.02);
        RawInput::OfFrame().Clear();
    }
};

TEST_F(TownParts, AMoverGoesItsLegsAgainAndAgainUntilThePlayerGoesHome) {
    Handle<SceneObject> cart = Add(R"(object Cart
    MapAnimMoveCtrl
        MoveDataArray SourcePosition=0,0 TargetPosition=4,0 Duration=1 EndDelay=1
        MoveDataArray SourcePosition=10,0 TargetPosition=14,0 Scale=2,2,1 Duration=1)");
    // One round takes 3 s: 1 s of way, 1 s of rest, 1 s of way. The looks fall at 0.5 s (x is 2),
    // 1.5 s (resting at 4) and 2.5 s (halfway from 10 to 14), and the last 0.5 s ends the round
    // where the next begins.
    for (int round = 0; round < 2; ++round) {
        Pass(0.5);
        EXPECT_NEAR(cart->Position().X, 2, 0.3);
        Pass(1);
        EXPECT_FLOAT_EQ(cart->Position().X, 4) << "it rests before the next leg";
        Pass(1);
        EXPECT_NEAR(cart->Position().X, 12, 0.4);
        EXPECT_EQ(cart->LocalScale().X, 2);
        Pass(0.5);
    }
    Messages().DispatchMessage(MessageKey::HomeBuilding_SwitchToHomeScene);
    EXPECT_FALSE(cart->IsActive());
    Pass(5);
    EXPECT_FALSE(cart->IsActive());
}

TEST_F(TownParts, WhatTheCameraDoesNotSeeIsSwitchedOff) {
    Handle<SceneObject> camera = Add("object Camera tag=MainCamera\n    Camera HalfHeight=5");
    Handle<SceneObject> town = Add(R"(object Town
    OcclusionHiding Targets=./Garden
    object Garden position=30,0
        HideTarget
        object Tree
            CanvasRect Size=2,2
            CanvasImage)");
    Handle<SceneObject> garden = town->Find("Garden");
    Pass(0.1);
    EXPECT_FALSE(garden->IsActive());
    // The tree is 2 wide, so its left edge is at 29. The camera's right edge lands 0.1 beyond the
    // point that lies Margin before it: near enough to be switched on, not yet in view.
    camera->SetPosition({30 - 1 - HideTarget::Margin - camera->Get<Camera>()->Seen().Width / 2 + 0.1f, 0, -10});
    Pass(0.1);
    EXPECT_TRUE(garden->IsActive()) << "shortly before it comes into view";
    camera->SetPosition({0, 0, -10});
    Pass(0.1);
    EXPECT_FALSE(garden->IsActive());
}

// Counts how often it was held and always allows it, so the controller alone decides.
class Chair : public TouchItemBase {
public:
    int Held = 0;
    bool CanInteract() const override { return true; }
    void OnHeldDown() override { ++Held; }
    CLASS(Chair, TouchItemBase)
};
// Lets the template text name the class.
REGISTER_CLASS(Chair);

TEST_F(TownParts, AThingIsHeldByAFingerThatRestsOnIt) {
    Add("object Camera tag=MainCamera\n    Camera HalfHeight=5");
    Handle<SceneObject> room = Add(R"(object Room
    HeldTouchController HeldNode=./Ring MinimumAge=0.6
    object Ring
        PressDisplay PressRoot=./Root PressImage=./Root/Fill
        object Root
            Canvas Space=World
            object Fill
                CanvasImage
    object Chair
        Chair
        BoxCollider Size=2,2)");
    Handle<Chair> chair = room->Find("Chair")->Get<Chair>();
    Handle<SceneObject> ring = room->Find("Ring/Root");
    int told = 0;
    // Adds 1 for this chair and 0 for another item.
    room->Get<HeldTouchController>()->OnHeldDownEvent = [&](const auto& item) { told += item == chair; };

    TouchAt({0.5f, 0}, TouchPhase::Down);
    Pass(0.06);
    EXPECT_FALSE(ring->IsActive());
    // With the first frame and the 0.06 s, 0.35 s of the needed 0.6 s have gone by: the ring is
    // about half full, and the chair is not held yet.
    Pass(0.27);
    EXPECT_TRUE(ring->IsActive());
    EXPECT_NEAR(room->Find("Ring/Root/Fill")->Get<CanvasImage>()->FillAmount, 0.5f, 0.1f);
    EXPECT_EQ(chair->Held, 0);
    Pass(0.4);
    TouchAt({0.5f, 0}, TouchPhase::Up);
    EXPECT_EQ(chair->Held, 1);
    EXPECT_EQ(told, 1);
    EXPECT_FALSE(ring->IsActive());

    TouchAt({0.5f, 0}, TouchPhase::Down);
    Pass(0.2);
    // Still on the chair, whose collider reaches to 1, so it is the way of 0.4 and not leaving the
    // chair that ends the hold. The finger rests longer than 0.6 s altogether.
    TouchAt({0.9f, 0}, TouchPhase::Moved);  // too far
    Pass(0.8);
    TouchAt({0.9f, 0}, TouchPhase::Up);
    EXPECT_EQ(chair->Held, 1);
}

// A home view with next to no behaviour, put where HomeController points.
class Rooms : public Component, public IHomeView {
public:
    void InitCameraPos(bool withMovement) override { Moves += withMovement; }
    void OnHeldDown(const Handle<TouchItemBase>&) override {}
    int Moves = 0;
    CLASS(Rooms, Component)
};
REGISTER_CLASS(Rooms);

TEST_F(TownParts, TheBridgeShowsTheHomeAndComesBackToAWorkingTown) {
    Handle<SceneObject> camera = Add(
        "object Camera tag=MainCamera position=3,0,-10\n    Camera HalfHeight=5\n    CameraRig\n    CameraController");
    Handle<SceneObject> scene = Add(R"(object Scene
    ScenesBridge HomeController=./Home HomeCamera=./HomeCamera HomeRoot=./Home/Rooms Roof=./Roof ScalingFactor=2
    object Roof
    object Home
        Rooms
        object Rooms
    object HomeCamera position=0,0,-10
        Camera HalfHeight=7 Order=1
        CameraRig)");
    Pass(0.1);
    Handle<SceneObject> rooms = scene->Find("Home/Rooms"), homeCamera = scene->Find("HomeCamera");
    EXPECT_FALSE(rooms->IsActive());
    EXPECT_EQ(scene->Get<ScenesBridge>()->ToHome({3, 0}), Vec2(26, 3));

    Messages().DispatchMessage(MessageKey::HomeBuilding_SwitchToHomeScene);
    // No finger gets through while the scenes change places; after the 2 s it has to be let in
    // again.
    EXPECT_FALSE(UITouchController::IsEnabled());
    Pass(2);
    EXPECT_TRUE(UITouchController::IsEnabled());
    EXPECT_TRUE(rooms->IsActive());
    // The town's camera follows the home's: 8 divided by the ScalingFactor of 2 gives 4.
    homeCamera->Get<CameraRig>()->SetSize(8);
    Pass(0.1);
    EXPECT_FLOAT_EQ(camera->Get<Camera>()->HalfHeight, 4);
    // Both cameras are in the scene, so the town's has to stop sending touches while the home is
    // shown.
    EXPECT_FALSE(camera->Get<Camera>()->SendsPointers);

    Messages().DispatchMessage(MessageKey::HomeBuilding_BackToTownCity);
    Pass(1);
    EXPECT_FALSE(rooms->IsActive());
    EXPECT_TRUE(camera->Get<Camera>()->SendsPointers);
    EXPECT_TRUE(camera->Get<CameraRig>()->CanPan);
}

// The queue of what pops up

struct Bell : Window<> {
    WINDOW(Bell)
};
struct Gong : Window<> {
    WINDOW(Gong)
};
UI_CLASS(Bell);
UI_CLASS(Gong);

// Two windows without content, of different types because the queue tells its entries apart by
// window. Ends counts the messages that the queue has run empty.
class Popups : public TownParts {
protected:
    Popups() {
        AddLayout(
            "package Sounds\ncomponent Bell full\n    window Mode=All Modal=no\ncomponent Gong full\n    window "
            "Mode=All Modal=no");
        Messages().RegisterMessage(MessageKey::ModalWindow_EndOfQueueCheck, LifeId(_listener), [this] { ++Ends; });
    }
    static std::string Open() {
        Handle<UIWindowView> top = Windows().GetTopWindow();
        return top ? top->ViewName() : "";
    }
    void Close() {
        Windows().GetTopWindow()->Close();
        Pass(0.5);
    }
    ModalWindowTrigger Queue;
    int Ends = 0;

private:
    Object _listener;
};

TEST_F(Popups, ComeOneAtATimeAndTellWhenNoneIsLeft) {
    Queue.EnqueueWindow<Bell>();
    Queue.EnqueueWindow<Bell>();
    Queue.EnqueueWindow<Gong>();
    EXPECT_EQ(Queue.PopupWindowsCount(), 2) << "each window waits once";
    Queue.Trigger().Detach();
    Pass(0.5);
    EXPECT_EQ(Open(), "Bell");
    // A second call while Bell is open must not put Gong over it.
    Queue.Trigger().Detach();
    Pass(0.5);
    EXPECT_EQ(Open(), "Bell");
    Close();
    EXPECT_EQ(Open(), "Gong");
    EXPECT_EQ(Ends, 0);
    Close();
    EXPECT_EQ(Ends, 1);
}

TEST_F(Popups, MarkWhatThePlayerHasSeenAndNotWhatOnlyWaited) {
    // Static, so the lambdas can use it without a capture; it is set to 0 in a line of its own
    // because the value outlives a repeated run of the test.
    static int seen;
    seen = 0;
    const TownPopup invitation = TownPopup::When<Gong>([] { return seen == 0; }, TownPopup::Events, [] { ++seen; });
    Queue.EnqueueWindow<Bell>();
    invitation.Enqueue(Queue).Detach();
    Queue.Trigger().Detach();
    Pass(0.5);
    EXPECT_EQ(Open(), "Bell");
    // Gong has waited but never opened: it must not be marked as seen, and it can be queued again.
    Messages().DispatchMessage(MessageKey::ModalWindow_ClearQueue);
    Close();
    EXPECT_EQ(seen, 0);
    invitation.Enqueue(Queue).Detach();
    Queue.Trigger().Detach();
    Pass(0.5);
    EXPECT_EQ(Open(), "Gong");
    EXPECT_EQ(seen, 1);
}

TEST_F(Popups, GoOnAfterAWindowThatCannotOpenAndEndWithTheScene) {
    // Cannot open here; the queue has to go on to Gong without a second Trigger.
    Queue.EnqueueWindow<WorkTableUpgradeWindow>({});
    Queue.EnqueueWindow<Gong>();
    Queue.Trigger().Detach();
    Pass(0.5);
    EXPECT_EQ(Open(), "Gong");
    Queue.EnqueueWindow<Bell>();
    GoToScene("Home");
    // Has to be empty right away: the test steps no frame in between.
    EXPECT_EQ(Queue.PopupWindowsCount(), 0);
}

}  // namespace
}  // namespace Game
