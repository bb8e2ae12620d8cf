// Fills its rectangle with a sprite, or with a plain colour when it has none.
#pragma once

#include "Engine/Canvas/CanvasRect.h"
#include "Engine/Stage/StageRenderer.h"

namespace Engine {

// The base of what a canvas shows. It makes its rectangle if the object has none.
class CanvasGraphic : public StageRenderer {
public:
    std::shared_ptr<Engine::Material> Material;  // none: the default one

    CanvasRect& GetRect() const;
    Rect LocalBounds() const override { return GetRect().Box(); }
    CLASS(CanvasGraphic, StageRenderer, Material)

protected:
    void OnCreate() override;

private:
    mutable Handle<CanvasRect> _rect;
};

ENUM(CanvasFill, Whole, Horizontal, Vertical, Radial)

class CanvasImage : public CanvasGraphic {
public:
    std::shared_ptr<Engine::Sprite> Sprite;
    // How much of it shows: from the left, from the bottom, or clockwise from the top. FillFromEnd turns that round.
    CanvasFill FillWay = CanvasFill::Whole;
    float FillAmount = 1;  // above 1: all
    bool FillFromEnd = false;

    void SetNativeSize();  // the sprite's own size in pixels
    void Draw(DrawList& list, const Affine& place, Color tint) override;

    CLASS(CanvasImage, CanvasGraphic, Sprite, FillWay, FillAmount, FillFromEnd)

private:
    void DrawPart(DrawList& list, const Engine::Material* material, const Affine& place, const Rect& box,
                  Color tint) const;
};

}  // namespace Engine
