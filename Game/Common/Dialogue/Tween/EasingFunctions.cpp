/*
 * Turns a progress from 0 to 1 into a value between two numbers along a chosen curve. Tween takes
 * the number of the EasingType as an index into Curves, passes the progress to that function and
 * stretches the result from start to end. Nothing is kept between calls. Only the first three
 * curves clamp their input; the others need a progress that is already within 0 to 1, and the
 * circular ones can give NaN outside it.
 */
#include "Game/Common/Dialogue/Tween/EasingFunctions.h"

#include <cmath>
#include <stdexcept>

namespace Game {
namespace {

constexpr float Pi = 3.1415927f, Back = 1.70158f, WideBack = Back * 1.525f;
constexpr float Period = 0.3f, Shift = Period / 4;  // of the elastic ones

float Clamped(float t) {
    return std::clamp(t, 0.0f, 1.0f);
}
float Exp2(float x) {
    return std::pow(2.0f, x);
}
// Accepts what rounding leaves within a millionth of 1, so that the elastic curves can finish
// exactly there.
bool IsEnd(float t) {
    return std::abs(t - 1) < 0.000001f;
}

float OutPower(float t, int power) {
    return 1 - std::pow(1 - t, static_cast<float>(power));
}
// A power on both sides of the middle.
float InOutPower(float t, int power) {
    // With power 2, t = 0.25 gives p = 0.5 and so 0.125; t = 0.75 gives p = 1.5, a rest of 0.25
    // and so 0.875.
    float p = 2 * t;
    if (p < 1) return std::pow(p, static_cast<float>(power)) / 2;
    float rest = std::pow(2 - p, static_cast<float>(power));
    return 1 - rest / 2;
}
float Hop(float t, float height) {
    return 7.5625f * t * t + height;
}
// Pieces of one parabola that meet at 1: at t = 0.36363637 the first reaches 7.5625 * 0.1322 = 1,
// and the second starts at 7.5625 * 0.0331 + 0.75 = 1.
float OutBounce(float t) {
    if (t < 0.36363637f) return Hop(t, 0);
    if (t < 0.72727275f) return Hop(t - 0.54545456f, 0.75f);
    if (t < 2.5 / 2.75) return Hop(t - 0.8181818f, 0.9375f);
    return Hop(t - 0.95454544f, 0.984375f);
}
// The shift by a quarter of the period makes Wave(0) equal to -1, so the outgoing elastic curve
// begins at 1 - 1 = 0.
float Wave(float t) {
    return std::sin((t - Shift) * 2 * Pi / Period);
}

// From 0 to 1, in the order of EasingType.
using Curve = float (*)(float t);
constexpr Curve Curves[] = {
    Clamped,
    [](float t) {
        t = Clamped(t);
        return t * t * (3 - 2 * t);
    },
    [](float t) {
        // Without the clamp, a t above 1 would raise a negative number to the power of 2.2 below,
        // which is NaN.
        t = Clamped(t);
        return (std::sin(t * Pi * (0.2f + 2.5f * t * t * t)) * std::pow(1 - t, 2.2f) + t) * (1 + 1.2f * (1 - t));
    },
    [](float t) { return t * t; },
    [](float t) { return OutPower(t, 2); },
    [](float t) { return InOutPower(t, 2); },
    [](float t) { return t * t * t; },
    [](float t) { return OutPower(t, 3); },
    [](float t) { return InOutPower(t, 3); },
    [](float t) { return t * t * t * t; },
    [](float t) { return OutPower(t, 4); },
    [](float t) { return InOutPower(t, 4); },
    [](float t) { return t * t * t * t * t; },
    [](float t) { return OutPower(t, 5); },
    [](float t) { return InOutPower(t, 5); },
    [](float t) { return 1 - std::cos(t * Pi / 2); },
    [](float t) { return std::sin(t * Pi / 2); },
    [](float t) { return (1 - std::cos(t * Pi)) / 2; },
    [](float t) { return Exp2(10 * (t - 1)); },
    [](float t) { return 1 - Exp2(-10 * t); },
    [](float t) { return t < 0.5f ? Exp2(10 * (2 * t - 1)) / 2 : 1 - Exp2(-10 * (2 * t - 1)) / 2; },
    [](float t) { return 1 - std::sqrt(1 - t * t); },
    [](float t) { return std::sqrt(1 - (t - 1) * (t - 1)); },
    [](float t) {
        float p = 2 * t;
        return p < 1 ? (1 - std::sqrt(1 - p * p)) / 2 : (std::sqrt(1 - (p - 2) * (p - 2)) + 1) / 2;
    },
    [](float t) { return 1 - OutBounce(1 - t); },
    OutBounce,
    [](float t) { return t < 0.5f ? (1 - OutBounce(1 - 2 * t)) / 2 : (OutBounce(2 * t - 1) + 1) / 2; },
    [](float t) { return t * t * ((Back + 1) * t - Back); },
    [](float t) {
        t -= 1;
        return t * t * ((Back + 1) * t + Back) + 1;
    },
    [](float t) {
        float p = 2 * t;
        if (p < 1) return p * p * ((WideBack + 1) * p - WideBack) / 2;
        p -= 2;
        return (p * p * ((WideBack + 1) * p + WideBack) + 2) / 2;
    },
    [](float t) { return t == 0 || IsEnd(t) ? std::round(t) : -Exp2(10 * (t - 1)) * Wave(t - 1); },
    [](float t) { return t == 0 || IsEnd(t) ? std::round(t) : 1 + Exp2(-10 * t) * Wave(t); },
    [](float t) {
        // The formula alone would give about 1.0002 at t = 1, because the wave has not quite died
        // down.
        if (t == 0 || IsEnd(t)) return std::round(t);
        float p = 2 * t, u = p - 1;
        return p < 1 ? -Exp2(10 * u) * Wave(u) / 2 : 1 + Exp2(-10 * u) * Wave(u) / 2;
    },
};

}  // namespace

float EasingFunctions::Tween(EasingType type, float start, float end, float value) {
    auto number = static_cast<int>(type);
    if (number < 0 || number >= static_cast<int>(std::size(Curves)))
        throw std::invalid_argument("Unsupported easing type: " + std::to_string(number));
    // The result can pass start or end on the way: EaseInBack gives about -0.088 at 0.5, which is
    // -8.8 when going from 0 to 100.
    return start + (end - start) * Curves[number](value);
}

}  // namespace Game
