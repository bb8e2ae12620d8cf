/*
 * Draws a rectangle's picture, whole or in part. Draw leaves early when nothing could be seen,
 * turns the y axis to run down as pictures do, and fills the whole box itself; a share between 0
 * and 1 goes to DrawPart, which builds a fan of triangles or clips a sliced sprite.
 */
#include "Engine/Canvas/CanvasImage.h"

#include <algorithm>
#include <cmath>

namespace Engine {

REGISTER_CLASS(CanvasImage);

CanvasRect& CanvasGraphic::GetRect() const {
    if (!_rect) _rect = GetObject().GetOrAdd<CanvasRect>();
    return *_rect;
}

void CanvasGraphic::OnCreate() {
    GetRect();
}

void CanvasImage::SetNativeSize() {
    if (!Sprite) return;
    GetRect().SetWidth(Sprite->FullSize().X);
    GetRect().SetHeight(Sprite->FullSize().Y);
}

void CanvasImage::Draw(DrawList& list, const Affine& place, Color tint) {
    CanvasRect& rect = GetRect();
    tint.A *= rect.Alpha();
    Rect box = rect.Box();
    if (tint.A <= 0 || box.Empty() || (Sprite && !Sprite->Picture)) return;
    // Pictures run down from their top.
    Affine down = place * Affine::Scaling({1, -1});
    // With y turned round, the former top edge has the smallest y: a box from 0 to 100 now starts
    // at -100.
    box.Y = -box.Bottom();
    const Engine::Material* material = MaterialFor(Material);
    if (FillWay != CanvasFill::Whole && FillAmount < 1) {
        if (FillAmount > 0) DrawPart(list, material, down, box, tint);
    } else if (Sprite) {
        list.Fill(*Sprite, material, down, box, tint);
    } else {
        list.Quad(nullptr, material, down, box, {0, 0, 1, 1}, tint);
    }
}

void CanvasImage::DrawPart(DrawList& list, const Engine::Material* material, const Affine& place, const Rect& box,
                           Color tint) const {
    // Where the stored part of the picture lies: its transparent edges may have been cut off.
    Rect stored = box, uv{0, 0, 1, 1};
    // Scales from sprite pixels to the box: a 200 wide sprite in a 100 wide box halves
    // TrimOffset.X and the width of Region.
    if (Sprite) {
        Vec2 full = Sprite->FullSize(), scale{box.Width / full.X, box.Height / full.Y};
        Vec2 corner = box.Position() + Sprite->TrimOffset * scale, size = Sprite->Region.Size() * scale;
        stored = {corner.X, corner.Y, size.X, size.Y};
        uv = Sprite->Uv();
    }
    Vertex vertices[8];
    size_t count = 0;
    auto add = [&](Vec2 point) {
        Vec2 ratio{(point.X - stored.X) / stored.Width, (point.Y - stored.Y) / stored.Height};
        vertices[count++] = {point, uv.Position() + ratio * uv.Size()};
    };
    if (FillWay == CanvasFill::Radial) {
        // A pie that is cut out of the rectangle: its middle, the top, the corners on the way and where it ends.
        auto addAround = [&](float turn) {
            Vec2 way{std::sin(turn * 2 * Pi), -std::cos(turn * 2 * Pi)};
            // Stretches the direction until its longer side is 0.5, which puts it on the edge of a
            // unit square; an eighth of a turn gives the corner 0.5,-0.5.
            way = way / (2 * std::max(std::abs(way.X), std::abs(way.Y)));
            if (FillFromEnd) way.X = -way.X;
            add(stored.Center() + way * stored.Size());
        };
        add(stored.Center());
        addAround(0);
        // Corners lie at 0.125, 0.375, 0.625 and 0.875 of a turn. At 0.5 two are passed, which
        // makes five points and three triangles; the most is seven points, within the eight of
        // vertices.
        for (float corner = 0.125f; corner < FillAmount; corner += 0.25f) addAround(corner);
        addAround(FillAmount);
    } else {
        Rect part = box;
        if (FillWay == CanvasFill::Horizontal) {
            part.Width *= FillAmount;
            if (FillFromEnd) part.X = box.Right() - part.Width;
        } else {
            part.Height *= FillAmount;
            if (!FillFromEnd) part.Y = box.Bottom() - part.Height;
        }
        // A sliced sprite is laid out for the full box and then clipped, so its borders do not
        // shrink with the share.
        if (Sprite && Sprite->IsSliced()) {
            list.PushClip(part, place);
            list.Fill(*Sprite, material, place, box, tint);
            list.PopClip();
            return;
        }
        // Only the stored pixels can be drawn; a share that ends inside a cut-off edge shows
        // nothing.
        part = part.Intersect(stored);
        if (part.Empty()) return;
        for (Vec2 corner : {Vec2{part.X, part.Y}, Vec2{part.Right(), part.Y}, Vec2{part.Right(), part.Bottom()},
                            Vec2{part.X, part.Bottom()}})
            add(corner);
    }
    static constexpr uint16_t fan[] = {0, 1, 2, 0, 2, 3, 0, 3, 4, 0, 4, 5, 0, 5, 6, 0, 6, 7};
    list.Triangles(Sprite ? Sprite->Picture.get() : nullptr, material, place, {vertices, count}, {fan, (count - 2) * 3},
                   tint);
}

}  // namespace Engine
