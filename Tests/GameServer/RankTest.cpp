// The two ranking events as a player lives them, against the game's own server: from the town to the prize.
#include <unistd.h>

#include <filesystem>

#include "Game/Activity/ActivityManager.h"
#include "Game/Common/Login/LoginUtils.h"
#include "Game/Common/Login/UserLogin.h"
#include "Game/Common/Utilities/Localization.h"
#include "Game/MainTown/BuildingProfile.h"
#include "Game/Restaurant/LevelMessages.h"
#include "Game/Restaurant/LevelStartMessages.h"
#include "Game/Restaurant/LevelStatistics.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Server/DataModels/Leaderboard.h"
#include "Game/ServerEvent/ChampionRank/ChampionRankProfile.h"
#include "Game/ServerEvent/ChampionRank/ChampionRankWindow.h"
#include "Game/ServerEvent/GlobalRank/GlobalRankWindow.h"
#include "Game/ServerEvent/Ranking/EventRankRow.h"
#include "Game/ServerEvent/SmileyRank/SmileyRankMessages.h"
#include "Game/ServerEvent/SmileyRank/SmileyRankPreviewWindow.h"
#include "Game/ServerEvent/SmileyRank/SmileyRankProfile.h"
#include "Game/ServerEvent/SmileyRank/SmileyRankWindow.h"
#include "Game/UserData/CurrencyConfig.h"
#include "Game/UserData/CurrencyProfile.h"
#include "GameServer/Server.h"
#include "Tests/Game/GameWindows.h"

namespace Game {
namespace {

constexpr int64_t Day = 86400, FirstMonday = 4 * Day;

class Ranked : public testing::Test {
protected:
    Ranked() { Start(); }
    ~Ranked() override {
        Settings::Set("GameServer", "");
        _game.reset();
        std::filesystem::remove_all(_saves);
    }
    // The program begins anew, with what the disk has.
    void Start() {
        _game.reset();
        std::filesystem::create_directories(_saves);
        _game = std::make_unique<GameWindows>(_saves);
        Game().Phone.NetworkNow = NetworkKind::Local;
        Settings::Set("GameServer", _online.Address());
        GoTo(_day);
        Task<> login = UserLogin::Instance()->Login();
        EXPECT_TRUE(WaitFor([&] { return login.IsDone(); }));
        Profile<BuildingProfile>()->DebugUnlock(Restaurants::Second);
    }
    GameWindows& Game() { return *_game; }

    template <class Condition>
    bool WaitFor(Condition isTrue) {
        for (int i = 0; i < 8000 && !isTrue(); ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            Frame::Step(0.01);
        }
        return isTrue();
    }
    void Pass(double seconds) {
        for (; seconds > 0; seconds -= 0.01) {
            std::this_thread::sleep_for(std::chrono::microseconds(200));
            Frame::Step(0.01);
        }
    }
    // Since a common beginning of all events.
    void GoTo(double day) {
        constexpr int64_t Rounds = 740;
        _day = day;
        TimeKit::SetServerTimeUtc(TimeKit::GetDateTime(FirstMonday + Rounds * 28 * Day).AddDays(day));
        _online.Time = TimeKit::GetServerUnixTime();
    }
    void Ask(const Handle<LeaderBoardActivity>& event) {
        Task<> answer = event->GetNewEvent();
        EXPECT_TRUE(WaitFor([&] { return answer.IsDone(); }));
    }
    Handle<UIObject> Find(const std::string& window, const std::string& path) {
        WaitFor([&] {
            Handle<UIWindowView> view = Windows().FindUIView(window);
            Handle<UIObject> part = view ? view->Content()->Find(path) : nullptr;
            return part && part->IsShown() && part->IsTouchable() && UITouchController::IsEnabled();
        });
        return Game().Find(window, path);
    }
    void TouchIn(const std::string& window, const std::string& path) {
        Game().Tap(Find(window, path));
        Pass(0.5);
    }
    static int64_t Gems() { return Profile<CurrencyProfile>()->GetCurrencyNumById(CurrencyConfig::Gem); }

    static void Win(LevelType type, int smiles = 0) {
        auto level = std::make_shared<LevelInfo>();
        level->LevelType = type;
        Messages().DispatchMessage(MessageKey::LevelManager_LevelStart);
        for (int i = 0; i < smiles; ++i)
            Messages().DispatchMessage(MessageKey::SmileyRank_GetScoreInGame, 1, Handle<MenuActivityScore>());
        Messages().DispatchMessage(MessageKey::LevelManager_LevelComplete, std::make_shared<LevelStatistics>(), level);
    }



    GameServer::Server _online;
    const std::string _saves = std::filesystem::temp_directory_path() / ("ranked-" + std::to_string(getpid()));
    std::unique_ptr<GameWindows> _game;
    double _day = 11.5;
};

TEST_F(Ranked, AStampBookFromTheFirstSmileToThePhoto) {
    auto event = Profile<SmileyRankProfile>();
    Profile<RestaurantProfile>()->LevelId = 21001009;
    Ask(event);
    EXPECT_EQ(event->GetStatus(), ActivityStatus::NoQualifyJoin);
    Profile<RestaurantProfile>()->LevelId = 21002005;
    EXPECT_EQ(event->GetStatus(), ActivityStatus::IsWaitJoin);
    Game().Open<SmileyRankPreviewWindow>();
    Pass(1);
    Game().Save("Smiley_Preview");
    TouchIn("SmileyRankPreviewWindow", "Root/BtnPlay");
    Find("SmileyRankWindow", "Root/RankPanel/BtnPlay");
    Pass(1);
    Game().Save("Smiley_First");
    EXPECT_TRUE(event->IsJoined);
    TouchIn("SmileyRankWindow", "Root/RankPanel/BtnClose");
    Pass(1);

    GoTo(12.6);
    const int64_t before = Gems();
    Win(LevelType::Normal, 17);
    Win(LevelType::Normal, 14);
    WaitFor([&] { return event->GetSelfRankData() && event->GetSelfRankData()->Score == 31; });
    Game().Open<SmileyRankWindow>();
    Pass(1.5);
    Game().Save("Smiley_Climbing");
    Find("SmileyRankWindow", "Root/RankPanel/BtnPlay");  // both presents were tapped away
    EXPECT_EQ(event->StageRewardsClaimed, 2);
    Pass(1);
    Game().Save("Smiley_Middle");
    TouchIn("SmileyRankWindow", "Root/RankPanel/BtnClose");

    GoTo(14.5);
    EXPECT_EQ(event->GetStatus(), ActivityStatus::InSettle);
    EXPECT_EQ(Gems(), before);
}

}  // namespace
}  // namespace Game
