/*
 * Checks a calendar time that counts in seconds and is held between the years 1 and 9999.
 * Arithmetic and the constructor carry over or stop at the ends, whereas reading text refuses
 * values that no calendar has. Writing and reading share the same patterns, so a text can make the
 * round trip. The tests of the device's form and of local time set environment variables first,
 * since the result depends on them.
 */
#include "Engine/Data/DateTime.h"

#include <gtest/gtest.h>

#include <climits>
#include <cstdlib>
#include <ctime>

namespace Engine {
namespace {

TEST(DateTime, KnowsTheCalendar) {
    DateTime time(2024, 2, 29, 23, 59, 58);
    EXPECT_EQ(time.Year(), 2024);
    EXPECT_EQ(time.Month(), 2);
    EXPECT_EQ(time.Day(), 29);
    // That day was a Thursday, so Monday counts as 1.
    EXPECT_EQ(time.DayOfWeek(), 4);
    EXPECT_EQ(time.AddSeconds(2), DateTime(2024, 3, 1));
    // 29 February is the 60th day of the year, so 59 days back lies the first.
    EXPECT_EQ(time.Date().AddDays(-59), DateTime(2024, 1, 1));
    // The day is cut to the length of the new month, here from 31 to 29, and the hour is kept.
    EXPECT_EQ(DateTime(2024, 1, 31, 5).AddMonths(1), DateTime(2024, 2, 29, 5));
    EXPECT_EQ(DateTime(2024, 1, 31).AddMonths(-2), DateTime(2023, 11, 30));
    // Month 13 is carried into the next year.
    EXPECT_EQ(DateTime(2023, 13, 1), DateTime(2024, 1, 1));
    EXPECT_EQ(DateTime(2024, 1, 2) - DateTime(2024, 1, 1), 86400);
    EXPECT_LT(DateTime(2024, 1, 1), DateTime(2024, 1, 1, 0, 0, 1));
}

TEST(DateTime, UnixSecondsAreUtc) {
    EXPECT_EQ(DateTime::FromUnix(0), DateTime(1970, 1, 1));
    EXPECT_EQ(DateTime(2001, 9, 9, 1, 46, 40).UnixSeconds(), 1000000000);
    // The fraction is cut off, not rounded: 1.9 gives 1.
    EXPECT_EQ(DateTime(1970, 1, 1).AddSeconds(1.9).UnixSeconds(), 1);
    EXPECT_NEAR(static_cast<double>(DateTime::UtcNow().UnixSeconds()), static_cast<double>(std::time(nullptr)), 2);
}

TEST(DateTime, StopsAtTheEndsOfTheCalendar) {
    EXPECT_EQ(DateTime(), DateTime(1, 1, 1));
    // A step past either end stays at that end instead of wrapping round or failing.
    EXPECT_EQ(DateTime().AddDays(-1), DateTime());
    EXPECT_EQ(DateTime().AddMonths(-1), DateTime());
    EXPECT_EQ(DateTime(9999, 12, 31).AddMonths(1), DateTime::Latest());
    EXPECT_EQ(DateTime::Latest().AddSeconds(1e300), DateTime::Latest());
    EXPECT_EQ(DateTime::Latest().ToText(), "12/31/9999 23:59:59");
    EXPECT_EQ(DateTime::FromUnix(INT64_MAX).Date(), DateTime::Latest().Date());
    EXPECT_EQ(DateTime::FromUnix(INT64_MIN), DateTime());
    EXPECT_EQ(DateTime(INT_MAX, INT_MAX, INT_MAX, INT_MAX, INT_MAX, INT_MAX), DateTime::Latest());
    EXPECT_EQ(DateTime(INT_MIN, INT_MIN, INT_MIN), DateTime());
}

TEST(DateTime, WritesByPattern) {
    DateTime time = DateTime(2024, 3, 7, 14, 5, 9).AddSeconds(0.25);
    EXPECT_EQ(time.ToText(), "03/07/2024 14:05:09");
    // Quoted letters are copied as they are. The fff writes three digits of the fraction, 250,
    // while the ISO form below drops the last zero.
    EXPECT_EQ(time.ToText("ddd d MMMM yy, h:mm tt 'at' ss.fff"), "Thu 7 March 24, 2:05 PM at 09.250");
    EXPECT_EQ(time.ToIso(), "2024-03-07T14:05:09.25");
    EXPECT_EQ(DateTime::Read("Thu 7 March 24, 2:05 PM at 09.250", "ddd d MMMM yy, h:mm tt 'at' ss.fff"), time);
}

TEST(DateTime, ReadsTheFormsThatItMeets) {
    DateTime time(2024, 3, 7, 14, 5, 9);
    for (const char* text : {"03/07/2024 14:05:09", "3/7/2024 14:05:09", "2024-03-07T14:05:09", "2024-03-07T14:05:09Z",
                             "2024-03-07T16:05:09+02:00", "2024-03-07 14:05:09.000", "03/07/2024 2:05:09 PM"})
        EXPECT_EQ(DateTime::Read(text), time) << text;
    EXPECT_EQ(DateTime::Read("2024-03-07"), time.Date());
    EXPECT_EQ(DateTime::Read(DateTime(12, 5, 6).ToIso()), DateTime(12, 5, 6));
    // Reading is stricter than the constructor: 30 February is refused, not moved into March. A
    // stray letter at the end or an offset without digits spoils the whole text.
    for (const char* text : {"", "now", "13/32/2024", "02/30/2024", "2024-03-07T25:00", "2024-03", "1/1/2024 10:00x",
                             "31.12.2023", "2024-03-07T14:05:09+", "9999999999"})
        EXPECT_FALSE(DateTime::Read(text)) << text;
    // The device's form depends on the locale. The C locale writes month, day and a two-digit
    // year, and 23 is read as 2023.
    setenv("LC_ALL", "C", 1);
    EXPECT_EQ(DateTime::ReadDeviceForm("12/31/23"), DateTime(2023, 12, 31));
    EXPECT_FALSE(DateTime::ReadDeviceForm("soon"));
}

TEST(DateTime, LocalTimeFollowsTheZone) {
    // In TZ the sign is turned round: XYZ-3 means three hours ahead of UTC.
    setenv("TZ", "XYZ-3", 1);
    double ahead = DateTime::LocalNow() - DateTime::UtcNow();
    unsetenv("TZ");
    // Makes the C library take up the zone again after the variable is gone, so the invented one
    // does not linger.
    tzset();
    EXPECT_NEAR(ahead, 3 * 3600, 5);
}

}  // namespace
}  // namespace Engine
