/*
 * Tests the rules of the calendar without its windows: which day it is, which boxes may be opened,
 * what they pay, and what outlives a restart or a new announcement. The fixture builds a calendar
 * of two sides and fourteen days, announces it to the profile and moves the server clock to a
 * chosen day. Tests then open boxes through the profile or set the claimed days directly, and
 * compare states and balances. A last test looks at the positions and sizes of the grid.
 */
#include "Game/Activity/ChristmasCalendar/CalendarGrid.h"
#include "Game/Activity/ChristmasCalendar/ChristmasCalendarProfile.h"
#include "Tests/Game/Activity/ChristmasCalendar/StreetEvents.h"
#include "Tests/Game/EconomyWorld.h"

namespace Game {
namespace {

// Each day brings chocolates, as many as its number, and a gem besides on the day itself.
class CalendarDays : public EconomyWorld {
protected:
    static constexpr int Days = 14;

    CalendarDays() {
        // The assignment yields the vector in the config itself, so the loop fills those two pages
        // and not copies. On day 5 a page gives 5 chocolates, and 1 gem more on the day itself.
        for (Game::Calendar& page : _config.Calendars = std::vector<Game::Calendar>(2))
            for (int day = 1; day <= Days; ++day) page.CalendarRewards.push_back({{{Chocolate, day}}, {{Gem, 1}}});
        Announce(1);
    }
    // Sends the current config under the given id. Start and end are set from _begin, so
    // announcing again after the clock has moved does not shift the days.
    void Announce(int id) {
        InGameEvent event = StreetEvent(_config, id);
        event.StartTime = _begin;
        event.EndTime = _begin + Days * 86400;
        Calendar()->OnServerDataFetched(&event);
    }
    // Day 1.0 is the very start, 2.0 is 86400 seconds later, and a value below 1 lies before the
    // event.
    void GoTo(double day) {
        TimeKit::SetServerTimeUtc(TimeKit::GetDateTime(_begin + static_cast<int64_t>((day - 1) * 86400)));
    }
    static Handle<ChristmasCalendarProfile> Calendar() { return Profile<ChristmasCalendarProfile>(); }
    // One short frame runs before the restart, so what a test finds afterwards is what had been
    // kept by then.
    void Kill() {
        Frame::Step(0.02);
        Restart();
    }
    AdventCalendarConfig _config;
    int64_t _begin = TimeKit::GetServerUnixTime();
};

TEST_F(CalendarDays, AWindowWaitsFromItsDayOnAndGivesMoreOnTheDayItself) {
    using enum BoxStatus;
    // 0.3 is before the start and still counts as day 1. 1.99 and 2.0 stand on both sides of the
    // change of day.
    for (auto [time, today] : {std::pair{0.3, 1}, {1.0, 1}, {1.99, 1}, {2.0, 2}, {5.5, 5}}) {
        GoTo(time);
        EXPECT_EQ(Calendar()->GetCurDayNum(), today) << time;
    }
    Calendar()->LeftClaimedDays = {2, 5};
    // The loop above left the clock at 5.5. Days 2 and 5 are claimed, other days up to 5 can be
    // opened late, and 6 and 7 are still ahead.
    const BoxStatus left[] = {CanOpen, Opened, CanOpen, CanOpen, Opened, Locked, Locked};
    for (int day = 1; day <= 7; ++day) EXPECT_EQ(Calendar()->StatusOf(day, true), left[day - 1]) << day;
    // Unclaimed on its own day, a box is SameDay and not CanOpen, which is what brings the gem.
    EXPECT_EQ(Calendar()->StatusOf(5, false), SameDay);
    // Five days have come: the left side has two claimed and three waiting, the right side has all
    // five waiting.
    EXPECT_EQ(Calendar()->WaitingBoxes(true), 3);
    EXPECT_EQ(Calendar()->WaitingBoxes(false), 5);

    EXPECT_EQ(Calendar()->Open(1, true, "Test").AmountOf(Gem), 0) << "its day is over";
    EXPECT_EQ(Calendar()->Open(5, false, "Test").AmountOf(Gem), 1);
    EXPECT_TRUE(Calendar()->Open(6, true, "Test").IsEmpty()) << "not yet";
    GoTo(40);
    EXPECT_EQ(Calendar()->StatusOf(15, true), Locked) << "there is no such day";
}

TEST_F(CalendarDays, EveryWindowIsPaidOnceWheneverTheGameEnds) {
    const int64_t gems = Balance(Gem);
    int chocolates = Held(Chocolate);
    for (int day = 1; day <= Days; ++day) {
        GoTo(day + 0.5);
        for (bool isLeft : {true, false}) {
            EXPECT_FALSE(Calendar()->Open(day, isLeft, "Test").IsEmpty()) << day;
            Kill();
            EXPECT_TRUE(Calendar()->Open(day, isLeft, "Test").IsEmpty()) << day;
            // The expected sum grows inside the check, once for each side, so day 3 adds 3 twice.
            // It is compared after the second try, which must have paid nothing.
            EXPECT_EQ(Held(Chocolate), chocolates += day);
        }
    }
    EXPECT_EQ(Balance(Gem), gems + 2 * Days);
    EXPECT_EQ(Calendar()->WaitingBoxes(true) + Calendar()->WaitingBoxes(false), 0);
}

TEST_F(CalendarDays, WhatTheServerSaysAgainKeepsTheWindowsOpen) {
    Calendar()->Open(1, true, "Test");
    // Index 1 is day 2 and index 2 is day 3. One gets another amount, the other is emptied.
    _config.Calendars[0].CalendarRewards[1].Daily = {{Chocolate, 9}};
    _config.Calendars[0].CalendarRewards[2].Daily.clear();
    // The id is the same as before, so the claimed day stays while the contents change. Announcing
    // id 2 further down starts with no claimed days.
    Announce(1);
    EXPECT_EQ(Calendar()->LeftClaimedDays, std::vector{1});
    GoTo(4);
    EXPECT_EQ(Calendar()->GetReward(2, true).at(0).Amount, 9) << "a change counts at once";
    EXPECT_EQ(Calendar()->StatusOf(3, true), BoxStatus::Locked) << "there is nothing in it";
    InGameEvent damaged = StreetEvent(_config, 1);
    // A number where a list is expected makes the reading fail. The check after the throw shows
    // that a failed announcement leaves the claimed days as they were.
    damaged.Config = Json::Parse(R"({"calendars":7})");
    EXPECT_ANY_THROW(Calendar()->OnServerDataFetched(&damaged));
    EXPECT_EQ(Calendar()->LeftClaimedDays, std::vector{1});
    _config.Calendars.resize(1);
    Announce(2);
    EXPECT_TRUE(Calendar()->LeftClaimedDays.empty());
    EXPECT_EQ(Calendar()->StatusOf(1, false), BoxStatus::Locked) << "only one side was announced";
}

TEST(CalendarGrid, KnowsItsShapesAndCells) {
    EXPECT_EQ(CalenderContainerBase::GetPositionForIndex(ContainerType::Right, 2, 3), (Vec2{657, 366}));
    EXPECT_EQ(CalenderContainerBase::GetPositionForIndex(ContainerType::Left, 1, 1), (Vec2{182, 161}));
    EXPECT_EQ(CalendarBox::GetSizeOfBoxType(BoxType::RightHorizontal), (Vec2{434, 179}));
    EXPECT_EQ(CalendarBox::GetBgUrl(BoxType::Undefined), "");
}

}  // namespace
}  // namespace Game
