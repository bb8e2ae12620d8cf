/*
 * Keeps game time as a pair, a UTC moment and the engine clock's reading when it was set, and
 * computes the present from both. Initialize or SetServerTimeUtc must run first, or the count
 * starts from a default DateTime. Months, weeks and weekly windows build on that present, while
 * the local forms read the device. The zone functions measure how far the two clocks lie apart.
 */
#include "Game/Common/TimeCore/TimeKit.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <stdexcept>

#include "Engine/Core/Frame.h"
#include "Engine/Core/Log.h"
#include "Engine/Data/Numbers.h"
#include "Engine/Data/Utf8.h"
#include "Game/Common/Utilities/DateTimeUtils.h"
#include "Game/Common/Utilities/StringUtils.h"

namespace Game {
namespace {

constexpr int SecondsOfDay = 86400;
constexpr int SecondsOfHour = 3600;

struct {
    DateTime Utc;
    double At = 0;  // when Utc was right, on the engine's clock
    bool IsInitialized = false;
} g_base;

DateTime Now(bool useLocalTime) {
    return useLocalTime ? TimeKit::GetLocalTime() : TimeKit::GetServerTimeUtc();
}

// One day of correction is enough for a time of day plus an offset of less than a day. 18:00 is
// 64800: with +28800 it gives 93600 and becomes 7200, and with -57600 it is 7200 at once. Exactly
// 86400 stays as it is.
int BackIntoDay(int seconds) {
    if (seconds < 0) return seconds + SecondsOfDay;
    return seconds > SecondsOfDay ? seconds - SecondsOfDay : seconds;
}

// Of a number written with 15 digits.
int DecimalPlaces(double number) {
    char text[32];
    std::snprintf(text, sizeof(text), "%.14e", number);
    std::string_view digits = std::string_view(text).substr(0, std::string_view(text).find('e'));
    // The exponent must be read before the zeros are cut, since its place follows from the uncut
    // length. 0.25 is written 2.5…e-01: one digit after the point, minus the exponent -1, makes 2
    // places.
    int exponent = std::atoi(text + digits.size() + 1);
    digits = digits.substr(0, digits.find_last_not_of('0') + 1);
    return std::max(0, static_cast<int>(digits.size() - digits.find('.')) - 1 - exponent);
}

// 2h 5m, but 2時間5分: Chinese and Japanese have no blanks.
std::string Both(const std::string& larger, const std::string& smaller) {
    const std::u32string letters = Characters(larger);
    // The last letter decides. Hangul lies above 0xA000, so Korean gets its blank.
    const bool hasBlanks = letters.empty() || letters.back() < 0x2E80 || letters.back() >= 0xA000;
    return larger + (hasBlanks ? " " : "") + smaller;
}

}  // namespace

void TimeKit::Initialize() {
    // SetServerTimeUtc does not set this flag, so a first Initialize after it replaces the time
    // that it set.
    if (g_base.IsInitialized) return;
    SetServerTimeUtc(DateTime::UtcNow());
    g_base.IsInitialized = true;
}

void TimeKit::SetServerTimeUtc(DateTime time) {
    Log::Warn("[Time] ServerTimeUtc: " + DateTimeUtils::ToUnifiedString(time));
    g_base.Utc = time;
    g_base.At = Clock::FixedTime();
}

DateTime TimeKit::GetServerTimeUtc() {
    return g_base.Utc.AddSeconds(Clock::FixedTime() - g_base.At);
}
int64_t TimeKit::GetServerUnixTime() {
    return GetServerTimeUtc().UnixSeconds();
}
DateTime TimeKit::GetLocalTime() {
    return DateTime::LocalNow();
}
DateTime TimeKit::ToLocalTime(DateTime utc) {
    constexpr double Quarter = 900;  // of an hour, by which zones differ
    // The two clock readings are taken one after the other, and rounding removes the gap: 20699.99
    // seconds become 23 quarters, or 20700. The offset is today's, even for a date in another
    // season.
    return utc.AddSeconds(std::round((DateTime::LocalNow() - DateTime::UtcNow()) / Quarter) * Quarter);
}
std::string TimeKit::GetDateText(DateTime local) {
    return StringUtils::GetLocalizedString("GUILD_CHAT_DAY", local.ToText("d"), local.ToText("M"), local.Year(),
                                           local.ToText("HH:mm"));
}

std::string TimeKit::GetLeftTimeText(int64_t seconds, DateTimeFormat form) {
    if (seconds < 0) {
        Log::Error(Format("剩余时间有问题,请检查传参 second = {0}", seconds));
        return "";
    }
    auto part = [](const char* key, int count) { return StringUtils::GetLocalizedString(key, count); };
    SStopWatch left = GetStopWatchFromSec(seconds);
    if (left.Days >= 1) return Both(part("TIME_TIPS_D", left.Days), part("TIME_TIPS_H", left.Hours));
    switch (form) {
        case DateTimeFormat::Colon_NotShowHours:
            if (left.Hours == 0) return Format("{0:00}:{1:00}", left.Minutes, left.Seconds);
            [[fallthrough]];
        case DateTimeFormat::Colon: return Format("{0:00}:{1:00}:{2:00}", left.Hours, left.Minutes, left.Seconds);
        case DateTimeFormat::Multilingual:
            if (left.Hours != 0) return Both(part("TIME_TIPS_H", left.Hours), part("TIME_TIPS_M", left.Minutes));
            return Both(part("TIME_TIPS_M", left.Minutes), part("TIME_TIPS_S", left.Seconds));
    }
    return "";
}

SStopWatch TimeKit::GetStopWatchFromSec(int64_t seconds) {
    // Each part cuts off the larger units and then divides: 93784 seconds are 1 day, 7384 / 3600 =
    // 2 hours, 184 / 60 = 3 minutes and 4 seconds.
    auto part = [&](int64_t whole, int64_t unit) { return static_cast<int>(seconds % whole / unit); };
    return {static_cast<int>(seconds / SecondsOfDay), part(SecondsOfDay, SecondsOfHour), part(SecondsOfHour, 60),
            part(60, 1)};
}

bool TimeKit::CheckDateExceededUtcTime(DateTime date, bool useLocalTime) {
    return Now(useLocalTime) > date;
}
double TimeKit::GetTimeSpanByDate(DateTime date, bool useLocalTime) {
    return date - Now(useLocalTime);
}
DateTime TimeKit::GetDateTime(int64_t unixSeconds) {
    return DateTime::FromUnix(unixSeconds);
}
DateTime TimeKit::ConvertIntDateTime(double unixSeconds) {
    return DateTime::FromUnix(HalfToEven64(unixSeconds));
}
bool TimeKit::IsSameDay(DateTime a, DateTime b) {
    return a.Date() == b.Date();
}

DateTime TimeKit::GetFirstDayOfMonth() {
    DateTime now = GetServerTimeUtc();
    return DateTime(now.Year(), now.Month(), 1);
}
DateTime TimeKit::GetLastDayOfMonth() {
    return GetFirstDayOfNextMonth().AddDays(-1);
}
DateTime TimeKit::GetFirstDayOfNextWeek() {
    DateTime now = GetServerTimeUtc();
    // Sunday is 0 but ends the week here, so it is one day away from Monday; a Wednesday needs 8 -
    // 3 = 5.
    return now.Date().AddDays(now.DayOfWeek() == 0 ? 1 : 8 - now.DayOfWeek());
}
DateTime TimeKit::GetFirstDayOfNextMonth() {
    return GetFirstDayOfMonth().AddMonths(1);
}
DateTime TimeKit::GetStartTimeOfNextDay() {
    return GetServerTimeUtc().Date().AddDays(1);
}

DateTime TimeKit::GetTimeByWeek(int, int startWeek, int startHour, int durationMinutes, bool useLocalTime) {
    if (startHour < 0 || startHour > 23)
        throw std::out_of_range(Format("A weekly event begins at hour {0}; write 0 to 23", startHour));
    DateTime now = Now(useLocalTime);
    DateTime start = now.Date().AddDays(startWeek - now.DayOfWeek()).AddHours(startHour);
    // The latest start that is not in the future is tried first, which also finds a window that
    // runs past midnight. For Saturday 22:00 and 300 minutes, Sunday 01:00 first gives the coming
    // Saturday, then yesterday; 10800 seconds are less than 18000, so it is still open.
    if (start > now) start = start.AddDays(-7);
    return now - start < durationMinutes * 60.0 ? start : start.AddDays(7);
}

int TimeKit::GetTimeZoneOffsetSeconds() {
    auto secondsOfDay = [](DateTime time) { return time - time.Date(); };
    double distance = DoubleSub(secondsOfDay(GetLocalTime()), secondsOfDay(GetServerTimeUtc()));
    constexpr double ClocksApart = 60;  // a whole hour stays one although the device's clock was set right meanwhile
    // If the device is 8 hours ahead but 10 seconds slow, 28790 + 60 still gives 8 whole hours,
    // where 28790 alone would give 7. A zone of 5:30 counts as 5 hours.
    return FloorToInt((distance + ClocksApart) / SecondsOfHour) * SecondsOfHour;
}
int TimeKit::GetTimeZoneOffsetSeconds(int secondsOfDay) {
    return BackIntoDay(secondsOfDay + GetTimeZoneOffsetSeconds());
}
DateTime TimeKit::GetTimeZoneWeekOffset(int dayIndex, int secondsOfDay) {
    return DateTime(1970, 1, 5).AddDays(dayIndex).AddSeconds(GetTimeZoneOffsetSeconds(secondsOfDay));
}

double TimeKit::DoubleSub(double a, double b) {
    // Holds the longest double, some 309 digits before the point, with its sign and the 50 places
    // allowed below.
    char text[400];
    int places = std::min(std::max(DecimalPlaces(a), DecimalPlaces(b)), 50);
    std::snprintf(text, sizeof(text), "%.*f", places, a - b);
    return std::strtod(text, nullptr);
}

}  // namespace Game
