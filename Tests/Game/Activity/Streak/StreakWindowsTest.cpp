// The flower and the cake as a player meets them.
#include "Engine/Toolkit/UIImage.h"
#include "Game/Activity/DizivezuveFun/DizivezuveFunMainWindow.h"
#include "Game/Activity/DizivezuveFun/DizivezuveFunProfile.h"
#include "Game/Activity/RizavEvir/RizavEvirMainWindow.h"
#include "Game/Activity/RizavEvir/RizavEvirProfile.h"
#include "Game/Common/Prop/Boosters.h"
#include "Game/Common/Prop/ConsumablesProfile.h"
#include "Game/Common/RewardTips/CommonRewardTip.h"
#include "Game/DressUp/Model/ClosetProfile.h"
#include "Game/Guide/GuideManager.h"
#include "Game/MainTown/BuildingProfile.h"
#include "Game/PetHome/PetProfile.h"
#include "Game/PetHome/Pets.h"
#include "Game/Restaurant/LevelFailMessages.h"
#include "Game/Restaurant/LevelMessages.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/UserData/CurrencyConfig.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Tests/Game/Activity/Streak/StreakEvents.h"
#include "Tests/Game/GameWindows.h"

namespace Game {
namespace {

const char* const Flower = "RizavEvirMainWindow";
const char* const Cake = "DizivezuveFunMainWindow";
// The clothes that the last stages give; the tests count them among the owned ones, so a second
// copy would show.
constexpr int Butterflies = 13081001, CupcakeHat = 13080222;

// Both events run with the configs from the calendar, not with made-up stages, so the scores and
// rewards expected below hang on that calendar and have to change with it.
class StreakWindows : public testing::Test, protected GameWindows {
protected:
    StreakWindows() {
        Profile<RestaurantProfile>()->LevelId = 21002009;
        Profile<BuildingProfile>()->DebugUnlock(Restaurants::Second);
        AnnounceStreak(*FlowerRun(), DeliveredStreak<RizavEvirConfig>(*FlowerRun(), BuiltContent()));
        AnnounceStreak(*CakeRun(), DeliveredStreak<DizivezuveFunConfig>(*CakeRun(), BuiltContent()));
    }
    static Handle<RizavEvirProfile> FlowerRun() { return Profile<RizavEvirProfile>(); }
    static Handle<DizivezuveFunProfile> CakeRun() { return Profile<DizivezuveFunProfile>(); }
    static int64_t Gems() { return Profile<CurrencyProfile>()->GetCurrencyNumById(CurrencyConfig::Gem); }
    static int Chocolates() { return Profile<ConsumablesProfile>()->GetCount(Boosters::Chocolate); }
    static void Win(int times) {
        for (; times > 0; --times) EndStreakLevel(MessageKey::LevelManager_LevelComplete);
    }
    // Goes upwards from 1 because a stage pays only after the one before it.
    static void ClaimUpTo(const Handle<StreakProfile>& run, int stage) {
        for (int i = 1; i <= stage; ++i) run->ClaimStage(i, "test");
    }
    // Taps rewards away until the window is at rest again.
    void WaitForRest(const char* window, double seconds = 40) {
        // Each turn is half a second, and the whole time passes even if the window is at rest
        // early: 15 seconds are 30 turns. Whatever lies on top of the window gets a tap in the
        // middle of the screen.
        for (int i = 0; i < seconds * 2; ++i) {
            Handle<UIWindowView> top = Windows().GetTopWindow();
            if (top && top->ViewName() != window) RunningGame::Tap(Phone.ScreenSize / 2);
            Pass(0.5);
        }
    }
    // The player knows all the others.
    static void BeginLessons(const std::vector<int>& ids) {
        // The lessons can only play with skipping off. The forced ones are passed by setting the
        // step to the last of them, the others are completed one by one, and just those in ids
        // stay open.
        DebugProfile::IsSkipAllGuide = false;
        Guides().Init();
        Guides().SetGuideStep(GuideManager::MaxForceGuideId);
        for (const GuideEntry& lesson : Config<GuideConfig>().AllEntries())
            if (!lesson.IsForced() && std::ranges::find(ids, lesson.Id) == ids.end()) Guides().Complete(lesson.Id, true);
    }
    // Closes whatever else the town has to say.
    void ComeToRest() {
        // Rest means that the map was on top for 12 turns in a row, about six seconds; any other
        // window sets the count back to 0. After 80 turns it gives up without failing.
        for (int calm = 0, i = 0; calm < 12 && i < 80; Pass(0.5), ++i) {
            Handle<UIWindowView> top = Windows().GetTopWindow();
            calm = top && top->ViewName() == "MainMapWindow" ? calm + 1 : 0;
            if (!top || calm > 0) continue;
            // Taps and back presses take turns, since some windows may answer only to one of them.
            i % 2 ? PressBack() : RunningGame::Tap(Phone.ScreenSize / 2);
        }
    }
    // Expects the level selection to be coming up, as after a touch on a main window's play
    // button.
    void PlayLevel(const char* result) {
        Profile<PetProfile>()->SetPetEnergy(Pets::First, 60);
        TouchIn("LevelSelectWindow", "CompLevelSelect/BtnPlay");
        for (int i = 0; i < 900 && !(Level() && Level()->IsRunning()); ++i) {
            if (Windows().IsShowingWindow("SpecificMissionsLoadingWindow")) RunningGame::Tap(Phone.ScreenSize / 2);
            Frame::Step(Step);
        }
        // A failed ASSERT leaves only this helper, so callers wrap it in ASSERT_NO_FATAL_FAILURE
        // to stop as well.
        ASSERT_TRUE(Level() && Level()->IsRunning());
        // Set only once the level runs; the value names the way it is to end.
        Settings::Set("Result", result);
    }
};

TEST_F(StreakWindows, AreAnnouncedNearTheLevelFromWhichOneCanJoinIn) {
    BeginLessons({Lessons::CakeEntry, Lessons::FlowerEntry});
    auto isShown = [] {
        return Guides().CheckGuideIsPlayingById(Lessons::CakeEntry) ||
               Guides().CheckGuideIsPlayingById(Lessons::FlowerEntry);
    };
    // Too early a level: for 15 seconds neither a preview nor a lesson may show up. With 21001012
    // below, one of the two lessons has to come.
    Profile<RestaurantProfile>()->LevelId = 21001003;
    Scene::Load("MainTown", false);
    for (double waited = 0; waited < 15; waited += Step) {
        Frame::Step(Step);
        for (const char* early : {"DizivezuveFunPreviewWindow", "RizavEvirPreviewWindow"})
            ASSERT_FALSE(Windows().FindUIView(early));
        ASSERT_FALSE(isShown());
    }
    Windows().DestroyAllWindows();
    Profile<RestaurantProfile>()->LevelId = 21001012;
    Scene::Load("MainTown", false);
    for (int i = 0; i < 1200 && !isShown(); ++i) {
        Frame::Step(Step);
        // Once in 60 steps a window that covers the map is sent away, as a lesson might wait
        // behind it; a lesson that already plays is left alone.
        if (i % 60 == 59 && !isShown() && Windows().GetTopWindow() &&
            Windows().GetTopWindow()->ViewName() != "MainMapWindow")
            PressBack();
    }
    EXPECT_TRUE(isShown());
    Pass(1);
    Save("Streak_Lesson");
}

TEST_F(StreakWindows, TheKettleAsksForATouchOnce) {
    constexpr int Watering = 3220699;
    BeginLessons({Watering});
    // Without a win no points would be waiting, and the kettle would have nothing to pour.
    Win(1);
    Open<RizavEvirMainWindow>();
    for (int i = 0; i < 300 && !Guides().CheckGuideIsPlayingById(Watering); ++i) Frame::Step(Step);
    ASSERT_TRUE(Guides().CheckGuideIsPlayingById(Watering));
    Pass(1);
    Save("Flower_Lesson");
    Tap(Windows().FindUIView(Flower)->Content()->Need("RootNode/BtnKettle"));
    Pass(6);
    EXPECT_EQ(FlowerRun()->Run().UnSettledScore, 0);
    EXPECT_TRUE(Guides().CheckGuideComplete(Watering));
}

TEST_F(StreakWindows, TheFlowerDrinksWhatWasWonAndPays) {
    Scene::Load("MainTown", false);
    ComeToRest();
    // The first stage takes 3 of these 4 points, so watering pays one chocolate and leaves one
    // point unsettled, as checked below.
    for (int i = 0; i < 4; ++i) EndStreakLevel(MessageKey::LevelManager_LevelComplete);
    // Counted before the window opens, so that a payment made merely by opening it would be
    // noticed.
    const int before = Chocolates();
    Pass(2);
    TouchIn("MainMapWindow", "CompBottomLeft/List/general_rizav_evir");
    Find(Flower, "RootNode/BtnKettle");
    Pass(2);
    EXPECT_EQ(Chocolates(), before) << "nothing happens before it is watered";
    Save("Flower_First");
    TouchIn(Flower, "RootNode/BtnKettle");
    Pass(1.3);
    Save("Flower_Rain");
    PressBack();
    EXPECT_TRUE(Windows().IsShowingWindow(Flower)) << "not while it grows";
    WaitForRest(Flower, 15);
    EXPECT_EQ(Chocolates(), before + 1);
    EXPECT_EQ(FlowerRun()->Run().CurClaimedStage, 1);
    EXPECT_EQ(FlowerRun()->Run().UnSettledScore, 1);
    // The second gift isn't earned yet, so a touch shows what is in it instead of paying.
    TouchIn(Flower, "RootNode/Gifts/GiftBox2");
    Pass(0.6);
    EXPECT_TRUE(Windows().FindUIView(Flower)->Content()->Need<CommonRewardTip>("RootNode/RewardTip")->IsShow());
    Save("Flower_Tip");
    TouchIn(Flower, "RootNode/BtnClose");
    Find("MainMapWindow", "CompBottomLeft/List/general_rizav_evir");
    EXPECT_FALSE(Windows().IsShowingWindow(Flower));
    EXPECT_EQ(Log.Texts(LogLevel::Error), std::vector<std::string>{});
}

TEST_F(StreakWindows, TheFlowerOpensAndBeginsAgain) {
    // With three stages claimed by hand, the 24th point leaves only the last one for the window to
    // pay.
    Win(23);
    ClaimUpTo(FlowerRun(), 3);
    Win(1);
    Open<RizavEvirMainWindow>();
    Pass(1);
    Save("Flower_Bud");
    const int64_t before = Gems();
    TouchIn(Flower, "RootNode/BtnKettle");
    Pass(5);
    Save("Flower_Open");
    WaitForRest(Flower, 25);
    EXPECT_EQ(Gems(), before + 8);
    EXPECT_EQ(std::ranges::count(Profile<ClosetProfile>()->OwnedClothes, Butterflies), 1);
    // The window begins the next round by itself: the round is counted and the score is back at 0.
    EXPECT_EQ(FlowerRun()->Run().CompleteCount, 1);
    EXPECT_EQ(FlowerRun()->CurScoreAndUnsettledScore(), 0);
    Save("Flower_Won");
    EXPECT_EQ(Log.Texts(LogLevel::Error), std::vector<std::string>{});
}

TEST_F(StreakWindows, TheCakeGrowsByItselfUpToTheBiscuit) {
    Scene::Load("MainTown", false);
    ComeToRest();
    Open<DizivezuveFunPreviewWindow>();
    Pass(2);
    Save("Cake_Preview");
    Windows().FindUIView("DizivezuveFunPreviewWindow")->CloseImmediately();
    Win(12);
    // The first stage is paid beforehand, so the window has to carry on from there and reach stage
    // 3 on its own; unlike the flower, the cake needs no touch.
    ClaimUpTo(CakeRun(), 1);
    const int64_t before = Gems();
    Open<DizivezuveFunMainWindow>();
    Pass(3.4);
    Save("Cake_Grows");
    WaitForRest(Cake, 25);
    EXPECT_EQ(CakeRun()->Run().CurClaimedStage, 3);
    Save("Cake_Three");
    TouchIn(Cake, "RootNode/BtnClose");
    // Together with the first 12 this makes 25 wins, enough for the last stage. The gems are
    // compared with the count from before the first opening, so a double payment in either visit
    // would show.
    Win(13);
    Open<DizivezuveFunMainWindow>();
    Pass(4.6);
    Save("Cake_Whole");
    WaitForRest(Cake, 40);
    EXPECT_EQ(Gems(), before + 8);
    EXPECT_EQ(std::ranges::count(Profile<ClosetProfile>()->OwnedClothes, CupcakeHat), 1);
    EXPECT_EQ(CakeRun()->Run().CompleteCount, 1);
    Save("Cake_Won");
    // Touches must work again after the long animation, or the player would be stuck in the town.
    EXPECT_TRUE(UITouchController::IsEnabled());
    EXPECT_EQ(Log.Texts(LogLevel::Error), std::vector<std::string>{});
}

// Both windows are destroyed at 18 moments, from 0.3 to 15.6 seconds after they start. Whatever a
// cut interrupts must be made up for by a later opening, and nothing may be paid twice.
TEST_F(StreakWindows, PayOnceWhereverTheyAreCutShort) {
    Win(25);
    const int64_t gems = Gems();
    const int chocolates = Chocolates();
    for (double moment = 0.3; moment < 16; moment += 0.9) {
        Open<RizavEvirMainWindow>();
        Pass(0.5);
        // Touched only while points wait. Once the flower's round is over its score is 0, and
        // later turns just open and close the window.
        if (FlowerRun()->Run().UnSettledScore > 0) TouchIn(Flower, "RootNode/BtnKettle");
        Pass(moment);
        Windows().DestroyAllWindows();
        // A window that goes away in the middle of its animation must not leave touches switched
        // off for the rest of the game.
        EXPECT_TRUE(UITouchController::IsEnabled()) << moment;
        Open<DizivezuveFunMainWindow>();
        Pass(moment);
        Windows().DestroyAllWindows();
        EXPECT_TRUE(UITouchController::IsEnabled()) << moment;
    }
    // Eight gems from the flower and eight from the cake, the same as when each window may finish
    // undisturbed.
    EXPECT_EQ(Gems(), gems + 16);
    EXPECT_EQ(Chocolates(), chocolates + 3);
    EXPECT_EQ(FlowerRun()->Run().CompleteCount, 1);
    EXPECT_EQ(CakeRun()->Run().CompleteCount, 1);
}

TEST_F(StreakWindows, ALostLevelIsToldBeforeItCostsATier) {
    Scene::Load("MainTown", false);
    ComeToRest();
    // Five points lie between the cake's first tier at 3 and the next, so a loss has something to
    // take.
    Win(5);
    ClaimUpTo(CakeRun(), 1);
    Open<DizivezuveFunMainWindow>();
    Pass(3);
    TouchIn(Cake, "RootNode/BtnPlay");
    ASSERT_NO_FATAL_FAILURE(PlayLevel("Burned"));
    // The first close brings only the warning and the score stays at 5. The second one accepts the
    // loss, and the cake falls to 3 by the time the fail window is there.
    TouchIn("GameFailReasonWindow", "BaseInfo/BtnClose");
    Pass(2);
    Save("Cake_Warning");
    EXPECT_EQ(CakeRun()->CurScoreAndUnsettledScore(), 5) << "one may still go on";
    TouchIn("GameFailReasonWindow", "BaseInfo/BtnClose");
    Pass(0.5);
    Save("Cake_Slides");
    Find("GameLevelFailWindow", "GameFailPanel/BtnClose");
    EXPECT_EQ(CakeRun()->CurScoreAndUnsettledScore(), 3);
    Windows().DestroyAllWindows();
    Open<DizivezuveFunMainWindow>();
    Pass(2);
    Save("Cake_Slid");
}

TEST_F(StreakWindows, GrowInTheWindowOfAWonLevel) {
    Scene::Load("MainTown", false);
    ComeToRest();
    Open<DizivezuveFunMainWindow>();
    Pass(1);
    TouchIn(Cake, "RootNode/BtnPlay");
    ASSERT_NO_FATAL_FAILURE(PlayLevel("CustomerOverWin"));
    auto cake = Find("GameWinWindow", "CompPanel").As<UIComponent>()->Need("DizivezuveFunProgress");
    // The progress fades in, so being visible isn't enough: the picture has to wait until it is
    // opaque, for at most 600 steps.
    for (int i = 0; i < 600 && !(cake->IsVisible() && cake->Alpha() >= 1); ++i) Frame::Step(Step);
    EXPECT_TRUE(cake->IsVisible());
    Pass(0.4);
    Save("Won_Cake");
    Find("GameWinWindow", "CompPanel/BtnContinue");
    Pass(1);
    Save("Won_Flower");
    // The window only shows the growth; the point comes from the won level and must count once for
    // each event.
    EXPECT_EQ(CakeRun()->CurScoreAndUnsettledScore(), 1);
    EXPECT_EQ(FlowerRun()->CurScoreAndUnsettledScore(), 1);
}

// Opening the help on top must not hide the main window, for either event.
TEST_F(StreakWindows, StayInSightBehindTheirHelp) {
    Open<RizavEvirMainWindow>();
    Open<RizavEvirHelpWindow>();
    Pass(2);
    Save("Flower_HelpOverIt");
    EXPECT_TRUE(Windows().IsShowingWindow("RizavEvirMainWindow"));
    Windows().DestroyAllWindows();
    Open<DizivezuveFunMainWindow>();
    Open<DizivezuveFunHelpWindow>();
    Pass(2);
    EXPECT_TRUE(Windows().IsShowingWindow("DizivezuveFunMainWindow"));
}

TEST_F(StreakWindows, ExplainThemselvesAndEndInGerman) {
    Speak("German");
    Open<RizavEvirPreviewWindow>();
    Pass(1.5);
    Save("Flower_PreviewGerman");
    Open<DizivezuveFunPreviewWindow>();
    Pass(1.5);
    Save("Cake_PreviewGerman");
    Open<RizavEvirHelpWindow>();
    Pass(3);
    Save("Flower_HelpGerman");
    Windows().DestroyAllWindows();
    Open<DizivezuveFunHelpWindow>();
    Pass(3);
    Save("Cake_HelpGerman");
    Windows().DestroyAllWindows();
    Win(8);
    ClaimUpTo(FlowerRun(), 2);
    ClaimUpTo(CakeRun(), 2);
    Open<RizavEvirMainWindow>();
    Pass(2);
    Save("Flower_MiddleGerman");
    // The clock jumps past the 48 hours while the flower's window is open, so the window itself
    // must notice the end and take its play button away. The cake's window is opened only
    // afterwards.
    TimeKit::SetServerTimeUtc(TimeKit::GetServerTimeUtc().AddHours(49));
    Pass(2);
    EXPECT_FALSE(Windows().FindUIView(Flower)->Content()->Need("RootNode/BtnPlay")->IsVisible()) << "it is over";
    Save("Flower_MissedGerman");
    Open<DizivezuveFunMainWindow>();
    Pass(3);
    Save("Cake_MissedGerman");
}

}  // namespace
}  // namespace Game
