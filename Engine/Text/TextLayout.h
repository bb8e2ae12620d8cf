// Texts as glyphs with places. Windows and scene texts share fonts, glyph pictures, markup and layout.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Core/Fields.h"
#include "Engine/Core/Math.h"
#include "Engine/Graphics/DrawList.h"

namespace Engine {

class Font : public Asset {
public:
    // Registered fonts are found by name; a glyph that one lacks comes from the fallbacks in their order.
    static std::shared_ptr<Font> Load(std::string name, std::string bytes);  // none when the file is damaged
    static void Register(std::string name, std::shared_ptr<Font> font);
    static void AddFallback(std::shared_ptr<Font> font);
    static std::shared_ptr<Font> Find(std::string_view name);  // the default font when unknown
    ~Font() override;
    struct Face;
    std::unique_ptr<Face> Data;

private:
    Font();
};

ENUM(TextAlign, Left, Center, Right)
ENUM(TextVerticalAlign, Top, Middle, Bottom)
ENUM(TextSizing, Fixed, Both, Height, Shrink)  // the box; grows both ways; grows down; the letters shrink to the width

struct TextStyle {
    std::string Font;
    float Size = 36;
    Color Tint = White;
    std::optional<Color> BottomTint;  // a vertical gradient per glyph
    TextAlign Align = TextAlign::Left;
    TextVerticalAlign VerticalAlign = TextVerticalAlign::Top;
    TextSizing Sizing = TextSizing::Fixed;
    bool SingleLine = false, Bold = false, Italic = false, Underline = false;
    float LineSpacing = 0, LetterSpacing = 0;
    float OutlineWidth = 0;
    Color OutlineTint = Black;
    Vec2 ShadowOffset;  // none at 0, 0
    Color ShadowTint = Black;
    RECORD(TextStyle, Font, Size, Tint, BottomTint, Align, VerticalAlign, Sizing, SingleLine, Bold, Italic, Underline,
           LineSpacing, LetterSpacing, OutlineWidth, OutlineTint, ShadowOffset, ShadowTint)
};

class TextLayout {
public:
    struct Glyph {
        char32_t Letter = 0;
        int Line = 0;
        Rect Box;      // in text units, y down from the top left of the text's box
        Rect Advance;  // the room the letter takes
    };
    struct InlinePicture {
        std::string Url;
        Rect Box;
    };
    struct Link {
        std::string Target;
        std::vector<Rect> Boxes;
    };

    // Markup: [color=#a,#b] [size=36] [b] [i] [u] <img src='..' width='1' height='1'/>; an unknown tag prints as text.
    void Set(std::string_view text, const TextStyle& style, Vec2 box, bool markup);
    Vec2 Size() const { return _size; }  // as laid out, right after Set
    const std::vector<Glyph>& Glyphs() const { return _glyphs; }
    const std::vector<InlinePicture>& Pictures() const { return _pictures; }
    const std::vector<Link>& Links() const { return _links; }
    const std::string& Plain() const { return _plain; }  // without markup

    // Mesh effects may change the glyph's vertices (4: top left, top right, bottom right, bottom left).
    using Effect = std::function<void(std::span<Vertex> quad, size_t glyph)>;
    // y runs down from the top left; `yUp` for scenes. Shows the first `visible` letters; -1: all.
    void Draw(DrawList& list, const Affine& place, Color tint, bool yUp = false, int visible = -1,
              const Effect& effect = {}) const;

    TextLayout();
    ~TextLayout();
    TextLayout(TextLayout&&) noexcept;
    TextLayout& operator=(TextLayout&&) noexcept;

private:
    Vec2 _size;
    std::vector<Glyph> _glyphs;
    std::vector<InlinePicture> _pictures;
    std::vector<Link> _links;
    std::string _plain;
    struct Mesh;
    std::unique_ptr<Mesh> _mesh;
};

// Makes a player's name or chat line safe to stand in a text with markup.
std::string EscapeMarkup(std::string_view text);

}  // namespace Engine
