// Two months of the server's calendar, lived through by a player who looks in every few hours.
#include <algorithm>
#include <map>
#include <set>

#include "Engine/Data/TextTree.h"
#include "Game/Activity/ActivityManager.h"
#include "Game/Activity/BaseActivity.h"
#include "Game/Activity/Sailing/SailingProfile.h"
#include "Game/BattlePass/BattlePassProfile.h"
#include "Game/Common/Login/UserLogin.h"
#include "Game/Common/SystemUnlock/SystemUnlockConfig.h"
#include "Game/Common/SystemUnlock/Systems.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Server/DataModels/InGameEvent.h"
#include "Game/Server/EventKind.h"
#include "Game/ServerEvent/SmileyRank/SmileyRankProfile.h"
#include "GameServer/Events.h"
#include "GameServer/Server.h"
#include "Tests/Game/BattlePass/SeasonEvents.h"
#include "Tests/Game/GameWindows.h"
#include "Tests/Game/Photograph.h"
#include "Tests/GameServer/OnlineTest.h"

namespace Game {

// All that an event has in code before it has a window.
struct PorridgeConfig {
    int Bowls = 0;
    // Makes Bowls known by name, so a config line in the calendar can set it; a name that is not
    // listed, such as Bowels, is refused.
    RECORD(PorridgeConfig, Bowls)
};
class PorridgeProfile : public ServerActivity {
public:
    // Has to be the same word as in the calendar lines and in the queries, since that is how an
    // event finds its profile.
    PorridgeProfile() { ActivityName = "porridge_feast"; }
    int Bowls = 0;
    std::vector<Reward> TakeUncollected() override { return {}; }
    CLASS(PorridgeProfile, ServerActivity, Bowls)

private:
    void UpdateLocalData(const InGameEvent& event) override {
        const auto config = event.ConvertConfig<PorridgeConfig>();
        // The base class takes over the event first, then Bowls is set, and only then is
        // everything cached. Saving earlier would leave the bowls out of what a later start
        // without a network reads.
        ServerActivity::UpdateLocalData(event);
        Bowls = config.Bowls;
        SaveToCache();
    }
};
REGISTER_CLASS(PorridgeProfile);
// Puts the profile among the activities that the manager asks about; the next line tells the
// calendar which config belongs to the event.
REGISTER(GameActivity{[] { return Profile<PorridgeProfile>(); }});
REGISTER(EventKind::Of<PorridgeProfile, PorridgeConfig>());
// A bare name, without a profile or a config: a config line under it is an error.
REGISTER(EventKind::Named("market_day"));

namespace {

TEST(Calendar, AnEventIsItsOwnFilesAndOneLine) {
    GameServer::Server online;
    // Seven days long and repeated every seven days, the event has no gaps, so it is running
    // whenever the test happens to be run.
    GameServer::ReadCalendar(
        Engine::TextTree::Parse("event 99 porridge_feast from=0 days=7 every=7\n"
                                "    config Bowls=12\n",
                                "Calendar.txt"));
    // Asks for all events and steps the game until the answer is there. The sleep leaves time for
    // the server, and the limit turns an answer that never comes into failed checks.
    auto look = [](GameWindows& game) {
        Task<> question = PersistentObjectLocator::Get<ActivityManager>().GetAllServerActivityData();
        for (int i = 0; i < 3000 && !question.IsDone(); ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            game.Pass(GameWindows::Step);
        }
        EXPECT_EQ(Profile<PorridgeProfile>()->GetStatus(), ActivityStatus::IsActive);
        EXPECT_EQ(Profile<PorridgeProfile>()->Bowls, 12);
    };
    std::string saves = std::filesystem::temp_directory_path() / "PorridgeXXXXXX";
    // Replaces the six X in place with letters that make the folder unique, which is why the path
    // is kept in a string that can be changed.
    mkdtemp(saves.data());
    {
        // The first game lives only in this block, so it is gone before the second one opens the
        // same saves.
        GameWindows game(saves);
        game.Phone.NetworkNow = NetworkKind::Local;
        Settings::Set("GameServer", online.Address());
        Task<> login = UserLogin::Instance()->Login();
        for (int i = 0; i < 3000 && !login.IsDone(); ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            game.Pass(GameWindows::Step);
        }
        look(game);
        PersistentObjectLocator::Get<GameSave>().SaveFile();
    }
    Settings::Set("GameServer", "");
    // Starts again from the saved folder, and the same checks must hold: the event is still active
    // and still has its 12 bowls.
    GameWindows later(saves);  // without any network
    look(later);
    std::filesystem::remove_all(saves);
}

class Asked : public GameServer::OnlineTest {
protected:
    // The events that somebody hears of who has won so many levels, so many days after the common Monday.
    std::string Events(double day, int levels) {
        // The Unix epoch was a Thursday, so day 4 is a Monday, and 740 times 28 days later is one
        // again. Rhythms of 7 and of 28 days both begin a new round there, which lets the tests
        // count days from 0.
        constexpr int64_t Day = 86400, Monday = (4 + 28 * 740) * Day;
        Here.Time = Monday + static_cast<int64_t>(day * Day);
        GetInGameEventRequest request;
        request.UserId = _player;
        request.LevelPlayed = levels;
        request.QueryEvents = {{"porridge_feast", -1}, {"market_day", -1}};
        const auto answer = Ask(ServerHttpApi::GetInGameEvents, request);
        // Each name is followed by a space, also the last one, and the expected texts are written
        // the same way.
        std::string names;
        for (const InGameEvent& event : answer->InGameEvents)
            names += event.ActivityName + " ";
        return names;
    }
    std::string _player = LogIn("somebody").PlayerId;
};

TEST_F(Asked, TheServerTellsOfAnEventWhenItConcernsThePlayer) {
    // The market begins on day 2 but is announced a day ahead, so it is absent at 0.9 and there at
    // 1.1. The feast has no announcement and asks for 9 levels: at day 2.1 it is told to a player
    // with 9 and kept from one with 8.
    GameServer::ReadCalendar(
        Engine::TextTree::Parse("event 98 market_day from=2 days=1 every=7 ahead=1\n"
                                "event 99 porridge_feast from=2 days=1 every=7 level=9\n",
                                "Calendar.txt"));
    EXPECT_EQ(Events(0.9, 9), "");
    EXPECT_EQ(Events(1.1, 9), "market_day ") << "only what is announced before its beginning";
    EXPECT_EQ(Events(2.1, 9), "market_day porridge_feast ");
    EXPECT_EQ(Events(2.1, 8), "market_day ");
}

TEST(Calendar, AFeastWithAMonthIsHeldThenAndOnlyThen) {
    // Only the first line has a rhythm, and the other two are held in the same one: Pumpkin in the
    // runs that start in October, Leek and Pea in the rest.
    GameServer::ReadCalendar(
        Engine::TextTree::Parse("event 99 porridge_feast theme=Leek from=0 days=10 every=28\n"
                                "event 99 porridge_feast theme=Pumpkin month=10\n"
                                "event 99 porridge_feast theme=Pea\n",
                                "Calendar.txt"));
    std::map<std::string, int> runs;
    constexpr int64_t Day = 86400;
    const int64_t from = 4 * Day + 28 * Day * 740;
    // Three times 364 days make 39 runs of 28 days. Each is looked at one day after its start,
    // well within its ten days.
    for (int64_t start = from; start < from + 3 * 364 * Day; start += 28 * Day) {
        const auto run = GameServer::FindRunningEvent("porridge_feast", start + Day);
        ASSERT_TRUE(run);
        // The theme of the line arrives as the name of the event, which is how the three can be
        // told apart.
        const std::string& theme = run->Event.EventName;
        ++runs[theme];
        EXPECT_EQ(theme == "Pumpkin", TimeKit::GetDateTime(start).Month() == 10) << start;
    }
    EXPECT_GE(runs["Pumpkin"], 3) << "once a year";
    EXPECT_GT(runs["Leek"], 0);
    EXPECT_GT(runs["Pea"], 0);
}

TEST(Calendar, AFeastThatHasBegunGoesOn) {
    GameServer::ReadCalendar(Engine::TextTree::Load(GameWindows::BuiltContent() + "/../Calendar.txt"));
    // Which theme is on at a given time depends on the order of the lines that share a name. This
    // holds one known run in place, so a change to the real calendar that shifts the turns shows
    // here as another theme or another end.
    const auto feast = GameServer::FindRunningEvent("food_festival", DateTime(2026, 12, 25).UnixSeconds());
    ASSERT_TRUE(feast);
    EXPECT_EQ(feast->Event.EventName, "Hawaii_Island") << "many are in the midst of it; put the lines in another order";
    EXPECT_EQ(feast->Event.EndTime, DateTime(2026, 12, 31).UnixSeconds());
}

TEST(Calendar, NothingIsHeldTwiceInARow) {
    const Engine::TextTree calendar = Engine::TextTree::Load(GameWindows::BuiltContent() + "/../Calendar.txt");
    GameServer::ReadCalendar(calendar);
    std::map<std::string, int> turns;
    // The third word of a line is the name of its event, so this counts how many lines take turns
    // under each name.
    for (const Engine::TextLine& line : calendar.Lines()) ++turns[line[2].AsText()];
    constexpr int64_t Day = 86400;
    const int64_t from = 4 * Day + 28 * Day * 740;
    for (const auto& [name, lines] : turns) {
        // An event with one line has nothing to take turns with and may well repeat itself.
        if (lines < 2) continue;
        std::optional<GameServer::EventRun> last;
        int runs = 0;
        // Looks at noon of every day for five years, away from the midnight at which one run may
        // give way to the next.
        for (int64_t day = from; day < from + 5 * 365 * Day; day += Day) {
            auto run = GameServer::FindRunningEvent(name, day + Day / 2);
            // Days without a run and further days of the same run are passed over, so each run is
            // compared once with the one before it, even across a pause.
            if (!run || (last && last->Event.EventId == run->Event.EventId)) continue;
            // The same theme may follow itself if its config is different; only both being equal
            // counts as a repetition.
            if (last)
                EXPECT_FALSE(last->Event.EventName == run->Event.EventName && last->Event.Config == run->Event.Config)
                    << name << " on " << TimeKit::GetDateTime(day).ToIso();
            last = std::move(run);
            ++runs;
        }
        // Makes sure that the loop compared something: over five years this asks for a new run
        // about every two months at least.
        EXPECT_GT(runs, 30) << name;
    }
}

TEST(Calendar, TellsOfTheRegattaWhereTheTownHasOne) {
    GameWindows game;
    GameServer::ReadCalendar(Engine::TextTree::Load(GameWindows::BuiltContent() + "/../Calendar.txt"));
    // Five days after the common Monday, which is a Saturday.
    const auto race = GameServer::FindRunningEvent("general_sailing", (4 + 28 * 740 + 5) * int64_t{86400});
    ASSERT_TRUE(race);
    // The level stands both in the calendar and in the game's own settings. If they differ,
    // players would hear of a race they cannot enter, or miss one they could.
    EXPECT_EQ(race->Level, Profile<SailingProfile>()->GetLevelRequired());
}

TEST(Calendar, LeadsNobodyFromTheTornPhotoToALockedDoor) {
    using namespace Systems;
    GameWindows game;
    Engine::TextTree calendar = Engine::TextTree::Load(GameWindows::BuiltContent() + "/../Calendar.txt");
    const auto& lines = calendar.Lines();
    // Searches by the third word of each line. The result has to be checked against the end before
    // it is read below.
    auto photo = std::ranges::find(lines, "general_jigsaw_quest", [](const auto& line) { return line[2].AsText(); });
    ASSERT_NE(photo, lines.end());
    // Puts the player at exactly the level from which the event is offered. The calendar counts
    // levels from the start of the game, while the profile wants the id of a level.
    Profile<RestaurantProfile>()->LevelId = Config<LevelConfig>().GetLevelIdByTotalLv((*photo)["level"].AsInt());
    for (int door : {Guild, WaveChallenges, Pets, ClothingShop, Home, DailyTasks, Adverts})
        EXPECT_TRUE(Config<SystemUnlockConfig>().CheckUnlock(door)) << door;
}

TEST(Calendar, AMarketThatOpensLaterNowStaysOpenToItsGuests) {
    GameWindows game;
    Handle<BattlePassProfile> market = Profile<BattlePassProfile>();
    // The season is taken by value, so each call gives its own copy another id and the market sees
    // a new season, while the original stays as it was delivered.
    auto begin = [&](InGameEvent season, int id) {
        season.EventId = id;
        market->OnServerDataFetched(&season);
        return market->CheckIsActiveStatus(true);
    };
    Guides().Init();
    const InGameEvent late = DeliveredSeason(GameWindows::BuiltContent());
    Profile<RestaurantProfile>()->DebugChangePassedLevel(21002002);
    EXPECT_FALSE(begin(late, 7)) << "a new player";
    // A second season makes no difference for a player who has never been inside.
    EXPECT_FALSE(begin(late, 8));
    // This season asks for less, so it opens at the same level and makes the player a guest. From
    // then on the late season must open too, when it is new, when it is told again, and when the
    // next one follows.
    EXPECT_TRUE(begin(SeasonEvent(9, -1, 28, "config Requirement=10\n    Stages\n        0 0\n"), 9)) << "as it was";
    EXPECT_TRUE(begin(late, 10));
    EXPECT_TRUE(begin(late, 10)) << "told again";
    EXPECT_TRUE(begin(late, 11));
}

TEST(Calendar, SaysWhatIsWrongWithALine) {
    // Each pair is a calendar and a part of the first error expected from it. In the one with two
    // events, the second takes an id that already belongs to another name.
    for (auto [line, sentence] : std::initializer_list<std::pair<const char*, const char*>>{
             {"event 99 porridge_fest from=0 days=7 every=7", "no event is called porridge_fest"},
             {"event 99 porridge_feast from=0 days=7 every=7 until=9", "knows no until"},
             {"event 99 porridge_feast from=0 days=7 every=7\n    config Bowels=12",
              "PorridgeConfig has no field Bowels"},
             {"event 99 market_day from=0 days=7 every=7\n    config Bowls=12", "nothing to configure"},
             {"event 99 porridge_feast from=0 days=7", "every"},
             {"event 98 market_day from=0 days=7 every=7\nevent 98 porridge_feast from=0 days=7 every=7", "already"},
             {"feast 99 porridge_feast from=0 days=7 every=7", "is written"}}) {
        Engine::TextTree calendar = Engine::TextTree::Parse(line, "Calendar.txt");
        // Errors are noted on the tree that was read, so the calendar is asked for them
        // afterwards.
        GameServer::ReadCalendar(calendar);
        ASSERT_TRUE(calendar.HasErrors()) << line;
        EXPECT_NE(calendar.Errors()[0].find(sentence), std::string::npos) << calendar.Errors()[0];
        EXPECT_TRUE(calendar.Errors()[0].starts_with("Calendar.txt:")) << calendar.Errors()[0];
    }
}

TEST(Calendar, EachRunOfAnEventBeginsWithoutPointsAndEndsInTime) {
    // Four times 28 days at this step make 384 visits. As 24 is not a multiple of 7, the visits
    // drift through the hours of the day instead of falling at the same times.
    constexpr int Hours = 7;
    GameServer::Server online;
    GameWindows game;
    // The frames are a millisecond long, so waiting for an answer hardly moves the game's time
    // away from the time set for the visit.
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
    // Keeps every status that was seen for each run, to be judged at the end.
    std::map<int, std::set<ActivityStatus>> runs;  // by event
    const DateTime begin = TimeKit::GetServerTimeUtc();
    for (int visit = 0; visit < 4 * 28 * 24 / Hours; ++visit) {
        // Counted from the beginning each time, so the time spent waiting does not add up. The
        // server's clock is set to the same moment, or the two would disagree about which run is
        // on.
        TimeKit::SetServerTimeUtc(begin.AddSeconds(visit * Hours * 3600.0));
        online.Time = TimeKit::GetServerUnixTime();
        Task<> answer = contest->GetNewEvent();
        wait([&] { return answer.IsDone(); });
        const ActivityStatus status = contest->GetStatus();
        runs[contest->EventId].insert(status);
        // The contest can be joined exactly while it is running: no time is left until the start,
        // and some is left until the end.
        EXPECT_EQ(status == ActivityStatus::IsWaitJoin,
                  contest->GetStartRemainTime() <= 0 && contest->GetEndRemainTime() > 0);
        EXPECT_TRUE(contest->Score == 0 || contest->Score == contest->EventId) << "points of another run";
        // Leaves the id of the run as its score. On the next visit the same run still has its own
        // id, and a new run must have 0; the id of an earlier run would show that its points were
        // carried over.
        contest->Score = contest->EventId;
    }
    int whole = 0;
    for (const auto& [event, statuses] : runs)
        whole += statuses.contains(ActivityStatus::IsWaitJoin) && statuses.contains(ActivityStatus::IsMissedThisEvent);
    EXPECT_GE(whole, 3);
    Settings::Set("GameServer", "");
}

TEST(Calendar, TheTownShowsWhatIsOnToday) {
    GameServer::Server online;
    GameWindows game;
    Guides().Init();
    // The server takes the game's time, so both mean the same day by today.
    online.Time = TimeKit::GetServerUnixTime();
    game.Phone.NetworkNow = NetworkKind::Local;
    Settings::Set("GameServer", online.Address());
    Task<> login = UserLogin::Instance()->Login();
    // Unlike a plain wait, this hands back whether the condition was met, so the caller decides
    // what a timeout means. It is asked once more after the last round.
    auto live = [&](auto isOver) {
        for (int i = 0; i < 3000 && !isOver(); ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            Frame::Step(GameWindows::Step);
        }
        return isOver();
    };
    EXPECT_TRUE(live([&] { return login.IsDone(); }));
    Profile<RestaurantProfile>()->DebugChangePassedLevel(21003010);
    Scene::Load("MainTown", false);
    int quietFrames = 0;  // what waits for the player comes first, one after the other
    EXPECT_TRUE(live([&] {
        Handle<UIWindowView> top = Windows().GetTopWindow();
        const bool isQuiet = top && top->ViewName() == "MainMapWindow" && !Windows().IsOpening();
        if (top && !isQuiet) game.PressBack();
        // Counts frames in a row with the main map on top and nothing opening. A window that
        // appears sets it back to 0 and is closed, and more than 200 quiet frames mean that no
        // further one is waiting.
        quietFrames = isQuiet ? quietFrames + 1 : 0;
        return quietFrames > 200;
    }));
    // The menu fills as the events arrive, so it is asked again after each frame until the season
    // pass is among them.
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
