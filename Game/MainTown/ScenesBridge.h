// Shows the player's home inside the town, for towns that hold it: the picture seems to zoom through the roof into the
// rooms, and back out. A second camera looks at the home; while it leads, the town's camera follows it in step. Towns
// without a bridge send the player to the home's own scene.
//
//     object Bridge
//         ScenesBridge HomeController=Home HomeCamera=HomeCamera HomeRoot=Home/Rooms Roof=Town/Home/Roof
//         ScalingFactor=2
#pragma once

#include "Engine/Stage/CameraRig.h"
#include "Game/Engine.h"

namespace Game {

class HeldTouchController;
class TouchItemBase;

// What the bridge needs of the home.
class IHomeView {
public:
    virtual ~IHomeView() = default;
    virtual void InitCameraPos(bool withMovement) = 0;               // to the newest room
    virtual void OnHeldDown(const Handle<TouchItemBase>& item) = 0;  // something of it is being held
};

class ScenesBridge : public Component {
public:
    Handle<IHomeView> HomeController;
    Handle<CameraRig> HomeCamera;
    Handle<SceneObject> HomeRoot, Roof;
    Vec2 HomeCameraDeviation{20, 3};  // where the roof lies in the home
    float ScalingFactor = 1;          // home units in one of the town
    Handle<HeldTouchController> HeldTouch;

    Vec2 ToHome(Vec2 town) const;
    Vec2 ToTown(Vec2 home) const;

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnLateUpdate() override;

private:
    void SwitchToHomeScene() { EnterHome().Detach(); }
    void BackToTownCity() { LeaveHome().Detach(); }
    Task<> EnterHome();
    Task<> Show();
    Task<> LeaveHome();
    void Hide();
    Camera& HomeView() const;

    Handle<Camera> _mainCamera;
    bool _isMainCameraDrive = false;  // the town's camera leads
    bool _isHomeShown = false;        // or on its way
    bool _hadPointers = true;

    CLASS(ScenesBridge, Component, HomeController, HomeCamera, HomeRoot, Roof, HomeCameraDeviation, ScalingFactor,
          HeldTouch)
};

}  // namespace Game
