// Every event of the real calendar as somebody lives it who never opens its window: he cooks while it runs, collects
// nothing, and comes back when it is over. What he has reached is his, once; what he does later counts nothing.
#include <unistd.h>

#include <filesystem>

#include "Game/Activity/ChristmasMap/ChristmasMapProfile.h"
#include "Game/Activity/Entity/IActivityScore.h"
#include "Game/Activity/LeftPresents.h"
#include "Game/Activity/Sailing/SailingProfile.h"
#include "Game/Activity/VorazDiving/VorazDivingProfile.h"
#include "Game/Activity/VorazFishing/VorazFishingProfile.h"
#include "Game/Common/Persistence/SaveMessages.h"
#include "Game/DailyTasks/TaskWindowMessages.h"
#include "Game/MiniMapActivity/MiniMapProfile.h"
#include "Game/Restaurant/LevelMessages.h"
#include "Game/Restaurant/LevelStartMessages.h"
#include "Game/Restaurant/LevelStatistics.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/ServerEvent/SmileyRank/SmileyRankMessages.h"
#include "Tests/Game/Activity/Puzzle/JigsawEvents.h"
#include "Tests/Game/Activity/Sailing/RegattaEvents.h"
#include "Tests/Game/Activity/WholeCalendar.h"
#include "Tests/Game/RunningGame.h"

namespace Game {
namespace {

// Plays no real level: it sends the messages that a won one sends, in their order. The level
// object goes out with the start and is changed in place, so its result has to be set before
// LevelComplete is dispatched.
void Win(int levelId, LevelType type = LevelType::Normal) {
    constexpr int Smiles = 5;
    auto level = std::make_shared<LevelInfo>();
    level->LevelType = type;
    level->SetLevelId(levelId);
    auto statistics = std::make_shared<LevelStatistics>();
    statistics->LevelScore = 3;
    statistics->HeartCount = 40;
    Messages().DispatchMessage(MessageKey::LevelManager_LevelStart);
    Messages().DispatchMessage(MessageKey::LevelManager_GameStart, statistics, level);
    // Five messages of one smile each, with an empty handle where a menu's score could be named.
    for (int i = 0; i < Smiles; ++i)
        Messages().DispatchMessage(MessageKey::SmileyRank_GetScoreInGame, 1, Handle<MenuActivityScore>());
    level->GameResult = GameResult::Win;
    Messages().DispatchMessage(MessageKey::LevelManager_LevelComplete, statistics, level);
}

// All that somebody is asked to do in a day, and some new levels of the town.
void Cook(int levels) {
    Messages().DispatchMessage(MessageKey::DailyTask_GetActiveValue, 100);
    // Goes through the enum itself, so a kind of deed that is added later is counted here without
    // a change.
    for (PuzzleTaskType deed : EnumValues<PuzzleTaskType>()) CountForJigsaw(deed, 1000);
    Handle<RestaurantProfile> progress = Profile<RestaurantProfile>();
    // The next level is worked out from the saved progress, and the progress moves on after the
    // win. While the messages of a win are handled, the profile still holds the level before it.
    for (; levels > 0; --levels) {
        const int next = Config<LevelConfig>().GetNextLevelId(progress->LevelId);
        Win(next);
        progress->LevelId = next;
    }
}

// Whoever only cooks reaches something in most events. The others say here what else one does, or why there is nothing
// to lose.
struct Way {
    // Must be spelt as in the calendar, for the fixture finds its row by comparing this with the
    // test's parameter.
    std::string Event;
    // Null means that twelve cooked levels are the whole way.
    void (*Go)();
    // The test asks whether this is null or not; the words are for the reader.
    const char* HasNothingToLose = nullptr;
};
// An event without a row here is cooked for like the rest and has to yield something. A row is
// needed where cooking yields nothing or where something else must be done.
const Way Ways[] = {
    {"general_sailing",
     [] {
         // A failed ASSERT leaves this function and not the test that has called it, so the later
         // checks still run and may fail as well.
         ASSERT_TRUE(Profile<SailingProfile>()->BeginRace(Rivals()));
         Cook(SailingProfile::NumberOfLevels);
     }},
    {"voraz_diving",
     [] {
         Handle<VorazDivingProfile> sea = Profile<VorazDivingProfile>();
         sea->Join();
         ASSERT_TRUE(sea->BeginDive(false));
         sea->Find({1100100, 4});
     }},
    {"voraz_fishing",
     [] {
         Handle<VorazFishingProfile> ladder = Profile<VorazFishingProfile>();
         // Level and rewards are asked for anew at each stage, before its win is sent. The rewards
         // are dropped here; the call stands for the step that comes before the level.
         for (int stage = 0; stage < VorazFishingProfile::MaxStage; ++stage) {
             const int level = ladder->GetFishingLevelId();
             ladder->GetPassLevelRewards();
             Win(level, LevelType::VorazFishing);
         }
     }},
    {"food_festival",
     [] {
         Handle<MiniMapProfile> map = Profile<MiniMapProfile>();
         for (int level = 0; level < 2; ++level) map->AddProgress(map->GetFestivalRestaurants().front());
     }},
    {"general_christmas_map", [] { Profile<ChristmasMapProfile>()->SetLevelPassed(ChristmasMapProfile::LastLevel); }},

    {"champion_rank", nullptr, "the server pays"},
    {"cooking_pvp", nullptr, "the server pays"},
    {"team_chest", nullptr, "the server pays"},
    {"team_tournament", nullptr, "the server pays"},
    {"general_advent_calendar", nullptr, "its windows must be opened"},
    {"piggy_bank", nullptr, "sells"},
    {"fashion_sale", nullptr, "sells"},
    {"campaign_weekly", nullptr, "sells"},
    {"campaign_black_friday", nullptr, "sells"},
    {"campaign_new_year", nullptr, "sells"},
};

// The calendar lies beside the folder of the built content, and is read from the disk again at
// each call.
TextTree Calendar() {
    return TextTree::Load(RunningGame::BuiltContent() + "/../Calendar.txt");
}

class EveryEvent : public testing::TestWithParam<std::string> {
public:
    // Static, because the names are needed before there is any fixture. An event with several
    // lines in the calendar is listed once, since two tests of a suite can't bear the same name.
    static std::vector<std::string> All() {
        std::vector<std::string> names;
        const TextTree calendar = Calendar();
        for (const TextLine& line : calendar.Lines())
            if (const std::string name = line[2].AsText(); line.Is("event") && !std::ranges::count(names, name))
                names.push_back(name);
        return names;
    }

protected:
    // The process id keeps test programs that run side by side out of each other's saves. Tests of
    // one process share the folder, which is why the destructor clears it.
    const std::string Folder = std::filesystem::temp_directory_path() / ("every-event-" + std::to_string(getpid()));
    std::unique_ptr<RunningGame> Game;
    const Way* OwnWay = nullptr;

    EveryEvent() {
        // Ways lives as long as the program, so a pointer into it may be kept.
        auto way = std::ranges::find(Ways, GetParam(), &Way::Event);
        if (way != std::end(Ways)) OwnWay = way;
    }
    // Members die after this body. Without the reset the game would still be there while its
    // folder is deleted.
    ~EveryEvent() override {
        Game.reset();
        std::filesystem::remove_all(Folder);
    }

    // The program begins with what the disk has, however the last one has ended.
    void Start(const std::string& copy, DateTime now) {
        // The old game has to be gone first: the assignment below would build the new one while
        // the old still lives.
        Game.reset();
        std::filesystem::create_directories(Folder + "/" + copy);
        Game = std::make_unique<RunningGame>(Folder + "/" + copy);
        // Read before the clock is set, since the message tells the time that was valid until
        // then.
        const int64_t before = TimeKit::GetServerUnixTime();
        TimeKit::SetServerTimeUtc(now);
        Messages().DispatchMessage(MessageKey::GameSave_ClockSetRight, before);
        PersistentObjectLocator::Get<ActivityManager>().Init();
        Guides().Init();  // some events begin with a lesson
    }
    // The source must have been stored and the copy not yet started, or the copy begins without
    // the progress. Links are copied as links, not as what they point to.
    void Copy(const std::string& from, const std::string& to) {
        std::filesystem::copy(Folder + "/" + from, Folder + "/" + to,
                              std::filesystem::copy_options::recursive | std::filesystem::copy_options::copy_symlinks);
    }
    Handle<BaseActivity> Event() {
        return PersistentObjectLocator::Get<ActivityManager>().GetActivity<BaseActivity>(GetParam());
    }
    // The first matching line of the calendar is sent. Run 1 keeps its event id and run 2 has the
    // next one, so the game takes it for another event of the same name.
    void Announce(int run) {
        Random::Shared().Seed(1);
        const TextTree calendar = Calendar();
        for (const TextLine& line : calendar.Lines())
            for (const EventKind& kind : Registered<EventKind>::All()) {
                if (!line.Is("event") || line[2].AsText() != GetParam() || kind.Name() != GetParam()) continue;
                InGameEvent event = RunningEvent(line, kind);
                event.EventId += run - 1;
                return Event().As<IActivityServer>()->OnServerDataFetched(&event);
            }
    }
    // The same seed as in Arrive, so that drawn amounts come out alike and the two texts can be
    // compared.
    std::string Take() {
        Random::Shared().Seed(1);  // some amounts are drawn
        return Text(Event()->TakeUncollected());
    }
    // Two of 7 and one of 8 become "7 x2, 8 x1, ". No rewards give the empty text, which the test
    // reads as nothing.
    static std::string Text(const std::vector<Reward>& rewards) {
        std::string text;
        for (const Reward& reward : rewards) text += Format("{0} x{1}, ", reward.Id, reward.Amount);
        return text;
    }
    // As the town does it.
    static std::string Arrive() {
        // Keeps and lists the presents without receiving them, so it can be called again and still
        // tell the same.
        Random::Shared().Seed(1);
        Profile<LeftPresentsProfile>()->KeepOfEndedEvents();
        return Text(Profile<LeftPresentsProfile>()->Rewards);
    }
    bool IsShownAfterWin() {
        auto scored = Event().As<IActivityScore>();
        return scored && scored->ShowInGameWinWindow() && scored->ScoreInGame() > 0;
    }
};

TEST_P(EveryEvent, PaysOnceAndCountsNothingAfterwards) {
    // 2, 5 and 30 March: the copy called tomorrow wakes three days later.
    const DateTime begin(2026, 3, 2, 12), nextDay = begin.AddDays(3), nextMonth = begin.AddDays(28);
    Start("player", begin);
    ASSERT_TRUE(PersistentObjectLocator::Get<ActivityManager>().GetActivity<IActivityServer>(GetParam()))
        << "the game doesn't hear of it, so its line in the calendar does nothing";
    // An activity that hears of the calendar but isn't a BaseActivity ends here, and needs a row
    // with its reason.
    if (!Event()) {
        ASSERT_TRUE(OwnWay && OwnWay->HasNothingToLose) << "the town can't pay what isn't a ServerActivity";
        return;
    }
    Profile<RestaurantProfile>()->LevelId = 21004001;
    Announce(1);
    OwnWay && OwnWay->Go ? OwnWay->Go() : Cook(12);
    EXPECT_EQ(Arrive(), "") << "while it runs its own window pays";
    // Stored and copied before anything is taken, so both copies still have all of it to collect.
    GameSave::StoreCacheFile(true);
    for (const char* copy : {"tomorrow", "next month"}) Copy("player", copy);

    TimeKit::SetServerTimeUtc(nextDay);
    const std::string reached = Take();
    // Works both ways: an event that yields nothing needs a reason, and one that yields something
    // must not have one.
    EXPECT_EQ(reached.empty(), OwnWay && OwnWay->HasNothingToLose)
        << "say among the ways how one reaches something, or why there is nothing to lose";
    EXPECT_EQ(Take(), "");

    Start("tomorrow", nextDay);
    // Nothing is announced after this start; the event is known from the save alone.
    const int score = Event()->Score;
    Cook(12);
    EXPECT_FALSE(IsShownAfterWin());
    EXPECT_EQ(Event()->Score, score) << "it is over";
    if (Event()->PaysItself()) {
        EXPECT_EQ(Arrive(), "");
        EXPECT_EQ(Take(), reached);
    } else {
        EXPECT_EQ(Arrive(), reached);
        // No frame has passed since the presents were kept, so they must be found a second time
        // from the event itself.
        Start("tomorrow", nextDay);
        EXPECT_EQ(Arrive(), reached) << "killed before it was on the disk";
        // Here a frame does pass, and the kept presents come back from the disk without being
        // doubled.
        Game->Pass(0.1);
        Start("tomorrow", nextDay);
        EXPECT_EQ(Arrive(), reached) << "killed before the player saw it";
        Profile<LeftPresentsProfile>()->Receive("test");
        Game->Pass(0.1);
        Start("tomorrow", nextDay);
        EXPECT_EQ(Arrive(), "");
    }

    Start("next month", nextMonth);
    // The new event arrives before anybody has asked for the old presents, and must not wipe them
    // out.
    Announce(2);
    EXPECT_EQ(Arrive(), reached);
    Game->Pass(0.1);
    Start("next month", nextMonth);
    Announce(2);
    EXPECT_EQ(Arrive(), reached) << "the next one has taken nothing over";
}
// The event's name becomes part of the test's name, so it may hold letters, digits and underscores
// only.
INSTANTIATE_TEST_SUITE_P(Calendar, EveryEvent, testing::ValuesIn(EveryEvent::All()),
                         [](const auto& one) { return one.param; });

}  // namespace
}  // namespace Game
