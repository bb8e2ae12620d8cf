// The two ranking events as a player lives them, against the game's own server: from the town to the prize.
#include <unistd.h>

#include <filesystem>

#include "Game/Activity/ActivityManager.h"
#include "Game/Common/Login/LoginUtils.h"
#include "Game/Common/Login/UserLogin.h"
#include "Game/Common/Prop/ConsumablesProfile.h"
#include "Game/Common/Utilities/Localization.h"
#include "Game/MainTown/BuildingProfile.h"
#include "Game/PetHome/PetProfile.h"
#include "Game/PetHome/Pets.h"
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
#include "Tests/Game/Photograph.h"

namespace Game {
namespace {

// The Unix epoch fell on a Thursday, so four days of 86400 seconds later comes the first Monday,
// from which GoTo counts its weeks.
constexpr int64_t Day = 86400, FirstMonday = 4 * Day;

// The using line makes LoadTexts public here, so the fixture can call it on its game.
struct OnlineGame : GameWindows {
    using GameWindows::GameWindows;
    using GameWindows::LoadTexts;
};

// One server lives as long as a test, while the game on top of it can be ended and begun again
// with Start. What must outlast a restart is kept in the save folder, in the server or in _day.
// Handles to profiles belong to one game, so the tests fetch them anew after each Start.
class Ranked : public testing::Test {
protected:
    Ranked() { Start(); }
    // The game goes before its folder, so that nothing is still using the files when they are
    // removed.
    ~Ranked() override {
        Settings::Set("GameServer", "");
        _game.reset();
        std::filesystem::remove_all(_saves);
    }
    // The program begins anew, with what the disk has.
    void Start() {
        // A plain assignment would build the new game while the old one still lived on the same
        // folder, so the old one is ended first.
        _game.reset();
        std::filesystem::create_directories(_saves);
        _game = std::make_unique<OnlineGame>(_saves);
        Game().Phone.NetworkNow = NetworkKind::Local;
        Settings::Set("GameServer", _online.Address());
        // A restart keeps the day last visited. The clocks are set before the login, so the login
        // already happens at that time.
        GoTo(_day);
        // The login only advances while frames are stepped, which is what WaitFor does.
        Task<> login = UserLogin::Instance()->Login();
        EXPECT_TRUE(WaitFor([&] { return login.IsDone(); }));
        Profile<BuildingProfile>()->DebugUnlock(Restaurants::Second);
    }
    OnlineGame& Game() { return *_game; }

    // Steps the game until the condition holds, for at most 8000 frames of 0.01, which is 80
    // seconds of game time. The real millisecond between frames leaves the sockets time to work. A
    // timeout only gives false, so the caller has to check the result where it matters.
    template <class Condition>
    bool WaitFor(Condition isTrue) {
        for (int i = 0; i < 8000 && !isTrue(); ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            Frame::Step(0.01);
        }
        return isTrue();
    }
    // Runs the game for a span of its own time, without a condition. Pass(1) is about 100 frames
    // with some 20 milliseconds of sleep, so game time runs far ahead of real time here.
    void Pass(double seconds) {
        for (; seconds > 0; seconds -= 0.01) {
            std::this_thread::sleep_for(std::chrono::microseconds(200));
            Frame::Step(0.01);
        }
    }
    // Since a common beginning of all events.
    void GoTo(double day) {
        // The events repeat every 28 days, so whole rounds after the first Monday make day 0 a
        // Monday again. Day 11.5 is then noon on the Friday of the second week, and 28 + 12 is day
        // 12 of the following round.
        constexpr int64_t Rounds = 740;
        _day = day;
        TimeKit::SetServerTimeUtc(TimeKit::GetDateTime(FirstMonday + Rounds * 28 * Day).AddDays(day));
        // The server's clock is taken from the game's after that has been set. If they differed,
        // the two would disagree about which event is running.
        _online.Time = TimeKit::GetServerUnixTime();
    }
    // Fetches the current event from the server and waits for the answer. After a jump in time the
    // tests call this before they look at the status or the EventId.
    void Ask(const Handle<LeaderBoardActivity>& event) {
        Task<> answer = event->GetNewEvent();
        EXPECT_TRUE(WaitFor([&] { return answer.IsDone(); }));
    }
    // Leaves the player joined on day 12 with 59 smiles, and returns once his own rank data shows
    // them. LevelId is set before asking, because a player who isn't far enough gets
    // NoQualifyJoin.
    Handle<SmileyRankProfile> CollectStamps() {
        GoTo(12);
        auto event = Profile<SmileyRankProfile>();
        Profile<RestaurantProfile>()->LevelId = 21002005;
        Ask(event);
        Task<bool> joining = event->GetEventUserData();
        EXPECT_TRUE(WaitFor([&] { return joining.IsDone(); }));
        Win(LevelType::Normal, 59);
        EXPECT_TRUE(WaitFor([&] { return event->GetSelfRankData()->Score == 59; }));
        return event;
    }
    // Waits until the part is shown, can be touched and touches are enabled at all, and then looks
    // it up. The window is searched for in each frame, since it may not be open yet. Several tests
    // call this only to wait and drop the result.
    Handle<UIObject> Find(const std::string& window, const std::string& path) {
        WaitFor([&] {
            Handle<UIWindowView> view = Windows().FindUIView(window);
            Handle<UIObject> part = view ? view->Content()->Find(path) : nullptr;
            return part && part->IsShown() && part->IsTouchable() && UITouchController::IsEnabled();
        });
        return Game().Find(window, path);
    }
    // The half second afterwards gives the touched window time to react before the next step looks
    // at it.
    void TouchIn(const std::string& window, const std::string& path) {
        Game().Tap(Find(window, path));
        Pass(0.5);
    }
    static int64_t Gems() { return Profile<CurrencyProfile>()->GetCurrencyNumById(CurrencyConfig::Gem); }
    void Speak(const std::string& language) {
        Task<> texts = Game().LoadTexts(language);
        EXPECT_TRUE(WaitFor([&] { return texts.IsDone(); }));
        Localization::SetLanguage(language);
    }
    // Does nothing unless SAVE_PICTURES is set. With it, each call takes 0.8 seconds more of game
    // time, 0.2 for each of three shapes and for the way back, so no test may count on the time
    // spent here.
    void Photos(const std::string& name) {
        if (!std::getenv("SAVE_PICTURES")) return;
        const Vec2 before = Game().Phone.ScreenSize;
        for (auto [shape, size] : {std::pair{"4x3", Vec2{1440, 1080}}, {"20x9", {2400, 1080}}, {"16x9", {1920, 1080}}}) {
            Show(size);
            Photograph(name + "_" + shape);
        }
        Show(before);
    }
    void Show(Vec2 size) {
        Game().Phone.ScreenSize = size;
        Game().Phone.SafeArea = {0, 0, size.X, size.Y};
        Renderer::SetWindowSize(static_cast<int>(size.X), static_cast<int>(size.Y));
        // The game is told last, when the screen size, safe area and window already agree. The
        // frames after it let the layout settle.
        Game().Phone.ScreenChanged();
        Pass(0.2);
    }
    // A window that is still opening counts as not being in town, even while the map is on top.
    static bool IsInTown() {
        Handle<UIWindowView> top = Windows().GetTopWindow();
        return top && top->ViewName() == "MainMapWindow" && !Windows().IsOpening();
    }
    // Taps away whatever else the town has to say.
    void ComeToTown() {
        if (Scene::Active().Name() != "MainTown") Scene::Load("MainTown", false);
        // Windows may come one after another, so the town counts as reached only after 12 quiet
        // looks in a row, 0.2 seconds apart, or 2.4 seconds. A single disturbance sets the count
        // back to 0, and after 400 looks it gives up.
        int calm = 0;
        for (int i = 0; i < 400 && calm < 12; ++i) {
            Pass(0.2);
            calm = IsInTown() ? calm + 1 : 0;
            // Some windows close on Back and others on a tap, so odd rounds try the one and even
            // rounds the other. With no window on top it just waits.
            if (calm == 0 && Windows().GetTopWindow())
                i % 2 ? Game().PressBack() : Game().RunningGame::Tap(Game().Phone.ScreenSize / 2);
        }
        // This picture is taken even without SAVE_PICTURES, to show what stood in the way.
        if (calm < 12) Photograph("NotInTown");
        EXPECT_EQ(calm, 12) << "something else is going on in " << Scene::Active().Name();
    }
    // It comes by itself, after what else there is to say.
    void WaitToSee(const std::string& window) {
        // Waits up to 200 times 0.2 seconds and closes other windows with Back. In the quiet town
        // it presses nothing, as the window is to come without help.
        for (int i = 0; i < 200 && !Windows().IsShowingWindow(window); ++i) {
            Pass(0.2);
            Handle<UIWindowView> top = Windows().GetTopWindow();
            if (top && !IsInTown() && top->ViewName() != window) Game().PressBack();
        }
        EXPECT_TRUE(Windows().IsShowingWindow(window)) << window;
    }
    // By its entry.
    void EnterFromTown(const std::string& event, const std::string& window) {
        // A tap may be lost to something that pops up just then, so the way through the town is
        // tried up to 8 times. If the window is already showing, nothing is touched.
        for (int i = 0; i < 8 && !Windows().IsShowingWindow(window); ++i) {
            ComeToTown();
            Game().Tap(Find("MainMapWindow", "CompBottomLeft/List/" + event));
            Pass(1);
        }
    }

    // Plays no level, but sends the messages of one in their order: the start, one message worth 1
    // for each smile, then the completion with its type. Win(LevelType::Normal, 17) therefore
    // sends 17 smiles between start and end.
    static void Win(LevelType type, int smiles = 0) {
        auto level = std::make_shared<LevelInfo>();
        level->LevelType = type;
        Messages().DispatchMessage(MessageKey::LevelManager_LevelStart);
        for (int i = 0; i < smiles; ++i)
            Messages().DispatchMessage(MessageKey::SmileyRank_GetScoreInGame, 1, Handle<MenuActivityScore>());
        Messages().DispatchMessage(MessageKey::LevelManager_LevelComplete, std::make_shared<LevelStatistics>(), level);
    }



    // Declared first, so it exists before the constructor's Start needs its address, and it is
    // destroyed after the game. A restarted game meets the same server with all it has learned.
    GameServer::Server _online;
    // The process number keeps test programs that run at the same time out of each other's
    // folders.
    const std::string _saves = std::filesystem::temp_directory_path() / ("ranked-" + std::to_string(getpid()));
    std::unique_ptr<OnlineGame> _game;
    // Set by GoTo and read by Start. The first game begins at noon on a Friday, while the smiley
    // event is running.
    double _day = 11.5;
};

// Follows one event through its round: announced on day 10.6, open on 11.5, counting just after 14
// and settled by 14.1. At the end a restart checks that the prize isn't paid again.
TEST_F(Ranked, AStampBookFromTheFirstSmileToThePhoto) {
    auto event = Profile<SmileyRankProfile>();
    // With this level the open event answers NoQualifyJoin. The higher LevelId set below lets the
    // same player in.
    Profile<RestaurantProfile>()->LevelId = 21001009;
    GoTo(10.6);
    Ask(event);
    EXPECT_EQ(event->GetStatus(), ActivityStatus::WaitingActive);
    GoTo(11.5);
    Ask(event);
    EXPECT_EQ(event->GetStatus(), ActivityStatus::NoQualifyJoin);
    Profile<RestaurantProfile>()->LevelId = 21002005;
    ComeToTown();
    Photos("Smiley_Town");
    EnterFromTown("smiley_rank", "SmileyRankPreviewWindow");
    Find("SmileyRankPreviewWindow", "Root/BtnPlay");
    Pass(1);
    Photos("Smiley_Preview");
    TouchIn("SmileyRankPreviewWindow", "Root/BtnPlay");
    Find("SmileyRankWindow", "Root/RankPanel/BtnPlay");
    Pass(1);
    Photos("Smiley_First");
    // Pressing play in the preview is what joins him. Until then he had only seen the event.
    EXPECT_TRUE(event->IsJoined);
    Handle<UIComponent> panel = Windows().FindUIView<SmileyRankWindow>()->Content()->Need<UIComponent>("Root/RankPanel");
    // With the list at its top, the player's separate row has to stand at its fixed place and
    // still take touches.
    panel->Need<UIList>("ListRoles/List")->ScrollToItem(0);
    Pass(0.1);
    EXPECT_EQ(panel->Need("CompSelfItem")->Y(), 1104) << "the player's row waits at the edge";
    EXPECT_TRUE(panel->Need("CompSelfItem")->IsTouchable());
    Game().Tap(panel->Need<UIList>("ListRoles/List")->ItemAt(1));
    Pass(1);
    Photos("Smiley_Another");
    TouchIn("SmileyRankWindow", "Root/RankPanel/BtnClose");

    GoTo(12.6);
    // Taken before both wins, so the sum checked after the prize also shows that nothing in
    // between has added or cost gems.
    int64_t before = Gems();
    Win(LevelType::Normal, 17);
    Win(LevelType::Normal, 14);
    // The smiles of separate levels add up: 17 + 14 = 31. The rank data may not be there yet, so
    // it is checked before its score is read.
    EXPECT_TRUE(WaitFor([&] { return event->GetSelfRankData() && event->GetSelfRankData()->Score == 31; }));
    Game().Open<SmileyRankWindow>();
    Pass(1.5);
    Photos("Smiley_Climbing");
    Find("SmileyRankWindow", "Root/RankPanel/BtnPlay");  // both presents were tapped away
    EXPECT_EQ(event->StageRewardsClaimed, 2);
    Pass(1);
    Photos("Smiley_Middle");
    TouchIn("SmileyRankWindow", "Root/RankPanel/BtnClose");

    // Five minutes after the end, as 300 / 86400 is the part of a day that 300 seconds make. The
    // event is over but has no results yet, so a tap on its entry must open nothing.
    GoTo(14 + 300.0 / Day);
    EXPECT_EQ(event->GetStatus(), ActivityStatus::InSettle);
    ComeToTown();
    TouchIn("MainMapWindow", "CompBottomLeft/List/smiley_rank");
    EXPECT_TRUE(IsInTown()) << "the teacher still counts";

    GoTo(14.1);
    // Day 14.1 is 2 hours and 24 minutes after the end. Now the same entry leads to the photo of
    // the best, and a touch on that leads on to the list.
    EnterFromTown("smiley_rank", "SmileyRankTopWindow");
    Find("SmileyRankTopWindow", "Root/BtnShare");
    Photos("Smiley_Photo");
    TouchIn("SmileyRankTopWindow", "Root");
    Find("SmileyRankWindow", "Root/RankPanel/BtnHelp");
    Pass(2);
    Photos("Smiley_Over");
    const int rank = event->CurrentDisplayRank;
    const std::vector<Reward> prize = event->GetRankRewards(rank);
    // Not every rank has a prize. Without one the gems must be unchanged, yet the reward still has
    // to be marked as claimed.
    EXPECT_EQ(Gems(), before + (prize.empty() ? 0 : prize[0].Amount)) << rank;
    EXPECT_TRUE(event->ClaimedRankReward);

    before = Gems();
    Start();
    event = Profile<SmileyRankProfile>();
    // Compared before the server is asked, so the number can only come from the saved files.
    EXPECT_EQ(Gems(), before) << "it was on the disk";
    Ask(event);
    Game().Open<SmileyRankWindow>();
    Pass(3);
    EXPECT_EQ(Gems(), before) << "a prize is paid once";
}

// Opens the results while the server can't be reached, then with it back, and then after a
// restart. The prize may be paid at the second of these moments and at no other.
TEST_F(Ranked, APrizeIsPaidOnceAndNeverOnAGuess) {
    auto event = CollectStamps();
    GoTo(14.1);
    Task<bool> results = event->GetEventUserData();
    EXPECT_TRUE(WaitFor([&] { return results.IsDone(); }));
    EXPECT_EQ(event->GetStatus(), ActivityStatus::SettledAndWaitReceiveRewards);
    // The use of at(0) demands that this rank has a prize. Without one the test would prove
    // nothing.
    const int64_t before = Gems(), prize = event->GetRankReward().at(0).Amount;
    auto gifts = [] {  // of the first two pages
        Handle<ConsumablesProfile> boosters = Profile<ConsumablesProfile>();
        return std::pair(boosters->GetCount(12020031), boosters->GetCount(12010011));
    };
    const auto [herbs, chocolate] = gifts();

    GoTo(14.2);  // what it knows has grown old
    // Stands for a server that doesn't answer. The window must offer a retry, and neither pay nor
    // mark the reward as claimed.
    Settings::Set("GameServer", "http://127.0.0.1:9");
    Game().Open<SmileyRankWindow>();
    Find("SmileyRankWindow", "Root/RankPanel/Unreachable/BtnRetry");
    Pass(1);
    Photos("Smiley_Unreachable");
    EXPECT_FALSE(event->ClaimedRankReward);
    EXPECT_EQ(Gems(), before);
    // The address has to be right again before the retry is touched, or the second attempt would
    // fail like the first.
    Settings::Set("GameServer", _online.Address());
    TouchIn("SmileyRankWindow", "Root/RankPanel/Unreachable/BtnRetry");
    EXPECT_TRUE(WaitFor([&] { return event->ClaimedRankReward; }));
    EXPECT_EQ(Gems(), before + prize);

    Start();  // killed in that moment
    event = Profile<SmileyRankProfile>();
    // Also compared before asking the server: each of the two presents was saved exactly once,
    // together with the prize.
    EXPECT_EQ(gifts(), std::pair(herbs + 1, chocolate + 1));
    Ask(event);
    // The windows are destroyed between the visits, so the second one opens from nothing and gets
    // its own chance to pay again.
    for (int visit = 0; visit < 2; ++visit) {
        Game().Open<SmileyRankWindow>();
        Pass(4);
        Windows().DestroyAllWindows();
    }
    EXPECT_EQ(Gems(), before + prize);
    EXPECT_EQ(gifts(), std::pair(herbs + 1, chocolate + 1));
}

TEST_F(Ranked, TheNextBookBeginsWithItsOwnPages) {
    auto event = CollectStamps();
    // Kept as a number, because the same profile object moves on to the next event and changes its
    // EventId.
    const int last = event->EventId;
    GoTo(28 + 10.5);  // the next one is announced
    Ask(event);
    Task<bool> results = event->GetEventUserData();
    EXPECT_TRUE(WaitFor([&] { return results.IsDone(); }));
    Game().Open<SmileyRankWindow>();
    EXPECT_TRUE(WaitFor([&] { return event->EventId == last + 1; }));
    for (int i = 0; i < 20; ++i) {  // whatever there is to see
        Game().RunningGame::Tap(Game().Phone.ScreenSize / 2);
        Pass(0.5);
    }
    // The 59 smiles were collected in the old event. If its count of claimed presents were carried
    // over, the first pages of the new book would never be given.
    EXPECT_EQ(event->StageRewardsClaimed, 0);
}

// What the server knows of his stamps is his, however late he looks.
TEST_F(Ranked, AnotherDevicesProgressStillGetsThePrizeAndThenTheNextBook) {
    const std::string other = _saves + ".other";
    // The copy can only hold what is on the disk, so the save is written first.
    GameSave::StoreCacheFile(true);
    std::filesystem::copy(_saves, other, std::filesystem::copy_options::recursive);
    // The stamps reach the server and the original folder, but not the copy. Putting the copy back
    // gives a device that knows nothing of them.
    const int last = CollectStamps()->EventId;
    // The game must be gone before its folder is exchanged, or it could write its newer state into
    // the old one.
    _game.reset();
    std::filesystem::remove_all(_saves);
    std::filesystem::rename(other, _saves);

    GoTo(20);
    Start();
    auto event = Profile<SmileyRankProfile>();
    // Set again, since the copy was made before CollectStamps changed it.
    Profile<RestaurantProfile>()->LevelId = 21002005;
    Ask(event);
    // Six days after its end the server must still name the old event. Otherwise everything below
    // would speak of another one.
    ASSERT_EQ(event->EventId, last);
    Task<bool> results = event->GetEventUserData();
    EXPECT_TRUE(WaitFor([&] { return results.IsDone(); }));
    const int64_t before = Gems(), prize = event->GetRankReward().at(0).Amount;
    // Unlike in the test before, no time passes between fetching the results and opening the
    // window, so the prize is paid from what the game already knows.
    Settings::Set("GameServer", "http://127.0.0.1:9");  // which doesn't hear that he has it
    Game().Open<SmileyRankWindow>();
    EXPECT_TRUE(WaitFor([&] { return event->ClaimedRankReward; }));
    Pass(1);
    Settings::Set("GameServer", _online.Address());

    GoTo(28 + 12);
    // The first start has to leave the old event for the next, and the second has to find it so on
    // the disk. Neither may pay the old prize again.
    for (int start : {1, 2}) {
        Start();
        event = Profile<SmileyRankProfile>();
        Ask(event);
        EXPECT_TRUE(WaitFor([&] { return event->EventId == last + 1; })) << start;
        EXPECT_EQ(Gems(), before + prize);
    }
}

TEST_F(Ranked, TheWorldHasFacesAndTheTownsCooksAmongThem) {
    Profile<RestaurantProfile>()->LevelId = 21002005;
    ComeToTown();
    // The same patient way as EnterFromTown, but this entry lies in another list of the town.
    for (int i = 0; i < 8 && !Windows().IsShowingWindow("GlobalRankWindow"); ++i) {
        ComeToTown();
        Game().Tap(Find("MainMapWindow", "CompLeft/CompLeftListButton/LeftListBtn/BtnRank"));
        Pass(1);
    }
    auto list = Find("GlobalRankWindow", "RankPanel/RoleList/RoleList").As<UIList>();
    EXPECT_TRUE(WaitFor([&] { return list->Count() > 20; }));
    Pass(1);
    Photos("World_Stars");
    // Tab 0 was on show when the window opened, so only the other three are touched.
    for (int tab = 1; tab < 4; ++tab) {
        Game().Tap(Find("GlobalRankWindow", "RankPanel/SwitchBtnList").As<UIList>()->ChildAt(tab));
        Pass(0.5);
        Find("GlobalRankWindow", "RankPanel/CloseBtn");
        EXPECT_TRUE(WaitFor([&] { return list->Count() > 20; })) << tab;
    }
    Game().Tap(Find("GlobalRankWindow", "RankPanel/AreaSelection").As<UIList>()->ChildAt(1));
    Pass(0.5);
    Find("GlobalRankWindow", "RankPanel/CloseBtn");
    // The second area has a single row. The list must shrink to it and keep none of the rows from
    // before.
    EXPECT_TRUE(WaitFor([&] { return list->Count() == 1; }));
    Photos("World_Alone");
    Settings::Set("GameServer", "http://127.0.0.1:9");
    Game().Tap(Find("GlobalRankWindow", "RankPanel/AreaSelection").As<UIList>()->ChildAt(0));
    Pass(0.5);
    EXPECT_TRUE(UITouchController::IsEnabled()) << "he may leave while an answer is awaited";
    auto loading = Windows().FindUIView("GlobalRankWindow")->Content()->Need("RankPanel/Loading");
    EXPECT_TRUE(WaitFor([&] { return !loading->IsVisible(); }));
    // After a failed request the list is empty. The row of the other area must not stand there as
    // if it were the answer.
    EXPECT_EQ(list->Count(), 0);
    Photos("World_NoAnswer");
    TouchIn("GlobalRankWindow", "RankPanel/CloseBtn");
}

// Plays real levels from the event's window: one lost, one left and five won. After each it
// compares the event's score and level, and the player's own progress, with what they were before.
TEST_F(Ranked, ALadleOverWonLostAndLeftLevels) {
    GoTo(18.2);
    auto event = Profile<ChampionRankProfile>();
    Profile<RestaurantProfile>()->LevelId = 21002010;
    ComeToTown();
    EnterFromTown("champion_rank", "ChampionRankPreviewWindow");
    Photos("Champion_Preview");
    TouchIn("ChampionRankPreviewWindow", "Root/ConfirmButton");
    Find("ChampionRankWindow", "Root/RankPanel/StartButton");
    Pass(1);
    Photos("Champion_First");

    for (const char* result : {"Burned", "Left", "CustomerOverWin", "CustomerOverWin", "CustomerOverWin", "CustomerOverWin",
                               "CustomerOverWin"}) {
        // Read before the level starts, as the checks at the end of the round compare against
        // them. Through the seven rounds wins is 0, 0, 0, 1, 2, 3 and 4.
        const int wins = event->Score, level = event->GetLevelId();
        const int passed = Profile<RestaurantProfile>()->LevelId, stars = Profile<RestaurantProfile>()->GetSumStar();
        // Filled up again in every round, so that each level starts from the same energy.
        Profile<PetProfile>()->SetPetEnergy(Pets::First, 60);
        TouchIn("ChampionRankWindow", "Root/RankPanel/StartButton");
        Find("LevelSelectWindow", "CompLevelSelect/BtnPlay");
        if (wins == 0) Photos("Champion_LevelStart");
        TouchIn("LevelSelectWindow", "CompLevelSelect/BtnPlay");
        // A window with missions may come before the level and waits for a tap, so the condition
        // itself taps it away while waiting.
        EXPECT_TRUE(WaitFor([&] {
            if (Windows().IsShowingWindow("SpecificMissionsLoadingWindow"))
                Game().RunningGame::Tap(Game().Phone.ScreenSize / 2);
            return Game().Level() && Game().Level()->IsRunning();
        })) << Windows().GetTopWindow()->ViewName();
        ASSERT_EQ(ChosenLevel().LevelType, LevelType::ChampionRank);
        const std::string_view end = result;
        const bool isWon = end.ends_with("Win");
        if (end == "Left") {
            Game().PressBack();
            TouchIn("RestaurantPauseWindow", "BtnBack");
            // The question whether he really wants to leave doesn't have to come, so it is
            // answered only if it is there.
            if (Windows().IsShowingWindow("GameLeaveWindow")) TouchIn("GameLeaveWindow", "BtnQuit");
        } else {
            // Ends the running level with the chosen result. The windows that follow are the
            // game's own.
            Settings::Set("Result", result);
            Find(isWon ? "GameWinWindow" : "GameFailReasonWindow", isWon ? "CompPanel/BtnContinue" : "BaseInfo/BtnClose");
            Pass(1);
            // Only the rounds with 0 or 4 wins before them are photographed, which covers the
            // defeat, the first win and the fifth.
            if (wins % 4 == 0) Photos(std::string("Champion_") + result + std::to_string(wins));
            TouchIn(isWon ? "GameWinWindow" : "GameFailReasonWindow", isWon ? "CompPanel/BtnContinue" : "BaseInfo/BtnClose");
            if (!isWon) TouchIn("GameLevelFailWindow", "GameFailPanel/BtnClose");
        }
        EXPECT_TRUE(WaitFor([] { return Scene::Active().Name() == "MainTown"; }));
        WaitToSee("ChampionRankWindow");
        if (wins % 4 == 0) {
            Pass(1.2);
            Photos(Format("Champion_Back{0}{1}", isWon ? wins + 1 : 0, result));
        }
        // A win counts as 1 and anything else as 0, so five wins lead from 0 to 5.
        EXPECT_EQ(event->Score, wins + isWon);
        // A win moves on to another level, while a lost or left one is offered again.
        EXPECT_EQ(event->GetLevelId() == level, !isWon);
        // Levels of the event must leave the normal progress and its stars untouched, even when
        // they are won.
        EXPECT_EQ(Profile<RestaurantProfile>()->LevelId, passed);
        EXPECT_EQ(Profile<RestaurantProfile>()->GetSumStar(), stars);
    }
    Find("ChampionRankWindow", "Root/RankPanel/StartButton");
    Pass(2);
    Photos("Champion_Middle");

    GoTo(21.1);
    const int64_t before = Gems();
    TouchIn("ChampionRankWindow", "Root/RankPanel/CloseButton");
    EnterFromTown("champion_rank", "ChampionRankTopWindow");
    Find("ChampionRankTopWindow", "Root/BtnShare");
    Photos("Champion_Podium");
    TouchIn("ChampionRankTopWindow", "Root");
    Find("ChampionRankWindow", "Root/RankPanel/HelpButton");
    // The reward is marked as claimed even though this rank gets nothing, so the event can be
    // finished.
    EXPECT_TRUE(WaitFor([&] { return event->ClaimedRankReward; }));
    Pass(2);
    Photos("Champion_Over");
    EXPECT_EQ(Gems(), before) << "who is among the last gets nothing";
}

// The level begins 2 hours and 24 minutes before the end and is won a minute after it. That win
// still counts, but no further level may begin.
TEST_F(Ranked, TheLastLadleIsTheOneBegunInTime) {
    GoTo(20.9);
    auto event = Profile<ChampionRankProfile>();
    Profile<RestaurantProfile>()->LevelId = 21002010;
    Ask(event);
    ComeToTown();
    Game().Open<ChampionRankWindow>();
    TouchIn("ChampionRankWindow", "Root/RankPanel/StartButton");
    TouchIn("LevelSelectWindow", "CompLevelSelect/BtnPlay");
    EXPECT_TRUE(WaitFor([&] { return Game().Level() && Game().Level()->IsRunning(); }));
    GoTo(21 + 60.0 / Day);
    Settings::Set("Result", "CustomerOverWin");
    // Replay would normally start another level. As the event is over, it has to lead back to the
    // town.
    TouchIn("GameWinWindow", "CompPanel/BtnReplay");
    EXPECT_TRUE(WaitFor([] { return Scene::Active().Name() == "MainTown"; })) << "no other one begins";
    EXPECT_EQ(event->Score, 1);
    GoTo(21.1);
    // The score above was the game's own count. Fetching the data anew shows whether the server
    // accepted the late win.
    Task<bool> results = event->GetEventUserData();
    EXPECT_TRUE(WaitFor([&] { return results.IsDone(); }));
    ASSERT_TRUE(event->GetSelfRankData());
    EXPECT_EQ(event->GetSelfRankData()->Score, 1) << "the server has counted it, too";
}

}  // namespace
}  // namespace Game
