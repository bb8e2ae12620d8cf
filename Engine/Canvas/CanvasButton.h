// What a finger can use on a canvas. An object with a CanvasTouchArea and a PointerTarget hears every pointer event; a
// button adds both by itself and hears clicks only while it may.
#pragma once

#include "Engine/Canvas/CanvasRect.h"
#include "Engine/Stage/Collider.h"
#include "Engine/Stage/EventBinding.h"
#include "Engine/Stage/PointerTarget.h"

namespace Engine {

// The whole rectangle can be touched. Pictures without one let fingers through.
class CanvasTouchArea : public Collider {
public:
    CLASS(CanvasTouchArea, Collider)

protected:
    void OnCreate() override;
    bool HasPoint(Vec2 local) const override;
};

class CanvasButton : public Component {
public:
    bool Interactable = true;
    EventBinding OnClick;

    void Click();  // as if a finger had done it; nothing when it is not interactable
    CLASS(CanvasButton, Component, Interactable, OnClick)

protected:
    void OnCreate() override;
};

// Shows a share between 0 and 1 by the anchors of two other parts.
class CanvasSlider : public Component {
public:
    float Value = 0;          // brought back between 0 and 1 before it shows
    Handle<CanvasRect> Fill;  // ends there
    Handle<CanvasRect> Knob;  // stands there
    CLASS(CanvasSlider, Component, Value, Fill, Knob)

protected:
    void OnCreate() override { OnLateUpdate(); }
    void OnLateUpdate() override;
};

}  // namespace Engine
