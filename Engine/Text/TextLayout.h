// Texts as glyphs with places. Windows and scene texts share fonts, glyph pictures, markup and layout.
#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Core/Fields.h"
#include "Engine/Core/Math.h"
#include "Engine/Graphics/DrawList.h"

namespace Engine {

class Font : public Asset, public std::enable_shared_from_this<Font> {
public:
    // Registered fonts are found by name; a glyph that one lacks comes from the fallbacks in their order. Bold letters
    // come from the font that is registered as "<name> Bold", else they are the plain ones made thicker.
    // A collection file holds several fonts; none when the file is damaged.
    static std::shared_ptr<Font> Load(std::string name, std::string bytes, int inCollection = 0);
    // Reads only what is needed from a large file, which must stay in place.
    static std::shared_ptr<Font> Open(std::string name, const std::string& path, int inCollection = 0);
    static void Register(std::string name, std::shared_ptr<Font> font);
    static void AddFallback(std::shared_ptr<Font> font);
    static std::shared_ptr<Font> Find(std::string_view name);  // the default font, registered first, when unknown
    static void ForgetAll();  // for tests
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

// A text with its letters in their places. What Set laid out holds until the next Set; drawing it again only copies it.
class TextLayout {
public:
    // One for each character of Plain(), also for blanks and line breaks.
    struct Glyph {
        char32_t Letter = 0;
        int Line = 0;
        Rect Box;      // in text units, y down from the top left of the text's box
        Rect Advance;  // the room the letter takes; as high as its line
    };
    struct InlinePicture {
        std::string Url;
        Rect Box;
        size_t Glyph = 0;  // shown when this one is
    };
    struct Link {
        std::string Target;
        std::vector<Rect> Boxes;
    };

    // Markup, on request: [color=#top,#bottom] [size=36] [b] [i] [u] [url=target], each closed by [/..], and
    // <a href='target'>..</a> <br/> <img src='..' width='1' height='1'/>. An unknown tag prints as text.
    // A box 0 wide doesn't wrap. Languages without blanks wrap between their letters.
    void Set(std::string_view text, const TextStyle& style, Vec2 box, bool markup);
    Vec2 Size() const { return _size; }  // as laid out, right after Set
    const std::vector<Glyph>& Glyphs() const { return _glyphs; }
    const std::vector<InlinePicture>& Pictures() const { return _pictures; }
    const std::vector<Link>& Links() const { return _links; }
    const std::string& Plain() const { return _plain; }  // without markup; a picture stands as U+FFFC

    // Mesh effects may change the glyph's vertices (4: top left, top right, bottom right, bottom left). Its outline and
    // shadow follow with place and alpha.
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
