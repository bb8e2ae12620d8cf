/*
 * Shows a sprite around its pivot, with bounds that follow the same size, pivot and mirroring as
 * the drawing.
 */
#include "Engine/Stage/SpriteRenderer.h"

namespace Engine {

REGISTER_CLASS(SpriteRenderer);
REGISTER_CLASS(SortingGroup);

Rect SpriteRenderer::LocalBounds() const {
    if (!Sprite) return {};
    Vec2 size = Size == Vec2{} ? Sprite->FullSize() / Sprite->PixelsPerUnit : Size;
    Vec2 pivot = Sprite->Pivot;
    // With a width of 4, a pivot of 0.25 starts the bounds at -1; mirrored it is 0.75 and they
    // start at -3.
    if (FlipX) pivot.X = 1 - pivot.X;
    if (FlipY) pivot.Y = 1 - pivot.Y;
    return {-pivot.X * size.X, -pivot.Y * size.Y, size.X, size.Y};
}

void SpriteRenderer::Draw(DrawList& list, const Affine& place, Color tint) {
    if (!Sprite || tint.A <= 0) return;
    const Engine::Material* material = MaterialFor(Material);
    if (!FlipX && !FlipY) return list.Draw(*Sprite, material, place, tint, Size);
    list.Draw(*Sprite, material, place * Affine::Scaling({FlipX ? -1.0f : 1.0f, FlipY ? -1.0f : 1.0f}), tint, Size);
}

}  // namespace Engine
