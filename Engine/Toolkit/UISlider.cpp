#include "Engine/Toolkit/UISlider.h"

#include "Engine/Toolkit/UIRoot.h"

namespace Engine {

UISlider::UISlider() {
    SetOpaque(true);
}

bool UISlider::IsUpright() const {
    return !Find("bar") && Find("bar_v");
}

void UISlider::HandleTouchBegin(UIEvent& event) {
    Handle<UIObject> grip = Find("grip"), touched = event.Initiator;
    while (touched && touched != grip && touched != this) touched = touched->Host();
    bool onGrip = grip && touched == grip;
    if (_touch == -1) {
        _touch = event.TouchId;
        event.Capture();
        UIRoot::Get().ClaimDrag(_touch, *this);  // a list around it must not scroll away under the finger
        if (!onGrip) MoveTo(Share() + ShareAt(event.Position) - EndOfBar());
        _grabbed = Share() - ShareAt(event.Position);
    }
    UIProgressBar::HandleTouchBegin(event);
}

void UISlider::HandleTouchMove(UIEvent& event) {
    if (event.TouchId == _touch) MoveTo(_grabbed + ShareAt(event.Position));
    UIProgressBar::HandleTouchMove(event);
}

void UISlider::HandleTouchEnd(UIEvent& event) {
    if (event.TouchId == _touch) {
        _touch = -1;
        OnGripReleased();
    }
    UIProgressBar::HandleTouchEnd(event);
}

// How far along the bar's full length a place lies; only differences count.
float UISlider::ShareAt(Vec2 onRoot) const {
    Vec2 local = FromRoot(onRoot);
    bool upright = IsUpright();
    float length = FullLength(upright);
    float share = length > 0 ? (upright ? local.Y : local.X) / length : 0;
    return IsReversed() ? -share : share;
}

float UISlider::EndOfBar() const {
    bool upright = IsUpright();
    return ShareAt(ToRoot(BarEnd(upright)));
}

void UISlider::MoveTo(float share) {
    double value = Min() + (Max() - Min()) * Clamp01(share);
    if (value == Value()) return;
    SetValue(value);
    OnChanged();
}

}  // namespace Engine
