// The road of the game as a player walks it, by touches alone: from the town into a level, through its end, back to the
// town, and on.
#include <gtest/gtest.h>

#include <spawn.h>
#include <sys/wait.h>
#include <csignal>

#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIList.h"
#include "Game/Common/Energy/EnergyManager.h"
#include "Game/Common/Prop/ConsumablesProfile.h"
#include "Game/MainTown/Camera/CameraController.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Tests/Game/Restaurant/ScriptedPlayer.h"

namespace Game {
namespace {

// Adds the way through the town to the scripted player. Its helpers use ASSERT macros, which leave
// only the helper itself, so a test that calls them has to ask HasFatalFailure before it goes on.
class Walker : public ScriptedPlayer {
public:
    using ScriptedPlayer::ScriptedPlayer;

    // What the player has reached, in one line.
    static std::string Progress() {
        auto diner = Profile<RestaurantProfile>()->GetRestaurantEntryByRegionId(1);
        auto money = Profile<CurrencyProfile>();
        return "next level " + std::to_string(Profile<RestaurantProfile>()->GetNextLevelId(false)) + ", stars " +
               std::to_string(diner->GetSumScore()) + ", coins " +
               std::to_string(money->GetCurrencyNumById(Config<CurrencyConfig>().CurrentCityCoin())) + ", gems " +
               std::to_string(money->GetCurrencyNumByType(CurrencyType::Gem)) + ", hearts " +
               std::to_string(EnergyManager::Instance().PlayerCurrentEnergy);
    }

    void GoToTown() {
        Scene::Load("MainTown", false);
        Pass(3);
    }
    bool IsInTown() {
        // Stops at the 900th step at the latest. The scene is therefore compared once more at the
        // end, because this loop does not tell which of its two conditions ended it.
        for (int i = 0; i < 900 && Scene::Active().Name() != "MainTown"; ++i) Frame::Step(Step);
        // What opens there by itself is put aside.
        for (double quiet = 0; quiet < 6; quiet += 0.5) {
            Handle<UIWindowView> top = Windows().GetTopWindow();
            if (top && top->ViewName() != "MainMapWindow") PressBack(), quiet = 0;
            if (!UITouchController::IsEnabled()) quiet = 0;  // a house opens
            Pass(0.5);
        }
        return Scene::Active().Name() == "MainTown" && UITouchController::IsEnabled();
    }
    // House, list, start window, Play.
    void EnterLevel(int number) {
        Handle<SceneObject> diner = SceneObject::FindActive("Building_35001");
        ASSERT_TRUE(diner);
        // The camera has to bring the house onto the screen first, since a tap goes to the place
        // where its centre is seen.
        CameraController::Instance()->MoveToTarget(diner->Find("Center"));
        Pass(0.1);
        RunningGame::Tap(*diner->Find("Center"));
        Pass(1);
        Handle<UIObject> levels = Find("LevelScoreWindow", "Root/Levels");
        ASSERT_TRUE(levels);
        // Items count from zero: level 1 is item 0, level 4 is item 3. The row is scrolled into
        // view before it is tapped.
        levels.As<UIList>()->ScrollToItem(number - 1);
        Pass(0.2);
        GameWindows::Tap(levels.As<UIList>()->ItemAt(number - 1));
        TouchIn("LevelSelectWindow", "CompLevelSelect/BtnPlay");
        for (int i = 0; i < 1800 && !(Level() && Level()->IsRunning()); ++i) Frame::Step(Step);
        ASSERT_TRUE(Level() && Level()->IsRunning()) << "level " << number;
        // A running level alone proves little; a tap on the wrong row would start one too.
        ASSERT_EQ(Level()->LevelInfo()->Lvl(), number);
    }
    void Win() {
        // Comes back at the first result or after 400 seconds. A level still undecided by then
        // fails at the check of the result, which prints how far it got.
        PlayOn(400);
        ASSERT_TRUE(Level());
        ASSERT_TRUE(Level()->Result() == LevelResult::CustomerOverWin || Level()->Result() == LevelResult::TimeOverWin)
            << EnumName(Level()->Result()) << " with " << Level()->GetCurLevelGoal() << " after "
            << Level()->LevelStatistics->IntervalTime << " s";
        TouchIn("GameWinWindow", "CompPanel/BtnContinue");
        // This check also does work: it waits for the town and closes what opens there, so that
        // the next EnterLevel can tap the house.
        ASSERT_TRUE(IsInTown());
    }
};

// Killed at its end; see below.
TEST(Road, DISABLED_IsWalked) {
    // Play sets this variable for the child process. Without it getenv returns null, from which no
    // std::string may be made, so the test cannot be started by hand without the variable.
    Walker player{std::string(std::getenv("ROAD_SAVES"))};
    player.GoToTown();
    for (int level : {1, 2, 3}) {
        player.EnterLevel(level);
        if (testing::Test::HasFatalFailure()) return;
        player.Win();
        if (testing::Test::HasFatalFailure()) return;
    }

    // Too slow, but a booster for gems lets it go on.
    player.EnterLevel(4);
    // Lets the level run without one touch until it has a result.
    player.Wait(400);
    EXPECT_NE(Walker::Level()->Result(), LevelResult::CustomerOverWin);
    player.TouchIn("GameFailReasonWindow", "BaseInfo/BtnBuy");
    player.Pass(8);
    // Buying in the window must bring the same level back to life, so its state is asked again
    // rather than the window's.
    ASSERT_TRUE(Walker::Level()->IsRunning())
        << "it doesn't go on: " << EnumName(Walker::Level()->Result()) << ", " << EnumName(Walker::Level()->Status())
        << ", " << (Windows().GetTopWindow() ? Windows().GetTopWindow()->ViewName() : "no window");

    // And left, because the guests are so slow.
    player.PressBack();
    player.TouchIn("RestaurantPauseWindow", "BtnBack");
    player.TouchIn("GameLeaveWindow", "BtnQuit");
    ASSERT_TRUE(player.IsInTown());

    // Has to come before the kill, after which nothing of this process runs any more.
    WriteFile(std::string(std::getenv("ROAD_SAVES")) + "/progress", Walker::Progress());
    // SIGKILL cannot be caught: no destructor and no exit handler gets a chance to save. What the
    // next process finds must have been stored during play. The signal also tells the parent that
    // the walk came this far, since a failed assertion returns earlier and the process exits
    // normally.
    kill(getpid(), SIGKILL);
}

TEST(Road, DISABLED_IsRemembered) {
    Walker again{std::string(std::getenv("ROAD_SAVES"))};
    EXPECT_EQ(Walker::Progress(), ReadFile(std::string(std::getenv("ROAD_SAVES")) + "/progress"));
}

// Another process of this program, which plays one of the above; answers how it ended.
int Play(const char* part, const std::string& saves) {
    // The link leads to the running program itself, whatever the working directory is. The flag
    // for disabled tests is needed because both parts carry the DISABLED_ prefix, which keeps them
    // out of an ordinary run.
    std::string self = std::filesystem::read_symlink("/proc/self/exe"), variable = "ROAD_SAVES=" + saves,
                filter = std::string("--gtest_filter=Road.DISABLED_") + part, all = "--gtest_also_run_disabled_tests";
    // The list only borrows its pointers, so the strings above must live until the spawn is done.
    // The end is marked by a null pointer, as posix_spawn expects.
    std::vector<char*> environment{variable.data()};
    for (char** entry = environ; *entry; ++entry) environment.push_back(*entry);
    environment.push_back(nullptr);
    char* arguments[] = {self.data(), filter.data(), all.data(), nullptr};
    pid_t child = 0;
    // Stays -1 if the process could not be started, which neither use below takes for success.
    int status = -1;
    if (posix_spawn(&child, self.c_str(), nullptr, nullptr, arguments, environment.data()) == 0)
        waitpid(child, &status, 0);
    // This is the raw wait status, not the exit code: 0 is a normal exit with code 0, while exit
    // code 1 arrives as 256 on Linux.
    return status;
}

TEST(Road, OutlivesItsProcess) {
    FakeDevice phone;
    // Both children get the same folder, the only thing that carries progress from one to the
    // other.
    int walked = Play("IsWalked", phone.PersistentFolder);
    ASSERT_TRUE(WIFSIGNALED(walked) && WTERMSIG(walked) == SIGKILL) << "it was not walked to its end";
    std::string progress = ReadFile(phone.PersistentFolder + "/progress").value_or("");
    // Three levels were won and the fourth was left. Progress names the next level first, so
    // comparing the beginning is enough, and coins or gems may vary.
    EXPECT_TRUE(progress.starts_with("next level 21001004")) << progress;
    EXPECT_EQ(Play("IsRemembered", phone.PersistentFolder), 0);
}

}  // namespace
}  // namespace Game
