// The one form in which dates are saved and sent: "03/07/2024 14:05:09".
#pragma once

#include <string>
#include <string_view>

#include "Engine/Data/DateTime.h"
#include "Game/Engine.h"

namespace Game::DateTimeUtils {

void InitDateCulture();  // from then on numbers and dates look the same on every device

inline std::string ToUnifiedString(DateTime time) {
    return time.ToText(DateTime::UnifiedForm);
}
// Also reads dates that were once written in the device's own form. The smallest date when it can't be read.
DateTime Convert2DateTime(std::string_view text);
inline DateTime DayTime(DateTime time) {
    return time.Date();
}

}  // namespace Game::DateTimeUtils
