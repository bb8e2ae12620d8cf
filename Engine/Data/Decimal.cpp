/*
 * Calculates with whole digits and a scale that counts the decimals. The operators enlarge their
 * operands to 256 bits, compute there and hand the result to Round, which cuts it to at most 28
 * decimals in a single rounding. Doubles come in through their decimal text and go out the same
 * way.
 */
#include "Engine/Data/Decimal.h"

#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <stdexcept>

namespace Engine {
namespace {

using Wide = _BitInt(256);  // holds every product and every enlarged dividend

constexpr int MostDecimals = 28;
constexpr Wide Largest = (Wide(1) << 96) - 1;  // 7.9 * 10^28

Wide PowerOfTen(int exponent) {
    Wide power = 1;
    for (; exponent > 0; --exponent) power *= 10;
    return power;
}

}  // namespace

// The nearest number that has room.
template <class T>
Decimal Decimal::Round(T exact, int scale) {
    bool isNegative = exact < 0;
    Wide digits = isNegative ? -exact : exact;
    int surplus = std::max(0, scale - MostDecimals);
    while (digits / PowerOfTen(surplus) > Largest) ++surplus;
    // Only digits behind the point may be dropped. 10^29 with scale 0 would have to lose one
    // before it, so it throws.
    if (surplus > scale) throw std::overflow_error("the number is too large for a decimal");
    Wide unit = PowerOfTen(surplus), rest = digits % unit;
    digits /= unit;
    // The rest is judged once against the full unit: 25 with a unit of 10 gives 2, 35 gives 4, and
    // 251 with a unit of 100 gives 3.
    if (rest * 2 > unit || (rest * 2 == unit && surplus > 0 && digits % 2 != 0)) ++digits;
    scale -= surplus;
    for (; scale > 0 && digits % 10 == 0; --scale) digits /= 10;
    return {static_cast<Digits>(isNegative ? -digits : digits), scale};
}

Decimal operator+(const Decimal& a, const Decimal& b) {
    int scale = std::max(a._scale, b._scale);
    return Decimal::Round(a._digits * PowerOfTen(scale - a._scale) + b._digits * PowerOfTen(scale - b._scale), scale);
}
Decimal operator*(const Decimal& a, const Decimal& b) {
    return Decimal::Round(Wide(a._digits) * b._digits, a._scale + b._scale);
}
Decimal operator/(const Decimal& a, const Decimal& b) {
    if (b._digits == 0) throw std::domain_error("a decimal is divided by zero");
    // Enough digits for any quotient, and one more for what was left over.
    constexpr int More = MostDecimals + 12;
    Wide dividend = a._digits * PowerOfTen(More), quotient = dividend / b._digits;
    // 1/3 leaves 40 threes and a remainder, so a 1 is appended behind them. Without it a quotient
    // slightly above a half would look like an exact tie and could go down to the even digit. The
    // sign comes from the operands because the quotient itself may be 0.
    bool isExact = quotient * b._digits == dividend;
    int sign = (a._digits < 0) == (b._digits < 0) ? 1 : -1;
    return Decimal::Round(quotient * 10 + (isExact ? 0 : sign), a._scale - b._scale + More + 1);
}

std::strong_ordering operator<=>(const Decimal& a, const Decimal& b) {
    int scale = std::max(a._scale, b._scale);
    Wide difference = a._digits * PowerOfTen(scale - a._scale) - b._digits * PowerOfTen(scale - b._scale);
    return difference < 0   ? std::strong_ordering::less
           : difference > 0 ? std::strong_ordering::greater
                            : std::strong_ordering::equal;
}

Decimal Decimal::FromDouble(double value) {
    // Written as a negation so that NaN, which fails the comparison, throws as well.
    if (!(std::abs(value) < 7.9e28)) throw std::overflow_error("the number is too large for a decimal");
    char text[40];
    std::snprintf(text, sizeof(text), "%.14e", value);  // "-1.23456789012345e+03"
    Digits digits = 0;
    const char* place = text;
    for (; *place != 'e'; ++place)
        if (*place >= '0' && *place <= '9') digits = digits * 10 + (*place - '0');
    // 0.1 is written as 1.00000000000000e-01: digits 10^14 with scale 15, which Round shortens to
    // 1 with scale 1.
    int scale = 14 - std::atoi(place + 1);
    Wide exact = *text == '-' ? -digits : digits;
    if (scale < 0) return Round(exact * PowerOfTen(-scale), 0);
    return scale > MostDecimals + 20 ? Decimal() : Round(exact, scale);
}

double Decimal::ToDouble() const {
    return std::strtod(ToText().c_str(), nullptr);
}

std::string Decimal::ToText() const {
    std::string text;
    Digits left = _digits < 0 ? -_digits : _digits;
    // The digits come out last first and are turned round at the end. Running on up to the scale
    // supplies missing zeros: 5 with scale 2 gives 0.05.
    for (int place = 0; left > 0 || place <= _scale; ++place, left /= 10) {
        if (place == _scale && place > 0) text += '.';
        text += static_cast<char>('0' + static_cast<int>(left % 10));
    }
    if (_digits < 0) text += '-';
    return {text.rbegin(), text.rend()};
}

}  // namespace Engine
