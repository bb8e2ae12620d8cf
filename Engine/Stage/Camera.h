// Shows a part of the world on the window. It looks along the z axis and never turns. Screen places are pixels from the
// window's top left with y down, as touches report them; the world's y runs up.
#pragma once

#include "Engine/Graphics/DrawList.h"
#include "Engine/Stage/Component.h"
#include "Engine/Stage/Layers.h"

namespace Engine {

class Camera : public Component {
public:
    float HalfHeight = 5;  // world units from the middle of the picture to its upper edge
    int Order = 0;         // a camera with a higher one draws over the others
    LayerMask Sees;
    bool SendsPointers = true;       // objects in its picture get pointer events
    Color Background = Transparent;  // painted first, unless transparent

    // The active camera whose object has the tag "MainCamera", else the first active one by order; may be absent.
    static Handle<Camera> Main();
    static const std::vector<Handle<Camera>>& AllActive();  // in drawing order

    Vec2 ToWorld(Vec2 screen) const;
    Vec2 ToScreen(Vec2 world) const;
    Vec2 ViewportToWorld(Vec2 ratio) const;  // 0 to 1 from the bottom left
    Vec2 WorldToViewport(Vec2 world) const;
    Rect Seen() const;  // the visible part of the world; X and Y are its left and lower edge
    Vec2 Center() const;

    // Once and now, also while the camera is disabled; the target is cleared to the given colour first.
    void RenderInto(Texture& target, Color clear = Transparent) const;
    void DrawInto(DrawList& list, const Rect& seen) const;  // in world units

protected:
    void Enlist(bool enabled) override;

private:
    static std::vector<Handle<Camera>>& Enabled();

    CLASS(Camera, Component, HalfHeight, Order, Sees, SendsPointers, Background)
};

}  // namespace Engine
