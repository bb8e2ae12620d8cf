/*
 * Drives the town's camera controller on a fake device, with frames stepped by hand. The fixture
 * gives the rig one target and no follow time, so the rig is expected where the target is as soon
 * as a glide ends. A test starts a glide or a zoom, lets time pass and reads the rig, the target
 * and the count of arrivals. The switches for fingers are static and look for the main camera on
 * the stage, so they can also be called when the stage is empty.
 */
#include "Game/MainTown/Camera/CameraController.h"

#include <gtest/gtest.h>

#include "Engine/Core/Frame.h"
#include "Engine/Core/Log.h"
#include "Engine/Platform/Device.h"
#include "Engine/Stage/Stage.h"
#include "Game/Common/UI/ScreenAdapter.h"

namespace Game {
namespace {

class TownCamera : public testing::Test {
protected:
    TownCamera() {
        Device::Use(&_device);
        _device.ScreenSize = {2400, 1080};
        Rig->Targets = {Target};
        Rig->FollowSeconds = 0;
        View = Rig->GetObject().Add<CameraController>();
        View->Init();
    }
    ~TownCamera() override {
        Stage::Clear();
        Device::Use(nullptr);
    }
    static Handle<CameraRig> MakeRig() {
        Handle<SceneObject> object = SceneObject::Create("Main Camera");
        object->SetTag("MainCamera");
        object->Add<Camera>()->HalfHeight = 5.5f;
        return object->Add<CameraRig>();
    }
    static void Pass(double seconds) {
        // The slack of 0.01 absorbs rounding: 0.5 s are ten steps, and a tiny rest does not add an
        // eleventh.
        for (; seconds > 0.01; seconds -= 0.05) Frame::Step(0.05);
    }
    void TellArrival() {
        View->DisplayFinishedCB.Set(View.Life(), [this] { ++Arrivals; });
    }

    FakeDevice _device;
    LogCapture Log;
    // Rig and Target are made before the constructor's body links them; View stays empty until the
    // body adds it to the rig's object.
    Handle<CameraRig> Rig = MakeRig();
    Handle<SceneObject> Target = SceneObject::Create("Target");
    Handle<CameraController> View;
    int Arrivals = 0;
};

TEST_F(TownCamera, GlidesAndRefusesASecondGlide) {
    TellArrival();
    EXPECT_TRUE(View->MoveToTarget(Vec3{3, 0}, 1));
    Pass(0.5);
    EXPECT_EQ(Arrivals, 0);
    EXPECT_FALSE(View->MoveToTarget(Vec3{9, 9}, 1));
    EXPECT_EQ(Arrivals, 1) << "what waits for the second one goes on at once";
    // The refusal has called back already, so the callback is set again for the first glide; 0.5 s
    // and 0.6 s together outlast its 1 s.
    TellArrival();
    Pass(0.6);
    EXPECT_EQ(Arrivals, 2);
    EXPECT_FALSE(View->IsMoving());
    EXPECT_EQ(Rig->GetObject().Position().XY(), (Vec2{3, 0}));
}

TEST_F(TownCamera, ANewerGlideMayTakeOver) {
    View->MoveToTarget(Vec3{3, 0}, 1, 0.5f);
    EXPECT_TRUE(View->MoveToTarget(Vec3{-3, 0}, 1, 0, true));
    Pass(3);
    EXPECT_EQ(Target->Position(), (Vec3{-3, 0}));
    // Without a duration but with a wait of 0.5 s the glide does not end within the call.
    EXPECT_TRUE(View->MoveToTarget(Vec3{3, 0}, 0, 0.5f));
    EXPECT_TRUE(View->IsMoving());
    Pass(0.6);
    EXPECT_EQ(Target->Position(), (Vec3{3, 0}));
}

TEST_F(TownCamera, WithoutDurationItIsThereWithinTheCall) {
    TellArrival();
    Handle<SceneObject> house = SceneObject::Create("House");
    house->SetPosition({4, 2});
    EXPECT_EQ(View->Get2dDistanceFromTarget({3, 4}), 5);
    EXPECT_TRUE(View->MoveToTarget(house));
    EXPECT_EQ(Rig->GetObject().Position().XY(), (Vec2{4, 2}));
    EXPECT_EQ(Arrivals, 1);
}

TEST_F(TownCamera, WithNothingToFollowItStaysUsable) {
    Rig->Targets.clear();
    TellArrival();
    EXPECT_FALSE(View->MoveToTarget(Vec3{1, 1}, 1));
    EXPECT_TRUE(Log.Has("Can't move!!! CameraTarget is null. "));
    EXPECT_EQ(Arrivals, 1);
    EXPECT_FALSE(View->IsMoving());
    EXPECT_EQ(View->Get2dDistanceFromTarget({3, 4}), 0);
}

TEST_F(TownCamera, ZoomsToAHalfHeight) {
    View->ZoomToValue(3, 0.6f);
    Pass(0.7);
    EXPECT_FLOAT_EQ(Rig->Size(), 3);
    float told = 0;
    View->UpdateScreenSize(6, 0.5f, [&](float size) { told = size; });
    Pass(0.6);
    EXPECT_EQ(told, 6);
}

TEST_F(TownCamera, FingersAreLetInOneByOne) {
    CameraController::SetMoveable(false);
    CameraController::PanEnable(true);
    EXPECT_TRUE(Rig->CanPan);
    EXPECT_FALSE(Rig->CanZoom);
    Stage::Clear();
    CameraController::SetMoveable(true);
    EXPECT_TRUE(Log.Has("[CameraController] Can't find main Camera."));
}

// Also when the window gets another shape while it is open.
TEST_F(TownCamera, SeesAsMuchBetweenBlackBarsAsWithoutThem) {
    View->KeepWithin({-20, 20, 10, -10});
    for (Vec2 screen : {Vec2{2400, 1080}, Vec2{2048, 1536}, Vec2{2400, 1080}}) {
        _device.ScreenSize = screen;
        _device.ScreenChanged();
        float share = ScreenAdapterUtil::ShareBetweenBars();
        EXPECT_NEAR(Rig->Size() * share, 5.5f, 0.001f) << screen.X;
        View->UpdateScreenSize(6);
        Pass(0.1);
        EXPECT_NEAR(Rig->Size() * share, 6, 0.001f) << screen.X;
        // Bars hide part of the view, so the bounds are widened by as much: with a share of 0.8,
        // seeing 6 takes a size of 7.5, and a top of 11.5 brings the visible edge to 10.
        EXPECT_NEAR(Rig->Bounds.Top - Rig->Size() * (1 - share), 10, 0.001f) << "the ends of the town are seen";
        View->UpdateScreenSize(5.5f);
    }
    // The last screen is the wide one again: widening for the middle one must have left nothing
    // behind.
    EXPECT_EQ(Rig->Bounds.Top, 10);
}

}  // namespace
}  // namespace Game
