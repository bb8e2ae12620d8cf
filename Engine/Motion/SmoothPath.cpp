/*
 * Lays a smooth curve through points and walks it at even speed. The constructor samples the curve
 * and sums the distances; At looks a share of the length up in those sums.
 */
#include <algorithm>

#include "Engine/Motion/Tween.h"

namespace Engine {
namespace {

// A point between b and c; a and d give the direction at both.
Vec3 Between(Vec3 a, Vec3 b, Vec3 c, Vec3 d, float r) {
    // A Catmull-Rom spline: r = 0 gives b and r = 1 gives c.
    return (b * 2 + (c - a) * r + (a * 2 - b * 5 + c * 4 - d) * (r * r) + (b * 3 - a - c * 3 + d) * (r * r * r)) * 0.5f;
}

}  // namespace

SmoothPath::SmoothPath(std::vector<Vec3> points, int resolution) : _points(std::move(points)) {
    if (_points.empty()) return;
    resolution = std::max(resolution, 1);
    size_t last = _points.size() - 1;
    _samples.push_back(_points.front());
    _distances.push_back(0);
    for (size_t i = 0; i < last; ++i) {
        Vec3 b = _points[i], c = _points[i + 1];
        // The ends have no outer neighbour, so one is mirrored; two points alone thus give a
        // straight line.
        Vec3 a = i > 0 ? _points[i - 1] : b * 2 - c;
        Vec3 d = i + 1 < last ? _points[i + 2] : c * 2 - b;
        for (int step = 1; step <= resolution; ++step) {
            // The point itself, free of rounding.
            Vec3 next = step == resolution ? c : Between(a, b, c, d, static_cast<float>(step) / resolution);
            _distances.push_back(_distances.back() + (next - _samples.back()).Length());
            _samples.push_back(next);
        }
    }
}

float SmoothPath::Length() const {
    return _distances.empty() ? 0 : _distances.back();
}

Vec3 SmoothPath::At(float ratio) const {
    if (_samples.empty()) return {};
    if (!(ratio > 0)) return _samples.front();
    if (ratio >= 1) return _samples.back();
    float distance = ratio * Length();
    // The first sample strictly beyond the distance, so the divisor below is above 0 even when
    // points coincide. With distances 0, 2, 2, 6 and 3 wanted, it is the last one, a quarter of
    // the way.
    size_t next =
        static_cast<size_t>(std::upper_bound(_distances.begin(), _distances.end(), distance) - _distances.begin());
    if (next >= _samples.size()) return _samples.back();
    float from = _distances[next - 1];
    return Lerp(_samples[next - 1], _samples[next], (distance - from) / (_distances[next] - from));
}

}  // namespace Engine
