/*
 * Turns pointer events into clicks and a number into anchors: the touch area answers whether a
 * point hits the rectangle, and the button passes a click on only while it and the groups above
 * allow it.
 */
#include "Engine/Canvas/CanvasButton.h"

namespace Engine {

REGISTER_CLASS(CanvasTouchArea);
REGISTER_CLASS(CanvasButton);
REGISTER_CLASS(CanvasSlider);

void CanvasTouchArea::OnCreate() {
    GetObject().GetOrAdd<CanvasRect>();
}

bool CanvasTouchArea::HasPoint(Vec2 local) const {
    Handle<CanvasRect> rect = GetObject().Get<CanvasRect>();
    return rect && rect->TakesTouches() && rect->Box().Contains(local);
}

void CanvasButton::OnCreate() {
    SceneObject& object = GetObject();
    if (!object.Get<Collider>()) object.Add<CanvasTouchArea>();
    object.GetOrAdd<PointerTarget>()->Click.AddOnce({this, &CanvasButton::Click});
}

void CanvasButton::Click() {
    Handle<CanvasRect> rect = GetObject().Get<CanvasRect>();
    if (Interactable && IsActiveAndEnabled() && (!rect || rect->IsInteractable())) OnClick.Raise();
}

void CanvasSlider::OnLateUpdate() {
    // Written so that a NaN also becomes 0, because it fails the comparison.
    Value = Value > 0 ? std::min(Value, 1.0f) : 0;
    if (Fill) Fill->AnchorMax.X = Value;
    if (Knob) Knob->AnchorMin.X = Knob->AnchorMax.X = Value;
}

}  // namespace Engine
