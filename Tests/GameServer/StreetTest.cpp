// The fourteen windows between the server's calendar and a player.
#include "Game/Activity/ActivityManager.h"
#include "Game/Activity/ChristmasCalendar/ChristmasCalendarProfile.h"
#include "Game/Common/Login/UserLogin.h"
#include "GameServer/Server.h"
#include "Tests/Game/GameWindows.h"

namespace Game {
namespace {

// Checks that the calendar goes by the server's clock: a game whose own clock runs five days ahead
// fetches the activities and must still count the server's day. WaitFor steps the frames until a
// task ends or 8000 rounds are over.
void WaitFor(const Task<>& task) {
    for (int i = 0; i < 8000 && !task.IsDone(); ++i) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        Frame::Step(0.005);
    }
}

TEST(StreetOnline, OpensAWindowADayWhateverThePhoneSaysTheTimeIs) {
    constexpr int64_t Day = 86400, FirstMonday = 4 * Day, Rounds = 370;
    GameServer::Server online;
    GameWindows game;
    game.Phone.NetworkNow = NetworkKind::Local;
    Settings::Set("GameServer", online.Address());
    WaitFor(UserLogin::Instance()->Login());
    Handle<ChristmasCalendarProfile> calendar = Profile<ChristmasCalendarProfile>();
    for (auto [day, number] : {std::pair{14.1, 1}, {16.5, 3}, {27.9, 14}}) {
        // 370 rounds of eight weeks, counted from a Monday. The windows open from day 14 of a
        // round, so 16.5 gives 16 - 13 = 3, while the game's own clock already stands at day 21.
        const DateTime now = TimeKit::GetDateTime(FirstMonday + Rounds * 56 * Day).AddDays(day);
        online.Time = now.UnixSeconds();
        TimeKit::SetServerTimeUtc(now.AddDays(5));  // the game begins with a clock that was set ahead
        // The profile outlives a turn of the loop, so the last turn's data must not pass for
        // fetched.
        calendar->IsDataFetched = false;
        WaitFor(PersistentObjectLocator::Get<ActivityManager>().GetAllServerActivityData());
        EXPECT_EQ(calendar->GetStatus(), ActivityStatus::IsActive) << day;
        EXPECT_EQ(calendar->GetCurDayNum(), number);
        EXPECT_EQ(calendar->WaitingBoxes(true), number);
        EXPECT_EQ(calendar->WaitingBoxes(false), number);
    }
    Settings::Set("GameServer", "");
}

}  // namespace
}  // namespace Game
