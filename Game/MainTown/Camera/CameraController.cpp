/*
 * Moves the town's camera by moving the object that its rig follows, and sets the size of the
 * picture and what fingers may do. MoveToTarget decides whether a glide may start and gives it a
 * number, MoveLater waits out a delay, MoveToPos does the moving and FinishGlide tells whoever
 * waits. Sizes from callers are multiplied by _whole, which FitBars renews when the screen
 * changes.
 */
#include "Game/MainTown/Camera/CameraController.h"

#include "Game/Common/Logging/Logger.h"
#include "Game/Common/UI/ScreenAdapter.h"

namespace Game {

REGISTER_CLASS(CameraController);

Handle<CameraController> CameraController::Instance() {
    // The main camera is searched only while no living instance is known. It may lack this
    // component, so callers have to test the result.
    if (_instance) return _instance;
    if (Handle<Camera> camera = Camera::Main())
        _instance = camera->GetObject().Get<CameraController>();
    else
        Log::Warn("[CameraController] Can't find main Camera.");
    return _instance;
}

void CameraController::OnCreate() {
    _instance = this;
    if (!Camera2D()) return;
    // KeepWithin fetches this component later without a test, so it has to be added here first.
    GetObject().GetOrAdd<ScreenAdapterBoundariesCorrection>();
    Device::Current().ScreenChanged.AddOnce({this, &CameraController::FitBars});
    FitBars();
}

// Black bars would take a part of the picture away: the camera sees that much more, so that between them is as much as
// on a screen without any.
void CameraController::FitBars() {
    float whole = 1 / ScreenAdapterUtil::ShareBetweenBars();
    // Only the change since the last call is applied, so repeated calls don't add up. If 0.8 of
    // the screen lies between the bars, whole is 1.25 and a size of 4 becomes 5; when the bars go,
    // change is 1 / 1.25 = 0.8 and the size is 4 again.
    float change = whole / std::exchange(_whole, whole);
    if (change == 1) return;
    Handle<CameraRig> rig = Camera2D();
    rig->SmallestSize *= change;
    rig->LargestSize *= change;
    rig->SetSize(rig->Size() * change);
}

void CameraController::Init() {
    Handle<CameraRig> rig = Camera2D();
    rig->PanStarted.AddOnce({this, &CameraController::OnPanStarted});
    rig->PanFinished.AddOnce({this, &CameraController::OnPanFinished});
}

void CameraController::KeepWithin(CameraRig::Edges place) {
    Camera2D()->HasBounds = true;
    Camera2D()->Bounds = place;
    // Comes last, when the rig already holds the new bounds.
    GetObject().Get<ScreenAdapterBoundariesCorrection>()->Initialize();
}

Handle<SceneObject> CameraController::GetTargetTransform() const {
    Handle<CameraRig> rig = Camera2D();
    if (rig && !rig->Targets.empty()) return rig->Targets.front();
    Logger::Error("CameraTargets is Null!");
    return nullptr;
}

void CameraController::FinishGlide() {
    _isMoving = false;
    // The event is emptied before it is called, and _isMoving is already false. So a listener may
    // start the next glide and set a new callback, which isn't lost.
    std::exchange(DisplayFinishedCB, {})();
}

bool CameraController::MoveToTarget(const Handle<SceneObject>& target, float duration, float delay) {
    return MoveToTarget(target->Position(), duration, delay);
}

bool CameraController::MoveToTarget(Vec3 target, float duration, float delay, bool overWrite) {
    if (_isMoving && !overWrite) {
        std::exchange(DisplayFinishedCB, {})();
        return false;
    }
    // Set before the delay as well, so a glide that still waits also refuses others.
    _isMoving = true;
    // The new number outdates a glide that still waits: if number 4 sleeps in MoveLater and an
    // overwriting call makes it 5, number 4 wakes, sees the difference and does nothing.
    ++_glides;
    if (delay <= 0) return MoveToPos(target, duration);
    MoveLater(target, duration, delay, _glides).Detach();
    return true;
}

Task<> CameraController::MoveLater(Vec3 target, float duration, float delay, int glide) {
    co_await Seconds(delay);
    if (glide == _glides) MoveToPos(target, duration);
}

bool CameraController::MoveToPos(Vec3 target, float duration) {
    Handle<SceneObject> followed = GetTargetTransform();
    if (!followed) {
        Logger::Warn("Can't move!!! CameraTarget is null. ");
        FinishGlide();
        return false;
    }
    // Otherwise an overwritten glide would go on setting the position against the new one.
    Tween::KillAllOf(followed.Life());
    if (duration > 0) {
        Tween::FromTo<Vec3>(followed.Life(), followed->Position(), target, duration, [followed](Vec3 now) {
            followed->SetPosition(now);
        }).OnComplete([self = Handle(this)] {
            // The tween lives with the followed object, which may outlast this controller; hence
            // the handle and the test.
            if (self) self->FinishGlide();
        });
    } else {
        // Without a duration the camera jumps within this call, and DisplayFinishedCB is called
        // before it returns. It must be set beforehand.
        followed->SetPosition(target);
        Camera2D()->CenterOnTargets();
        FinishGlide();
    }
    return true;
}

void CameraController::ZoomToValue(float zoomValue, float duration) {
    // ZoomBy takes a difference, not a goal. For a value of 3 with _whole 1.25 and a present size
    // of 5 it is 3.75 - 5 = -1.25.
    Camera2D()->ZoomBy(zoomValue * _whole - Camera2D()->Size(), duration);
}
void CameraController::UpdateScreenSize(float newSize, float duration, std::function<void(float)> finishedCb) {
    // The callback gets the size the caller asked for, not the one widened for the bars.
    Camera2D()->SetSize(newSize * _whole, duration, [newSize, finishedCb = std::move(finishedCb)](float) {
        if (finishedCb) finishedCb(newSize);
    });
}
void CameraController::UpdateMaxScreenSize(float duration) {
    // Zero, the default, means that no size has been set; then the picture stays as it is.
    if (TargetCameraSize > 0) UpdateScreenSize(TargetCameraSize, duration);
}

void CameraController::SetMoveable(bool enabled) {
    if (Handle<CameraController> camera = Instance())
        Logger::Debug("设置相机是否可以移动 camera = " + camera->Name() +
                      ", enabled = " + (enabled ? "true" : "false"));
    PanEnable(enabled);
    ZoomEnable(enabled);
}
void CameraController::PanEnable(bool enabled) {
    if (Handle<CameraController> camera = Instance()) camera->Camera2D()->CanPan = enabled;
}
void CameraController::ZoomEnable(bool enabled) {
    if (Handle<CameraController> camera = Instance()) camera->Camera2D()->CanZoom = enabled;
}

float CameraController::Get2dDistanceFromTarget(Vec3 position) const {
    Handle<SceneObject> followed = GetTargetTransform();
    return followed ? (followed->Position() - position).Length() : 0;
}

}  // namespace Game
