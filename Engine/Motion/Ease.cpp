/*
 * Turns a tween's even progress into an eased one, by a named ease or by a curve of keys. Apply
 * finds the family of an ease and forms its "out" and "in-out" from the "in" half that ApplyIn
 * computes, while Curve::At blends between the two keys around a time.
 */
#include <cmath>

#include "Engine/Motion/Tween.h"

namespace Engine {
namespace {

// Four parabolas that meet at 1, with lows of 0.75, 0.9375 and 0.984375 between them.
float BounceOut(float r) {
    constexpr float Strength = 7.5625f, Width = 2.75f;
    if (r < 1 / Width) return Strength * r * r;
    if (r < 2 / Width) return Strength * (r - 1.5f / Width) * (r - 1.5f / Width) + 0.75f;
    if (r < 2.5f / Width) return Strength * (r - 2.25f / Width) * (r - 2.25f / Width) + 0.9375f;
    return Strength * (r - 2.625f / Width) * (r - 2.625f / Width) + 0.984375f;
}

// The "in" half of each family, `in` being its first member; the others are mirrored from it.
float ApplyIn(Ease in, float r) {
    constexpr float Overshoot = 1.70158f, Swing = 0.3f;
    switch (in) {
        case Ease::SineIn: return 1 - std::cos(r * Pi / 2);
        case Ease::QuadIn: return r * r;
        case Ease::CubicIn: return r * r * r;
        case Ease::QuartIn: return r * r * r * r;
        case Ease::QuintIn: return r * r * r * r * r;
        // Gives about 0.001 at 0, not 0; Apply answers the ends itself.
        case Ease::ExpoIn: return std::exp2(10 * (r - 1));
        case Ease::CircIn: return 1 - std::sqrt(1 - r * r);
        case Ease::BackIn: return r * r * ((Overshoot + 1) * r - Overshoot);
        case Ease::ElasticIn: return -std::exp2(10 * (r - 1)) * std::sin((r - 1 - Swing / 4) * 2 * Pi / Swing);
        case Ease::BounceIn: return 1 - BounceOut(1 - r);
        default: return r;
    }
}

}  // namespace

float Apply(Ease ease, float ratio) {
    // Written this way round so that NaN gives 0 too.
    if (!(ratio > 0)) return 0;
    if (ratio >= 1) return 1;
    // Relies on the enum listing each family as in, out, in-out from SineIn on: place 4 belongs to
    // the family starting at 3 and is its "out".
    int place = static_cast<int>(ease) - static_cast<int>(Ease::SineIn);
    if (place < 0) return ratio;
    Ease in = static_cast<Ease>(static_cast<int>(Ease::SineIn) + place / 3 * 3);
    switch (place % 3) {
        case 0: return ApplyIn(in, ratio);
        case 1: return 1 - ApplyIn(in, 1 - ratio);
        // For a square at 0.75: 1 - 0.5 * 0.5 / 2 = 0.875.
        default: return ratio < 0.5f ? ApplyIn(in, ratio * 2) / 2 : 1 - ApplyIn(in, 2 - ratio * 2) / 2;
    }
}

float Curve::At(float time) const {
    if (Keys.empty()) return 0;
    if (!(time > Keys.front().Time)) return Keys.front().Value;
    for (size_t i = 1; i < Keys.size(); ++i) {
        const Key &a = Keys[i - 1], &b = Keys[i];
        // Needs keys in order of time. Of two keys at one time the later wins, and the width below
        // is never 0.
        if (time >= b.Time) continue;
        if (!std::isfinite(a.OutSlope) || !std::isfinite(b.InSlope)) return a.Value;  // a step
        float width = b.Time - a.Time, r = (time - a.Time) / width;
        float r2 = r * r, r3 = r2 * r;
        // A cubic Hermite blend; slopes are per unit of time, hence the factor width.
        return (2 * r3 - 3 * r2 + 1) * a.Value + (r3 - 2 * r2 + r) * width * a.OutSlope + (3 * r2 - 2 * r3) * b.Value +
               (r3 - r2) * width * b.InSlope;
    }
    return Keys.back().Value;
}

}  // namespace Engine
