// Two whole games, each in a process of its own, cook against each other on one server.
#include <sys/mman.h>
#include <sys/wait.h>

#include <chrono>
#include <sstream>
#include <thread>

#include "Game/RestaurantPK/RestaurantPKProfile.h"
#include "Tests/GameServer/DuelKitchen.h"

namespace GameServer {
namespace {

// What the processes share. Neither game runs ahead of the other, and the server's clock follows them.
struct Table {
    // Atomics, because one process writes an entry while the other process and the test read it.
    // Play writes the entry of its own seat and only reads the other. Where a game gives up early
    // the -1 stays, and the comparisons at the end of the test fail.
    struct Cook {
        std::atomic<double> Time = 0;  // in the kitchen, seconds
        std::atomic<bool> IsDone = false;
        std::atomic<int> Own = -1, Other = -1, Shown = -1, Result = -1, Matches = -1;
        std::atomic<bool> HasHeard = false, IsHome = false;  // an emote of the other one; in the town
    } Cooks[2];
    // The slower game sets the server's clock, so the server can't ring the bell before a game has
    // reached that second. With 61.7 and 62.0 seconds this is 61.7.
    double Time() const { return std::min(Cooks[0].Time, Cooks[1].Time); }
};

// Plays one whole duel for a seat, from the login to the way home, and leaves what it saw in the
// seat's entry. A step that fails before the duel returns at once and leaves the results at -1.
void Play(Table& table, int seat, const std::string& address, double touchesPerMinute) {
    ScriptedPlayer game;
    game.TouchesPerMinute = touchesPerMinute;
    game.Phone.NetworkNow = NetworkKind::Local;
    Settings::Set("GameServer", address);
    Random::Shared().Seed(static_cast<uint64_t>(seat) + 3);
    Table::Cook& cook = table.Cooks[seat];
    const Table::Cook& other = table.Cooks[1 - seat];
    const double start = Clock::Time();
    // One frame of the game. It first waits while this game is more than 0.3 seconds ahead: at
    // 10.5 against 10.0 it sleeps until the other has reached 10.2. The sleep comes before the
    // test, so even the slower game gives up at least a millisecond of real time in each frame.
    auto step = [&] {
        const bool isOver = game.Level() && game.Level()->Status() == LevelStatus::Finish;
        do std::this_thread::sleep_for(std::chrono::microseconds(isOver ? 8000 : 1000));
        while (cook.Time > other.Time + 0.3 && !other.IsDone);
        Frame::Step(RunningGame::Step);
        cook.Time = Clock::Time() - start;
    };
    // Counts the seconds in frames of the game and not in real time. The condition is asked once
    // more at the end, so one that came true in the last frame still counts. A condition that is
    // always false just lets the time pass.
    auto live = [&](double seconds, auto isDone) {
        for (; seconds > 0 && !isDone(); seconds -= RunningGame::Step) step();
        return isDone();
    };

    auto login = AccountApi::Login({.Token = "phone" + std::to_string(seat), .CreateAccount = true});
    live(60, [&] { return login.IsDone(); });
    BackendSession::Instance().PlayerId = login.await_resume()->PlayerId;
    BackendSession::Instance().Ticket = login.await_resume()->SessionTicket;
    RestaurantPKEvent& session = RestaurantPKManager::Instance().ResPKEvent();
    Task<bool> searching = session.StartMatchmaking();
    if (!live(60, [&] { return searching.IsDone(); }) || !searching.await_resume()) return;
    const auto match = session.RuntimeData;
    if (!live(60, [&] { return match->LevelEntry != nullptr; })) return;
    EnterDuel();
    live(60, [&] { return game.Level() && game.Level()->IsRunning(); });
    const auto level = RestaurantPKLevelManager::Duel();
    // The 300 seconds run from the start of Play, with login and search included, and end the loop
    // even if the end of the level is never told.
    while (level && !match->IsLevelEnd && cook.Time < 300) {
        if (level->IsRunning()) {
            if (auto skill = level->Display()->SkillNode; skill->IsCanReleaseSkill()) game.Touch(skill->Owner());
            game.Act();
        }
        live(0.1, [] { return false; });
    }
    cook.Own = match->SelfRestaurantScore();
    cook.Other = match->OpponentRestaurantScore();
    cook.Shown = level ? level->SelfRestaurantTotalScore() : -1;
    cook.Matches = Profile<RestaurantPKProfile>()->CurrentMatchmakingCount;

    // Each sees how it has ended, says something about it and goes home.
    auto in = [](const char* path) {
        const auto window = Windows().FindUIView("RestaurantPKResultWindow");
        return window ? window->Content()->Need<UIComponent>("CompPanel")->Find(path) : nullptr;
    };
    // The window has to be fully there and touches have to be on before the taps below.
    live(90, [&] { return in("TouchPad") && in("TouchPad")->Alpha() == 1 && UITouchController::IsEnabled(); });
    Photograph(Format("DuelResult{0}", seat));
    // Result is written only if the page on show has the name of the match's own result. A window
    // with the wrong picture leaves -1, which the test finds.
    if (in("TouchPad") && in("CompSelfInfo").As<UIComponent>()->Page("Result") == EnumName(match->PKResult))
        cook.Result = static_cast<int>(match->PKResult);
    if (auto emotes = in("CompEmojiSelectPanel/ListEmoji").As<UIList>()) game.Tap(emotes->ItemAt(seat));
    cook.HasHeard = live(20, [&] { return in("CompRightEmojiBubble") && in("CompRightEmojiBubble")->IsVisible(); });
    live(2, [] { return false; });
    Photograph(Format("DuelEmotes{0}", seat));
    if (in("TouchPad")) game.Tap(in("TouchPad"));
    cook.IsHome = live(30, [] { return Scene::Active().Name() == SharedConsts::SceneNameMainTown; });
    // Comes last: from here this game's time stands still, and the other would wait for it if it
    // didn't see this flag.
    cook.IsDone = true;
}

// MAP_SHARED makes writes visible in each process that maps the same memory, though the address
// may differ from one to the next. So the descriptor is handed on and not a pointer.
Table& At(int memory) {
    return *static_cast<Table*>(mmap(nullptr, sizeof(Table), PROT_READ | PROT_WRITE, MAP_SHARED, memory, 0));
}

// Who then plays in real time. Prints how it ended.
void PlayWithSomebodyElsewhere(int seat, const std::string& address, int touchesPerMinute) {
    using std::chrono::steady_clock;
    Table here;
    // Real time stands in for the other cook, which holds this game to at most 0.3 seconds ahead
    // of the clock on the wall. The thread is declared after the table and so is stopped and
    // joined before the table goes.
    std::jthread clock([&, begun = steady_clock::now()](const std::stop_token& end) {
        for (; !end.stop_requested(); std::this_thread::sleep_for(std::chrono::milliseconds(5)))
            here.Cooks[1 - seat].Time = std::chrono::duration<double>(steady_clock::now() - begun).count();
    });
    Play(here, seat, address, touchesPerMinute);
    printf("Duel: %d %d\n", here.Cooks[seat].Own.load(), here.Cooks[seat].Other.load());
}

// A program of its own for each game: what other tests have left here doesn't go along with a fork.
pid_t StartGame(int memory, int seat, const std::string& address, int touchesPerMinute) {
    const pid_t game = fork();
    if (game != 0) return game;
    // memfd_create got no close-on-exec flag, so the descriptor stays open in the new program and
    // its number is enough, as in "5 1 40" and then the address. The address is read up to the
    // next blank and can't contain one.
    setenv("COOK", Format("{0} {1} {2} {3}", memory, seat, touchesPerMinute, address).c_str(), 1);
    execl("/proc/self/exe", "TestGameServer", "--gtest_also_run_disabled_tests", "--gtest_brief=1",
          "--gtest_filter=TwoCooks.DISABLED_OneOfThem", nullptr);
    // Reached only if execl has failed. _exit skips the exit handlers and buffers that were copied
    // from the parent.
    _exit(127);
}

TEST(TwoCooks, DISABLED_OneOfThem) {
    const char* order = std::getenv("COOK");
    if (!order) GTEST_SKIP() << "the other test starts it";
    int memory = 0, seat = 0, speed = 0;
    std::string address;
    std::istringstream(order) >> memory >> seat >> speed >> address;
    // A negative number means that there is no shared table, and the opponent plays somewhere
    // else.
    if (memory < 0) return PlayWithSomebodyElsewhere(seat, address, speed);
    Play(At(memory), seat, address, speed);
}

TEST(TwoCooks, PlayAWholeMatchByTouches) {
    constexpr int64_t Begun = 1800000000;
    Server here;
    here.Time = Begun;
    Relay train(static_cast<uint16_t>(std::stoi(here.Address().substr(here.Address().rfind(':') + 1))));
    train.Delay = 15;  // half a second in the kitchen, whose time runs faster
    const int memory = memfd_create("Table", 0);
    // A new memfd is empty, and touching a mapped page behind its end would kill the process.
    ASSERT_EQ(ftruncate(memory, sizeof(Table)), 0);
    // Has to happen before the games start. The raw memory is all zeros, and without the
    // constructor a missing result would read 0 and not -1.
    Table& table = *new (&At(memory)) Table;
    for (pid_t game : {StartGame(memory, 0, here.Address(), 60), StartGame(memory, 1, train.Address(), 40)})
        while (waitpid(game, nullptr, WNOHANG) == 0) {
            // Both games are started while the list is built, before the first wait. WNOHANG keeps
            // the loop turning, so the server's clock follows the table for as long as either of
            // them runs.
            here.Time = Begun + static_cast<int64_t>(table.Time());
            usleep(500);
        }
    const auto &quick = table.Cooks[0], &slow = table.Cooks[1];
    EXPECT_GT(quick.Own, 200);
    EXPECT_GT(slow.Own, 100);
    EXPECT_EQ(quick.Own, slow.Other);
    EXPECT_EQ(slow.Own, quick.Other);
    EXPECT_EQ(quick.Own, quick.Shown) << "what the player sees is what counts";
    EXPECT_EQ(slow.Own, slow.Shown);
    using enum RestaurantPKResult;
    EXPECT_EQ(quick.Result, static_cast<int>(quick.Own > slow.Own ? Win : Fail));
    EXPECT_EQ(slow.Result, static_cast<int>(quick.Own > slow.Own ? Fail : Win));
    for (const Table::Cook& cook : table.Cooks) {
        EXPECT_EQ(cook.Matches, 1);
        EXPECT_TRUE(cook.HasHeard);
        EXPECT_TRUE(cook.IsHome);
    }
    munmap(&table, sizeof(Table));
    close(memory);
}

}  // namespace
}  // namespace GameServer
