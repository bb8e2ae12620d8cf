// Shapes drawn by code or layout, and the place where windows host other things: skeletons, particles, a picture of
// their own. Shapes take touches at alpha 0 too, which makes them touch areas and masks.
#pragma once

#include <array>
#include <memory>
#include <span>
#include <vector>

#include "Engine/Graphics/DrawList.h"
#include "Engine/Toolkit/UIObject.h"

namespace Engine {

class UIGraph : public UIObject {
public:
    // Each call replaces what was drawn. Without a box the shape follows the graph's size.
    void DrawRect(float lineWidth, Color line, Color fill);
    void DrawRoundRect(float lineWidth, Color line, Color fill,
                       std::array<float, 4> radii);  // from top left, clockwise
    void DrawEllipse(float lineWidth, Color line, Color fill, float fromDegrees = 0, float toDegrees = 360);
    // Points from the graph's top left, in order around the shape. Texture coordinates: one each, or none.
    void DrawPolygon(std::vector<Vec2> points, Color fill, std::vector<Vec2> uvs = {},
                     std::shared_ptr<Texture> texture = nullptr);

    // One part of a shape that has several, such as the holes of a reversed mask.
    struct Part {
        enum class Form { Rect, Ellipse } Shape = Form::Rect;
        Rect Box;
        std::array<float, 4> Radii{};
        Color Fill = White;
    };
    void DrawParts(std::vector<Part> parts);
    void Clear();
    bool IsEmpty() const { return _shape == Shape::None; }

    // Something else drawn at the graph's place, on top of its shape: a UIHolder or a UIImage. Belongs to the graph; a
    // new one replaces and disposes the old.
    void SetContent(Handle<UIObject> content);
    Handle<UIObject> Content() const { return _content; }
    Handle<UIObject> TakeContent();  // gives it back alive

    Color Tint() const override { return _tint; }
    void SetTint(Color tint) override { _tint = tint; }  // multiplies the shape's colours

    void Draw(DrawList& list, const UIDrawState& state) override;
    bool Covers(Vec2 local) const override;

protected:
    void OnDispose() override;
    void SizeChanged() override { _meshIsOld = true; }

private:
    enum class Shape { None, Rect, Ellipse, Polygon, Parts };
    void Rebuild();
    void Change(Shape shape);

    Shape _shape = Shape::None;
    float _lineWidth = 0, _fromDegrees = 0, _toDegrees = 360;
    Color _line, _fill, _tint = White;
    std::array<float, 4> _radii{};
    std::vector<Vec2> _points, _uvs;
    std::vector<Part> _parts;
    std::shared_ptr<Texture> _texture;
    std::vector<Vertex> _vertices;
    std::vector<uint16_t> _indices;
    bool _meshIsOld = false;
    Handle<UIObject> _content;
};

}  // namespace Engine
