// Arithmetic that the engine doesn't have, and the check of the application's version.
#pragma once

#include <algorithm>
#include <cmath>
#include <string_view>

#include "Engine/Core/Math.h"
#include "Game/Engine.h"

namespace Game::MathUtils {

// Above 0 when the application is newer than the text says, 0 when equal. An unreadable text is logged and gives -1.
int CheckVersion(std::string_view version);

inline float ClampAngle(float degrees) {  // into -180 to 180
    degrees = std::fmod(degrees, 360.0f);
    if (degrees > 180) return degrees - 360;
    return degrees < -180 ? degrees + 360 : degrees;
}
inline Vec3 ClampAngles(Vec3 degrees) {
    return {ClampAngle(degrees.X), ClampAngle(degrees.Y), ClampAngle(degrees.Z)};
}

constexpr bool IsEven(int value) {
    return value % 2 == 0;
}
constexpr int ToNearestEven(int value, int maximum) {
    return IsEven(value) ? value : std::min(value + 1, maximum);
}
template <class T>
constexpr bool IsWithin(T value, T minimum, T maximum) {  // both included
    return value >= minimum && value <= maximum;
}

constexpr float SmoothStep(float from, float to, float ratio) {
    ratio = Clamp01(ratio);
    return Lerp(from, to, ratio * ratio * (3 - 2 * ratio));
}
constexpr Vec2 SmoothStep(Vec2 from, Vec2 to, float ratio) {
    return {SmoothStep(from.X, to.X, ratio), SmoothStep(from.Y, to.Y, ratio)};
}
constexpr Vec3 SmoothStep(Vec3 from, Vec3 to, float ratio) {
    return {SmoothStep(from.XY(), to.XY(), ratio), SmoothStep(from.Z, to.Z, ratio)};
}
// From one range into another; either may run backwards.
constexpr float ReMapNumber(float value, float oldMinimum, float oldMaximum, float newMinimum, float newMaximum) {
    return (value - oldMinimum) * (newMaximum - newMinimum) / (oldMaximum - oldMinimum) + newMinimum;
}

constexpr bool Contains(const Rect& rect, Vec2 point) {
    return rect.Contains(point);
}
constexpr Rect Scale(const Rect& rect, Vec2 by) {
    return {rect.X * by.X, rect.Y * by.Y, rect.Width * by.X, rect.Height * by.Y};
}
constexpr Rect Scale(const Rect& rect, float by) {
    return Scale(rect, Vec2{by, by});
}
constexpr Rect Crop(const Rect& rect, float margin) {  // grows it; a negative margin shrinks it
    return {rect.X - margin, rect.Y - margin, rect.Width + 2 * margin, rect.Height + 2 * margin};
}
// What the source must be divided by to cover the target.
constexpr float MaxScaleKeepAspect(Vec2 source, Vec2 target) {
    return source.X / source.Y > target.X / target.Y ? source.Y / target.Y : source.X / target.X;
}

inline float LinearToDecibel(float level) {
    return level == 0 ? -144 : 20 * std::log10(level);
}
inline float DecibelToLinear(float decibels) {
    return std::pow(10.0f, decibels / 20);
}

}  // namespace Game::MathUtils
