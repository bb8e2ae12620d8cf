// Lives the second week of a player who looks in several times a day, wins some levels and closes whatever opens, with
// the services and their calendar. Prints which windows opened by themselves at how many arrivals in the town.
#include "Game/Activity/ActivityManager.h"
#include "Game/Common/Energy/EnergyManager.h"
#include "Game/Debug/Developers.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Guide/GuideView.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/Places.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Restaurant/UI/WorkTableUpgrade/UpgradePurchase.h"
#include "Tests/Game/GameStart/Endurance.h"
#include "Tests/GameServer/RestartedGames.h"

namespace GameServer {
namespace {

// Each Begin is a new start of the game against the same server and folder, so progress carries
// over from visit to visit. SetClock moves time on within a visit, Win plays a level, and Arrive
// returns to the town and notes what opens there.
class SecondWeek : public RestartedGames {
protected:
    static constexpr int64_t Hour = 3600, Day = 24 * Hour;

    // The server is made here and not left to Start, because its time must be set before the
    // login. Start then puts the game's clock to the real present, so SetClock has to come last to
    // bring the game back to the wanted time.
    void Begin(int64_t time) {
        if (!Online) Online = std::make_unique<Server>(Folder + "/server");
        Online->Time = time;
        Start("player");
        PersistentObjectLocator::Get<ActivityManager>().Init();
        SetClock(time);
    }
    void SetClock(int64_t time) {
        Online->Time = time;
        TimeKit::SetServerTimeUtc(TimeKit::GetDateTime(time));
    }
    // Records levels as passed without playing them, from the first one along the configured
    // order. Zero records nothing.
    void HaveWon(int levels) {
        int id = Levels::First;
        for (; levels > 0; --levels, id = Config<LevelConfig>().GetNextLevelId(id))
            Profile<RestaurantProfile>()->UpdatePassedLevel(id, 3, 1000, 5);
    }
    // False when the next level isn't open yet.
    bool Win() {
        // Kept for the comparison at the end: only a higher passed level counts as a win. If the
        // level couldn't be entered, the number stays as it was and the answer is false.
        const int before = Profile<RestaurantProfile>()->MaxPassLvl();
        EnergyManager::Instance().ImmediatelyRestoreToMaxEnergy();
        Phone->Enter(Profile<RestaurantProfile>()->GetNextLevelId(false));
        // Taps the middle of the screen to get past whatever stands before the level, at most 20
        // times, so a level that never starts can't hold up the run.
        for (int i = 0; i < 20 && !(Phone->Level() && Phone->Level()->IsRunning()); ++i) {
            Phone->RunningGame::Tap(Phone->Phone.ScreenSize / 2);
            Phone->Pass(0.5);
        }
        // Lessons are followed to their end before the level is ended, with a limit of 200 steps.
        for (int i = 0; i < 200 && Guides().IsInGuide(); ++i) FollowLesson();
        Developers::EndLevel(LevelResult::CustomerOverWin);
        Phone->Pass(3);
        if (Profile<RestaurantProfile>()->MaxPassLvl() <= before) return false;
        Profile<RestaurantProfile>()->UpdatePassedLevel(Profile<RestaurantProfile>()->LevelId, 3, 1000,
                                                        5);  // with its key
        return true;
    }
    // Touches what it points at, or waits until it does.
    void FollowLesson() {
        // There may be no lesson window, and touches may be switched off for the moment. In both
        // cases no pad is found, nothing is tapped, and only time passes.
        Handle<GuideView> lesson = Windows().FindUIView<GuideView>();
        for (const char* name : {"TouchPad", "SpareTouchPad"}) {
            Handle<UIObject> pad = lesson && UITouchController::IsEnabled() ? lesson->Content()->Need(name) : nullptr;
            if (!pad || !pad->IsVisible()) continue;
            Phone->RunningGame::Tap(UIRoot::Get().RootToScreen(pad->ToRoot(pad->Size() / 2)));
            // One tap for each call: the second pad is tried only if the first is missing or
            // hidden.
            break;
        }
        Phone->Pass(0.5);
    }
    static void BuyUpgrades() {
        Handle<RestaurantProfile> restaurants = Profile<RestaurantProfile>();
        // The upgrades belong to the restaurant of the next level, which may be a different one
        // from that of the level just won.
        const int next = restaurants->GetNextLevelId(false);
        auto restaurant = restaurants->GetRestaurantEntryByRegionId(Config<LevelConfig>().GetRegionById(next));
        // The inner loop goes over a copy of the list, so a purchase may change the list itself
        // without upsetting the loop.
        for (const auto* things : {&restaurant->Devices, &restaurant->Ingredients})
            for (const auto& thing : std::vector(*things)) BuyUpgrade(thing->Id);
    }

    // What opens by itself until nothing more does.
    std::vector<std::string> Arrive() {
        std::vector<std::string> opened;
        // Windows left from before are removed first, else they would be counted as opened by this
        // arrival.
        Windows().DestroyAllWindows();
        Scene::Load("MainTown", false);
        std::set<LifeId> seen;
        // Game time since something last happened. The loop ends after 6 seconds without an
        // opening, a lesson or a window; each of these sets it back to 0, while the bare town lets
        // it run on.
        for (double quiet = 0; quiet < 6; quiet += GameWindows::Step) {
            if (Windows().IsOpening()) quiet = 0;
            std::this_thread::sleep_for(std::chrono::microseconds(200));  // the services answer in real time
            Frame::Step(GameWindows::Step);
            if (Guides().IsInGuide()) {
                const std::string lesson = "lesson" + std::to_string(Guides().CurGuideTriggerId());
                // A lesson takes many turns of the loop but is listed once. It is listed again
                // only if something else came in between.
                if (opened.empty() || opened.back() != lesson) opened.push_back(lesson);
                FollowLesson();
                quiet = 0;
                continue;
            }
            Handle<UIWindowView> top = Windows().GetTopWindow();
            if (!top || top->ViewName() == "MainMapWindow" || !UITouchController::IsEnabled()) continue;
            // Told apart by their lives and not by their names: one window seen over many frames
            // is listed once, while a second window of the same name is listed again.
            if (seen.insert(top.Life()).second) opened.push_back(top->ViewName());
            if (top->ViewName() == "WorkTableUpgradeWindow") BuyUpgrades();
            quiet = 0;
            Phone->Pass(0.7);
            // Back is tried first, then a tap in the middle for a window that doesn't heed it. The
            // window is tested anew before each, since it may have gone in the meantime.
            if (top && !top->IsClosing()) Phone->PressBack();
            if (top && !top->IsClosing()) Phone->RunningGame::Tap(Phone->Phone.ScreenSize / 2);
            Phone->Pass(0.5);
        }
        return opened;
    }
};

// The prefix DISABLED_ keeps it out of ordinary runs; GoogleTest runs it only when disabled tests
// are asked for. WON sets how many levels the first week brought, DAYS how many days are lived.
TEST_F(SecondWeek, DISABLED_Windows) {
    const int64_t monday = 1'767'571'200;  // 5 January 2026
    std::map<std::string, int> openedBy;
    int arrivals = 0, withWindow = 0, returns = 0, quietReturns = 0;
    // Prints one arrival and adds it to the counts. It gives true when nothing worth counting
    // opened, which is added to quietReturns as 1.
    auto arrive = [&] {
        std::vector<std::string> opened = Arrive();
        // The next level follows a won one, and praise goes by itself.
        std::erase_if(opened, [](const auto& name) {
            return name == "LevelSelectWindow" || name == "AchievementsTipWindow";
        });
        std::string line;
        for (const std::string& window : opened) ++openedBy[window], line += " " + window;
        std::printf("%s, level %d:%s\n", TimeKit::GetServerTimeUtc().ToText("MM-dd HH:mm").c_str(),
                    Profile<RestaurantProfile>()->MaxPassLvl(), line.c_str());
        ++arrivals, withWindow += !opened.empty();
        return opened.empty();
    };
    // What the first week has opened is seen on its last day.
    Begin(monday - 12 * Hour);
    HaveWon(Setting("WON", 18));
    // Goes to the town until an arrival opens nothing, at most 8 times. These call Arrive directly
    // and so stay out of the counts.
    for (int i = 0; i < 8 && !Arrive().empty(); ++i) {}
    for (int day = 0; day < Setting("DAYS", 7); ++day)
        for (int visit : {8, 13, 20}) {
            int64_t now = monday + day * Day + visit * Hour;
            Begin(now);
            arrive();
            for (int level = 0; level < 2; ++level) {
                // A level that wasn't won brings no return to the town and leaves the clock alone.
                // Otherwise each takes 300 seconds: the visit at 08:00 has its returns at 08:05
                // and 08:10.
                if (!Win()) continue;
                SetClock(now += 300);
                ++returns, quietReturns += arrive();
            }
            // Must come before the next Begin, which throws away the running game and reads its
            // progress anew.
            GameSave::StoreCacheFile(true);  // as when he puts his phone away
        }
    std::printf("\n%d arrivals, %d with a window; %d returns from a won level, %d quiet\n", arrivals, withWindow,
                returns, quietReturns);
    for (const auto& [window, times] : openedBy) std::printf("%5d  %s\n", times, window.c_str());
    // At least half the returns must be quiet. Seven days of three visits with two won levels make
    // 42 returns, of which 21 have to open nothing.
    EXPECT_GE(2 * quietReturns, returns);
}

// The first evening, lessons included. What a lesson leads to is listed after it.
TEST_F(SecondWeek, DISABLED_FirstEvening) {
    const int64_t monday = 1'767'571'200;
    for (int day = 0; day < 28; day += Setting("EVERY", 7)) {
        // The server goes before its folder is deleted, and Begin makes a new one only where there
        // is none. So each evening begins with a new player.
        Online.reset();
        std::filesystem::remove_all(Folder);
        int64_t now = monday + day * Day + 19 * Hour;
        Begin(now);
        // Lessons are switched on for this test, then set up anew once the first level is recorded
        // as won.
        DebugProfile::IsSkipAllGuide = false;
        Guides().Init();
        Guides().SetGuideStep(GuideManager::MaxForceGuideId);
        HaveWon(1);
        Guides().Reset();
        std::printf("\n%s\n", TimeKit::GetServerTimeUtc().ToText("MM-dd").c_str());
        // The first level is already recorded, so the first turn goes straight to the town. Each
        // later turn must win a level first, and the evening ends with the first that can't be
        // won, or after 15 arrivals.
        for (int level = 1; level < 16 && (level == 1 || Win()); ++level) {
            SetClock(now += 240);
            std::string line;
            for (const std::string& what : Arrive()) line += " " + what;
            std::printf("after level %d:%s\n", Profile<RestaurantProfile>()->MaxPassLvl(), line.c_str());
            // Shows each line at once, as the whole run takes long.
            std::fflush(stdout);
        }
    }
}

}  // namespace
}  // namespace GameServer
