/*
 * Lays out a text, fits its rectangle to it and draws it, with effects that may move or tint the
 * letters. Layout is the centre: sizes, letters, links and drawing all go through it, and it sets
 * the text anew only when the box, text, style or markup differ from last time. The layout counts
 * y down from the top left while the canvas counts up, so TopLeft and a change of sign join the
 * two.
 */
#include "Engine/Canvas/CanvasText.h"

#include <charconv>
#include <cmath>
#include <tuple>

#include "Engine/Canvas/CanvasRect.h"

namespace Engine {

REGISTER_CLASS(CanvasText);
REGISTER_CLASS(CanvasGradient);
REGISTER_CLASS(CanvasArc);

namespace {

// References for comparing two styles without copying; a field left out here can change without
// the text being laid out again.
auto Parts(const TextStyle& s) {
    return std::tie(s.Font, s.Size, s.Tint, s.BottomTint, s.Align, s.VerticalAlign, s.Sizing, s.SingleLine, s.Bold,
                    s.Italic, s.Underline, s.LineSpacing, s.LetterSpacing, s.OutlineWidth, s.OutlineTint,
                    s.ShadowOffset, s.ShadowTint);
}

// The tags of canvas texts in the form that all texts share.
std::string ToSharedMarkup(std::string_view text, float size, const SpriteAtlas* sprites) {
    std::string result;
    // The first entry is the style's own size and is never popped, so back() works even after a
    // stray closing tag.
    std::vector<float> sizes{size};
    while (!text.empty()) {
        size_t end = text.front() == '<' ? text.find('>') : std::string_view::npos;
        std::string_view tag = end == std::string_view::npos ? "" : text.substr(1, end - 1);
        if (tag.starts_with("size=")) {
            float value = sizes.back();
            // Leaves value alone when no number follows, so the size around the tag goes on.
            std::from_chars(tag.data() + 5, tag.data() + tag.size(), value);
            sizes.push_back(value);
            result += "[size=" + std::to_string(value) + "]";
        } else if (tag == "/size") {
            if (sizes.size() > 1) sizes.pop_back();
            result += "[/size]";
        } else if (tag.starts_with("sprite=") && tag.find('\'') == std::string_view::npos) {
            // The name is put between single quotes, so a tag with one inside is copied as plain
            // characters instead. A 64 by 32 sprite at size 40 becomes 80 by 40; an unknown one
            // keeps a square.
            std::string name(tag.substr(7));
            auto sprite = sprites ? sprites->Find(name) : nullptr;
            float height = sizes.back(), width = height;
            if (sprite && sprite->FullSize().Y > 0) width = height * sprite->FullSize().X / sprite->FullSize().Y;
            result += "<img src='" + name + "' width='" + std::to_string(width) + "' height='" +
                      std::to_string(height) + "'/>";
        } else {
            // Anything else moves over byte by byte, so tags not handled here reach the shared
            // markup unchanged.
            result += text.front();
            text.remove_prefix(1);
            continue;
        }
        text.remove_prefix(end + 1);
    }
    return result;
}

}  // namespace

void CanvasText::OnCreate() {
    CanvasGraphic::OnCreate();
    GetRect()._text = this;
}

const TextLayout& CanvasText::Layout() const {
    Vec2 box = GetRect().ActualSize();
    if (box != _shownBox || Text != _shownText || Markup != _shownMarkup || Parts(Style) != Parts(_shownStyle)) {
        _shownBox = box;
        _shownText = Text;
        _shownStyle = Style;
        _shownMarkup = Markup;
        if (Markup)
            _layout.Set(ToSharedMarkup(Text, Style.Size, Sprites.get()), Style, box, true);
        else
            _layout.Set(Text, Style, box, false);
    }
    return _layout;
}

Vec2 CanvasText::TextSize() const {
    return Layout().Size();
}

Vec2 CanvasText::TopLeft() const {
    Rect box = GetRect().Box();
    return {box.X, box.Bottom()};
}

std::optional<Rect> CanvasText::LetterBox(size_t letter) const {
    const auto& glyphs = Layout().Glyphs();
    if (letter >= glyphs.size() || glyphs[letter].Box.Empty()) return std::nullopt;
    const Rect& box = glyphs[letter].Box;
    Vec2 corner = TopLeft();
    // Bottom is the larger y in the layout: with the corner at 50, a box from 10 to 30 lands at 20
    // to 40.
    return Rect{corner.X + box.X, corner.Y - box.Bottom(), box.Width, box.Height};
}

std::string CanvasText::LinkAt(Vec2 local, float reach) const {
    Vec2 corner = TopLeft();
    Vec2 inText{local.X - corner.X, corner.Y - local.Y};
    for (const TextLayout::Link& link : Layout().Links())
        for (const Rect& box : link.Boxes)
            if (Rect{box.X - reach, box.Y - reach, box.Width + 2 * reach, box.Height + 2 * reach}.Contains(inText))
                return link.Target;
    return {};
}

void CanvasText::FitRect() {
    if (Style.Sizing != TextSizing::Both && Style.Sizing != TextSizing::Height) return;
    // Measured once, before the width changes, so both sides come from the same layout.
    Vec2 size = TextSize();
    if (Style.Sizing == TextSizing::Both) GetRect().SetWidth(size.X);
    GetRect().SetHeight(size.Y);
}

void CanvasText::Draw(DrawList& list, const Affine& place, Color tint) {
    tint.A *= GetRect().Alpha();
    if (tint.A <= 0 || Text.empty()) return;
    const TextLayout& layout = Layout();
    Vec2 corner = TopLeft();
    Affine laid = place * Affine::Translation(corner);

    struct Change {
        Vec2 Corner;
        std::vector<CanvasTextEffect*> Effects;
    };
    // Static, so the function below needs no captures; it is filled afresh for each drawing.
    static Change change;
    change.Corner = corner;
    change.Effects.clear();
    for (Component* component : GetObject().Components()) {
        auto* effect = dynamic_cast<CanvasTextEffect*>(component);
        if (effect && effect->IsEnabled()) change.Effects.push_back(effect);
    }
    TextLayout::Effect effect;
    if (!change.Effects.empty()) {
        effect = [](std::span<Vertex> corners, size_t glyph) {
            // Effects work in the object's own units with y up, so the corners are moved there and
            // back again around them.
            Vec2 from = change.Corner;
            for (Vertex& each : corners) each.Position = {from.X + each.Position.X, from.Y - each.Position.Y};
            for (CanvasTextEffect* each : change.Effects) each->Change(corners, glyph);
            for (Vertex& each : corners) each.Position = {each.Position.X - from.X, from.Y - each.Position.Y};
        };
    }
    layout.Draw(list, laid, tint, true, -1, effect);

    for (const TextLayout::InlinePicture& picture : layout.Pictures()) {
        auto sprite = Sprites ? Sprites->Find(picture.Url) : nullptr;
        if (sprite) list.Fill(*sprite, nullptr, laid * Affine::Scaling({1, -1}), picture.Box, tint);
    }
}

void CanvasGradient::Change(std::span<Vertex> corners, size_t) {
    // Top left, top right, bottom right, bottom left: whether it has the second colour.
    static constexpr bool ends[][4] = {
        {false, false, true, true}, {false, true, true, false}, {false, true, false, true}, {true, false, true, false}};
    // Replaces the tint a corner had, so of several such effects the last one decides.
    for (size_t i = 0; i < corners.size(); ++i)
        corners[i].Tint = (ends[static_cast<size_t>(Way)][i % 4] ? To : From).Packed();
}

void CanvasArc::Change(std::span<Vertex> corners, size_t) {
    // A radius of 0 would divide by zero, and corners[2] must exist.
    if (Radius == 0 || corners.size() < 4) return;
    Vec2 middle = (corners[0].Position + corners[2].Position) / 2;
    // The distance along x becomes an angle. With Radius 200, Spacing 1 and middle.X 100 the
    // letter turns 0.5 radians clockwise and lands near x 96, lowered by 24.5. A negative radius
    // bends the line upwards.
    float angle = Pi / 2 - Spacing * middle.X / Radius;
    Affine turn = Affine::From({Radius * std::cos(angle), middle.Y + Radius * std::sin(angle) - Radius},
                               Degrees(angle) - 90, {1, 1});
    for (Vertex& corner : corners) corner.Position = turn * (corner.Position - middle);
}

}  // namespace Engine
