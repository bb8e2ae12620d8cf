#include "Engine/Animation/Drawing.h"

#include "Engine/Data/TextTree.h"

namespace Engine {
namespace {

constexpr float SoftEdge = 1.5f;

float Cross(Vec2 a, Vec2 b) {
    return a.X * b.Y - a.Y * b.X;
}

Vec2 Turned(Vec2 v, float degrees) {
    return Affine::From({}, degrees, {1, 1}) * v;
}

float Area(const Outline& outline) {
    float area = 0;
    for (size_t i = 0; i < outline.size(); ++i) area += Cross(outline[i], outline[(i + 1) % outline.size()]);
    return area / 2;
}

// Moves every point outwards; the outline runs against the clock.
Outline Grown(const Outline& outline, float by) {
    Outline grown(outline.size());
    for (size_t i = 0; i < outline.size(); ++i) {
        Vec2 before = outline[(i + outline.size() - 1) % outline.size()], after = outline[(i + 1) % outline.size()];
        Vec2 a = (outline[i] - before).Normalized(), b = (after - outline[i]).Normalized();
        Vec2 along = (a + b).Normalized();
        grown[i] = outline[i] + Vec2{along.Y, -along.X} * by;
    }
    return grown;
}

// Cuts off one ear after the other.
void Triangulate(const Outline& outline, size_t first, std::vector<uint16_t>& triangles) {
    std::vector<size_t> left(outline.size());
    for (size_t i = 0; i < left.size(); ++i) left[i] = i;
    size_t misses = 0;
    for (size_t i = 0; left.size() > 2 && misses <= left.size();) {
        size_t a = left[i % left.size()], b = left[(i + 1) % left.size()], c = left[(i + 2) % left.size()];
        Vec2 pa = outline[a], pb = outline[b], pc = outline[c];
        bool isEar = Cross(pb - pa, pc - pb) >= 0;
        for (size_t k = 0; isEar && k < left.size(); ++k) {
            size_t other = left[k];
            if (other == a || other == b || other == c) continue;
            Vec2 p = outline[other];
            isEar = !(Cross(pb - pa, p - pa) > 0 && Cross(pc - pb, p - pb) > 0 && Cross(pa - pc, p - pc) > 0);
        }
        if (!isEar) {
            ++misses;
            ++i;
            continue;
        }
        for (size_t corner : {a, b, c}) triangles.push_back(static_cast<uint16_t>(first + corner));
        left.erase(left.begin() + static_cast<std::ptrdiff_t>((i + 1) % left.size()));
        misses = 0;
        ++i;  // goes round, which gives rounder triangles than staying
        if (!left.empty()) i %= left.size();
    }
}

void FillPlain(Attachment& mesh, const Outline& outline, Color top, Color bottom) {
    size_t first = mesh.Points.size(), count = outline.size();
    if (count < 3 || first + count * 2 > 65535) return;
    float low = outline[0].Y, high = low;
    for (Vec2 p : outline) {
        low = std::min(low, p.Y);
        high = std::max(high, p.Y);
    }
    Outline inner = Grown(outline, -SoftEdge / 2), outer = Grown(outline, SoftEdge / 2);
    auto add = [&](const Outline& points, float alpha) {
        for (Vec2 p : points) {
            Color color = Lerp(bottom, top, Clamp01((p.Y - low) / std::max(high - low, 0.01f)));
            mesh.Points.push_back(p);
            mesh.PointTints.push_back(color.WithAlpha(color.A * alpha).Packed());
        }
    };
    add(inner, 1);
    add(outer, 0);
    Triangulate(inner, first, mesh.Triangles);
    for (size_t i = 0; i < count; ++i) {
        auto a = static_cast<uint16_t>(first + i), b = static_cast<uint16_t>(first + (i + 1) % count);
        auto c = static_cast<uint16_t>(a + count), d = static_cast<uint16_t>(b + count);
        for (uint16_t corner : {a, c, d, a, d, b}) mesh.Triangles.push_back(corner);
    }
}

Vec2 OnCurve(Vec2 a, Vec2 b, Vec2 c, Vec2 d, float t) {
    return (b * 2 + (c - a) * t + (a * 2 - b * 5 + c * 4 - d) * (t * t) + (b * 3 - a - c * 3 + d) * (t * t * t)) * 0.5f;
}

int StepsFor(float length) {
    return std::clamp(static_cast<int>(length / 9), 3, 10);
}

}  // namespace

Outline EllipseOutline(Vec2 center, Vec2 size, float turn) {
    int steps = std::clamp(static_cast<int>((size.X + size.Y) / 7) + 8, 10, 96);
    Outline outline;
    for (int i = 0; i < steps; ++i) {
        float angle = 2 * Pi * static_cast<float>(i) / static_cast<float>(steps);
        outline.push_back(center + Turned({std::cos(angle) * size.X / 2, std::sin(angle) * size.Y / 2}, turn));
    }
    return outline;
}

Outline BoxOutline(Vec2 center, Vec2 size, float radius, float turn) {
    radius = std::clamp(radius, 0.1f, std::min(size.X, size.Y) / 2);
    Vec2 half = size / 2 - Vec2{radius, radius};
    int steps = std::clamp(static_cast<int>(radius / 4) + 3, 3, 10);
    Outline outline;
    for (int corner = 0; corner < 4; ++corner) {
        Vec2 side{corner == 0 || corner == 3 ? half.X : -half.X, corner < 2 ? half.Y : -half.Y};
        for (int i = 0; i <= steps; ++i) {
            float angle = Pi / 2 * (static_cast<float>(corner) + static_cast<float>(i) / static_cast<float>(steps));
            outline.push_back(center + Turned(side + Vec2{std::cos(angle), std::sin(angle)} * radius, turn));
        }
    }
    return outline;
}

Outline BlobOutline(const std::vector<Vec2>& points) {
    Outline outline;
    size_t count = points.size();
    for (size_t i = 0; i < count && count > 2; ++i) {
        Vec2 a = points[(i + count - 1) % count], b = points[i], c = points[(i + 1) % count],
             d = points[(i + 2) % count];
        int steps = StepsFor((c - b).Length());
        for (int k = 0; k < steps; ++k)
            outline.push_back(OnCurve(a, b, c, d, static_cast<float>(k) / static_cast<float>(steps)));
    }
    return outline;
}

namespace {

Outline SmoothLine(const std::vector<Vec2>& points) {
    Outline line;
    size_t count = points.size();
    for (size_t i = 0; i + 1 < count; ++i) {
        Vec2 b = points[i], c = points[i + 1];
        Vec2 a = i > 0 ? points[i - 1] : b, d = i + 2 < count ? points[i + 2] : c;
        int steps = count == 2 ? 1 : StepsFor((c - b).Length());
        for (int k = 0; k < steps; ++k)
            line.push_back(OnCurve(a, b, c, d, static_cast<float>(k) / static_cast<float>(steps)));
    }
    line.push_back(points.back());
    return line;
}

Vec2 Aside(const Outline& line, size_t i) {
    Vec2 along = (line[std::min(i + 1, line.size() - 1)] - line[i > 0 ? i - 1 : 0]).Normalized();
    return {along.Y, -along.X};
}

// In overlapping pieces, so that a line may bend more tightly than it is wide, and cross itself.
void FillBand(Attachment& mesh, const Outline& line, float startWidth, float endWidth, Color top, Color bottom) {
    size_t first = mesh.Points.size(), count = line.size();
    if (first + count * 4 > 65535) return;
    float widest = std::max(startWidth, endWidth), low = line[0].Y, high = low;
    for (Vec2 p : line) {
        low = std::min(low, p.Y);
        high = std::max(high, p.Y);
    }
    auto colorAt = [&](float y) {
        return Lerp(bottom, top, Clamp01((y - low + widest / 2) / std::max(high - low + widest, 0.01f)));
    };
    for (size_t i = 0; i < count; ++i) {
        float half = Lerp(startWidth, endWidth, static_cast<float>(i) / static_cast<float>(count - 1)) / 2;
        for (auto [by, alpha] : {std::pair(-half - SoftEdge / 2, 0.0f), std::pair(-half + SoftEdge / 2, 1.0f),
                                 std::pair(half - SoftEdge / 2, 1.0f), std::pair(half + SoftEdge / 2, 0.0f)}) {
            Vec2 p = line[i] + Aside(line, i) * by;
            Color color = colorAt(p.Y);
            mesh.Points.push_back(p);
            mesh.PointTints.push_back(color.WithAlpha(color.A * alpha).Packed());
        }
    }
    for (size_t i = first; i + 4 < mesh.Points.size(); i += 4) {
        for (size_t band = 0; band < 3; ++band)
            for (size_t corner : {i + band, i + band + 4, i + band + 5, i + band, i + band + 5, i + band + 1})
                mesh.Triangles.push_back(static_cast<uint16_t>(corner));
    }
    for (auto [end, width] : {std::pair(line.front(), startWidth), std::pair(line.back(), endWidth)})
        FillPlain(mesh, EllipseOutline(end, {width, width}), colorAt(end.Y + width / 2), colorAt(end.Y - width / 2));
}

}  // namespace

Outline LineOutline(const std::vector<Vec2>& points, float startWidth, float endWidth) {
    if (points.size() < 2) return {};
    Outline line = SmoothLine(points);
    Outline right, left;
    for (size_t i = 0; i < line.size(); ++i) {
        float ratio = static_cast<float>(i) / static_cast<float>(line.size() - 1);
        Vec2 aside = Aside(line, i) * (Lerp(startWidth, endWidth, ratio) / 2);
        right.push_back(line[i] + aside);
        left.push_back(line[i] - aside);
    }
    auto cap = [&](Outline& to, Vec2 center, Vec2 from) {
        int steps = std::clamp(static_cast<int>(from.Length() / 2) + 3, 4, 10);
        for (int k = 1; k < steps; ++k)
            to.push_back(center + Turned(from, 180.0f * static_cast<float>(k) / static_cast<float>(steps)));
    };
    Outline outline = right;
    cap(outline, line.back(), right.back() - line.back());
    outline.insert(outline.end(), left.rbegin(), left.rend());
    cap(outline, line.front(), left.front() - line.front());
    return outline;
}

WrittenShape ReadShape(const TextLine& line) {
    Vec2 at = line["at"].AsVec2({});
    float turn = line["turn"].AsFloat(0);
    if (line.Is("ellipse")) return {.Around = EllipseOutline(at, line["size"].AsVec2(), turn)};
    if (line.Is("box")) return {.Around = BoxOutline(at, line["size"].AsVec2(), line["radius"].AsFloat(8), turn)};
    bool isLine = line.Is("line");
    if (!isLine && !line.Is("blob")) {
        line.Report("\"" + line.Word(0) + "\" is no shape; there are ellipse, box, blob and line");
        return {};
    }
    WrittenShape shape;
    for (size_t i = 1; i < line.Words.size(); ++i)
        shape.Points.push_back(Affine::From(at, turn, {1, 1}) * line[static_cast<int>(i)].AsVec2());
    if (shape.Points.size() < (isLine ? 2 : 3) || shape.Points.size() > 200) {
        line.Report("a blob needs 3 to 200 points and a line 2 to 200, such as -10,0 0,20 10,0");
    } else if (isLine) {
        shape.Width = line["width"].AsVec2({8, 8});
        shape.Around = LineOutline(shape.Points, shape.Width.X, shape.Width.Y);
    } else {
        shape.Around = line["sharp"].AsBool(false) ? shape.Points : BlobOutline(shape.Points);
    }
    return shape;
}

void Fill(Attachment& mesh, Outline outline, const Paint& paint) {
    mesh.Type = Attachment::Kind::Mesh;
    if (Area(outline) < 0) std::ranges::reverse(outline);
    if (paint.OutlineWidth > 0) {
        // Thinner towards the light, thicker away from it.
        Outline around = Grown(outline, paint.OutlineWidth);
        for (Vec2& point : around) point = point + Vec2{0.16f, -0.32f} * paint.OutlineWidth;
        FillPlain(mesh, around, paint.Outline, paint.Outline);
    }
    FillPlain(mesh, outline, paint.Top, paint.Bottom);
}

void FillLine(Attachment& mesh, const std::vector<Vec2>& points, float startWidth, float endWidth, const Paint& paint) {
    // A translucent one would show the overlaps.
    if (points.size() < 3 || paint.Top.A < 1 || paint.Bottom.A < 1) {
        Fill(mesh, LineOutline(points, startWidth, endWidth), paint);
        return;
    }
    mesh.Type = Attachment::Kind::Mesh;
    Outline line = SmoothLine(points);
    float edge = paint.OutlineWidth;
    if (edge > 0) FillBand(mesh, line, startWidth + 2 * edge, endWidth + 2 * edge, paint.Outline, paint.Outline);
    FillBand(mesh, line, startWidth, endWidth, paint.Top, paint.Bottom);
}

void DrawRing(Attachment& mesh, Outline outline, float width, Color color) {
    mesh.Type = Attachment::Kind::Mesh;
    if (Area(outline) < 0) std::ranges::reverse(outline);
    size_t first = mesh.Points.size(), count = outline.size();
    if (first + count * 4 > 65535) return;
    float half = width / 2, soft = SoftEdge / 2;
    for (auto [by, alpha] : {std::pair(-half - soft, 0.0f), std::pair(-half + soft, 1.0f), std::pair(half - soft, 1.0f),
                             std::pair(half + soft, 0.0f)}) {
        for (Vec2 p : Grown(outline, by)) {
            mesh.Points.push_back(p);
            mesh.PointTints.push_back(color.WithAlpha(color.A * alpha).Packed());
        }
    }
    for (size_t band = 0; band < 3; ++band) {
        for (size_t i = 0; i < count; ++i) {
            auto a = static_cast<uint16_t>(first + band * count + i);
            auto b = static_cast<uint16_t>(first + band * count + (i + 1) % count);
            auto c = static_cast<uint16_t>(a + count), d = static_cast<uint16_t>(b + count);
            for (uint16_t corner : {a, c, d, a, d, b}) mesh.Triangles.push_back(corner);
        }
    }
}

const std::shared_ptr<Material>& AdditiveMaterial() {
    static const auto& material = *new std::shared_ptr<Material>(std::make_shared<Material>("Additive"));
    return material;
}

}  // namespace Engine
