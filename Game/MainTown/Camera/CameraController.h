// The one place from which the game moves the camera of the town and the home: it glides to buildings and decorations,
// zooms, and lets the player's fingers in or keeps them out. It stands on the main camera, beside its CameraRig.
//
//     Handle<CameraController> camera = CameraController::Instance();
//     camera->DisplayFinishedCB.Set(this, [this] { ShowUnlock(); });
//     camera->MoveToTarget(building, 2);
#pragma once

#include "Engine/Stage/CameraRig.h"
#include "Game/Engine.h"

namespace Game {

class CameraController : public Component {
public:
    // The newest one, else that of the main camera; may be absent.
    static Handle<CameraController> Instance();
    void Init();  // once the scene has set up the camera
    void KeepWithin(CameraRig::Edges place);

    // A glide is refused while another one runs, unless it overwrites that. DisplayFinishedCB is called either way, at
    // once when refused, so that what waits for it goes on.
    bool MoveToTarget(const Handle<SceneObject>& target, float duration = 0, float delay = 0);
    bool MoveToTarget(Vec3 target, float duration = 0, float delay = 0, bool overWrite = false);
    bool MoveToPos(Vec3 target, float duration = 0);
    bool IsMoving() const { return _isMoving; }
    Event<> DisplayFinishedCB;  // once, when the next glide ends

    // Sizes are the half height of the picture in world units, without what lies behind black bars.
    void ZoomToValue(float zoomValue, float duration);
    void UpdateScreenSize(float newSize, float duration = 0, std::function<void(float)> finishedCb = {});
    void UpdateMaxScreenSize(float duration = 0);
    float TargetCameraSize = 0;

    // What the player's fingers may do. Nothing happens where there is no such camera.
    static void SetMoveable(bool enabled);  // both
    static void PanEnable(bool enabled);
    static void ZoomEnable(bool enabled);
    Event<> PanStartEvent, PanFinishEvent;

    float Get2dDistanceFromTarget(Vec3 position) const;  // from where the camera looks; 0 when it follows nothing
    Handle<SceneObject> GetTargetTransform() const;      // moving this moves the camera
    Handle<CameraRig> Camera2D() const { return GetObject().Get<CameraRig>(); }

protected:
    void OnCreate() override;

private:
    void FitBars();
    Task<> MoveLater(Vec3 target, float duration, float delay, int glide);
    void FinishGlide();
    void OnPanStarted() { PanStartEvent(); }
    void OnPanFinished() { PanFinishEvent(); }

    static inline Handle<CameraController> _instance;
    bool _isMoving = false;
    int _glides = 0;
    float _whole = 1;  // the camera's picture, measured by what is seen of it

    CLASS(CameraController, Component, TargetCameraSize)
};

}  // namespace Game
