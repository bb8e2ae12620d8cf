/*
 * Draws a picture into a box: whole, tiled, flipped or filled in part. UIImage stores the choice
 * in its UIPicture and passes its own size as the box; UIPicture::Draw picks the way and leaves
 * partial fills to DrawFilled. Sprites, textures and icon addresses all end up as the same
 * Content.
 */
#include "Engine/Toolkit/UIImage.h"

#include "Engine/Toolkit/UIPackage.h"

namespace Engine {

namespace {

const Material& GreyMaterial() {
    static const Material grey("Grey");
    return grey;
}

// The corners of a pie from the top, clockwise, that fills the box at share 1.
std::vector<Vec2> Pie(const Rect& box, float share) {
    // Returns the centre, the middle of the top edge, the corners already passed and the end
    // point. Share 0.5 passes two corners and ends at the middle of the bottom edge: 5 points. At
    // most there are 7.
    Vec2 center = box.Center();
    std::vector<Vec2> points{center, {center.X, box.Y}};
    const std::pair<float, Vec2> corners[] = {{0.125f, {box.Right(), box.Y}},
                                              {0.375f, {box.Right(), box.Bottom()}},
                                              {0.625f, {box.X, box.Bottom()}},
                                              {0.875f, {box.X, box.Y}}};
    for (const auto& [at, corner] : corners)
        if (share > at) points.push_back(corner);
    float angle = share * 2 * Pi;
    Vec2 way{std::sin(angle), -std::cos(angle)};
    // Scales the direction until its longer part is half a side, which puts the end point on the
    // box's edge.
    float reach = 0.5f / std::max(std::abs(way.X), std::abs(way.Y));
    points.push_back({center.X + way.X * reach * box.Width, center.Y + way.Y * reach * box.Height});
    return points;
}

}  // namespace

void UIPicture::Draw(DrawList& list, const UIDrawState& state, const Rect& box) const {
    if (!Content || !Content->Picture || box.Empty()) return;
    // Greying takes the place of the picture's own material; the two are not combined.
    const Material* material = state.Greyed ? &GreyMaterial() : Look.get();
    Color tint = Tint * state.Tint;
    tint.A *= state.Alpha;
    Affine place = state.Place;
    if (Flip != UIFlip::None) {
        Vec2 mirror{Flip == UIFlip::Vertical ? 1.0f : -1.0f, Flip == UIFlip::Horizontal ? 1.0f : -1.0f};
        // Moving the centre to the origin and back makes the mirror turn the picture within its
        // box instead of throwing it outside.
        place =
            place * Affine::Translation(box.Center()) * Affine::Scaling(mirror) * Affine::Translation(-box.Center());
    }
    if (Tiled) {
        Vec2 tile = Content->FullSize();
        if (tile.X < 1 || tile.Y < 1) return;
        // A width of 100 with tiles of 30 needs 4 columns; the clip cuts the 20 units that stick
        // out. At most 64 tiles are drawn each way.
        int columns = std::min(64, static_cast<int>(std::ceil(box.Width / tile.X)));
        int rows = std::min(64, static_cast<int>(std::ceil(box.Height / tile.Y)));
        list.PushClip(box, place);
        for (int i = 0; i < columns * rows; ++i) {
            Vec2 at{static_cast<float>(i % columns) * tile.X, static_cast<float>(i / columns) * tile.Y};
            list.Fill(*Content, material, place, {box.X + at.X, box.Y + at.Y, tile.X, tile.Y}, tint);
        }
        list.PopClip();
    } else if (FillWay == UIFillWay::None || FillAmount >= 1) {
        list.Fill(*Content, material, place, box, tint);
    } else if (FillAmount > 0) {
        DrawFilled(list, material, place, box, tint);
    }
}

void UIPicture::DrawFilled(DrawList& list, const Material* material, const Affine& place, const Rect& box,
                           Color tint) const {
    Rect part = box;
    if (FillWay == UIFillWay::Horizontal) {
        part.Width *= FillAmount;
        if (FillFromEnd) part.X = box.Right() - part.Width;
    } else if (FillWay == UIFillWay::Vertical) {
        part.Height *= FillAmount;
        if (FillFromEnd) part.Y = box.Bottom() - part.Height;
    }
    // A sliced picture is laid out for the full box and clipped, since cutting the box itself
    // would squeeze its middle.
    if (Content->IsSliced() && FillWay != UIFillWay::Radial) {
        list.PushClip(part, place);
        list.Fill(*Content, material, place, box, tint);
        list.PopClip();
        return;
    }
    // Where the stored part of the picture lies in the box, and from there to texture coordinates.
    Vec2 scale{box.Width / Content->FullSize().X, box.Height / Content->FullSize().Y};
    // A picture 100 wide with 80 stored from offset 10 has scale 2 in a box of 200: the stored
    // part starts at 20 and is 160 wide.
    Rect stored{box.X + Content->TrimOffset.X * scale.X, box.Y + Content->TrimOffset.Y * scale.Y,
                Content->Region.Width * scale.X, Content->Region.Height * scale.Y};
    Rect uv = Content->Uv();
    auto uvAt = [&](Vec2 point) {
        return Vec2{uv.X + (point.X - stored.X) / stored.Width * uv.Width,
                    uv.Y + (point.Y - stored.Y) / stored.Height * uv.Height};
    };
    if (FillWay != UIFillWay::Radial) {
        // The fill counts the trimmed margin too, so a small amount may show nothing yet. In the
        // example above, half a fill covers 0 to 100, of which 20 to 100 is stored: half the
        // texture.
        part = part.Intersect(stored);
        if (part.Empty()) return;
        Vec2 from = uvAt(part.Position()), to = uvAt({part.Right(), part.Bottom()});
        list.Quad(Content->Picture.get(), material, place, part, {from.X, from.Y, to.X - from.X, to.Y - from.Y}, tint);
        return;
    }
    // Pie's 7 points at most make 5 triangles, or 15 indices, so both arrays suffice.
    Vertex vertices[8];
    uint16_t indices[18];
    std::vector<Vec2> points = Pie(stored, FillAmount);
    size_t count = 0;
    for (size_t i = 0; i < points.size(); ++i) {
        // Mirroring makes the pie run anticlockwise. Texture coordinates are taken afterwards, so
        // the picture itself is not mirrored.
        if (FillFromEnd) points[i].X = 2 * stored.Center().X - points[i].X;
        vertices[i] = {points[i], uvAt(points[i]), 0xffffffff};
        // Triangles fan out from the centre, point 0, and the first is complete at the third
        // point.
        if (i < 2) continue;
        indices[count++] = 0;
        indices[count++] = static_cast<uint16_t>(i - 1);
        indices[count++] = static_cast<uint16_t>(i);
    }
    list.Triangles(Content->Picture.get(), material, place, {vertices, points.size()}, {indices, count}, tint);
}

void UIImage::SetIcon(std::string url) {
    _url = std::move(url);
    _picture.Content = UIPackage::Picture(_url);
}

void UIImage::SetSprite(std::shared_ptr<Sprite> sprite) {
    // The address no longer describes what is shown. SetTexture clears it too, as it goes through
    // here.
    _url.clear();
    _picture.Content = std::move(sprite);
}

void UIImage::SetTexture(std::shared_ptr<Texture> texture) {
    SetSprite(texture ? Sprite::Whole(std::move(texture)) : nullptr);
}

void UIImage::SetFill(UIFillWay way, bool fromEnd) {
    _picture.FillWay = way;
    _picture.FillFromEnd = fromEnd;
}

void UIImage::Draw(DrawList& list, const UIDrawState& state) {
    _picture.Draw(list, state, {0, 0, Width(), Height()});
}

}  // namespace Engine
