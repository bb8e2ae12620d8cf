/*
 * Sets the clock to days in March 2026 and checks when a challenge is open, how its chances come
 * back and what the town counts down to. Each test writes the opening times into a config table,
 * moves the server's time and then lets the event check itself. What the event remembers from
 * earlier checks decides whether new chances are given, so the order of the dates matters.
 */
#include "Game/Activity/AmusementPark/Model/AmusementParkConfig.h"
#include "Game/Activity/AmusementPark/Model/AmusementParkProfile.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Tests/Game/ContentWorld.h"
#include "Tests/Game/EconomyWorld.h"

namespace Game {
namespace {

class ChallengeSchedule : public WithContent<EconomyWorld> {
protected:
    static constexpr int Event = 480001;
    // Of March 2026, whose first day is a Sunday.
    static DateTime March(int day, int hour = 0) { return {2026, 3, day, hour}; }
    // Replaces the table by a single row with two chances a day and the given times.
    void Opens(const std::string& times) {
        Use<AmusementParkConfig>(("480001 DailyLimit=2\n    EventTimes " + times).c_str());
    }
    // The clock has to be set before CheckEvent, which brings the event's dates and chances up to
    // that moment.
    static std::shared_ptr<AmusementParkEventEntry> Now(DateTime time) {
        TimeKit::SetServerTimeUtc(time);
        auto event = Profile<AmusementParkProfile>()->QueryByEventId(Event);
        event->CheckEvent();
        return event;
    }
};

TEST_F(ChallengeSchedule, OpensAsItsRowSays) {
    struct Case {
        const char* Times;
        DateTime Now, Start, End;
        bool IsOpen;
    };
    // Days count from Sunday as 0, so this is Friday and Saturday. Days in a row make one opening,
    // here from March 6 until the start of March 8.
    const char* weekend = "Loop=MoreThanOnceAWeek StartDate=5,6";
    // Wednesdays at 12 for 120 minutes, so until 14. An hour after that the event already shows
    // next week's opening, on March 11.
    const char* weekly = "Loop=SpecifyOpeningTime StartDate=3 StartTime=12 TimeLength=120";
    // An event that isn't open shows its next opening, as on March 4 before the weekend. Saturday
    // and Sunday join across the week's end, from March 7 to 9, while Tuesday and Thursday stay
    // two openings. Loop=Loop is open without dates, and SpecifyOpeningTime without a day stays
    // closed.
    for (const Case& one : {
             Case{weekend, March(7, 9), March(6), March(8), true},
             Case{weekend, March(4, 9), March(6), March(8), false},
             Case{"Loop=MoreThanOnceAWeek StartDate=6,0", March(8, 9), March(7), March(9), true},
             Case{"Loop=MoreThanOnceAWeek StartDate=2,4", March(5, 9), March(5), March(6), true},
             Case{"Loop=MoreThanOnceAWeek StartDate=0,1,2,3,4,5,6", March(10, 9), March(4), March(10), false},
             Case{weekly, March(4, 13), March(4, 12), March(4, 14), true},
             Case{weekly, March(4, 15), March(11, 12), March(11, 14), false},
             Case{"Loop=Loop", March(4), {}, {}, true},
             Case{"Loop=SpecifyOpeningTime", March(4), {}, {}, false},
         }) {
        SCOPED_TRACE(std::string(one.Times) + " on " + one.Now.ToText());
        Opens(one.Times);
        auto event = Now(one.Now);
        EXPECT_EQ(event->GetStartDateTime(), one.Start);
        EXPECT_EQ(event->GetEndDateTime(), one.End);
        EXPECT_EQ(event->IsActivated(), one.IsOpen);
    }
}

TEST_F(ChallengeSchedule, ChancesComeBackEachDayAndTheCentreShowsItselfOncePerOpening) {
    Opens("Loop=MoreThanOnceAWeek StartDate=5,6");
    Handle<AmusementParkProfile> park = Profile<AmusementParkProfile>();
    auto event = Now(March(6, 9));
    EXPECT_TRUE(park->CanAutoOpenWindow());
    park->OnOpenWindow();
    EXPECT_TRUE(event->CheckNeedShowRedPoint());
    // Two chances are spent; the third attempt finds none and stays at 0 instead of going below.
    for (int left : {1, 0, 0}) {
        park->CostLeftTimeByEventId(Event);
        EXPECT_EQ(event->LeftTimes, left);
    }
    EXPECT_FALSE(event->CheckNeedShowRedPoint());
    // Later on the same day nothing comes back, but the next day does bring two again. The centre
    // has been shown in this opening, though, and doesn't open itself a second time.
    EXPECT_EQ(Now(March(6, 23))->LeftTimes, 0);
    EXPECT_EQ(Now(March(7, 1))->LeftTimes, 2) << "another day of the same weekend";
    EXPECT_FALSE(park->CanAutoOpenWindow());
    EXPECT_FALSE(Now(March(8, 1))->CheckNeedShowRedPoint()) << "it is over";
    Now(March(13, 1));
    EXPECT_TRUE(park->CanAutoOpenWindow()) << "the next weekend";
}

TEST_F(ChallengeSchedule, AClockThatIsSetToAndFroBringsNoChances) {
    for (const char* times : {"Loop=Loop", "Loop=MoreThanOnceAWeek StartDate=5,6"}) {
        Opens(times);
        // Forgets what the first schedule left behind, so that the second starts without a latest
        // day.
        Profile<AmusementParkProfile>()->Events.clear();
        // Chances come only on a day later than any that has brought them before. After the 6th,
        // going back to the 5th and on to the 6th brings none; the 7th does, and then only the
        // 13th.
        for (auto [time, chances] : {std::pair{March(6, 9), 2},
                                     {March(5, 10), 0},
                                     {March(6, 10), 0},
                                     {March(7, 10), 2},
                                     {March(6, 11), 0},
                                     {March(7, 11), 0},
                                     {March(13, 9), 2}}) {
            auto event = Now(time);
            EXPECT_EQ(event->LeftTimes, chances) << times << " on " << time.ToText();
            // Uses up whatever was given, so that any chances seen at the next date must be new
            // ones.
            event->LeftTimes = 0;
        }
    }
}

TEST_F(ChallengeSchedule, TheTownCountsDownToTheNextChange) {
    // The first is open on Mondays, the second on Mondays and Tuesdays, and the third has no times
    // and is always open.
    Use<AmusementParkConfig>(R"(
        480001
            EventTimes Loop=MoreThanOnceAWeek StartDate=1
        480002
            EventTimes Loop=MoreThanOnceAWeek StartDate=1,2
        480003)");
    Handle<AmusementParkProfile> park = Profile<AmusementParkProfile>();
    // The difference is in seconds; it is rounded to whole hours.
    auto hoursLeft = [&](DateTime now) {
        TimeKit::SetServerTimeUtc(now);
        return std::lround((park->GetCurActivityDateTime() - TimeKit::GetLocalTime()) / 3600);
    };
    // From ten o'clock it is 14 hours to midnight each time: on Monday the first closes, on
    // Tuesday the second, and on Sunday both are about to open.
    EXPECT_EQ(hoursLeft(March(2, 10)), 14) << "the first one closes";
    EXPECT_EQ(hoursLeft(March(3, 10)), 14);
    EXPECT_EQ(hoursLeft(March(8, 10)), 14) << "both open again";
    EXPECT_TRUE(park->AnyActivityActived()) << "one is always open";
    EXPECT_EQ(park->GetInactiveEvents().size(), 2u);
}

}  // namespace
}  // namespace Game
