// Interface on scene objects: the display over a level, loading screens, panels on buildings. Its parts are components,
// so they are written in templates, moved by tweens and hooked up like everything else in a scene:
//
//     object Hud layer=UI
//         Canvas SortingLayer=OvUILayer
//         object Coins position=-40,-30
//             CanvasRect AnchorMin=1,1 AnchorMax=1,1 Pivot=1,1 Size=300,90
//             CanvasImage Sprite=Hud/Panel
//             CanvasButton OnClick=...
//
// A canvas lies in the world like any object, with y up, so an effect can fly from the kitchen to a part of the display
// by world positions. Sibling order is drawing order. Touches arrive as pointer events (PointerTarget) under the rules
// of the stage: never through a window of the toolkit, and not at all while Fingers::SetSceneInput is off.
#pragma once

#include "Engine/Stage/Camera.h"
#include "Engine/Stage/StageRenderer.h"

namespace Engine {

ENUM(CanvasSpace, Screen, World)

class Canvas : public SortingGroup {
public:
    CanvasSpace Space = CanvasSpace::Screen;
    // On the screen: it is always seen as a whole; the canvas grows beyond it in one direction to fill the picture.
    Vec2 ReferenceSize{2048, 1536};
    Handle<Engine::Camera> Camera;  // whose picture a screen canvas fills; none: the main camera's

    float ScaleFactor() const;  // pixels on the screen for one unit of a screen canvas

    // Everything is placed once a frame, before drawing. This does it now, for code that reads places or sizes that
    // depend on a text or a layout changed just before.
    static void Settle(SceneObject& part);

    // A canvas inside another one only decides about its order.
    bool IsOutermost() const;

protected:
    void OnCreate() override;
    void Enlist(bool enabled) override;

private:
    friend class CanvasLoop;
    void FillScreen();

    CLASS(Canvas, SortingGroup, Space, ReferenceSize, Camera)
};

}  // namespace Engine
