// The season pass as a player meets it: the server tells of it, the town shows it, levels fill it.
#include "Game/Activity/ActivityManager.h"
#include "Game/BattlePass/BattlePassProfile.h"
#include "Game/Common/Login/UserLogin.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "GameServer/Server.h"
#include "Tests/Game/GameWindows.h"

namespace Game {
namespace {

// One day in seconds, and the length of a season in days.
constexpr int Day = 86400, Days = 28;  // from one season's beginning to the next one's

class Season : public testing::Test {
protected:
    // The clock is put right and the server's address set before the login, which needs both.
    // Level 21003003 is then counted as passed without being played.
    Season() {
        TimeKit::SetServerTimeUtc(DateTime::UtcNow());  // an earlier test may have gone into the future
        Guides().Init();
        _game.Phone.NetworkNow = NetworkKind::Local;
        Settings::Set("GameServer", _online.Address());
        Task<> login = UserLogin::Instance()->Login();
        EXPECT_TRUE(WaitFor([&] { return login.IsDone(); }));
        Profile<RestaurantProfile>()->DebugChangePassedLevel(21003003);
    }
    ~Season() override { Settings::Set("GameServer", ""); }

    // Gives the game up to 8000 steps of 0.005 seconds, 40 seconds of its time, and sleeps a
    // millisecond before each so that answers can arrive. The condition is asked once more at the
    // end, so it must bear being asked repeatedly.
    template <class Condition>
    static bool WaitFor(Condition isTrue) {
        for (int i = 0; i < 8000 && !isTrue(); ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            Frame::Step(0.005);
        }
        return isTrue();
    }
    // So many days after a season has begun.
    void GoTo(double day) {
        // 1 January 1970 was a Thursday, so the first Monday came four days later. Dividing the
        // time since then by 28 days drops the remainder and leaves the number of seasons already
        // begun.
        constexpr int64_t firstMonday = 4 * Day;
        const int64_t seasons = (_now - firstMonday) / (Days * Day);
        // Counts from the fixed _now and not from the shifted clock, so one call doesn't add to
        // another. The day may lie beyond the season: 27.5 is half a day before the next one, 28.5
        // half a day into it. Game and server are moved together.
        TimeKit::SetServerTimeUtc(TimeKit::GetDateTime(firstMonday + seasons * Days * Day).AddDays(day));
        _online.Time = TimeKit::GetServerUnixTime();
    }

    GameServer::Server _online;
    GameWindows _game;
    const int64_t _now = DateTime::UtcNow().UnixSeconds();
};

TEST_F(Season, ComesFromTheServersCalendarIntoTheTown) {
    Handle<BattlePassProfile> pass = Profile<BattlePassProfile>();
    GoTo(10);
    Scene::Load("MainTown", false);
    ASSERT_TRUE(WaitFor([&] { return pass->CheckIsActiveStatus(true); }));
    EXPECT_GT(pass->Season().Stages.size(), 5u);
    for (auto track : {BattlePassRewardType::Golden, BattlePassRewardType::Silver})
        EXPECT_EQ(pass->GetOutfitIdsByRewardType(track).size(), 1u) << "a whole outfit is to be had";
    EXPECT_TRUE(pass->CheckHaveRewardsWaitingToBeClaimed()) << "the first stalls are open from the start";
    std::vector<std::string> shown;
    for (const auto& entry : PersistentObjectLocator::Get<ActivityManager>().GetAllCanShowEnterRightMenuActivity())
        shown.push_back(entry->GetActivityName());
    EXPECT_TRUE(std::ranges::find(shown, "season_pass") != shown.end());
}

TEST_F(Season, IsAnnouncedOnTheDayBeforeAndTakesTurnsWithAnother) {
    Handle<BattlePassProfile> pass = Profile<BattlePassProfile>();
    std::vector<std::string> names;
    for (int season = 0; season < 3; ++season) {
        // For season 0 these are the days 27.5 and 28.5, for season 1 the days 55.5 and 56.5. The
        // name is taken after the second, when the season runs.
        for (auto [day, status] : {std::pair{-0.5, ActivityStatus::WaitingActive}, {0.5, ActivityStatus::IsActive}}) {
            GoTo((season + 1) * Days + day);
            Task<> answer = pass->GetNewEvent();
            ASSERT_TRUE(WaitFor([&] { return answer.IsDone(); }));
            EXPECT_EQ(pass->GetStatus(), status) << season;
        }
        names.push_back(pass->GetActivityNameLanguageText());
        // The last five digits of the id count whole 28-day spans since 1970. Seasons begin four
        // days into such a span, so half a day after the beginning 4.5 days of it are gone and the
        // division gives the season's own number.
        EXPECT_EQ(pass->EventId % 100'000, TimeKit::GetServerUnixTime() / (Days * Day))
            << "a running season keeps its number";
    }
    EXPECT_NE(names[0], names[1]);
    EXPECT_EQ(names[0], names[2]);
}

}  // namespace
}  // namespace Game
