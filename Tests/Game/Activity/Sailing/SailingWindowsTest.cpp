// The boat race as a player meets it.
#include "Game/Activity/Sailing/SailingHelpWindow.h"
#include "Game/Activity/Sailing/SailingPreviewWindow.h"
#include "Game/Activity/Sailing/SailingProfile.h"
#include "Game/Activity/Sailing/SailingWindow.h"
#include "Game/MainTown/BuildingProfile.h"
#include "Game/PetHome/PetProfile.h"
#include "Game/PetHome/Pets.h"
#include "Game/Restaurant/LevelMessages.h"
#include "Game/Restaurant/LevelStatistics.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/UserData/CurrencyConfig.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Game/WorldMap/CityConfig.h"
#include "Tests/Engine/Data/LoopbackServer.h"
#include "Tests/Game/Activity/Sailing/RegattaEvents.h"
#include "Tests/Game/GameWindows.h"

namespace Game {
namespace {

const char* const Window = "SailingWindow";

// Runs the race with the built content and the game's windows. The event is announced before a
// test begins, so a test can go straight to the town or open a window.
class Regatta : public testing::Test, protected GameWindows {
protected:
    Regatta() {
        Phone.NetworkNow = NetworkKind::Local;
        // One before the last level of the first town: a level is left to be played, but fewer
        // than twenty, which is why Win can report extra levels.
        Profile<RestaurantProfile>()->LevelId = Config<LevelConfig>().GetMaxLevelIdByCityId(Cities::First) - 1;
        for (int region : Config<CityConfig>().GetRestaurantById(Cities::First))
            Profile<BuildingProfile>()->DebugUnlock(Restaurants::Numbered(region));
        InGameEvent event = DeliveredRegatta(BuiltContent());
        Race()->OnServerDataFetched(&event);
    }
    ~Regatta() override { Settings::Set("GameServer", ""); }
    static Handle<SailingProfile> Race() { return Profile<SailingProfile>(); }
    // The boat starts at the level the player had reached, so the difference is what he won in
    // this race.
    static int Wins() { return Race()->OwnBoat()->CurrentScore - Race()->EventParameters.StartLevel; }
    static int64_t Gems() { return Profile<CurrencyProfile>()->GetCurrencyNumById(CurrencyConfig::Gem); }

    // Where a town has fewer than twenty new levels left, as here, extra levels count too.
    static void Win(int wins) {
        for (int i = 0; i < wins; ++i) {
            auto level = std::make_shared<LevelInfo>();
            level->LevelType = LevelType::Extra;
            Messages().DispatchMessage(MessageKey::LevelManager_LevelComplete, std::make_shared<LevelStatistics>(),
                                       level);
        }
    }
    // Taps away whatever else the town has to say.
    void ComeTo(const std::string& window) {
        // Rounds of half a second: the window must be on top for 12 in a row, 6 seconds, so that
        // nothing else is still to pop up over it. Another window sets the count back to 0. After
        // 80 rounds, 40 seconds, it gives up without a word, so the next step of the test has to
        // notice.
        for (int calm = 0, i = 0; calm < 12 && i < 80; Pass(0.5), ++i) {
            Handle<UIWindowView> top = Windows().GetTopWindow();
            calm = top && top->ViewName() == window ? calm + 1 : 0;
            if (!top || calm > 0) continue;
            // Taps and Back take turns, so a window that yields to only one of them goes away too.
            i % 2 ? PressBack() : RunningGame::Tap(Phone.ScreenSize / 2);
        }
    }
    // From the course to a level, and back over the window that tells of the win.
    void PlayLevel() {
        Profile<PetProfile>()->SetPetEnergy(Pets::First, 60);
        TouchIn(Window, "comp_sailing/button_play");
        TouchIn("LevelSelectWindow", "CompLevelSelect/BtnPlay");
        for (int i = 0; i < 900 && !(Level() && Level()->IsRunning()); ++i) {
            if (Windows().IsShowingWindow("SpecificMissionsLoadingWindow")) RunningGame::Tap(Phone.ScreenSize / 2);
            Frame::Step(Step);
        }
        // An ASSERT leaves only this method, so the callers wrap it in ASSERT_NO_FATAL_FAILURE to
        // stop the test as well.
        ASSERT_TRUE(Level() && Level()->IsRunning());
        // The level is not played out: this setting has it end as won.
        Settings::Set("Result", "CustomerOverWin");
        Find("GameWinWindow", "CompPanel/BtnContinue");
        Pass(1);
        Save("Regatta_LevelWon");
        TouchIn("GameWinWindow", "CompPanel/BtnContinue");
        for (int i = 0; i < 900 && Scene::Active().Name() != "MainTown"; ++i) Frame::Step(Step);
    }
    // Joins through the window, against a server of its own on this machine whose answer holds the
    // same four rivals as Rivals().
    void Join() {
        Engine::LoopbackServer server;
        server.Answer = Engine::Reply("200 OK", R"({"code":200,"data":{"racePlayers":[
            {"userId":"r1","displayName":"Rosa","avatarUrl":"38000011"},
            {"userId":"r2","displayName":"Marlo","avatarUrl":"38000001"},
            {"userId":"r3","displayName":"","avatarUrl":"38000013"},
            {"userId":"r4","displayName":"Kaspar","avatarUrl":"38000002"}]}})");
        Settings::Set("GameServer", server.Url.substr(0, server.Url.rfind('/')));
        TouchIn("SailingPreviewWindow", "root/button_join");
        for (int i = 0; i < 2000 && Race()->State() == SailingState::WaitJoin; ++i) {
            // The answer takes real time to arrive, while frames only move the game's time.
            // Without the millisecond the 2000 rounds could be over before it is there.
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            Frame::Step(Step);
        }
        // Taken back before the server goes away at the end of this method.
        Settings::Set("GameServer", "");
    }
};

TEST_F(Regatta, InvitesWhoeverComesToTheTown) {
    Scene::Load("MainTown", false);
    auto isInvited = [] { return Windows().IsShowingWindow("SailingPreviewWindow"); };
    // Waits up to 40 seconds. Back clears what lies over the map, but the map itself is left
    // alone.
    for (int i = 0; i < 80 && !isInvited(); ++i) {
        Handle<UIWindowView> top = Windows().GetTopWindow();
        if (top && top->ViewName() != "MainMapWindow") PressBack();
        Pass(0.5);
    }
    ASSERT_TRUE(isInvited());
    Pass(1);
    Save("Regatta_Invitation");
    // Showing the window is enough to use up the invitation; he need not join.
    EXPECT_FALSE(Race()->IsInviting());
}

TEST_F(Regatta, LeadsFromTheTownOverTwentyWinsToThePrize) {
    Scene::Load("MainTown", false);
    ComeTo("MainMapWindow");
    TouchIn("MainMapWindow", "CompBottomLeft/List/general_sailing");
    Find("SailingPreviewWindow", "root/button_join");
    Save("Regatta_Preview");
    Join();
    Find(Window, "comp_sailing/button_play");
    EXPECT_FALSE(Race()->IsNewTurn);
    Save("Regatta_Start");
    TouchIn(Window, "comp_sailing/button_close");
    Pass(1);
    Save("Regatta_Town");
    TouchIn("MainMapWindow", "CompBottomLeft/List/general_sailing");

    ASSERT_NO_FATAL_FAILURE(PlayLevel());
    EXPECT_EQ(Wins(), 1);
    ComeTo(Window);  // the town shows it by itself
    // LastShowScore is how far the boat has been shown to sail; it has caught up, so the same win
    // is not shown twice.
    EXPECT_EQ(Race()->OwnBoat()->LastShowScore, Race()->OwnBoat()->CurrentScore);

    // One win played, 18 reported and one more played make 20.
    Win(18);
    const int64_t before = Gems();
    // Asked before the last win, so the payment is compared with what was offered for first place.
    const int promised = Race()->GetRewards(SailingDifficulty::Normal, 1).at(0).Amount;
    ASSERT_NO_FATAL_FAILURE(PlayLevel());
    EXPECT_EQ(Wins(), 20);
    ComeTo("SailingPreviewWindow");  // the prize was tapped away on the way
    EXPECT_EQ(Gems(), before + promised);
    EXPECT_EQ(Race()->State(), SailingState::WaitJoin);
    TouchIn("SailingPreviewWindow", "root/button_close");
    EXPECT_EQ(Log.Texts(LogLevel::Error), std::vector<std::string>{});
}

TEST_F(Regatta, ShowsEachPanWhereItWasLastSeenAndCarriesItOn) {
    ASSERT_TRUE(Race()->BeginRace(Rivals()));
    Race()->SetIsNewTurn(false);
    Win(12);
    auto& boats = Race()->EventParameters.PlayerDatas;
    // Raises CurrentScore but not LastShowScore, so the window has a way to show for these three;
    // boat 4 stays at the start.
    for (auto [boat, levels] : {std::pair{1u, 17}, {2u, 6}, {3u, 14}}) boats[boat].CurrentScore += levels;
    Open<SailingWindow>();
    Pass(1.6);
    Save("Regatta_Sailing");
    Find(Window, "comp_sailing/button_help");
    for (const SailingPlayerData& boat : boats) EXPECT_EQ(boat.LastShowScore, boat.CurrentScore);
    // Three times its minutes per level, so the last boat is due 3 levels. The open window must
    // pick this up by itself, as the test does not call RefreshRivals.
    TimeKit::SetServerTimeUtc(TimeKit::GetServerTimeUtc().AddMinutes(3 * boats[4].ScoreGrowthRate));
    Pass(70);
    EXPECT_GT(boats[4].LastShowScore, Race()->EventParameters.StartLevel) << "others sail on while the player looks";
    Tap(Find(Window, "comp_sailing/list_tracks").As<UIList>()->ItemAt(1).As<UIComponent>()->Need("comp_box"));
    Pass(0.6);
    Save("Regatta_Middle");
    TouchIn(Window, "comp_sailing/button_help");
    Pass(2);
    Save("Regatta_Help");
    Tap(Windows().FindUIView<SailingHelpWindow>()->Content()->Need("TouchPad"));
    Pass(1);
    TouchIn(Window, "comp_sailing/button_close");
    Pass(1);
    EXPECT_FALSE(Windows().IsShowingWindow(Window));
}

TEST_F(Regatta, TheLastPanGetsTheLoudestCheer) {
    Speak("German");
    ASSERT_TRUE(Race()->BeginRace(Rivals()));
    Race()->SetIsNewTurn(false);
    Open<SailingPreviewWindow>();
    Pass(1);
    Save("Regatta_PreviewGerman");
    Windows().DestroyAllWindows();
    Win(4);
    // Twenty hours bring the rivals in while the player has 4 wins, so the window opens on a race
    // that is over and lost.
    TimeKit::SetServerTimeUtc(TimeKit::GetServerTimeUtc().AddHours(20));
    const int64_t before = Gems();
    Open<SailingWindow>();
    Pass(2);
    Save("Regatta_OverGerman");
    Find(Window, "comp_claim/RaceOver/button_Continue");
    Pass(1);
    Save("Regatta_BeatenGerman");
    TouchIn(Window, "comp_claim/RaceOver/button_Continue");
    Find("SailingPreviewWindow", "root/button_join");
    // No place, no prize: continuing leads back to the preview and leaves the gems as they were.
    EXPECT_EQ(Gems(), before);
}

}  // namespace
}  // namespace Game
