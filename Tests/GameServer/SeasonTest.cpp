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

TEST(Season, ComesFromTheServersCalendarIntoTheTown) {
    GameServer::Server online;
    GameWindows game;
    Guides().Init();
    auto waitFor = [&](auto isTrue) {
        for (int i = 0; i < 8000 && !isTrue(); ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            Frame::Step(0.005);
        }
        return isTrue();
    };
    game.Phone.NetworkNow = NetworkKind::Local;
    Settings::Set("GameServer", online.Address());
    Task<> login = UserLogin::Instance()->Login();
    ASSERT_TRUE(waitFor([&] { return login.IsDone(); }));
    Profile<RestaurantProfile>()->DebugChangePassedLevel(21002003);

    // In the middle of a season
    Handle<BattlePassProfile> pass = Profile<BattlePassProfile>();
    constexpr int Days = 28, Day = 86400;
    const int64_t firstMonday = 4 * Day, seasons = (TimeKit::GetServerUnixTime() - firstMonday) / (Days * Day);
    TimeKit::SetServerTimeUtc(TimeKit::GetDateTime(firstMonday + seasons * Days * Day + 10 * Day));
    online.Time = TimeKit::GetServerUnixTime();
    Scene::Load("MainTown", false);
    ASSERT_TRUE(waitFor([&] { return pass->CheckIsActiveStatus(true); }));
    EXPECT_GT(pass->Season().Stages.size(), 5u);
    EXPECT_FALSE(pass->GetOutfitIdsByRewardType(BattlePassRewardType::Golden).empty()) << "a whole outfit is on sale";
    EXPECT_TRUE(pass->CheckHaveRewardsWaitingToBeClaimed()) << "the first stalls are open from the start";
    std::vector<std::string> shown;
    for (const auto& entry : PersistentObjectLocator::Get<ActivityManager>().GetAllCanShowEnterRightMenuActivity())
        shown.push_back(entry->GetActivityName());
    EXPECT_TRUE(std::ranges::find(shown, "season_pass") != shown.end());
    Settings::Set("GameServer", "");
}

}  // namespace
}  // namespace Game
