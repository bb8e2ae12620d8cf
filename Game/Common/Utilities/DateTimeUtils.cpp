/*
 * Reads a date in the unified form first, then in the device's own, and else gives a default
 * DateTime.
 */
#include "Game/Common/Utilities/DateTimeUtils.h"

#include <clocale>

namespace Game {

void DateTimeUtils::InitDateCulture() {
    std::setlocale(LC_ALL, "C");
}

DateTime DateTimeUtils::Convert2DateTime(std::string_view text) {
    if (auto time = DateTime::Read(text)) return *time;
    return DateTime::ReadDeviceForm(text).value_or(DateTime());
}

}  // namespace Game
