// The game's clock and calendar. Every timed rule asks it instead of the device: game time is the UTC time at the start
// plus the time that has passed since, so setting the device's clock while playing gains nothing.
#pragma once

#include <cstdint>
#include <string>

#include "Engine/Data/DateTime.h"
#include "Game/Engine.h"

namespace Game {

// How a countdown is written: 01:02:05; the same without hours while there are none; "1h 2m" in the player's language.
enum class DateTimeFormat { Colon, Colon_NotShowHours, Multilingual };

struct SStopWatch {
    int Days = 0, Hours = 0, Minutes = 0, Seconds = 0;
};

namespace TimeKit {

void Initialize();  // takes the device's time, once per process
void SetServerTimeUtc(DateTime time);

DateTime GetServerTimeUtc();  // now; the same within one fixed step
int64_t GetServerUnixTime();
DateTime GetLocalTime();  // the device's own
DateTime ToLocalTime(DateTime utc);
std::string GetDateText(DateTime local);  // day and time as the player's language writes them

// From one day up it always says days and hours. Negative seconds give an empty text and an error in the log.
std::string GetLeftTimeText(int64_t seconds, DateTimeFormat form = DateTimeFormat::Multilingual);
SStopWatch GetStopWatchFromSec(int64_t seconds);

bool CheckDateExceededUtcTime(DateTime date, bool useLocalTime = false);  // now is later than the date
double GetTimeSpanByDate(DateTime date, bool useLocalTime = false);       // seconds until the date; negative once past
DateTime GetDateTime(int64_t unixSeconds);                                // UTC, as game time is
DateTime ConvertIntDateTime(double unixSeconds);                          // the same, to the nearest second
bool IsSameDay(DateTime a, DateTime b);

// Midnights, counted from game time.
DateTime GetFirstDayOfMonth();
DateTime GetLastDayOfMonth();
DateTime GetFirstDayOfNextWeek();  // the next Monday; on a Monday the one after
DateTime GetFirstDayOfNextMonth();
DateTime GetStartTimeOfNextDay();

// The start of the weekly window that is open now, else of the next one. Sunday is 0. An hour beyond 23 throws.
DateTime GetTimeByWeek(int eventId, int startWeek, int startHour, int durationMinutes, bool useLocalTime = false);

// The device's distance from game time in whole hours. It may be a day off when the two are on different dates, so the
// other two forms bring their results back into the day.
int GetTimeZoneOffsetSeconds();
int GetTimeZoneOffsetSeconds(int secondsOfDay);
DateTime GetTimeZoneWeekOffset(int dayIndex, int secondsOfDay);  // day 0 is a Monday

double DoubleSub(double a, double b);  // as on paper: 0.3 - 0.1 is 0.2

}  // namespace TimeKit
}  // namespace Game
