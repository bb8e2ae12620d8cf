// The feast map, played by touches.
#include "Engine/Toolkit/UIController.h"
#include "Game/Guide/GuideManager.h"
#include "Game/MiniMapActivity/FeastLessons.h"
#include "Game/MiniMapActivity/MiniMapMainWindow.h"
#include "Game/MiniMapActivity/MiniMapMessages.h"
#include "Game/MiniMapActivity/MiniMapProfile.h"
#include "Game/PetHome/PetProfile.h"
#include "Game/PetHome/Pets.h"
#include "Game/Restaurant/Model/ActivityLevelConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/UserData/CurrencyConfig.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Tests/Game/GameWindows.h"
#include "Tests/Game/Guide/Beginner.h"
#include "Tests/Game/MiniMapActivity/FeastEvents.h"

namespace Game {
namespace {

// Runs the real windows over a feast that is already delivered. Kitchens are addressed in two ways
// here: by their place in the list, 0 to 2, for touches, and by their region id, such as 901, for
// the profile.
class FeastMap : public testing::Test, protected GameWindows {
protected:
    // Each test thus starts with the Hawaii feast running for 48 hours; one that needs another
    // feast or another end calls Begin again.
    FeastMap() {
        Guides().Init();
        Profile<RestaurantProfile>()->LevelId = 21002003;
        Begin("Hawaii_Island");
    }
    // The event lives only as long as this call. A test that wants the delivery taken for a new
    // feast, and not for a refresh of the present one, first sets EventId to -1.
    void Begin(const std::string& theme, double hours = 48) {
        InGameEvent feast = DeliveredFeast(BuiltContent(), theme, hours);
        Map()->OnServerDataFetched(&feast);
    }
    static Handle<MiniMapProfile> Map() { return Profile<MiniMapProfile>(); }
    static int64_t Gems() { return Profile<CurrencyProfile>()->GetCurrencyNumById(CurrencyConfig::Gem); }
    // Counts wins straight into the profile, without playing a level.
    void Win(int region, int levels) {
        for (int i = 0; i < levels; ++i) Map()->AddProgress(region);
    }

    // Taps away whatever else wants to be seen.
    void ComeToRest(const std::string& window) {
        // Rest means twelve looks in a row, half a second apart, with the wanted window on top.
        // Another window on top sets the count back to 0 and gets a tap in the middle of the
        // screen; no window at all only sets it back. After 60 rounds, some 30 seconds, it gives
        // up without failing, so the caller's next touch has to show whether the window is there.
        for (int calm = 0, i = 0; calm < 12 && i < 60; Pass(0.5), ++i) {
            Handle<UIWindowView> top = Windows().GetTopWindow();
            calm = top && top->ViewName() == window ? calm + 1 : 0;
            if (top && calm == 0) RunningGame::Tap(Phone.ScreenSize / 2);
        }
    }
    // The town must have come to rest first, or a window that pops up late could lie over the menu
    // entry when it is touched.
    void ComeFromTown() {
        Scene::Load("MainTown", false);
        ComeToRest("MainMapWindow");
        Save("Feast_Town");
        TouchIn("MainMapWindow", "CompRight/RightMenuList/List/food_festival");
    }
    // Looked up anew on each call, so it can still be used after a level has taken the player to
    // another scene and back.
    Handle<UIComponent> Kitchen(int index) {
        return Find("MiniMapMainWindow", "CompMiniMapMainPanel/Restaurants")
            .As<UIList>()
            ->ItemAt(index)
            .As<UIComponent>();
    }
    // The Find is there only to make sure that the ladder has come; its result isn't needed. The
    // second after it lets the panel settle before the next touch.
    void EnterKitchen(int index) {
        Tap(Kitchen(index)->Need("RegionBtn"));
        Find("MiniMapMainWindow", "CompMiniMapRestaurantPanel/BackBtn");
        Pass(1);
    }
    // Energy is filled up before each level, so that a run of thirty doesn't hang on what the
    // earlier ones have used. The loop then steps up to 900 frames and taps the loading window
    // away whenever it shows.
    void BeginLevel() {
        Profile<PetProfile>()->SetPetEnergy(Pets::First, 60);
        TouchIn("MiniMapMainWindow", "CompMiniMapRestaurantPanel/BtnLevel");
        TouchIn("LevelSelectWindow", "CompLevelSelect/BtnPlay");
        for (int i = 0; i < 900 && !(Level() && Level()->IsRunning()); ++i) {
            if (Windows().IsShowingWindow("SpecificMissionsLoadingWindow")) RunningGame::Tap(Phone.ScreenSize / 2);
            Frame::Step(Step);
        }
        // A failed ASSERT leaves only this function, not the test. Callers that must not go on
        // without a running level wrap the call in ASSERT_NO_FATAL_FAILURE.
        ASSERT_TRUE(Level() && Level()->IsRunning())
            << ChosenLevel().LevelId() << " in " << Scene::Active().Name() << ", below "
            << (Windows().GetTopWindow() ? Windows().GetTopWindow()->ViewName() : "nothing") << "\n"
            << testing::PrintToString(Log.Texts(LogLevel::Error));
    }
    // After a level the player should land on the ladder he started from, not on the map, so the
    // ladder's own back button is looked for.
    void ComeBackToLadder() {
        for (int i = 0; i < 900 && Scene::Active().Name() != "MainTown"; ++i) Frame::Step(Step);
        Find("MiniMapMainWindow", "CompMiniMapRestaurantPanel/BackBtn");
    }
    // The result is set only once the level runs, since it is the running level that has to end
    // with it.
    void WinLevel() {
        ASSERT_NO_FATAL_FAILURE(BeginLevel());
        Settings::Set("Result", "CustomerOverWin");
        TouchIn("GameWinWindow", "CompPanel/BtnContinue");
        ComeBackToLadder();
    }
};

// Plays all thirty levels, ten in each of three kitchens, and goes on to the table only when each
// ladder is won and emptied.
TEST_F(FeastMap, LeadsFromTheTownThroughAllKitchensToTheLastLevel) {
    ComeFromTown();
    for (int kitchen = 0; kitchen < 3; ++kitchen) {
        EnterKitchen(kitchen);
        // The list and the profile's regions share their order, so the same index serves both.
        const int region = Map()->GetFestivalRestaurants()[kitchen];
        for (int level = 1; level <= 10; ++level) {
            ASSERT_NO_FATAL_FAILURE(WinLevel());
            ASSERT_EQ(Map()->GetProgress(region), level);
        }
        if (kitchen == 0) Save("Feast_LadderEnd");
        // With ten of ten won there is no next level to start.
        EXPECT_FALSE(
            Find("MiniMapMainWindow", "CompMiniMapRestaurantPanel").As<UIComponent>()->Need("BtnLevel")->IsEnabled());
        // Read after the levels are won, so that the 6 gems are those of the golden presents alone
        // and not what the levels paid.
        const int64_t gems = Gems();
        TouchIn("MiniMapMainWindow", "CompMiniMapRestaurantPanel/BtnClaimAll");
        EXPECT_EQ(Gems(), gems + 6);
        EXPECT_FALSE(Map()->CheckHaveReward(region));
        TouchIn("MiniMapMainWindow", "CompMiniMapRestaurantPanel/BackBtn");
    }
    Pass(5);
    Save("Feast_Table");
    TouchIn("MiniMapMainWindow", "CompMiniMapMainPanel/Table");
    Find("MiniMapMainWindow", "CompMiniMapMainPanel/HelpBtn");
    Save("Feast_Won");
    TouchIn("MiniMapMainWindow", "CloseBtn");
    ComeToRest("MainMapWindow");
    // The whole way, from the town to the table, must not have logged a single error.
    EXPECT_EQ(Log.Texts(LogLevel::Error), std::vector<std::string>{});
}

TEST_F(FeastMap, ShowsNoClockOnceItEndsBeforeOnesEyes) {
    // 0.05 hours are 180 seconds: enough to come in from the town while the clock still shows.
    Begin("Hawaii_Island", 0.05);
    ComeFromTown();
    // The clock is a sibling of the help button, hence the way over the parent. The handle is
    // kept, so that the same object is seen to hide.
    Handle<UIObject> clock = Find("MiniMapMainWindow", "CompMiniMapMainPanel/HelpBtn")->Parent()->Need("Time");
    EXPECT_TRUE(clock->IsVisible());
    // Jumps to one second past the end instead of waiting for it; the two seconds after that let
    // the window notice.
    TimeKit::SetServerTimeUtc(Map()->EndDateTime().AddSeconds(1));
    Pass(2);
    EXPECT_FALSE(clock->IsVisible());
}

// A lost level leaves the progress at 0 and the player on the ladder. A level begun in time still
// counts when the feast ends before it is won, but then the way back leads to the map.
TEST_F(FeastMap, WhoLosesOrLeavesComesBackToTheSameLevel) {
    ComeFromTown();
    EnterKitchen(0);
    BeginLevel();
    Settings::Set("Result", "TimeOverFail");
    TouchIn("GameFailReasonWindow", "BaseInfo/BtnClose");
    TouchIn("GameLevelFailWindow", "GameFailPanel/BtnClose");
    ComeBackToLadder();
    EXPECT_EQ(Map()->GetProgress(901), 0);
    BeginLevel();
    // The start lies an hour back, so an end equal to it is past. It is moved only while the level
    // runs, as an ended feast wouldn't let one begin.
    Map()->EndTime = Map()->StartTime;  // over before it is won
    Settings::Set("Result", "CustomerOverWin");
    TouchIn("GameWinWindow", "CompPanel/BtnContinue");
    // ComeBackToLadder would not do here: it waits for the ladder, and after the end the map is
    // shown.
    for (int i = 0; i < 900 && Scene::Active().Name() != "MainTown"; ++i) Frame::Step(Step);
    EXPECT_TRUE(Kitchen(0)->Need("ClaimBtn")->IsVisible()) << "the town shows what is left";
    EXPECT_EQ(Map()->GetProgress(901), 1);
}

TEST_F(FeastMap, ItsEndWhileItIsOpenLeavesWhatWasWonToBeTaken) {
    Begin("Hawaii_Island", 0);
    Map()->EventId = -1;
    // A sixtieth of an hour, so the feast has one minute left and the Pass(60) below outlasts it
    // with the ladder open.
    Begin("Hawaii_Island", 60.0 / 3600);
    Win(902, 6);
    ASSERT_TRUE(Open<MiniMapMainWindow>());
    EnterKitchen(1);
    Find("MiniMapMainWindow", "CompMiniMapRestaurantPanel/BtnLevel");
    Pass(60);
    // Over, but not gone: presents that can still be taken hold the feast in this state.
    EXPECT_EQ(Map()->GetStatus(), ActivityStatus::SettledAndWaitReceiveRewards);
    TouchIn("MiniMapMainWindow", "CompMiniMapRestaurantPanel/BtnLevel");  // too late: back to the map
    EXPECT_FALSE(Windows().IsShowingWindow("LevelSelectWindow"));
    EXPECT_TRUE(Kitchen(1)->Need("ClaimBtn")->IsVisible());
    EXPECT_TRUE(Kitchen(0)->Need("ClaimBtn")->IsVisible()) << "its first golden present";
    Pass(1);
    Save("Feast_Over");
    for (int kitchen = 0; kitchen < 3; ++kitchen) {
        const int64_t gems = Gems();
        Tap(Kitchen(kitchen)->Need("ClaimBtn"));
        // Six wins in the second kitchen have earned 2 gems. The other two kitchens hold only
        // their first golden present, which needs no win and has no gems in it, so the balance
        // stays.
        EXPECT_EQ(Gems(), gems + (kitchen == 1 ? 2 : 0));
        EXPECT_FALSE(Kitchen(kitchen)->Need("ClaimBtn")->IsVisible());
    }
    // The last present taken is what ends the feast for good.
    EXPECT_EQ(Map()->GetStatus(), ActivityStatus::Unavailable);
}

// A level passed just before the feast ended is still noted in the profile. The window must open
// all the same and use the note up, which puts it back to -1.
TEST_F(FeastMap, WhoComesBackAfterTheEndFindsTheMap) {
    Map()->SetPassedLevel(21901003);
    Map()->EndTime = Map()->StartTime;
    ASSERT_TRUE(Map()->CanAutoOpenWindow());
    ASSERT_TRUE(Open<MiniMapMainWindow>());
    Kitchen(0);
    EXPECT_EQ(Map()->EventParameters.PassedLevel, -1);
}

// Goes through the feasts of the calendar itself, so a new one is tested as soon as it is entered
// there.
TEST_F(FeastMap, HasTenLevelsInEachKitchenOfEachFeast) {
    for (const std::string& feast : DeliveredFeasts(BuiltContent())) {
        Map()->EventId = -1;
        Begin(feast);
        EXPECT_EQ(Map()->KeyCount(), 3) << feast;
        for (int region : Map()->GetFestivalRestaurants()) {
            std::vector<const LevelEntry*> levels = MiniMapProfile::LevelsOf(region);
            // Has to be an ASSERT: the line below takes the last level, and an empty list has
            // none.
            ASSERT_EQ(levels.size(), 10u) << region;
            Enter(levels.back()->Id, LevelType::Activity);
            EXPECT_TRUE(Level() && Level()->IsRunning()) << region;
        }
    }
}

TEST_F(FeastMap, ExplainsItselfInEachFeast) {
    for (const std::string& feast : DeliveredFeasts(BuiltContent())) {
        // Makes the next delivery a new feast, so nothing done in the round before is carried
        // over.
        Map()->EventId = -1;
        Begin(feast);
        auto map = Open<MiniMapMainWindow>();
        ASSERT_TRUE(map);
        Find("MiniMapMainWindow", "CompMiniMapMainPanel/HelpBtn");
        Pass(1);
        Save("Feast_Map_" + feast);
        TouchIn("MiniMapMainWindow", "CompMiniMapMainPanel/HelpBtn");
        EXPECT_TRUE(Windows().IsShowingWindow("MiniMapKeyHelpWindow"));
        Save("Feast_Keys");
        RunningGame::Tap(Phone.ScreenSize / 2);
        Pass(1);
        EnterKitchen(2);
        Save("Feast_Ladder_" + feast);
        TouchIn("MiniMapMainWindow", "CompMiniMapRestaurantPanel/HelpBtn");
        Save("Feast_Help");
        TouchIn("MiniMapHowToPlayWindow", "BaseNode/CompBigRewardItem1");
        Pass(2);
        Save("Feast_Clothes");
        TouchIn("MiniMapClothingDisplayWindow", "BtnClose");
        TouchIn("MiniMapHowToPlayWindow", "BaseNode/BtnClose");
        // Closed at the end of each round, so that the next feast opens a window of its own.
        map->CloseWindow();
        Pass(1);
    }
    EXPECT_EQ(Log.Texts(LogLevel::Error), std::vector<std::string>{});
}

class FeastLesson : public testing::Test, protected Beginner {};

TEST_F(FeastLesson, LeadsFromTheTownToTheFirstGoldenPresent) {
    // From this step on no other lesson comes first: the list of steps checked below begins with
    // FeastEntry.
    Guides().SetGuideStep(GuideManager::MaxForceGuideId);
    Profile<RestaurantProfile>()->LevelId = 21002003;
    InGameEvent feast = DeliveredFeast(BuiltContent(), "Hawaii_Island");
    Handle<MiniMapProfile> map = Profile<MiniMapProfile>();
    map->OnServerDataFetched(&feast);
    Scene::Load("MainTown", false);
    auto hasPresent = [&] { return map->GetGoldState(901, 0) == LevelRewardState::Claimed; };
    // Each round deals with one thing, a lesson before a window in its way, until the first golden
    // present of 901 is claimed. The bound of 900 keeps a lesson that hangs from hanging the test.
    for (int i = 0; i < 900 && !hasPresent(); ++i) {
        const std::string top = Windows().GetTopWindow() ? Windows().GetTopWindow()->ViewName() : "";
        if (Guides().IsInGuide())
            GoOn([] { return !Guides().IsInGuide(); });
        else if (top == "AchievementsTipWindow")
            PressBack();
        else if (top == "CommonRewardWindow")
            RunningGame::Tap(Phone.ScreenSize / 2);
        Pass(0.1);
    }
    EXPECT_TRUE(hasPresent());
    EXPECT_EQ(Steps, (std::vector{Lessons::FeastEntry, Lessons::FeastMap, Lessons::FeastLadder}));

    // Emptied, so that the second comparison sees only the lessons of the clothes. The message
    // opens the ladder of 904 directly, without a touch on the map.
    Steps.clear();
    Messages().DispatchMessage(MessageKey::MiniMap_ShowMiniMapRestaurantPanel, 904);
    for (int i = 0; i < 100 && Steps.size() < 2; ++i) {
        if (Windows().IsShowingWindow("CommonRewardWindow")) RunningGame::Tap(Phone.ScreenSize / 2);
        GoOn([] { return !Guides().IsInGuide(); });
        Pass(0.2);
    }
    EXPECT_EQ(Steps, (std::vector{Lessons::FeastClothes, Lessons::FeastClothesShown}));

    // Detached, the reminder runs on by itself while the test lets half a second pass and looks at
    // it.
    LessonReminder::Show(*Config<GuideConfig>().QueryById(Lessons::FeastMap), {}).Detach();
    Pass(0.5);
    auto reminders = Root.ChildrenOf<LessonReminder>();
    ASSERT_EQ(reminders.size(), 1u);
    EXPECT_EQ(reminders[0]->Need("Bubble/Text")->Text().front(), '3') << "the number of kitchens";
}

}  // namespace
}  // namespace Game
