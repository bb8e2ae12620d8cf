/*
 * Turns fingers on the scene into holds and taps on TouchItemBase things. OnFingerSet follows a
 * resting finger, adds up its movement and fills the ring, until the HoldDetector calls Spawn,
 * which tells the scene's owner and then the item. Rest hides the ring and clears the movement
 * whenever a touch is finished, broken off or lifted. Taps take their own way through OnFingerTap
 * and need no ring.
 */
#include "Game/MainTown/HeldTouchController.h"

#include <algorithm>

#include "Engine/Canvas/Canvas.h"

namespace Game {

REGISTER_CLASS(PressDisplay);
REGISTER_CLASS(HeldTouchController);

void PressDisplay::ChangeSize(float factor) {
    PressRoot->SetLocalScale(PressRoot->LocalScale() * factor);
}
void PressDisplay::ResetSize() {
    if (PressRoot) PressRoot->SetLocalScale(InitSize);
}
void PressDisplay::ChangeLayer(int layer) {
    PressRoot->SetLayer(layer);
}
void PressDisplay::ChangeCamera(const Handle<Camera>& camera) {
    if (Handle<Canvas> canvas = PressRoot->Get<Canvas>()) canvas->Camera = camera;
}

void HeldTouchController::OnCreate() {
    _targetCamera = Camera::Main();
    _targetHeld = std::make_unique<HoldDetector>(MinimumAge, MaximumMovement);
    _targetHeld->Held.Add(this, &HeldTouchController::Spawn);
    Fingers::Set().Add(this, &HeldTouchController::OnFingerSet);
    Fingers::Up().Add(this, &HeldTouchController::OnFingerUp);
    Fingers::Tap().Add(this, &HeldTouchController::OnFingerTap);
    Rest();
}

void HeldTouchController::ChangeCamera(Handle<Camera> camera) {
    _targetCamera = std::move(camera);
    if (HeldNode) HeldNode->ChangeCamera(_targetCamera);
}

Handle<TouchItemBase> HeldTouchController::GetPressItem(const Finger& finger) const {
    if (!_targetCamera) return nullptr;
    Handle<TouchItemBase> item = FindTouched<TouchItemBase>(*_targetCamera, finger.Position());
    // An item that can't interact at the moment counts as none, so it breaks a hold off just like
    // empty ground.
    return item && item->CanInteract() ? item : nullptr;
}

bool HeldTouchController::IsTouchInterrupted(const Finger& finger) const {
    // A touch younger than MinHeldTime counts as interrupted too, which keeps the ring from
    // flashing up at a quick tap.
    return !IsActiveAndEnabled() || finger.IsOverUI() || _totalScaledDelta.Length() >= MaximumMovement ||
           finger.Age() < MinHeldTime || !GetPressItem(finger);
}

void HeldTouchController::Spawn(Finger& finger) {
    // Must be asked before Rest, which clears the movement that this check reads.
    bool isInterrupted = IsTouchInterrupted(finger);
    Rest();
    if (isInterrupted) return;
    Handle<TouchItemBase> item = GetPressItem(finger);
    if (OnHeldDownEvent) OnHeldDownEvent(item);
    // Tested again because the owner's callback has run in between and the item may be gone.
    if (item) item->OnHeldDown();
}

void HeldTouchController::OnFingerSet(Finger& finger) {
    if (IsTouchInterrupted(finger)) return Rest();
    // The ring is placed once for a touch and doesn't follow the finger. Rest leaves _isHeldIng
    // alone, so a ring that was hidden midway stays away until the finger lifts.
    if (!_isHeldIng && HeldNode) {
        HeldNode->PressRoot->SetActive(true);
        HeldNode->PressRoot->SetPosition(Vec3(_targetCamera->ToWorld(finger.LastPosition())));
    }
    _isHeldIng = true;
    _totalScaledDelta += finger.Move();
    // The ring starts empty at MinHeldTime, not at zero: with the default 0.6 an age of 0.35 gives
    // 0.25 / 0.5, half a ring. Younger touches have returned above, so the share isn't negative.
    // MinimumAge has to be greater than MinHeldTime.
    if (HeldNode)
        HeldNode->PressImage->FillAmount = std::min((finger.Age() - MinHeldTime) / (MinimumAge - MinHeldTime), 1.0f);
}

void HeldTouchController::OnFingerUp(Finger&) {
    Rest();
    _isHeldIng = false;
}

void HeldTouchController::Rest() {
    if (HeldNode) HeldNode->PressRoot->SetActive(false);
    _totalScaledDelta = {};
}

void HeldTouchController::OnFingerTap(Finger& finger) {
    if (!IsActiveAndEnabled() || finger.StartedOverUI() || finger.IsOverUI() || !_targetCamera) return;
    for (const Handle<Collider>& hit : Collider::PickAll(_targetCamera->ToWorld(finger.Position()))) {
        Handle<TouchItemBase> item = hit->GetObject().Get<TouchItemBase>();
        // The first item that takes taps gets this one alone; things hit before it that take none
        // let it through.
        if (item && item->TakesTaps()) return item->OnTapped();
    }
}

}  // namespace Game
