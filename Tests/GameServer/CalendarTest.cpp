// Two months of the server's calendar, lived through by a player who looks in every few hours.
#include <algorithm>
#include <map>
#include <set>

#include "Game/Activity/ActivityManager.h"
#include "Game/Common/Login/UserLogin.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/ServerEvent/SmileyRank/SmileyRankProfile.h"
#include "GameServer/Server.h"
#include "Tests/Game/GameWindows.h"
#include "Tests/Game/Photograph.h"

namespace Game {
namespace {

TEST(Calendar, EachRunOfAnEventBeginsWithoutPointsAndEndsInTime) {
    constexpr int Hours = 7;
    GameServer::Server online;
    GameWindows game;
    auto wait = [&](auto isOver) {
        for (int i = 0; i < 5000 && !isOver(); ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            Frame::Step(0.001);
        }
        EXPECT_TRUE(isOver());
    };
    game.Phone.NetworkNow = NetworkKind::Local;
    Settings::Set("GameServer", online.Address());
    Task<> login = UserLogin::Instance()->Login();
    wait([&] { return login.IsDone(); });
    Profile<RestaurantProfile>()->DebugChangePassedLevel(21002010);

    Handle<SmileyRankProfile> contest = Profile<SmileyRankProfile>();
    std::map<int, std::set<ActivityStatus>> runs;  // by event
    const DateTime begin = TimeKit::GetServerTimeUtc();
    for (int visit = 0; visit < 60 * 24 / Hours; ++visit) {
        TimeKit::SetServerTimeUtc(begin.AddSeconds(visit * Hours * 3600.0));
        online.Time = TimeKit::GetServerUnixTime();
        bool isAnswered = false;
        contest->GetNewEvent([&] { isAnswered = true; });
        wait([&] { return isAnswered; });
        const ActivityStatus status = contest->GetStatus();
        runs[contest->EventId].insert(status);
        EXPECT_EQ(status == ActivityStatus::IsWaitJoin,
                  contest->GetStartRemainTime() <= 0 && contest->GetEndRemainTime() > 0);
        EXPECT_TRUE(contest->Score == 0 || contest->Score == contest->EventId) << "points of another run";
        contest->Score = contest->EventId;
    }
    EXPECT_GE(runs.size(), 8u);
    int whole = 0;
    for (const auto& [event, statuses] : runs)
        whole += statuses.contains(ActivityStatus::IsWaitJoin) && statuses.contains(ActivityStatus::IsMissedThisEvent);
    EXPECT_GE(whole, 7);
    Settings::Set("GameServer", "");
}

TEST(Calendar, TheTownShowsWhatIsOnToday) {
    GameServer::Server online;
    GameWindows game;
    Guides().Init();
    online.Time = TimeKit::GetServerUnixTime();
    game.Phone.NetworkNow = NetworkKind::Local;
    Settings::Set("GameServer", online.Address());
    Task<> login = UserLogin::Instance()->Login();
    auto live = [&](auto isOver) {
        for (int i = 0; i < 3000 && !isOver(); ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            Frame::Step(GameWindows::Step);
        }
        return isOver();
    };
    EXPECT_TRUE(live([&] { return login.IsDone(); }));
    Profile<RestaurantProfile>()->DebugChangePassedLevel(21002010);
    Scene::Load("MainTown", false);
    int quietFrames = 0;  // what waits for the player comes first, one after the other
    EXPECT_TRUE(live([&] {
        Handle<UIWindowView> top = Windows().GetTopWindow();
        const bool isQuiet = top && top->ViewName() == "MainMapWindow" && !Windows().IsOpening();
        if (top && !isQuiet) game.PressBack();
        quietFrames = isQuiet ? quietFrames + 1 : 0;
        return quietFrames > 200;
    }));
    EXPECT_TRUE(live([] {
        auto shown = PersistentObjectLocator::Get<ActivityManager>().GetAllCanShowEnterRightMenuActivity();
        return std::ranges::any_of(shown, [](const auto& event) { return event->GetActivityName() == "season_pass"; });
    }));
    game.Pass(1);
    Photograph("TownToday");
    Settings::Set("GameServer", "");
}

}  // namespace
}  // namespace Game
