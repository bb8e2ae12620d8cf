/*
 * Turns a remembered shape into triangles and draws it, with one optional content object on top.
 * DrawRect and its siblings only store parameters, and Change marks the mesh as old. The next Draw
 * lets Rebuild compute outlines, which Mesh turns into vertices and indices with soft edges. A new
 * size also makes the mesh old, while tint and alpha are applied during drawing and need no
 * rebuild. Covers works from the stored shape rather than the mesh, so it can answer before
 * anything was drawn.
 */
#include "Engine/Toolkit/UIGraph.h"

namespace Engine {

namespace {

constexpr float Soft = 1.5f;  // units over which an edge fades, so that it looks smooth

// Walks the corners clockwise from the left end of the top left arc. The largest radius sets the
// number of steps for all four corners, so a sharp corner beside round ones repeats one point. A
// largest radius of 16 gives 6 steps, hence 7 points per corner and 28 in all; without any radius
// there are just 4 points.
std::vector<Vec2> Outline(const Rect& box, std::array<float, 4> radii) {
    // No radius may exceed half the shorter side, or neighbouring arcs would overlap and the
    // outline would cross itself.
    float most = std::min(box.Width, box.Height) / 2;
    for (float& radius : radii) radius = std::clamp(radius, 0.0f, most);
    const Vec2 centers[] = {{box.X + radii[0], box.Y + radii[0]},
                            {box.Right() - radii[1], box.Y + radii[1]},
                            {box.Right() - radii[2], box.Bottom() - radii[2]},
                            {box.X + radii[3], box.Bottom() - radii[3]}};
    float largest = *std::max_element(radii.begin(), radii.end());
    int steps = largest <= 0 ? 0 : std::clamp(static_cast<int>(std::sqrt(largest) * 1.6f), 4, 24);
    std::vector<Vec2> points;
    for (size_t corner = 0; corner < 4; ++corner) {
        for (int step = 0; step <= steps; ++step) {
            float ratio = steps == 0 ? 0.5f : static_cast<float>(step) / static_cast<float>(steps);
            float angle = Pi * (1 + 0.5f * (static_cast<float>(corner) + ratio));
            points.push_back(centers[corner] + Vec2{std::cos(angle), std::sin(angle)} * radii[corner]);
        }
    }
    return points;
}

// Angles are in degrees, 0 points right and growing ones turn clockwise, as y runs down. A full
// turn leaves out the end point, which would repeat the first. A smaller one starts with the
// centre and includes both ends: in a 100 x 100 box the whole has 40 points, a quarter has 10
// steps and so 12 points.
std::vector<Vec2> Ellipse(const Rect& box, float from, float to) {
    from = Radians(from);
    to = Radians(to);
    float share = std::min(1.0f, std::abs(to - from) / (2 * Pi));
    int steps = std::max(
        3, static_cast<int>(std::clamp(std::sqrt(std::max(box.Width, box.Height)) * 4, 16.0f, 128.0f) * share));
    bool isWhole = share >= 1;
    std::vector<Vec2> points;
    if (!isWhole) points.push_back(box.Center());
    for (int step = 0; step < steps + (isWhole ? 0 : 1); ++step) {
        float angle = Lerp(from, to, static_cast<float>(step) / static_cast<float>(steps));
        points.push_back(box.Center() + Vec2{std::cos(angle) * box.Width, std::sin(angle) * box.Height} * 0.5f);
    }
    return points;
}

// Counts the edges that a ray to the right of the point crosses; an odd number means inside,
// whichever way the outline turns. An empty outline gives false, because the loop never runs.
bool IsInside(Vec2 point, const std::vector<Vec2>& outline) {
    bool inside = false;
    for (size_t i = 0, last = outline.size() - 1; i < outline.size(); last = i++) {
        Vec2 a = outline[i], b = outline[last];
        // An edge counts only when its ends lie on different sides of the ray's height. This skips
        // level edges, which would divide by zero, and counts a corner shared by two edges once.
        if ((a.Y > point.Y) != (b.Y > point.Y) && point.X < (b.X - a.X) * (point.Y - a.Y) / (b.Y - a.Y) + a.X)
            inside = !inside;
    }
    return inside;
}

float Cross(Vec2 a, Vec2 b) {
    return a.X * b.Y - a.Y * b.X;
}

// Into triangles by cutting off one ear after another; any simple outline will do.
std::vector<uint16_t> Triangulate(const std::vector<Vec2>& points) {
    std::vector<uint16_t> left(points.size());
    float area = 0;
    for (size_t i = 0; i < points.size(); ++i) {
        left[i] = static_cast<uint16_t>(i);
        area += Cross(points[i], points[(i + 1) % points.size()]);
    }
    // The sign of the area tells which way the outline turns. Multiplying by it lets the tests
    // below work for both directions.
    float turn = area < 0 ? -1.0f : 1.0f;
    std::vector<uint16_t> triangles;
    size_t misses = 0;
    // Four corners of a rectangle become {3, 0, 1} and then {3, 1, 2}. When a whole round finds no
    // ear, as a self-crossing outline may cause, the misses end the loop and the triangles found
    // so far are kept.
    for (size_t i = 0; left.size() >= 3 && misses <= left.size();) {
        size_t count = left.size();
        uint16_t before = left[(i + count - 1) % count], at = left[i % count], after = left[(i + 1) % count];
        Vec2 a = points[before], b = points[at], c = points[after];
        // Zero passes as well, so that repeated points and points on a straight line are cut off
        // instead of blocking the rest.
        bool isEar = Cross(b - a, c - b) * turn >= 0;
        for (size_t k = 0; k < count && isEar; ++k) {
            uint16_t other = left[k];
            if (other == before || other == at || other == after) continue;
            Vec2 p = points[other];
            // Only a point strictly inside blocks the ear. Those on its edge do not, which matters
            // for outlines with repeated points.
            isEar =
                !(Cross(b - a, p - a) * turn > 0 && Cross(c - b, p - b) * turn > 0 && Cross(a - c, p - c) * turn > 0);
        }
        if (isEar) {
            triangles.insert(triangles.end(), {before, at, after});
            // After the cut i stays, since the following point has moved into its place.
            left.erase(left.begin() + static_cast<std::ptrdiff_t>(i % count));
            misses = 0;
        } else {
            ++misses;
            ++i;
        }
        if (!left.empty()) i %= left.size();
    }
    return triangles;
}

// Appends shapes to vertex and index lists owned by the caller, which must outlive it. Later
// shapes come later in the index list.
class Mesh {
public:
    Mesh(std::vector<Vertex>& vertices, std::vector<uint16_t>& indices) : _vertices(vertices), _indices(indices) {}

    // The area inside an outline, fading out just past it.
    void Fill(const std::vector<Vec2>& outline, Color tint, const std::vector<Vec2>& uvs = {}) {
        // Twice the points, because the faded edge needs a second outline. A shape without room is
        // left out whole.
        if (outline.size() < 3 || !HasRoom(outline.size() * 2)) return;
        size_t first = Add(outline, tint, uvs);
        for (uint16_t index : Triangulate(outline)) _indices.push_back(static_cast<uint16_t>(first + index));
        // A textured fill gets no soft edge: the added points would have no texture coordinates of
        // their own.
        if (uvs.empty()) Join(first, Add(Grown(outline, Soft), tint.WithAlpha(0), {}), outline.size());
    }
    // The area between two outlines of as many points.
    void Ring(const std::vector<Vec2>& outer, const std::vector<Vec2>& inner, Color tint) {
        // Both outlines need equal counts since Join pairs their points by index. The two faded
        // edges bring the total to four sets: 28 points per outline take 112 vertices.
        if (outer.size() != inner.size() || outer.size() < 3 || !HasRoom(outer.size() * 4)) return;
        size_t from = Add(outer, tint, {}), to = Add(inner, tint, {});
        Join(from, to, outer.size());
        Join(from, Add(Grown(outer, Soft), tint.WithAlpha(0), {}), outer.size());
        // The negative distance lets the inner edge fade into the hole.
        Join(to, Add(Grown(inner, -Soft), tint.WithAlpha(0), {}), outer.size());
    }

private:
    // Indices have 16 bits, so the vertices of all shapes in one mesh share this limit.
    bool HasRoom(size_t more) const { return _vertices.size() + more <= 65535; }
    size_t Add(const std::vector<Vec2>& points, Color tint, const std::vector<Vec2>& uvs) {
        size_t first = _vertices.size();
        for (size_t i = 0; i < points.size(); ++i)
            _vertices.push_back({points[i], i < uvs.size() ? uvs[i] : Vec2{0.5f, 0.5f}, tint.Packed()});
        return first;
    }
    // Makes a closed band between two point sets of equal count that start at a and b, with two
    // triangles per step. The wrap of next joins the last pair to the first.
    void Join(size_t a, size_t b, size_t count) {
        for (size_t i = 0; i < count; ++i) {
            size_t next = (i + 1) % count;
            for (size_t index : {a + i, a + next, b + next, a + i, b + next, b + i})
                _indices.push_back(static_cast<uint16_t>(index));
        }
    }
    // Moves each point outwards, or inwards for a negative distance, at right angles to the mean
    // direction of its two edges. At the top right corner of a box the directions (1, 0) and (0,
    // 1) give (1, -1), so a distance of 1.5 moves the point by about (1.06, -1.06). The count
    // stays the same, as Join requires.
    static std::vector<Vec2> Grown(const std::vector<Vec2>& outline, float by) {
        float area = 0;
        for (size_t i = 0; i < outline.size(); ++i) area += Cross(outline[i], outline[(i + 1) % outline.size()]);
        // The sideways direction used below points outwards for a positive area, so outlines that
        // turn the other way need the opposite sign.
        if (area < 0) by = -by;
        std::vector<Vec2> grown(outline);
        for (size_t i = 0; i < outline.size(); ++i) {
            // Corners may hold several equal points: the neighbours are the next different ones.
            Vec2 before, after;
            for (size_t k = 1; k < outline.size() && before.Length() < 0.01f; ++k)
                before = outline[i] - outline[(i + outline.size() - k) % outline.size()];
            for (size_t k = 1; k < outline.size() && after.Length() < 0.01f; ++k)
                after = outline[(i + k) % outline.size()] - outline[i];
            Vec2 way = before.Normalized() + after.Normalized();
            grown[i] += Vec2{way.Y, -way.X}.Normalized() * by;
        }
        return grown;
    }
    std::vector<Vertex>& _vertices;
    std::vector<uint16_t>& _indices;
};

// Stops at zero size when the inset exceeds half a side, instead of turning the box inside out.
Rect Inset(const Rect& box, float by) {
    return {box.X + by, box.Y + by, std::max(0.0f, box.Width - 2 * by), std::max(0.0f, box.Height - 2 * by)};
}

std::vector<Vec2> OutlineOf(const UIGraph::Part& part) {
    return part.Shape == UIGraph::Part::Form::Rect ? Outline(part.Box, part.Radii) : Ellipse(part.Box, 0, 360);
}

}  // namespace

// Drops points, parts and texture of the previous shape, so callers must set theirs afterwards.
// Content and tint survive.
void UIGraph::Change(Shape shape) {
    _shape = shape;
    _meshIsOld = true;
    _texture = nullptr;
    _points.clear();
    _uvs.clear();
    _parts.clear();
}

void UIGraph::DrawRect(float lineWidth, Color line, Color fill) {
    DrawRoundRect(lineWidth, line, fill, {});
}

void UIGraph::DrawRoundRect(float lineWidth, Color line, Color fill, std::array<float, 4> radii) {
    Change(Shape::Rect);
    _lineWidth = lineWidth;
    _line = line;
    _fill = fill;
    _radii = radii;
}

void UIGraph::DrawEllipse(float lineWidth, Color line, Color fill, float fromDegrees, float toDegrees) {
    Change(Shape::Ellipse);
    _lineWidth = lineWidth;
    _line = line;
    _fill = fill;
    _fromDegrees = fromDegrees;
    _toDegrees = toDegrees;
}

void UIGraph::DrawPolygon(std::vector<Vec2> points, Color fill, std::vector<Vec2> uvs,
                          std::shared_ptr<Texture> texture) {
    Change(Shape::Polygon);
    _lineWidth = 0;
    _fill = fill;
    _points = std::move(points);
    _uvs = std::move(uvs);
    _texture = std::move(texture);
}

void UIGraph::DrawParts(std::vector<Part> parts) {
    Change(Shape::Parts);
    _parts = std::move(parts);
}

void UIGraph::Clear() {
    Change(Shape::None);
}

// Rect and ellipse are built to the current size; parts and polygons keep their own coordinates.
void UIGraph::Rebuild() {
    _meshIsOld = false;
    _vertices.clear();
    _indices.clear();
    Mesh mesh(_vertices, _indices);
    Rect box{0, 0, Width(), Height()};
    if (_shape == Shape::Parts) {
        for (const Part& part : _parts) mesh.Fill(OutlineOf(part), part.Fill);
    } else if (_shape == Shape::Polygon) {
        mesh.Fill(_points, _fill, _texture ? _uvs : std::vector<Vec2>{});
    } else if (_shape != Shape::None && !box.Empty()) {
        auto outline = [&](float inset) {
            if (_shape == Shape::Ellipse) return Ellipse(Inset(box, inset), _fromDegrees, _toDegrees);
            auto radii = _radii;
            // Shrinking the radius along with the box keeps both arcs around the same centre, so
            // the line is equally wide in the corners.
            for (float& radius : radii) radius = std::max(0.0f, radius - inset);
            // The inner outline needs as many points as the outer one, also where its corners became sharp.
            if (inset > 0)
                for (size_t i = 0; i < 4; ++i)
                    if (_radii[i] > 0) radii[i] = std::max(radii[i], 0.01f);
            return Outline(Inset(box, inset), radii);
        };
        auto outer = outline(0);
        // With a line, the fill reaches only to the line's inner edge plus the soft fade, so it
        // hardly shows through a translucent line. The line comes second and lies on top.
        if (_fill.A > 0) mesh.Fill(_lineWidth > 0 ? outline(_lineWidth) : outer, _fill);
        if (_lineWidth > 0 && _line.A > 0) {
            auto inner = outline(_lineWidth);
            // A 100 x 100 ellipse has 40 points but only 35 after an inset of 10, which Ring would
            // refuse.
            if (inner.size() != outer.size() && inner.size() >= 3) {
                // Smaller corners have fewer points: take the outer ones inwards instead.
                Vec2 center = box.Center();
                // For a width of 100 and a line of 10 the factor is 0.8, which takes the left edge
                // from 0 to 10. A line wider than half the box gives 0 and closes the hole.
                Vec2 scale{std::max(0.0f, 1 - 2 * _lineWidth / box.Width),
                           std::max(0.0f, 1 - 2 * _lineWidth / box.Height)};
                inner = outer;
                for (Vec2& point : inner) point = center + (point - center) * scale;
            }
            mesh.Ring(outer, inner, _line);
        }
    }
}

void UIGraph::Draw(DrawList& list, const UIDrawState& state) {
    if (_shape != Shape::None) {
        if (_meshIsOld) Rebuild();
        Color tint = _tint * state.Tint;
        tint.A *= state.Alpha;
        // Greying replaces the tint and keeps only its alpha; the colours in the vertices stay.
        if (state.Greyed) tint = Color{0.6f, 0.6f, 0.6f, tint.A};
        if (!_indices.empty())
            list.Triangles(_texture ? _texture.get() : Texture::Solid().get(), nullptr, state.Place, _vertices,
                           _indices, tint);
    }
    // Content is drawn even without a shape and gets the state as it came, without the graph's own
    // tint.
    if (_content) _content->DrawIn(list, state);
}

// Colours play no part here. Polygons and parts are not limited to the graph's box and also count
// where they reach beyond it.
bool UIGraph::Covers(Vec2 local) const {
    Rect box{0, 0, Width(), Height()};
    switch (_shape) {
        case Shape::None: return false;
        case Shape::Rect: return box.Contains(local) && IsInside(local, Outline(box, _radii));
        case Shape::Ellipse: return box.Contains(local) && IsInside(local, Ellipse(box, _fromDegrees, _toDegrees));
        case Shape::Polygon: return _points.size() > 2 && IsInside(local, _points);
        case Shape::Parts:
            return std::ranges::any_of(_parts, [&](const Part& part) { return IsInside(local, OutlineOf(part)); });
    }
    return false;
}

void UIGraph::SetContent(Handle<UIObject> content) {
    // Without this, setting the present content again would dispose it.
    if (_content == content) return;
    if (Handle<UIObject> old = TakeContent()) old->Dispose();
    if (!content) return;
    // The content must leave its former parent before the graph takes it in.
    if (content->Parent()) content->RemoveFromParent();
    _content = content;
    TakeIn(*content);
}

Handle<UIObject> UIGraph::TakeContent() {
    Handle<UIObject> content = std::exchange(_content, nullptr);
    if (content) LetGo(*content);
    return content;
}

void UIGraph::OnDispose() {
    if (Handle<UIObject> content = TakeContent()) content->Dispose();
}

}  // namespace Engine
