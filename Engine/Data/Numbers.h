// Rounding by name, because each rule of the game states its own, and numbers from and to text. A float that no int can
// hold becomes the nearest end of the range, and NaN becomes 0; a plain cast would be undefined.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace Engine {

int32_t FloorToInt(double value);
int32_t TowardZero(double value);  // 2.9 gives 2, -2.9 gives -2
int32_t HalfToEven(double value);  // 2.5 gives 2, 3.5 gives 4
int64_t TowardZero64(double value);
int64_t HalfToEven64(double value);

// Nothing unless the whole text is the number. Whole numbers may carry a sign; a float is never NaN or infinite.
std::optional<int32_t> ReadInt(std::string_view text);
std::optional<int64_t> ReadInt64(std::string_view text);
std::optional<float> ReadFloat(std::string_view text);
std::optional<double> ReadDouble(std::string_view text);

// The shortest text that reads back as the same number.
std::string ToText(float value);
std::string ToText(double value);

// The double with the same shortest text: 0.1f gives 0.1, where a plain conversion gives 0.10000000149011612.
double Widen(float value);

}  // namespace Engine
