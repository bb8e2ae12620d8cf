// Numbers as people write them: 28 significant digits to the base of ten, so that 0.1, prices and halves of points are
// exact and their sums are too. What doesn't fit is rounded, halves to the even digit.
#pragma once

#include <compare>
#include <concepts>
#include <cstdint>
#include <string>

namespace Engine {

class Decimal {
public:
    constexpr Decimal() = default;
    template <std::integral T>
    constexpr Decimal(T whole) : _digits(whole) {}  // NOLINT: converts
    // To 15 significant digits, which is what a double knows for sure. Throws std::overflow_error beyond 7.9 * 10^28.
    static Decimal FromDouble(double value);

    double ToDouble() const;
    std::string ToText() const;  // "-1.05"

    // All throw std::overflow_error when the result is too large; dividing by zero throws std::domain_error.
    friend Decimal operator+(const Decimal& a, const Decimal& b);
    friend Decimal operator-(const Decimal& a, const Decimal& b) { return a + Decimal(-b._digits, b._scale); }
    friend Decimal operator*(const Decimal& a, const Decimal& b);
    friend Decimal operator/(const Decimal& a, const Decimal& b);
    friend std::strong_ordering operator<=>(const Decimal& a, const Decimal& b);
    friend bool operator==(const Decimal& a, const Decimal& b) { return (a <=> b) == 0; }

private:
    using Digits = __int128;
    constexpr Decimal(Digits digits, int scale) : _digits(digits), _scale(scale) {}
    template <class Wide>
    static Decimal Round(Wide digits, int scale);

    Digits _digits = 0;
    int _scale = 0;  // how many of the digits stand behind the point
};

}  // namespace Engine
