/*
 * Draws the built-in particle pictures by formula, with no image files. On the first call SpriteOf
 * fills one strip, a square for each look, by asking Opacity about the middle of each pixel, and
 * makes a sprite for each square. The pixels are white and the shape is in the alpha alone, so a
 * particle's colour can tint them freely. Later calls pick from the finished list.
 */
#include "Engine/Animation/ParticleSystem.h"

namespace Engine {
namespace {

constexpr int Side = 64;
constexpr int Border = 2;  // keeps neighbours out of the picture

// Turns a distance from an edge, positive inside, into opacity. Times 32 it is roughly in pixels,
// so the edge fades over about one: 0 gives 0.5, 1/64 gives 1 and -1/64 gives 0.
float Soft(float inside) {
    return Clamp01(inside * Side / 2 + 0.5f);
}

// How opaque the picture is at a point, both axes from -1 to 1 with y up.
float Opacity(ParticleLook look, float x, float y) {
    float r = std::hypot(x, y);
    switch (look) {
        case ParticleLook::Dot: return std::pow(Clamp01(1 - r), 1.5f);
        case ParticleLook::Star: {
            // The angle is measured from straight up and folded to the nearest tip, at most 36
            // degrees either way. With the mirroring below, one edge stands for all ten.
            float fifth = 2 * Pi / 5, angle = std::remainder(std::atan2(x, y), fifth);
            // From a tip at 0.95 straight to the dent at 0.5 between two tips.
            Vec2 tip{0.95f, 0}, dent{0.5f * std::cos(fifth / 2), 0.5f * std::sin(fifth / 2)};
            Vec2 p{r * std::cos(angle), r * std::abs(std::sin(angle))}, edge = dent - tip;
            // The cross product divided by the edge's length is the signed distance from the edge,
            // about 0.45 in the centre. The 0.03 draws the outline in a little.
            return Soft((edge.X * (p.Y - tip.Y) - edge.Y * (p.X - tip.X)) / edge.Length() - 0.03f);
        }
        case ParticleLook::Spark:
            // The roots make four thin points along the axes, the second part a faint glow. The
            // sum can pass 1; the caller clamps it.
            return Clamp01((1 - std::sqrt(std::abs(x)) - std::sqrt(std::abs(y))) * 4) + std::pow(Clamp01(1 - r), 4.0f);
        case ParticleLook::Ring: return Soft(0.11f - std::abs(r - 0.8f));
        case ParticleLook::Heart: {
            // A corner that stands on its tip, with a half circle on each of its upper sides.
            Vec2 p{std::abs(x) * 0.64f, y * 0.62f + 0.56f};
            // The half circle is centred on the middle of the side from 0.5, 0.5 to 0, 1. Its
            // radius is half that side's length, 0.7071 / 2. Dividing by 0.63 undoes the scaling
            // of p, about midway between 0.64 and 0.62.
            if (p.X + p.Y > 1) return Soft((0.3536f - std::hypot(p.X - 0.25f, p.Y - 0.75f)) / 0.63f);
            // The nearest point on the diagonal side, held at the tip for points below it. Beyond
            // the diagonal the distance counts as negative.
            float along = std::max(p.X + p.Y, 0.0f) / 2;
            float distance = std::min(std::hypot(p.X, p.Y - 1), std::hypot(p.X - along, p.Y - along));
            return Soft((p.X > p.Y ? -distance : distance) / 0.63f);
        }
        case ParticleLook::Bubble: {
            float shine = Soft(0.13f - std::hypot(x + 0.35f, y - 0.38f));
            // The strongest of rim, highlight and film counts, so they don't add up where they
            // overlap. The film grows from 0.08 in the middle to about 0.27 at the rim.
            return std::max(
                {Soft(0.05f - std::abs(r - 0.88f)) * 0.9f, shine, Soft(0.88f - r) * (0.08f + 0.25f * r * r)});
        }
        case ParticleLook::Smoke: {
            // What the puffs let through is multiplied, so overlaps get denser without passing 1:
            // two at 0.75 leave 0.0625 clear.
            float clear = 1;
            for (auto [cx, cy, size] : {Vec3{-0.3f, -0.2f, 0.6f}, Vec3{0.32f, -0.15f, 0.58f}, Vec3{0, 0.25f, 0.65f}})
                clear *= 1 - 0.75f * std::pow(Clamp01(1 - std::hypot(x - cx, y - cy) / size), 0.8f);
            return 1 - clear;
        }
        case ParticleLook::Paper: return Soft(std::min(0.9f - std::abs(x), 0.55f - std::abs(y)));
    }
    return 0;
}

}  // namespace

std::shared_ptr<Sprite> SpriteOf(ParticleLook look) {
    // Built once, on first use, and not destroyed at exit.
    static const auto& sprites = *new auto([] {
        const auto looks = EnumValues<ParticleLook>();
        Image image;
        image.Width = Side * static_cast<int>(looks.size());
        image.Height = Side;
        image.Pixels.assign(static_cast<size_t>(image.Width * image.Height * 4), 255);
        for (size_t i = 0; i < image.Pixels.size() / 4; ++i) {
            int column = static_cast<int>(i) % image.Width, row = static_cast<int>(i) / image.Width;
            // The 60 pixels within the border span -1 to 1. Column 2 lies at -0.983 and is drawn;
            // column 1 lies at -1.017 and stays clear.
            float scale = 2.0f / (Side - 2 * Border);
            float x = (static_cast<float>(column % Side) + 0.5f - Side / 2) * scale;
            float y = (Side / 2 - static_cast<float>(row) - 0.5f) * scale;
            bool inside = std::abs(x) < 1 && std::abs(y) < 1;
            float opacity = inside ? Clamp01(Opacity(looks[static_cast<size_t>(column / Side)], x, y)) : 0;
            image.Pixels[i * 4 + 3] = static_cast<uint8_t>(opacity * 255 + 0.5f);
        }
        std::vector<std::shared_ptr<Sprite>> made;
        auto texture = Texture::From(std::move(image));
        for (size_t i = 0; i < looks.size(); ++i) {
            auto sprite = Sprite::Whole(texture);
            sprite->Region = {static_cast<float>(i * Side), 0, Side, Side};
            sprite->UntrimmedSize = sprite->Region.Size();
            made.push_back(std::move(sprite));
        }
        return made;
    }());
    auto index = static_cast<size_t>(look);
    // A value outside the list gets the first look.
    return sprites[index < sprites.size() ? index : 0];
}

}  // namespace Engine
