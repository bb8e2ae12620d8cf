// Vectors, colours, rectangles and the 2D placement that everything drawn shares. Plain values, no allocation.
#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>

namespace Engine {

inline constexpr float Pi = 3.14159265358979f;
inline constexpr float Radians(float degrees) { return degrees * (Pi / 180.0f); }
inline constexpr float Degrees(float radians) { return radians * (180.0f / Pi); }

template <class T>
constexpr T Lerp(T from, T to, float ratio) {
    return from + (to - from) * ratio;
}
constexpr float Clamp01(float value) { return std::clamp(value, 0.0f, 1.0f); }

struct Vec2 {
    float X = 0, Y = 0;

    constexpr Vec2 operator+(Vec2 o) const { return {X + o.X, Y + o.Y}; }
    constexpr Vec2 operator-(Vec2 o) const { return {X - o.X, Y - o.Y}; }
    constexpr Vec2 operator*(Vec2 o) const { return {X * o.X, Y * o.Y}; }
    constexpr Vec2 operator*(float s) const { return {X * s, Y * s}; }
    constexpr Vec2 operator/(float s) const { return {X / s, Y / s}; }
    constexpr Vec2 operator-() const { return {-X, -Y}; }
    constexpr Vec2& operator+=(Vec2 o) { return *this = *this + o; }
    constexpr Vec2& operator-=(Vec2 o) { return *this = *this - o; }
    constexpr bool operator==(const Vec2&) const = default;
    float Length() const { return std::sqrt(X * X + Y * Y); }
    Vec2 Normalized() const {
        float length = Length();
        return length > 0 ? *this / length : Vec2{};
    }
};

struct Vec3 {
    float X = 0, Y = 0, Z = 0;

    constexpr Vec3() = default;
    constexpr Vec3(float x, float y, float z = 0) : X(x), Y(y), Z(z) {}
    constexpr Vec3(Vec2 v, float z = 0) : X(v.X), Y(v.Y), Z(z) {}

    constexpr Vec2 XY() const { return {X, Y}; }
    constexpr Vec3 operator+(Vec3 o) const { return {X + o.X, Y + o.Y, Z + o.Z}; }
    constexpr Vec3 operator-(Vec3 o) const { return {X - o.X, Y - o.Y, Z - o.Z}; }
    constexpr Vec3 operator*(Vec3 o) const { return {X * o.X, Y * o.Y, Z * o.Z}; }
    constexpr Vec3 operator*(float s) const { return {X * s, Y * s, Z * s}; }
    constexpr Vec3 operator/(float s) const { return {X / s, Y / s, Z / s}; }
    constexpr Vec3 operator-() const { return {-X, -Y, -Z}; }
    constexpr Vec3& operator+=(Vec3 o) { return *this = *this + o; }
    constexpr Vec3& operator-=(Vec3 o) { return *this = *this - o; }
    constexpr bool operator==(const Vec3&) const = default;
    float Length() const { return std::sqrt(X * X + Y * Y + Z * Z); }
};

struct Vec4 {
    float X = 0, Y = 0, Z = 0, W = 0;
    constexpr bool operator==(const Vec4&) const = default;
};

// Straight (not premultiplied) colour, 0 to 1.
struct Color {
    float R = 1, G = 1, B = 1, A = 1;

    static constexpr Color Bytes(int r, int g, int b, int a = 255) {
        return {r / 255.0f, g / 255.0f, b / 255.0f, a / 255.0f};
    }
    constexpr Color WithAlpha(float alpha) const { return {R, G, B, alpha}; }
    constexpr Color operator+(Color o) const { return {R + o.R, G + o.G, B + o.B, A + o.A}; }
    constexpr Color operator-(Color o) const { return {R - o.R, G - o.G, B - o.B, A - o.A}; }
    constexpr Color operator*(Color o) const { return {R * o.R, G * o.G, B * o.B, A * o.A}; }
    constexpr Color operator*(float s) const { return {R * s, G * s, B * s, A * s}; }
    constexpr bool operator==(const Color&) const = default;
    // Four bytes in memory order r, g, b, a, as vertices carry them.
    uint32_t Packed() const {
        auto byte = [](float v) { return static_cast<uint32_t>(Clamp01(v) * 255.0f + 0.5f); };
        return byte(R) | byte(G) << 8 | byte(B) << 16 | byte(A) << 24;
    }
};
inline constexpr Color White{1, 1, 1, 1};
inline constexpr Color Black{0, 0, 0, 1};
inline constexpr Color Transparent{0, 0, 0, 0};

struct Rect {
    float X = 0, Y = 0, Width = 0, Height = 0;

    constexpr float Right() const { return X + Width; }
    constexpr float Bottom() const { return Y + Height; }  // the far edge on the y axis, whichever way y runs
    constexpr Vec2 Position() const { return {X, Y}; }
    constexpr Vec2 Size() const { return {Width, Height}; }
    constexpr Vec2 Center() const { return {X + Width / 2, Y + Height / 2}; }
    constexpr bool Contains(Vec2 p) const { return p.X >= X && p.Y >= Y && p.X < Right() && p.Y < Bottom(); }
    constexpr bool Overlaps(const Rect& o) const {
        return X < o.Right() && o.X < Right() && Y < o.Bottom() && o.Y < Bottom();
    }
    constexpr bool Empty() const { return Width <= 0 || Height <= 0; }
    constexpr bool operator==(const Rect&) const = default;
    // The smallest rectangle around both; an empty one adds nothing.
    constexpr Rect Union(const Rect& o) const {
        if (Empty()) return o;
        if (o.Empty()) return *this;
        float x = std::min(X, o.X), y = std::min(Y, o.Y);
        return {x, y, std::max(Right(), o.Right()) - x, std::max(Bottom(), o.Bottom()) - y};
    }
    constexpr Rect Intersect(const Rect& o) const {
        float x = std::max(X, o.X), y = std::max(Y, o.Y);
        float right = std::min(Right(), o.Right()), bottom = std::min(Bottom(), o.Bottom());
        return right > x && bottom > y ? Rect{x, y, right - x, bottom - y} : Rect{x, y, 0, 0};
    }
};

// A 2D placement: p' = (A p.x + C p.y + X, B p.x + D p.y + Y). Parent * child applies the child's first.
struct Affine {
    float A = 1, B = 0, C = 0, D = 1, X = 0, Y = 0;

    static Affine From(Vec2 position, float degrees, Vec2 scale) {
        if (degrees == 0) return {scale.X, 0, 0, scale.Y, position.X, position.Y};
        float c = std::cos(Radians(degrees)), s = std::sin(Radians(degrees));
        return {c * scale.X, s * scale.X, -s * scale.Y, c * scale.Y, position.X, position.Y};
    }
    static constexpr Affine Translation(Vec2 by) { return {1, 0, 0, 1, by.X, by.Y}; }
    static constexpr Affine Scaling(Vec2 by) { return {by.X, 0, 0, by.Y, 0, 0}; }

    constexpr Vec2 operator*(Vec2 p) const { return {A * p.X + C * p.Y + X, B * p.X + D * p.Y + Y}; }
    constexpr Affine operator*(const Affine& o) const {
        return {A * o.A + C * o.B,     B * o.A + D * o.B,     A * o.C + C * o.D,
                B * o.C + D * o.D,     A * o.X + C * o.Y + X, B * o.X + D * o.Y + Y};
    }
    constexpr bool operator==(const Affine&) const = default;
    constexpr Vec2 Direction(Vec2 v) const { return {A * v.X + C * v.Y, B * v.X + D * v.Y}; }
    constexpr float Determinant() const { return A * D - B * C; }
    // A flattened placement (scale 0) has no inverse; it answers the one that maps everything to the origin.
    constexpr Affine Inverse() const {
        float determinant = Determinant();
        if (determinant == 0) return {0, 0, 0, 0, 0, 0};
        float i = 1 / determinant;
        return {D * i, -B * i, -C * i, A * i, (C * Y - D * X) * i, (B * X - A * Y) * i};
    }
    Rect Bounds(const Rect& r) const {
        Vec2 p[] = {*this * Vec2{r.X, r.Y}, *this * Vec2{r.Right(), r.Y}, *this * Vec2{r.Right(), r.Bottom()},
                    *this * Vec2{r.X, r.Bottom()}};
        float left = std::min({p[0].X, p[1].X, p[2].X, p[3].X}), right = std::max({p[0].X, p[1].X, p[2].X, p[3].X});
        float top = std::min({p[0].Y, p[1].Y, p[2].Y, p[3].Y}), bottom = std::max({p[0].Y, p[1].Y, p[2].Y, p[3].Y});
        return {left, top, right - left, bottom - top};
    }
};

}  // namespace Engine
