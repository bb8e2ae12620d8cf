// What the player finds when he comes home from his restaurants.
#include <gtest/gtest.h>

#include <random>

#include "Engine/Core/Guard.h"
#include "Engine/Graphics/DrawList.h"
#include "Game/Activity/DailySign/DailyRewardsWindow.h"
#include "Game/Activity/DailySign/DailySignProfile.h"
#include "Game/Ads/TestAdvertWindow.h"
#include "Game/Common/BasicInformation/PlayerBehaviorProfile.h"
#include "Game/Common/GameComponent/CommonTips/CommonTipsWindow.h"
#include "Game/Common/GameComponent/GameSetting/SettingWindow.h"
#include "Game/Common/GameComponent/HUD/CurrencyHelpWindows.h"
#include "Game/Common/Message/ApplicationMessages.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/SceneManagement/GoToScene.h"
#include "Game/Common/SystemUnlock/SystemProfile.h"
#include "Game/Common/Utilities/DateTimeUtils.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/MainHud/MainMapWindow.h"
#include "Game/MainTown/Camera/CameraController.h"
#include "Game/MainTown/HomeBuilding.h"
#include "Game/MainTown/MainTownSceneController.h"
#include "Game/MainTown/RestaurantUI.h"
#include "Game/MainTown/TownController.h"
#include "Game/MainTown/TownPopups.h"
#include "Game/MainTown/TownVisit.h"
#include "Game/PetHome/PetHomeHelpWindow.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Restaurant/UI/LevelScore/LevelScoreWindow.h"
#include "Game/Restaurant/UI/LevelSelect/LevelSelectWindow.h"
#include "Game/Restaurant/UI/RestaurantComplate/RestaurantComplateWindow.h"
#include "Game/Restaurant/UI/UnlockReward/RestaurantUnlockRewardWindow.h"
#include "Game/Restaurant/UI/WorkTableUpgrade/ReceivingWindow.h"
#include "Tests/Engine/Graphics/OffscreenDevice.h"
#include "Tests/Game/GameWindows.h"

namespace Game {
namespace {

// What features do when the player arrives, each switched on by the test that is about it.
bool g_isGreeted = false, g_hasNews = false, g_sells = false, g_owes = false, g_costs = false, g_isLate = false;
bool g_fails = false;
// Fits two places: as a step of the visit its answer is ignored, as a condition its false means
// not due.
bool Fail() {
    if (g_fails) throw std::runtime_error("this feature has a fault");
    return false;
}
// These registrations stay for the whole program, so each one asks its flag first and leaves other
// tests alone. Open may give no window, which ends the step; otherwise the step waits here until
// the player has closed the greeting.
REGISTER(TownVisit{TownVisit::Arrived, []() -> Task<> {
                       if (!g_isGreeted) co_return;
                       if (auto greeting = co_await Windows().Open<CommonTipsWindow>({.Tips = "Hello"}))
                           co_await greeting->WaitUntilClosed();
                   }});
// Not a coroutine, as it has no co_ word: the exception leaves the call itself, before there is a
// task that could carry it.
REGISTER(TownVisit{TownVisit::Arrived, []() -> Task<> {
                       Fail();
                       return {};
                   }});
// Throws from a condition instead of a step. The same window is registered below for g_hasNews and
// has to come in spite of it.
REGISTER(TownPopup::When<SettingWindow>(Fail, TownPopup::Events - 1));
// The player goes his way just before a late present is there.
REGISTER(TownVisit{TownVisit::Lessons, []() -> Task<> {
                       // Waits for the window to open, not to close, so the visit goes on while
                       // the player has it before him.
                       if (g_isLate) co_await Windows().Open<PetHomeHelpWindow>();
                   }});
REGISTER(TownVisit{TownVisit::Settled, []() -> Task<> {
                       if (g_isLate) co_await Windows().Open<CommonTipsWindow>({.Tips = "For you"});
                   }});
REGISTER(TownPopup::When<SettingWindow>([] { return g_hasNews; }));
REGISTER(TownPopup::When<GoldCoinsHelpWindow>([] { return g_sells; }, TownPopup::Events + 1));
REGISTER(TownPopup::When<PetHomeHelpWindow>([] { return g_owes; }, TownPopup::Events + 2).Owed());
// The same window as for g_sells; a test switches on one of the two, so it knows which brought it.
REGISTER(TownPopup::When<GoldCoinsHelpWindow>([] { return g_costs; }, TownPopup::FirstSale));

// Plays the real town scene. ComeHome starts a visit, in which the steps and popups registered
// above are asked, so their flags are set before it. Waiting is bounded by a number of frames, so
// what does not come fails the test instead of hanging it.
class Town : public testing::Test, protected GameWindows {
protected:
    static constexpr int Diner = 35001, NoodleHouse = 35002, Bakery = 35003;

    // The diner's levels, each with so many stars.
    static void WinDiner(int stars, int lastLevel = 21001012) {
        // The ids follow one another: with the default there are twelve levels, 21001001 to
        // 21001012.
        for (int level = 21001001; level <= lastLevel; ++level)
            Profile<RestaurantProfile>()->UpdatePassedLevel(level, stars, 100, 0);
    }
    // Five levels with three stars and seven with two make 29 of 36, so the diner is finished but
    // not perfect.
    static void EarnNoodleHouse() {
        WinDiner(2);
        for (int level = 21001001; level <= 21001005; ++level)
            Profile<RestaurantProfile>()->UpdatePassedLevel(level, 3, 100, 0);
    }
    // Windows of the last visit are destroyed first, since ComesUp would take them for new ones.
    // The 3 s let the arrival run.
    void ComeHome() {
        Windows().DestroyAllWindows();
        Scene::Load("MainTown", false);
        Pass(3);
    }
    static Handle<TownController> Houses() { return SceneObject::FindComponent<MainTownSceneController>()->Town(); }
    static Handle<TownBuilding> House(int id) { return Houses()->QueryBuildingById(id); }
    void TapHouse(int id) {
        // Without a duration the camera's target is there within the call; the 0.1 s let the
        // picture follow before the house's place on the screen is touched.
        CameraController::Instance()->MoveToTarget(House(id)->Center());
        Pass(0.1);
        RunningGame::Tap(*House(id)->Center());
        Pass(1);
    }
    // Existing is not enough: the display also has to be showing, with its level button, and not
    // faded out to 0.
    static bool IsHudShown() {
        auto display = Windows().FindUIView<MainMapWindow>();
        return display && display->IsShowing() && display->Content()->Need("CompBottomRight/BtnLevel")->IsShown() &&
               display->Content()->Need("CompBottomRight")->Alpha() > 0;
    }
    static bool IsTop(const std::string& window) {
        Handle<UIWindowView> top = Windows().GetTopWindow();
        return top && top->ViewName() == window;
    }
    static bool IsAlone() {
        Handle<UIWindowView> top = Windows().GetTopWindow();
        return !top || top.As<MainMapWindow>();
    }
    // To another scene, behind the loading picture. Answers how many pictures had the town's display on that.
    int Travel(const std::string& scene) {
        GoToScene(scene);
        int spoiled = 0;
        bool isLoading = false;
        // Runs on while the loading scene is there, even if the goal is already active, and gives
        // up after 900 steps. The goal must be another scene than the present one, or the loop may
        // end before the journey has begun.
        for (int i = 0; i < 900 && (isLoading || Scene::Active().Name() != scene); ++i) {
            Frame::Step(Step);
            isLoading = Scene::FindLoaded(SharedConsts::SceneNameLoading) != nullptr;
            spoiled += isLoading && IsHudShown();
        }
        EXPECT_EQ(Scene::Active().Name(), scene);
        Pass(3);
        return spoiled;
    }
    // True at once if the window is already open, so an earlier one of the same type has to be
    // closed first. Otherwise it steps frames until the window is there or the seconds are used
    // up.
    template <class T>
    bool ComesUp(double seconds = 12) {
        for (; seconds > 0 && !Windows().FindUIView<T>(); seconds -= Step) Frame::Step(Step);
        return static_cast<bool>(Windows().FindUIView<T>());
    }
    // Back is pressed up to 60 times with half a second between, because a closed window may make
    // room for the next in the queue. Whether the town is free at the end is not checked here.
    void CloseWindows() {
        for (int i = 0; i < 60 && !IsAlone(); ++i) {
            PressBack();
            Pass(0.5);
        }
    }
    // The town itself, which Save leaves out.
    void Photograph(const std::string& name) {
        // Draws nothing unless the environment asks for it; then it also steps a frame of its own,
        // which the test's time does not count.
        if (!std::getenv("SAVE_PICTURES")) return;
        OffscreenDevice device(1920, 1080);
        Frame::SetDrawing(true);
        Frame::Step(Step);
        OffscreenDevice::Save(Renderer::ReadWindow(), name);
        Frame::SetDrawing(false);
    }
    static bool IsOpen(int restaurant) { return Profile<BuildingProfile>()->QueryIsUnlockById(restaurant); }
};

TEST_F(Town, AHouseLeadsIntoItsRestaurantOnlyWhenThatIsOpen) {
    ComeHome();
    for (int closed : {NoodleHouse, Bakery}) {
        TapHouse(closed);
        EXPECT_FALSE(Windows().FindUIView<LevelScoreWindow>());
        CloseWindows();
    }
    TapHouse(Diner);
    EXPECT_TRUE(Windows().FindUIView<LevelScoreWindow>());
}

TEST_F(Town, TheTouchThatClosesAWindowReachesNoHouseBehindIt) {
    ComeHome();
    CloseWindows();
    Windows().Open<TestAdvertWindow>({.Type = AdType::Interstitial}).Detach();
    Pass(6);
    Handle<UIObject> close = Find("TestAdvertWindow", "BtnGoOn");
    ASSERT_TRUE(close);
    CameraController::Instance()->MoveToTarget(House(Diner)->Center());
    Pass(0.1);
    const Vec3 house = House(Diner)->Center()->Position();
    // World to screen to root to the button's parent: the button's middle comes to lie over the
    // house, hence half its size is taken off. One touch then meets both.
    close->SetPosition(close->Parent()->FromRoot(Root.ScreenToRoot(Camera::Main()->ToScreen(house.XY()))) -
                       close->Size() / 2);
    Tap(close);
    Pass(2);
    EXPECT_TRUE(IsAlone()) << Windows().GetTopWindow()->ViewName();
}

TEST_F(Town, AFingerThatDragsTheTownOpensNothing) {
    ComeHome();
    Vec2 from = Camera::Main()->ToScreen(House(Diner)->Center()->Position().XY());
    Vec2 before = Camera::Main()->Center();
    for (int step = 0; step <= 10; ++step) {
        // Eleven frames: down at 0, moved from 1 to 9, up at 10, each 40 further left, 400 in all.
        // It begins on the diner, so a drag taken for a tap would open its window.
        TouchPhase phase = step == 0 ? TouchPhase::Down : step == 10 ? TouchPhase::Up : TouchPhase::Moved;
        RawInput::OfFrame().Touches = {
            {.Phase = phase, .Position = from - Vec2{step * 40.0f, 0}, .Time = Clock::UnscaledTime()}};
        Frame::Step(Step);
        RawInput::OfFrame().Clear();
    }
    Pass(1);
    EXPECT_GT(Camera::Main()->Center().X, before.X + 0.3f);
    EXPECT_TRUE(IsAlone());
}

TEST_F(Town, ItsDisplayNeverLiesOverTheLoadingPicture) {
    ComeHome();
    EXPECT_TRUE(IsHudShown());
    EXPECT_EQ(Travel("GameStart"), 0);
    EXPECT_FALSE(IsHudShown());
    EXPECT_EQ(Travel("MainTown"), 0);
    EXPECT_TRUE(IsHudShown());
}

TEST_F(Town, TheNextRestaurantOpensWithItsKeysAndIsCelebratedOnce) {
    WinDiner(2, 21001011);
    ComeHome();
    CloseWindows();
    EXPECT_FALSE(IsOpen(NoodleHouse)) << "the last level has the last key";

    WinDiner(3);
    ComeHome();
    ASSERT_TRUE(ComesUp<RestaurantComplateWindow>());
    CloseWindows();
    ASSERT_TRUE(ComesUp<RestaurantUnlockRewardWindow>());
    EXPECT_TRUE(IsOpen(NoodleHouse));
    CloseWindows();
    EXPECT_TRUE(UITouchController::IsEnabled());

    ComeHome();
    CloseWindows();
    EXPECT_FALSE(ComesUp<RestaurantUnlockRewardWindow>(5)) << "nothing is told twice";
    CloseWindows();
    TouchIn("MainMapWindow", "CompBottomRight/BtnLevel");
    ASSERT_TRUE(ComesUp<LevelSelectWindow>());
    EXPECT_EQ(PersistentObjectLocator::Get<LevelInfo>().LevelId(), 21002001);
}

TEST_F(Town, WhatNobodyHasSeenIsCelebratedTheNextTime) {
    WinDiner(3);
    // A queue that is filled but never triggered, as when the player leaves before its turn:
    // filling alone must not mark the celebration as seen.
    ModalWindowTrigger left;
    left.InitializeWindowQueue_DialogueEnd().Detach();
    ASSERT_GT(left.PopupWindowsCount(), 0);
    ComeHome();
    EXPECT_TRUE(ComesUp<RestaurantComplateWindow>());
}

TEST_F(Town, NoFingerGetsThroughBeforeItsDisplayIsThere) {
    Windows().DestroyAllWindows();
    Scene::Load("MainTown", false);
    for (int i = 0; i < 200 && !SceneObject::FindComponent<MainTownSceneController>(); ++i) Frame::Step(Step);
    Frame::Step(Step);
    // From here on fingers are kept out in each frame until the display exists. The loop ends
    // after 200 steps, and the check behind it tells whether the display came.
    for (int i = 0; i < 200 && !Windows().FindUIView<MainMapWindow>(); ++i) {
        EXPECT_FALSE(UITouchController::IsEnabled()) << i;
        Frame::Step(Step);
    }
    EXPECT_TRUE(Windows().FindUIView<MainMapWindow>());
}

TEST_F(Town, ThePlayersOwnHouseOpensWithItsKey) {
    // Answers the scene in which the player ends after touching his house: MainTown if it stayed
    // closed, as then the 300 steps run out.
    auto scene = [this] {
        ComeHome();
        CloseWindows();
        Handle<SceneObject> house = SceneObject::FindComponent<HomeBuilding>()->Center();
        CameraController::Instance()->MoveToTarget(house);
        Pass(0.1);
        RunningGame::Tap(*house);
        for (int i = 0; i < 300 && Scene::Active().Name() != "Home"; ++i) Frame::Step(Step);
        return Scene::Active().Name();
    };
    WinDiner(2, 21001007);
    EXPECT_EQ(scene(), "MainTown");
    WinDiner(2, 21001008);
    EXPECT_EQ(scene(), "Home");
}

TEST_F(Town, TheNextRestaurantTellsWhatItWaitsFor) {
    auto told = [this] {
        ComeHome();
        CloseWindows();
        return House(NoodleHouse)->GetObject().GetInChildren<NewRestaurantBubble>(true)->CountText->Text;
    };
    EXPECT_EQ(told(), "0/12");
    WinDiner(1, 21001007);
    EXPECT_EQ(told(), "7/12") << "each level has brought a key";
}

TEST_F(Town, TheGiftOfANewRestaurantWaitsUntilItWasTaken) {
    WinDiner(3);
    ComeHome();
    ASSERT_TRUE(ComesUp<RestaurantComplateWindow>());
    CloseWindows();
    ASSERT_TRUE(ComesUp<RestaurantUnlockRewardWindow>());
    CloseWindows();
    Profile<BuildingProfile>()->QueryBuildingFileById(NoodleHouse)->GiftWaits = true;  // as after a kill
    ComeHome();
    ASSERT_TRUE(ComesUp<RestaurantUnlockRewardWindow>());
    CloseWindows();
    Pass(1);
    EXPECT_EQ(Houses()->FindWaitingGift(), 0);
}

TEST_F(Town, LeavingWhileAHouseOpensLosesNothingAndKeepsNoFingerOut) {
    EarnNoodleHouse();
    ComeHome();
    for (int i = 0; i < 300 && !IsOpen(NoodleHouse); ++i) Frame::Step(Step);
    ASSERT_TRUE(IsOpen(NoodleHouse));
    // Six times 0.3 s, so the player leaves about 1.8 s after the house counts as open, with the
    // opening still under way.
    for (int moment = 0; moment < 6; ++moment) Pass(0.3), Photograph("Opening_" + std::to_string(moment));
    Travel("GameStart");
    EXPECT_TRUE(UITouchController::IsEnabled());
    Travel("MainTown");
    EXPECT_TRUE(House(NoodleHouse)->Unlocked());
}

TEST_F(Town, EveryDeliveryIsAnnouncedWhileThePlayerLooksAround) {
    Profile<RestaurantProfile>()->LevelId = 21001005;
    constexpr int CoffeeMaker = 22000103, WaffleIron = 22000105;
    double seconds = 20;
    for (int device : {CoffeeMaker, WaffleIron}) {
        auto thing = Profile<RestaurantProfile>()->GetUpgradableEntryById(device);
        thing->IsUpgrading = true;
        thing->LeftTime = DateTimeUtils::ToUnifiedString(TimeKit::GetServerTimeUtc().AddSeconds(seconds));
        seconds += 60;
    }
    ComeHome();
    for (int arrived = 1; arrived <= 2; ++arrived) {
        // The deliveries are due 20 s and 80 s after the start. Waiting 80 s covers the 60 s
        // between them, and the first window has to be closed, or the second round would find it
        // again.
        ASSERT_TRUE(ComesUp<ReceivingWindow>(80)) << arrived;
        CloseWindows();
    }
}

TEST_F(Town, ANewDayFindsThePlayerWhosePhoneSleptThere) {
    WinDiner(2);
    ComeHome();
    CloseWindows();
    Pass(8);
    CloseWindows();
    // The clock moves between going and coming back without a frame, as time does for a sleeping
    // phone.
    auto sleep = [](int seconds) {
        Messages().DispatchMessage(MessageKey::Application_Pause, true);
        TimeKit::SetServerTimeUtc(TimeKit::GetServerTimeUtc().AddSeconds(seconds));
        Messages().DispatchMessage(MessageKey::Application_Pause, false);
    };
    // One o'clock: an hour's sleep ends at two on the same day and brings nothing, a further day's
    // sleep ends at two on the next.
    TimeKit::SetServerTimeUtc(TimeKit::GetServerTimeUtc().Date().AddSeconds(3600));
    sleep(3600);
    EXPECT_FALSE(ComesUp<DailyRewardsWindow>(5));
    sleep(86400);
    EXPECT_TRUE(ComesUp<DailyRewardsWindow>());
}

TEST_F(Town, AWindowThatGreetsThePlayerCanBeClosed) {
    g_isGreeted = true;
    // Resets the flag even when an ASSERT leaves the test early; the next test would be greeted
    // otherwise.
    AtScopeEnd over([] { g_isGreeted = false; });
    ComeHome();
    ASSERT_TRUE(IsTop("CommonTipsWindow"));
    // The visit waits for the greeting to be closed, so fingers must be let in before the arrival
    // is over.
    EXPECT_TRUE(UITouchController::IsEnabled());
    PressBack();
    EXPECT_TRUE(ComesUp<MainMapWindow>());
}

TEST_F(Town, AFeatureThatFailsKeepsNoOtherFromThePlayer) {
    // Both a step and a condition throw now; the other popup has to come all the same.
    g_fails = g_hasNews = true;
    AtScopeEnd over([] { g_fails = g_hasNews = false; });
    ComeHome();
    EXPECT_TRUE(ComesUp<SettingWindow>());
}

TEST_F(Town, WhatComesLateWaitsUntilThePlayersWindowHasClosed) {
    g_isLate = true;
    AtScopeEnd over([] { g_isLate = false; });
    ComeHome();
    ASSERT_TRUE(ComesUp<PetHomeHelpWindow>());
    EXPECT_FALSE(ComesUp<CommonTipsWindow>(5));
    PressBack();
    EXPECT_TRUE(ComesUp<CommonTipsWindow>(5));
}

TEST_F(Town, OneWindowOffersItselfInAVisitAndWhatIsOwedComesAllTheSame) {
    g_hasNews = g_sells = g_owes = true;
    AtScopeEnd over([] { g_hasNews = g_sells = g_owes = false; });
    ComeHome();
    ASSERT_TRUE(ComesUp<SettingWindow>());
    Pass(1);
    PressBack();
    ASSERT_TRUE(ComesUp<PetHomeHelpWindow>());
    CloseWindows();
    // One offer has been made in this visit, so the second has to wait although its flag is set.
    EXPECT_FALSE(ComesUp<GoldCoinsHelpWindow>(5));
    // g_sells stays on: with the other two silent, the next visit offers it.
    g_hasNews = g_owes = false;
    ComeHome();
    EXPECT_TRUE(ComesUp<GoldCoinsHelpWindow>());
}

TEST_F(Town, WhatCostsMoneyAsksOnceADayAndNeverABeginner) {
    g_costs = true;
    AtScopeEnd over([] { g_costs = false; });
    ComeHome();
    EXPECT_FALSE(ComesUp<GoldCoinsHelpWindow>(5));
    WinDiner(2);
    Profile<RestaurantProfile>()->LevelId = 21002006;
    for (int day = 0; day < 2; ++day) {
        ComeHome();
        EXPECT_TRUE(ComesUp<GoldCoinsHelpWindow>()) << day;
        ComeHome();
        EXPECT_FALSE(ComesUp<GoldCoinsHelpWindow>(5)) << day;
        // A new day for the sale; the daily sign's date goes along, so that it does not see a new
        // day of its own.
        TimeKit::SetServerTimeUtc(TimeKit::GetServerTimeUtc().AddDays(1));
        Profile<DailySignProfile>()->LastDate = DateTimeUtils::ToUnifiedString(TimeKit::GetServerTimeUtc());
    }
}

TEST_F(Town, WhoeverWinsLevelAfterLevelIsAskedNowAndThen) {
    g_sells = true;
    AtScopeEnd over([] { g_sells = false; });
    // Sets what a won level leaves behind: the win, the chosen level and one more completion.
    auto win = [](int level) {
        Profile<RestaurantProfile>()->LastGameWin = true;
        ChosenLevel().LevelType = LevelType::Normal;
        ChosenLevel().SetLevelId(level);
        ++Profile<PlayerBehaviorProfile>()->QueryMissionById(level)->MissionCompletedCount;
    };
    int asked = 0;
    for (int level = 21004001; level <= 21004008; ++level) {
        Profile<RestaurantProfile>()->LevelId = level;
        win(level);
        ComeHome();
        asked += ComesUp<GoldCoinsHelpWindow>(5);
        CloseWindows();
    }
    EXPECT_GE(asked, 1);
    EXPECT_LE(asked, 2);

    asked = 0;
    // With the last level passed nothing new can be won, so eight old levels are repeated; the
    // offer must still come, and as seldom.
    Profile<RestaurantProfile>()->DebugChangePassedLevel(Config<LevelConfig>().AllEntries().back().Id);
    for (int again = 0; again < 8; ++again) {
        win(21004001 + again);
        ComeHome();
        asked += ComesUp<GoldCoinsHelpWindow>(5);
        CloseWindows();
    }
    EXPECT_GE(asked, 1) << "nothing new is left to win";
    EXPECT_LE(asked, 2);
}

TEST_F(Town, WhoLeavesTheGameOpenIsSeenThereEachDay) {
    Handle<PlayerBehaviorProfile> player = Profile<PlayerBehaviorProfile>();
    ComeHome();
    TimeKit::SetServerTimeUtc(TimeKit::GetServerTimeUtc().AddDays(8));
    ComeHome();
    // Days are compared, not times, since the clock may have run on since the arrival.
    EXPECT_EQ(player->GetLastLoginDateTime().Date(), TimeKit::GetServerTimeUtc().Date());
}

// Twice at every place, while houses open and windows come and go.
TEST_F(Town, SurvivesImpatientFingers) {
    WinDiner(3);
    ComeHome();
    // A fixed seed repeats the same touches; DICE sets another to look for more.
    std::mt19937 dice(std::getenv("DICE") ? std::atoi(std::getenv("DICE")) : 1);
    for (int i = 0; i < 150; ++i) {
        Vec2 place{static_cast<float>(dice() % 1000) / 1000 * Phone.ScreenSize.X,
                   static_cast<float>(dice() % 1000) / 1000 * Phone.ScreenSize.Y};
        for (int times = 0; times < 2; ++times) RunningGame::Tap(place);
        Pass(0.1 * static_cast<double>(dice() % 8));
        if (i % 10 == 9) PressBack();
    }
    Pass(1);  // the last finger may have closed something
    // A level may have begun: the way out leads home all the same.
    auto isFree = [&] { return Scene::Active().Name() == "MainTown" && IsAlone() && UITouchController::IsEnabled(); };
    // Up to 100 tries to get back. The windows that leave a level are answered first, then Back
    // closes what is in the way or asks to leave; each fourth try also taps the middle, in case
    // Back does not help.
    for (int i = 0; i < 100 && !isFree(); ++i) {
        if (i % 4 == 3) RunningGame::Tap(Phone.ScreenSize / 2);
        if (Level() && IsTop("GameLeaveWindow")) TouchIn("GameLeaveWindow", "BtnQuit");
        if (Level() && IsTop("RestaurantPauseWindow")) TouchIn("RestaurantPauseWindow", "BtnBack");
        if (!IsAlone() || Level()) PressBack();
        Pass(1);
    }
    EXPECT_TRUE(isFree()) << Scene::Active().Name() << ", " << UITouchController::IsEnabled() << ", "
                          << (IsAlone() ? "" : Windows().GetTopWindow()->ViewName());
}

TEST_F(Town, TheLevelListIsThereAtOnce) {
    ComeHome();
    auto start = std::chrono::steady_clock::now();
    RunningGame::Tap(*House(Diner)->Center());
    int frames = 1;
    for (; frames < 60 && !Windows().IsShowingWindow("LevelScoreWindow"); ++frames) Frame::Step(1.0 / 60);
    std::chrono::duration<double, std::milli> own = std::chrono::steady_clock::now() - start;
    // Frames are counted, not wall time, so a slow machine does not matter. Five frames give 83 ms
    // and pass, six give 100 and fail.
    EXPECT_LT(frames * 1000 / 60, 100);
    if (std::getenv("MEASURE")) std::printf("%d frames, %.1f ms of our own\n", frames, own.count());
}

TEST_F(Town, NoHouseOpensBehindAWindow) {
    EarnNoodleHouse();
    Windows().DestroyAllWindows();
    Scene::Load("MainTown", false);
    // Waits for the moment from which a player can touch something, which has to lie before the
    // house opens.
    for (int i = 0; i < 100 && !(Windows().FindUIView<MainMapWindow>() && UITouchController::IsEnabled()); ++i)
        Frame::Step(Step);
    Windows().Open<LevelScoreWindow>(LevelScoreWindowData{1}).Detach();  // by a quick player
    Pass(6);
    EXPECT_FALSE(IsOpen(NoodleHouse));
    EXPECT_TRUE(UITouchController::IsEnabled());
    CloseWindows();
    Pass(5);
    EXPECT_TRUE(IsOpen(NoodleHouse));
}

TEST_F(Town, IsDrawnWithFewCalls) {
    ComeHome();
    CameraController::Instance()->UpdateScreenSize(7);  // as far away as a pinch goes
    Frame::SetDrawing(true);
    Pass(0.1);
    // Starts the count anew, so that the limits apply to the one frame that follows.
    Renderer::BeginFrame();
    Frame::Step(Step);
    // The lower limit catches a frame in which the town was not drawn.
    EXPECT_GT(Renderer::ThisFrame().DrawCalls, 5);
    EXPECT_LE(Renderer::ThisFrame().DrawCalls, 80);
    if (std::getenv("MEASURE")) {
        auto start = std::chrono::steady_clock::now();
        for (int i = 0; i < 500; ++i) Frame::Step(1.0 / 60);
        std::printf("%d calls, %d triangles, %.3f ms\n", Renderer::ThisFrame().DrawCalls,
                    Renderer::ThisFrame().Triangles,
                    std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count() / 500);
    }
}

}  // namespace
}  // namespace Game
