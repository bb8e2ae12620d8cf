/*
 * Listens to the fingers while enabled and routes them to the TapResponder under them. Press and
 * release are paired by finger id, so the release reaches the object that was pressed even if the
 * finger has slid off it. A tap looks up its target afresh.
 */
#include "Game/Restaurant/Touch/TapDetector.h"

#include "Engine/Stage/Collider.h"

namespace Game {

REGISTER_CLASS(TapDetector);

void TapDetector::OnEnable() {
    Fingers::Down().Add(this, &TapDetector::OnFingerDown);
    Fingers::Up().Add(this, &TapDetector::OnFingerUp);
    Fingers::Tap().Add(this, &TapDetector::FingerTap);
}
void TapDetector::OnDisable() {
    Fingers::Down().Remove({this, &TapDetector::OnFingerDown});
    Fingers::Up().Remove({this, &TapDetector::OnFingerUp});
    Fingers::Tap().Remove({this, &TapDetector::FingerTap});
    // Their release would no longer be heard, so whatever is still pressed is let go now. The map
    // is emptied before the calls.
    for (const auto& [finger, responder] : std::exchange(_held, {}))
        if (responder) responder->OnFingerUp();
    _lastTapResponder = nullptr;
}

bool TapDetector::CheckTouchValid(const Finger& finger) const {
    return !finger.IsOverUI() && !(IgnoreIfStartedOverGui && finger.StartedOverUI());
}

Handle<TapResponder> TapDetector::GetTapResponder(const Finger& finger) const {
    Handle<Camera> camera = Camera::Main();
    if (!camera) return nullptr;
    std::vector<Handle<Collider>> hits = Collider::PickAll(camera->ToWorld(finger.Position()));
    return hits.empty() ? nullptr : hits[0]->GetObject().Get<TapResponder>();
}

void TapDetector::OnFingerDown(Finger& finger) {
    Handle<TapResponder> responder = GetTapResponder(finger);
    if (!responder) return;
    _held[finger.Id()] = responder;
    responder->OnFingerDown();
}

void TapDetector::OnFingerUp(Finger& finger) {
    // Empty for a finger that pressed nothing.
    auto held = _held.extract(finger.Id());
    if (held && held.mapped()) held.mapped()->OnFingerUp();
}

void TapDetector::FingerTap(Finger& finger) {
    if (!CheckTouchValid(finger)) return;
    Handle<TapResponder> responder = GetTapResponder(finger);
    Handle<TapResponder> last = std::exchange(_lastTapResponder, nullptr);
    if (!responder || responder->OnSingleTapped()) return;
    // Taps 1 and 2 on one object, both without effect, make a double tap. It isn't remembered, so
    // tap 3 starts a new pair.
    if (finger.TapCount() % 2 == 0 && responder == last)
        responder->OnDoubleTapped();
    else
        _lastTapResponder = responder;
}

}  // namespace Game
