/*
 * Rounds doubles to whole numbers that stay within their type, and turns numbers into text and
 * back with to_chars and from_chars, which ignore the locale.
 */
#include "Engine/Data/Numbers.h"

#include <charconv>
#include <cmath>
#include <limits>

namespace Engine {
namespace {

// For int32, Beyond is (1073741823 + 1) * 2 = 2147483648, a power of two and so exact as a double.
// NaN is sorted out first, as it would slip past both comparisons and reach the cast.
template <class Int>
Int Fit(double whole) {
    // The largest int64 has no double of its own; the comparison uses the first one beyond the range.
    constexpr double Beyond = static_cast<double>(std::numeric_limits<Int>::max() / 2 + 1) * 2;
    if (std::isnan(whole)) return 0;
    if (whole >= Beyond) return std::numeric_limits<Int>::max();
    if (whole <= -Beyond) return std::numeric_limits<Int>::min();
    return static_cast<Int>(whole);
}

template <class T>
std::optional<T> Read(std::string_view text) {
    // from_chars takes no plus sign. "+5" loses it and gives 5, while "+-5" keeps it and is
    // refused instead of becoming -5.
    if (text.size() > 1 && text[0] == '+' && text[1] != '-') text.remove_prefix(1);
    T value{};
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
    if constexpr (std::is_floating_point_v<T>) {
        // from_chars also accepts "inf" and "nan".
        if (!std::isfinite(value)) return std::nullopt;
    }
    return value;
}

template <class T>
std::string Shortest(T value) {
    char buffer[64];
    auto [end, error] = std::to_chars(buffer, buffer + sizeof(buffer), value);
    return std::string(buffer, end);
}

}  // namespace

int32_t FloorToInt(double value) {
    return Fit<int32_t>(std::floor(value));
}
int32_t TowardZero(double value) {
    return Fit<int32_t>(std::trunc(value));
}
int32_t HalfToEven(double value) {
    // nearbyint follows the current rounding mode; half to even is the default, and another mode
    // would change this result.
    return Fit<int32_t>(std::nearbyint(value));
}
int64_t TowardZero64(double value) {
    return Fit<int64_t>(std::trunc(value));
}
int64_t HalfToEven64(double value) {
    return Fit<int64_t>(std::nearbyint(value));
}

std::optional<int32_t> ReadInt(std::string_view text) {
    return Read<int32_t>(text);
}
std::optional<int64_t> ReadInt64(std::string_view text) {
    return Read<int64_t>(text);
}
std::optional<float> ReadFloat(std::string_view text) {
    return Read<float>(text);
}
std::optional<double> ReadDouble(std::string_view text) {
    return Read<double>(text);
}

std::string ToText(float value) {
    return Shortest(value);
}
std::string ToText(double value) {
    return Shortest(value);
}

double Widen(float value) {
    // Whole numbers below 2^24 are exact in their shortest text too, so the way through text would
    // give the same and is saved.
    if (value == std::trunc(value) && std::fabs(value) < 16777216.0f) return value;
    if (!std::isfinite(value)) return value;
    char buffer[64];
    auto written = std::to_chars(buffer, buffer + sizeof(buffer), value);
    double wide = 0;
    std::from_chars(buffer, written.ptr, wide);
    // A text that lies between two floats could round to the other one on the way back.
    return static_cast<float>(wide) == value ? wide : value;
}

}  // namespace Engine
