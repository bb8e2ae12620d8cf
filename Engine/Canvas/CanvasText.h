// A text in a rectangle of a canvas. With markup it also takes <size=40> … </size> and <sprite=7>, a picture from
// Sprites as high as the letters.
#pragma once

#include <optional>
#include <string>

#include "Engine/Canvas/CanvasImage.h"
#include "Engine/Text/TextLayout.h"

namespace Engine {

class CanvasText : public CanvasGraphic {
public:
    std::string Text;
    TextStyle Style;  // with sizing Both or Height the rectangle follows the text
    bool Markup = false;
    std::shared_ptr<SpriteAtlas> Sprites;

    Vec2 TextSize() const;  // as laid out now
    // The place of a letter in the object's own units, y up; none for a letter that shows nothing.
    std::optional<Rect> LetterBox(size_t letter) const;
    // The target of the link at a place in the object's own units; empty without one. Fingers reach a little further.
    std::string LinkAt(Vec2 local, float reach = 0) const;

    void Draw(DrawList& list, const Affine& place, Color tint) override;
    CLASS(CanvasText, CanvasGraphic, Text, Style, Markup, Sprites)

protected:
    void OnCreate() override;

private:
    friend class CanvasLoop;
    const TextLayout& Layout() const;
    void FitRect();
    Vec2 TopLeft() const;

    mutable TextLayout _layout;
    mutable std::string _shownText;
    mutable TextStyle _shownStyle;
    mutable Vec2 _shownBox{-1, -1};
    mutable bool _shownMarkup = false;
};

// Changes the letters of the text on the same object each time they are drawn. Several work in the order in which they
// stand on the object.
class CanvasTextEffect : public Component {
public:
    // The corners are top left, top right, bottom right, bottom left, in the object's own units, y up.
    virtual void Change(std::span<Vertex> corners, size_t glyph) = 0;
    CLASS(CanvasTextEffect, Component)
};

ENUM(CanvasGradientWay, Vertical, Horizontal, LeftUpToRightDown, LeftDownToRightUp)

// Each letter runs from the first colour to the second.
class CanvasGradient : public CanvasTextEffect {
public:
    Color From = White, To = Black;
    CanvasGradientWay Way = CanvasGradientWay::Vertical;
    void Change(std::span<Vertex> corners, size_t glyph) override;
    CLASS(CanvasGradient, CanvasTextEffect, From, To, Way)
};

// Bends a line along the top of a circle; the letter above the object's origin keeps its place.
class CanvasArc : public CanvasTextEffect {
public:
    float Radius = 100;  // 0: straight
    float Spacing = 1;   // of the way along the circle to that along the line
    void Change(std::span<Vertex> corners, size_t glyph) override;
    CLASS(CanvasArc, CanvasTextEffect, Radius, Spacing)
};

}  // namespace Engine
