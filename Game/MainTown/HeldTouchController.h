// Picks things up that a finger rests on. A ring around the finger fills while it waits; then whoever owns the scene at
// the moment hears which thing is held, and the thing itself after him. It stands on the object with the tag
// "HeldTouchController".
#pragma once

#include "Engine/Canvas/CanvasImage.h"
#include "Engine/Stage/Finger.h"
#include "Game/MainTown/TouchItem.h"

namespace Game {

// The ring.
class PressDisplay : public Component {
public:
    Handle<SceneObject> PressRoot;
    Handle<CanvasImage> PressImage;
    float InitSize = 0.003f;  // of the root at rest

    void ChangeSize(float factor);
    void ResetSize();
    void ChangeLayer(int layer);
    void ChangeCamera(const Handle<Camera>& camera);

protected:
    void OnCreate() override { ResetSize(); }

    CLASS(PressDisplay, Component, PressRoot, PressImage, InitSize)
};

class HeldTouchController : public Component {
public:
    static constexpr float MinHeldTime = 0.1f;  // a touch that is younger never counts

    float MinimumAge = 0.6f;     // seconds until something is held
    float MaximumMovement = 35;  // in design units
    Handle<PressDisplay> HeldNode;
    std::function<void(const Handle<TouchItemBase>&)> OnHeldDownEvent;  // the owner's; may be empty

    void ChangeCamera(Handle<Camera> camera);

protected:
    void OnCreate() override;

private:
    void Spawn(Finger& finger);
    void OnFingerSet(Finger& finger);
    void OnFingerUp(Finger& finger);
    void OnFingerTap(Finger& finger);
    void Rest();
    Handle<TouchItemBase> GetPressItem(const Finger& finger) const;
    bool IsTouchInterrupted(const Finger& finger) const;

    Handle<Camera> _targetCamera;
    std::unique_ptr<HoldDetector> _targetHeld;
    bool _isHeldIng = false;  // the ring has been placed for this touch
    Vec2 _totalScaledDelta;

    CLASS(HeldTouchController, Component, MinimumAge, MaximumMovement, HeldNode)
};

}  // namespace Game
