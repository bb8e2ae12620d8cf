/*
 * Checks the server clock, the texts for countdowns and dates, the calendar boundaries, weekly
 * events, zone offsets and rounding. Most cases set the server time with Set and then ask TimeKit
 * for a value relative to it, so Set has to come first. Results are compared as month/day/year
 * strings or as seconds. Tests that change the language or the TZ variable put the old value back,
 * since both are shared by the whole process.
 */
#include "Game/Common/TimeCore/TimeKit.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <ctime>
#include <stdexcept>

#include "Engine/Core/Frame.h"
#include "Engine/Core/Guard.h"
#include "Engine/Core/Log.h"
#include "Game/Common/Utilities/DateTimeUtils.h"
#include "Game/Common/Utilities/Localization.h"

namespace Game {
namespace {

using DateTimeUtils::ToUnifiedString;

class GameTime : public testing::Test {
protected:
    static void Set(const char* time) { TimeKit::SetServerTimeUtc(*DateTime::Read(time)); }
    LogCapture Log;
};

TEST_F(GameTime, PassesWithTheGameInWholeSeconds) {
    Set("03/07/2024 14:05:09");
    int64_t before = TimeKit::GetServerUnixTime();
    // The game scale is 0 while the frame passes, which shows that server time does not depend on
    // it.
    Clock::SetScale(0);
    Frame::Step(1.9);
    Clock::SetScale(1);
    // 1.9 seconds have passed and are cut to 1, not rounded to 2.
    EXPECT_EQ(TimeKit::GetServerUnixTime(), before + 1);
    // The clock keeps the fraction: it stands at 14:05:10.9, so 9.1 seconds remain until 14:05:20.
    EXPECT_NEAR(TimeKit::GetTimeSpanByDate(*DateTime::Read("03/07/2024 14:05:20")), 9.1, 0.03);
    // A date equal to the present one has not been exceeded yet.
    EXPECT_FALSE(TimeKit::CheckDateExceededUtcTime(TimeKit::GetServerTimeUtc()));
    EXPECT_TRUE(TimeKit::CheckDateExceededUtcTime(*DateTime::Read("03/07/2024 14:05:10")));
}

TEST_F(GameTime, CountdownsAreWrittenInThreeForms) {
    // In a language in which each key means itself.
    std::string before = Localization::CurrentLanguage();
    // Key and text are the same word, so the results show which units were chosen, whatever the
    // real texts say.
    for (std::string key : {"TIME_TIPS_D", "TIME_TIPS_H", "TIME_TIPS_M", "TIME_TIPS_S"})
        Localization::LoadTexts("Italian", key + " " + key);
    ASSERT_TRUE(Localization::SetLanguage("Italian"));
    AtScopeEnd restore([&] { Localization::SetLanguage(before); });
    struct {
        int64_t Seconds;
        const char *Colon, *WithoutHours, *Multilingual;
    } const cases[] = {
        {0, "00:00:00", "00:00", "TIME_TIPS_M TIME_TIPS_S"},
        {125, "00:02:05", "02:05", "TIME_TIPS_M TIME_TIPS_S"},
        {3725, "01:02:05", "01:02:05", "TIME_TIPS_H TIME_TIPS_M"},
        {86399, "23:59:59", "23:59:59", "TIME_TIPS_H TIME_TIPS_M"},
        {86400, "TIME_TIPS_D TIME_TIPS_H", "TIME_TIPS_D TIME_TIPS_H", "TIME_TIPS_D TIME_TIPS_H"},
        {-1, "", "", ""},
    };
    // The multilingual form names two units: 3725 is 1 hour, 2 minutes and 5 seconds, and the
    // seconds are dropped. From 86400, a full day, all three forms use days and hours. Only
    // Colon_NotShowHours leaves out hours that are zero.
    for (const auto& [seconds, colon, withoutHours, multilingual] : cases) {
        EXPECT_EQ(TimeKit::GetLeftTimeText(seconds, DateTimeFormat::Colon), colon);
        EXPECT_EQ(TimeKit::GetLeftTimeText(seconds, DateTimeFormat::Colon_NotShowHours), withoutHours);
        EXPECT_EQ(TimeKit::GetLeftTimeText(seconds), multilingual);
    }
    // The negative time logs one error for each of the three forms and gives an empty text.
    EXPECT_EQ(Log.Count(LogLevel::Error), 3u);
    // Loading a key again replaces its text. Each unit fills the {0} of its own text, and the
    // parts are joined without the space that stood between the words before.
    for (std::string text : {"TIME_TIPS_H {0}時間", "TIME_TIPS_M {0}分"}) Localization::LoadTexts("Italian", text);
    EXPECT_EQ(TimeKit::GetLeftTimeText(3725), "1時間2分");
}

TEST_F(GameTime, ADayIsWrittenAsThePlayersLanguageWritesIt) {
    std::string before = Localization::CurrentLanguage();
    // Made before the ASSERT below, which returns from the test when it fails; the language is
    // restored then too.
    AtScopeEnd restore([&] { Localization::SetLanguage(before); });
    // The arguments come as day, month, year and time, and the text may put them in any order. Day
    // and month have no leading zeros, and the time has no seconds.
    Localization::LoadTexts("Italian", "GUILD_CHAT_DAY {2}年{1}月{0}日・{3}");
    ASSERT_TRUE(Localization::SetLanguage("Italian"));
    EXPECT_EQ(TimeKit::GetDateText(*DateTime::Read("03/07/2024 14:05:09")), "2024年3月7日・14:05");
}

TEST_F(GameTime, TheCalendarHasItsBoundariesAtMidnight) {
    struct {
        const char *Now, *NextMonday, *NextMonth, *LastOfMonth, *Tomorrow;
    } const cases[] = {
        {"03/10/2024 23:59:00", "03/11/2024 00:00:00", "04/01/2024 00:00:00", "03/31/2024 00:00:00",
         "03/11/2024 00:00:00"},  // a Sunday
        {"03/11/2024 00:00:00", "03/18/2024 00:00:00", "04/01/2024 00:00:00", "03/31/2024 00:00:00",
         "03/12/2024 00:00:00"},  // a Monday
        {"01/31/2024 12:00:00", "02/05/2024 00:00:00", "02/01/2024 00:00:00", "01/31/2024 00:00:00",
         "02/01/2024 00:00:00"},
        {"12/30/2023 12:00:00", "01/01/2024 00:00:00", "01/01/2024 00:00:00", "12/31/2023 00:00:00",
         "12/31/2023 00:00:00"},
    };
    for (const auto& [now, nextMonday, nextMonth, lastOfMonth, tomorrow] : cases) {
        Set(now);
        // On a Monday at midnight the next week is still seven days away: 03/11 gives 03/18, while
        // one minute earlier the answer was 03/11.
        EXPECT_EQ(ToUnifiedString(TimeKit::GetFirstDayOfNextWeek()), nextMonday) << now;
        EXPECT_EQ(ToUnifiedString(TimeKit::GetFirstDayOfNextMonth()), nextMonth) << now;
        // This is the start of the last day, not its end, so at noon on 01/31 it already lies in
        // the past.
        EXPECT_EQ(ToUnifiedString(TimeKit::GetLastDayOfMonth()), lastOfMonth) << now;
        EXPECT_EQ(ToUnifiedString(TimeKit::GetStartTimeOfNextDay()), tomorrow) << now;
    }
}

TEST_F(GameTime, AWeeklyEventIsTheOpenOneOrTheNext) {
    // Days count from Sunday as 0, and the duration is in minutes.
    constexpr int Sunday = 0, Wednesday = 3, TwoHours = 120;
    struct {
        const char* Now;
        int Day, Hour;
        const char* Start;
    } const cases[] = {
        {"03/12/2024 12:00:00", Wednesday, 10, "03/13/2024 10:00:00"},
        {"03/13/2024 07:00:00", Wednesday, 10, "03/13/2024 10:00:00"},
        {"03/13/2024 11:00:00", Wednesday, 10, "03/13/2024 10:00:00"},
        {"03/13/2024 12:30:00", Wednesday, 10, "03/20/2024 10:00:00"},
        {"03/14/2024 00:30:00", Wednesday, 23, "03/13/2024 23:00:00"},
        {"03/10/2024 11:00:00", Sunday, 10, "03/10/2024 10:00:00"},
        {"03/10/2024 13:00:00", Sunday, 10, "03/17/2024 10:00:00"},
        {"03/13/2024 13:00:00", Sunday, 10, "03/17/2024 10:00:00"},
    };
    // An event that is still open is returned with its past start. Wednesday 23:00 lasts until
    // 01:00 on Thursday, so at 00:30 the answer is still 03/13. At 12:30 the one from 10:00 is
    // over, and the next is 03/20.
    for (const auto& [now, day, hour, start] : cases) {
        Set(now);
        EXPECT_EQ(ToUnifiedString(TimeKit::GetTimeByWeek(1, day, hour, TwoHours)), start) << now;
    }
    // Hours go up to 23; midnight has to be written as hour 0 of the next day.
    EXPECT_THROW(TimeKit::GetTimeByWeek(1, Sunday, 24, TwoHours), std::out_of_range);
}

TEST_F(GameTime, HalfHoursOfAZoneAreCutOff) {
    const char* zone = std::getenv("TZ");
    // Copied at once, because setenv may change the memory that getenv points to. Later zone is
    // only compared with null, to tell an unset variable from an empty one.
    std::string before = zone ? zone : "";
    // In POSIX notation the minus means east of Greenwich, so this zone is 5:30 ahead of UTC.
    setenv("TZ", "Somewhere-05:30", 1);
    TimeKit::SetServerTimeUtc(DateTime::UtcNow());
    constexpr int Hour = 3600;
    EXPECT_EQ(TimeKit::GetTimeZoneOffsetSeconds(2 * Hour), 7 * Hour);
    EXPECT_EQ(TimeKit::GetTimeZoneOffsetSeconds(20 * Hour), 1 * Hour);
    EXPECT_EQ(ToUnifiedString(TimeKit::GetTimeZoneWeekOffset(2, 2 * Hour)), "01/07/1970 07:00:00");
    if (zone)
        setenv("TZ", before.c_str(), 1);
    else
        unsetenv("TZ");
    // Makes the C library read the restored variable, so that later tests do not keep the invented
    // zone.
    tzset();
}

TEST(TimeKit, UnixTimesAndDifferencesRoundAsOnPaper) {
    // Halves go to the even neighbour: both 2.5 and 1.5 become 2.
    EXPECT_EQ(TimeKit::ConvertIntDateTime(2.5), TimeKit::GetDateTime(2));
    EXPECT_EQ(TimeKit::ConvertIntDateTime(1.5), TimeKit::GetDateTime(2));
    EXPECT_EQ(ToUnifiedString(TimeKit::GetDateTime(86400)), "01/02/1970 00:00:00");
    // EXPECT_EQ compares exactly, and plain subtraction would give 0.19999999999999998 here, so
    // the result has to be rounded to its decimal value.
    EXPECT_EQ(TimeKit::DoubleSub(0.3, 0.1), 0.2);
    EXPECT_EQ(TimeKit::DoubleSub(100000.3, 0.1), 100000.2);
    EXPECT_EQ(TimeKit::DoubleSub(1000000.1, 1000000), 0.1);
    EXPECT_EQ(TimeKit::DoubleSub(5, 86400), -86395);
}

}  // namespace
}  // namespace Game
