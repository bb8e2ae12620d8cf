// Texts with numbers and dates filled in. The patterns come from translators and tables, so a bad one never fails: the
// pattern itself is the result, and a warning is logged.
//
//     Format("{0}/{1}", 3, 10)             3/10
//     Format("{0:F2} {0:0.#}", 2.5)        2.50 2.5
//     Format("{0:N0} {0:00000}", 1234)     1,234 01234
//     Format("{0:HH:mm}", time)            14:05
//     Format("{{{0,4}}}", 7)               {   7}
//
// Numbers know F, G, N, D, X, E, P with a count of digits, and patterns of 0 # . , % 'text' with ; between the forms
// for positive, negative and zero. Halves are rounded away from zero, by the number as it is written: 2.675 gives 2.68.
#pragma once

#include <cstdint>
#include <initializer_list>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <variant>
#include <vector>

#include "Engine/Data/DateTime.h"

namespace Engine {

class FormatArgument {
public:
    template <class T>
    FormatArgument(const T& value) {  // NOLINT: converts
        if constexpr (std::is_same_v<T, bool>)
            _value = std::string(value ? "True" : "False");
        else if constexpr (std::is_same_v<T, char>)
            _value = std::string(1, value);
        else if constexpr (std::is_enum_v<T>)
            _value = NameOf(value);
        else if constexpr (std::is_integral_v<T>)
            _value = static_cast<int64_t>(value);
        else if constexpr (std::is_floating_point_v<T> || std::is_same_v<T, DateTime>)
            _value = value;
        else
            _value = std::string(std::string_view(value));
    }
    std::string ToText(std::string_view form) const;

private:
    template <class E>
    static std::string NameOf(E value) {
        if constexpr (requires { DescribeEnum(static_cast<E*>(nullptr)); })
            return DescribeEnum(static_cast<E*>(nullptr)).NameOf(static_cast<int64_t>(value));
        else
            return std::to_string(static_cast<int64_t>(value));
    }
    std::variant<int64_t, float, double, DateTime, std::string> _value;
};

std::string FormatAll(std::string_view pattern, std::span<const FormatArgument> arguments);
template <class... Args>
std::string Format(std::string_view pattern, const Args&... args) {
    return FormatAll(pattern, std::initializer_list<FormatArgument>{args...});
}

// One number by one form: FormatNumber(0.5, "0.00").
std::string FormatNumber(double number, std::string_view form);
std::string FormatNumber(int64_t number, std::string_view form);

}  // namespace Engine
