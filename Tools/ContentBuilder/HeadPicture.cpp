#include "Tools/ContentBuilder/HeadPicture.h"

#include "Engine/Animation/SkeletonData.h"
#include "Tools/ContentBuilder/WardrobeRecipe.h"

using namespace Engine;

namespace {

// Paints the triangles of a figure as it stands when nothing moves.
class Canvas {
public:
    explicit Canvas(Vec2 size)
        : _width(static_cast<int>(size.X) * Finer), _height(static_cast<int>(size.Y) * Finer) {
        _pixels.resize(static_cast<size_t>(_width) * static_cast<size_t>(_height), Transparent);
    }

    // The figure's point comes to the middle of the picture.
    void Paint(const SkeletonData& skeleton, float scale, Vec2 middle) {
        std::vector<Affine> places;
        for (const SkeletonData::Bone& bone : skeleton.Bones) {
            Affine place = bone.Setup.Local();
            places.push_back(bone.Parent < 0 ? place : places[static_cast<size_t>(bone.Parent)] * place);
        }
        float pixels = scale * Finer;
        Affine toPicture{pixels,
                         0,
                         0,
                         -pixels,
                         static_cast<float>(_width) / 2 - middle.X * pixels,
                         static_cast<float>(_height) / 2 + middle.Y * pixels};
        for (size_t slot = 0; slot < skeleton.Slots.size(); ++slot) {
            AttachmentRef shown = skeleton.Skins[0]->Get(static_cast<int>(slot), skeleton.Slots[slot].Attachment);
            if (!shown || shown->PointTints.empty()) continue;
            Affine place = toPicture * places[static_cast<size_t>(skeleton.Slots[slot].Bone)];
            const auto& triangles = shown->Triangles;
            for (size_t i = 0; i + 2 < triangles.size(); i += 3) {
                Corner corners[3];
                for (size_t k = 0; k < 3; ++k)
                    corners[k] = {place * shown->Points[triangles[i + k]],
                                  ColorOf(shown->PointTints[triangles[i + k]])};
                Fill(corners[0], corners[1], corners[2]);
            }
        }
    }

    Image ToImage() const {
        Image image = Image::Blank(_width / Finer, _height / Finer, Black);
        for (int y = 0; y < image.Height; ++y) {
            for (int x = 0; x < image.Width; ++x) {
                Color sum = Transparent;
                for (int dy = 0; dy < Finer; ++dy)
                    for (int dx = 0; dx < Finer; ++dx) sum = sum + At(x * Finer + dx, y * Finer + dy);
                float alpha = sum.A / (Finer * Finer);
                uint32_t packed = alpha > 0 ? (sum * (1 / sum.A)).WithAlpha(alpha).Packed() : 0;
                for (int channel = 0; channel < 4; ++channel)
                    image.At(x, y)[channel] = static_cast<uint8_t>(packed >> (8 * channel));
            }
        }
        return image;
    }

private:
    static constexpr int Finer = 2;  // painted so many times larger, for smooth edges
    struct Corner {
        Vec2 At;
        Color Tint;
    };

    const Color& At(int x, int y) const {
        return _pixels[static_cast<size_t>(y) * static_cast<size_t>(_width) + static_cast<size_t>(x)];
    }

    static Color ColorOf(uint32_t packed) {
        return Color::Bytes(packed & 255, packed >> 8 & 255, packed >> 16 & 255, static_cast<int>(packed >> 24));
    }
    static float Side(Vec2 a, Vec2 b, Vec2 p) { return (b.X - a.X) * (p.Y - a.Y) - (b.Y - a.Y) * (p.X - a.X); }
    // A pixel on an edge that two triangles share belongs to one of them.
    static bool OwnsEdge(Vec2 a, Vec2 b) { return a.Y == b.Y ? b.X > a.X : b.Y < a.Y; }

    void Fill(Corner a, Corner b, Corner c) {
        float area = Side(a.At, b.At, c.At);
        if (area < 0) std::swap(b, c);
        area = std::abs(area);
        if (area < 1e-6f) return;
        auto from = [](float least) { return std::max(static_cast<int>(std::floor(least)), 0); };
        auto to = [](float most, int limit) { return std::min(static_cast<int>(std::ceil(most)), limit - 1); };
        for (int y = from(std::min({a.At.Y, b.At.Y, c.At.Y})); y <= to(std::max({a.At.Y, b.At.Y, c.At.Y}), _height);
             ++y) {
            for (int x = from(std::min({a.At.X, b.At.X, c.At.X})); x <= to(std::max({a.At.X, b.At.X, c.At.X}), _width);
                 ++x) {
                Vec2 p{static_cast<float>(x) + 0.5f, static_cast<float>(y) + 0.5f};
                float u = Side(b.At, c.At, p), v = Side(c.At, a.At, p), w = Side(a.At, b.At, p);
                if (u < 0 || v < 0 || w < 0) continue;
                if ((u == 0 && !OwnsEdge(b.At, c.At)) || (v == 0 && !OwnsEdge(c.At, a.At)) ||
                    (w == 0 && !OwnsEdge(a.At, b.At)))
                    continue;
                Color top = (a.Tint * u + b.Tint * v + c.Tint * w) * (1 / area);
                Color& pixel = _pixels[static_cast<size_t>(y) * static_cast<size_t>(_width) + static_cast<size_t>(x)];
                pixel = (top * top.A).WithAlpha(top.A) + pixel * (1 - top.A);
            }
        }
    }

    int _width, _height;
    std::vector<Color> _pixels;  // times their alpha
};

}  // namespace

std::optional<std::string> ReadHeadOfSkeleton(Cooking& cooking, const std::string& path) {
    constexpr std::string_view End = ".skeleton/head";
    constexpr float Side = 360, Scale = 1.14f;
    constexpr Vec2 HeadOfCharacter{0, 254};
    if (!path.ends_with(End)) return std::nullopt;
    const std::string source = path.substr(0, path.rfind('/'));
    std::shared_ptr<SkeletonData> skeleton = ReadFigure(cooking, cooking.ReadFile(source).value_or(""),
                                                        "Content/" + source, source.substr(0, source.rfind('/') + 1));
    if (!skeleton) return std::nullopt;
    Canvas canvas({Side, Side});
    canvas.Paint(*skeleton, Scale, HeadOfCharacter);
    return canvas.ToImage().EncodePng();
}
