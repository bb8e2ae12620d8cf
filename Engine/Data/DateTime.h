// A calendar time between the years 1 and 9999, without a time zone: the clock it was read from says whether it means
// UTC or the device's time. Arithmetic beyond the calendar stops at its ends.
//
// The game writes dates as "MM/dd/yyyy HH:mm:ss" (UnifiedForm). Patterns know yyyy yy MMMM MMM MM M dddd ddd dd d HH H
// hh h mm m ss s f..fffffff tt; text stands in 'quotes'.
#pragma once

#include <compare>
#include <cstdint>
#include <limits>
#include <optional>
#include <string>
#include <string_view>

namespace Engine {

struct Type;
template <class T>
struct DescribeType;

class DateTime {
public:
    static constexpr std::string_view UnifiedForm = "MM/dd/yyyy HH:mm:ss";

    constexpr DateTime() = default;  // the smallest one: 1 January of the year 1, 00:00:00
    // A part outside its range counts on: month 13 is January of the next year.
    DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);
    static DateTime UtcNow();
    static DateTime LocalNow();  // follows a change of the device's zone while the game runs
    static DateTime FromUnix(int64_t seconds);
    static DateTime FromTicks(int64_t ticks);
    static DateTime Latest();

    int Year() const, Month() const, Day() const;
    int Hour() const, Minute() const, Second() const;
    int DayOfWeek() const;  // Sunday 0 to Saturday 6
    DateTime Date() const;  // the same day, 00:00:00
    static int DaysInMonth(int year, int month);

    DateTime AddSeconds(double seconds) const;
    DateTime AddMinutes(double minutes) const { return AddSeconds(minutes * 60); }
    DateTime AddHours(double hours) const { return AddSeconds(hours * 3600); }
    DateTime AddDays(double days) const { return AddSeconds(days * 86400); }
    DateTime AddMonths(int months) const;    // 31 January and one month give the last day of February
    double operator-(DateTime other) const;  // in seconds

    int64_t UnixSeconds() const;                        // whole ones; the fraction is cut off
    constexpr int64_t Ticks() const { return _ticks; }  // tenths of a microsecond since the smallest one
    constexpr auto operator<=>(const DateTime&) const = default;

    std::string ToText(std::string_view pattern = UnifiedForm) const;
    std::string ToIso() const;  // 2024-03-07T14:05:09, with the fraction if there is one

    static std::optional<DateTime> Read(std::string_view text, std::string_view pattern);
    // The unified form, its short forms such as 3/7/2024 14:05, and ISO 8601. A zone in the text is converted to UTC.
    static std::optional<DateTime> Read(std::string_view text);
    // The form in which the device writes dates, such as 31.12.2023.
    static std::optional<DateTime> ReadDeviceForm(std::string_view text);

private:
    int64_t _ticks = 0;
};

// Records carry dates as ISO 8601 texts.
template <>
struct DescribeType<DateTime> {
    static const Type& Get();
};

}  // namespace Engine
