// The boat race between the server's calendar and its players.
#include "Game/Activity/ActivityManager.h"
#include "Game/Activity/Sailing/SailingProfile.h"
#include "Game/Common/Login/UserLogin.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "GameServer/Server.h"
#include "Tests/Game/GameWindows.h"

namespace Game {
namespace {

// Takes the task by value, so a temporary one stays alive until it is done. It steps at most 8000
// frames of 0.005, or 40 seconds of game time, and hands on the task's result.
template <class T>
T WaitFor(Task<T> task) {
    for (int i = 0; i < 8000 && !task.IsDone(); ++i) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        Frame::Step(0.005);
    }
    return task.await_resume();
}

// Day 0 is a Monday, so the four moments are Thursday noon, Friday noon, late Sunday and early
// Monday. The race must be open at the middle two only.
TEST(RegattaOnline, BeginsOnItsFridayAndFindsFourCooks) {
    constexpr int64_t Day = 86400, FirstMonday = 4 * Day, Rounds = 740;
    GameServer::Server online;
    GameWindows game;
    game.Phone.NetworkNow = NetworkKind::Local;
    Settings::Set("GameServer", online.Address());
    WaitFor(UserLogin::Instance()->Login());
    Profile<RestaurantProfile>()->LevelId = 21002009;
    Handle<SailingProfile> race = Profile<SailingProfile>();
    for (auto [day, isOpen] : {std::pair{3.5, false}, {4.5, true}, {6.9, true}, {7.1, false}}) {
        TimeKit::SetServerTimeUtc(TimeKit::GetDateTime(FirstMonday + Rounds * 28 * Day).AddDays(day));
        // Both clocks are moved before asking, or the server would answer for another day.
        online.Time = TimeKit::GetServerUnixTime();
        WaitFor(race->GetNewEvent());
        EXPECT_EQ(race->GetStatus() == ActivityStatus::IsActive, isOpen) << day;
        // Joining is possible only while the race waits for it, so an open day after he has joined
        // is skipped here.
        if (!isOpen || race->State() != SailingState::WaitJoin) continue;
        EXPECT_TRUE(WaitFor(race->Join()));
        // The player himself and the four cooks he races against.
        EXPECT_EQ(race->EventParameters.PlayerDatas.size(), 5u);
        EXPECT_FALSE(race->GetRewards(SailingDifficulty::Normal, SailingProfile::Prizes).empty());
        // Compared as text, so that two lists are equal only if their whole contents are. Normal
        // serves as the measure for the other difficulties.
        auto promised = [&](int rank) { return ToJsonText(race->GetRewards(SailingDifficulty::Normal, rank)); };
        for (int rank = 1; rank <= SailingProfile::Prizes; ++rank)
            for (auto difficulty : {SailingDifficulty::Easy, SailingDifficulty::Normal, SailingDifficulty::Difficult})
                EXPECT_EQ(ToJsonText(race->GetRewards(difficulty, rank)), promised(rank))
                    << "it moves in the middle of a race, and what the invitation shows is what one gets";
    }
    Settings::Set("GameServer", "");
}

// Wrong in either direction, it would open events too early, or win every race.
TEST(RegattaOnline, TheServerSetsTheGamesClockRight) {
    GameServer::Server online;
    GameWindows game;
    game.Phone.NetworkNow = NetworkKind::Local;
    Settings::Set("GameServer", online.Address());
    WaitFor(UserLogin::Instance()->Login());
    // The true time is noted before the game's clock is set wrong on purpose, three days back and
    // then three days ahead. The server's answer has to bring it within 60 of this in both cases.
    const DateTime now = DateTime::UtcNow();
    for (double days : {-3, 3}) {
        TimeKit::SetServerTimeUtc(now.AddDays(days));
        WaitFor(PersistentObjectLocator::Get<ActivityManager>().GetAllServerActivityData());
        EXPECT_LT(std::abs(TimeKit::GetServerTimeUtc() - now), 60) << days;
    }
    Settings::Set("GameServer", "");
}

}  // namespace
}  // namespace Game
