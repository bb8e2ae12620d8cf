// Shows one sprite around its pivot.
#pragma once

#include "Engine/Stage/StageRenderer.h"

namespace Engine {

class SpriteRenderer : public StageRenderer {
public:
    std::shared_ptr<Engine::Sprite> Sprite;
    std::shared_ptr<Engine::Material> Material;  // none: the default one
    bool FlipX = false, FlipY = false;
    Vec2 Size;  // in the object's units; 0: as large as the picture

    Rect LocalBounds() const override;
    void Draw(DrawList& list, const Affine& place, Color tint) override;

    CLASS(SpriteRenderer, StageRenderer, Sprite, Material, FlipX, FlipY, Size)
};

}  // namespace Engine
