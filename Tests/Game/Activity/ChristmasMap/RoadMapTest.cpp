// The road to the hut, walked by touches.
#include <filesystem>

#include "Engine/Stage/Camera.h"
#include "Game/Activity/ChristmasMap/ChristmasMapPreviewWindow.h"
#include "Game/Activity/ChristmasMap/ChristmasMapProfile.h"
#include "Game/DressUp/Model/ClosetProfile.h"
#include "Game/PetHome/PetProfile.h"
#include "Game/PetHome/Pets.h"
#include "Game/Restaurant/Model/Places.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/UserData/CurrencyConfig.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Tests/Game/Activity/ChristmasMap/RoadEvents.h"
#include "Tests/Game/GameWindows.h"
#include "Tests/Game/Guide/Beginner.h"
#include "Tests/Game/Photograph.h"

namespace Game {
namespace {

const char* const Map = "ChristmasMapWindow";

// A game with the road announced and enough levels behind the player to walk it. Its helpers go
// through the real windows: to the town, to the map, into a level and to its win. The fixture
// below inherits them, and the long walk creates such games one after another over the same saves.
class RoadGame : public GameWindows {
public:
    explicit RoadGame(const std::string& saves = {}, double hours = 48) : GameWindows(saves) {
        // Progress is raised to this level but not lowered, so a save that is further on stays as
        // it is.
        if (Profile<RestaurantProfile>()->LevelId < 21002003) Profile<RestaurantProfile>()->LevelId = 21002003;
        InGameEvent event = RoadEvent(DeliveredRoad(BuiltContent()), 3500001, hours);
        Road()->OnServerDataFetched(&event);
    }
    static Handle<ChristmasMapProfile> Road() { return Profile<ChristmasMapProfile>(); }
    static int64_t Gems() { return Profile<CurrencyProfile>()->GetCurrencyNumById(CurrencyConfig::Gem); }
    // Lanterns are counted from 1 and levels from FirstLevel, so lantern 1 is FirstLevel itself
    // and lantern 40 is FirstLevel + 39.
    static int Lantern(int number) { return ChristmasMapProfile::FirstLevel + number - 1; }

    // Taps away whatever else wants to be seen.
    void ComeToTown() {
        if (Scene::Active().Name() != "MainTown") Scene::Load("MainTown", false);
        // The town counts as reached when its own window has been on top for 12 looks in a row,
        // half a second apart. Another window, or none, sets the count back to 0, so one that pops
        // up after five seconds is still caught. After 60 looks it gives up.
        for (int calm = 0, i = 0; calm < 12 && i < 60; Pass(0.5), ++i) {
            Handle<UIWindowView> top = Windows().GetTopWindow();
            calm = top && top->ViewName() == "MainMapWindow" ? calm + 1 : 0;
            // Back is pressed for a foreign window alone. With the town's window on top, calm is
            // at least 1.
            if (top && calm == 0) PressBack();
        }
    }
    void ComeFromTown() {
        ComeToTown();
        TouchIn("MainMapWindow", "CompRight/RightMenuList/List/general_christmas_map");
        ComeToMap();
    }
    void ComeToMap() {
        // Waits at most 900 frames. If the map does not come, the check below prints the errors
        // logged so far.
        for (int i = 0; i < 900 && Scene::Active().Name() != "ChristmasMap"; ++i) Frame::Step(Step);
        EXPECT_EQ(Scene::Active().Name(), "ChristmasMap") << testing::PrintToString(Log.Texts(LogLevel::Error));
        Find(Map, "CompLeft/BtnBack");
        Pass(0.5);  // on the second visit the view goes to the hut and back
        Find(Map, "CompLeft/BtnBack");
    }
    void TapLantern(int number) {
        Handle<SceneObject> lantern = SceneObject::FindActive("Lantern_" + std::to_string(Lantern(number)));
        // The tap goes to a point a little right of and above the lantern's position, turned from
        // world to screen by the camera. If no such lantern is active, no tap is made and just the
        // time passes.
        if (lantern) RunningGame::Tap(Camera::Main()->ToScreen(lantern->Position().XY() + Vec2{0.3f, 1.4f}));
        Pass(0.5);
    }
    void BeginLevel(int number) {
        // Set before each level, so the levels played earlier cannot leave the pet too tired for
        // this one.
        Profile<PetProfile>()->SetPetEnergy(Pets::First, 60);
        TapLantern(number);
        TouchIn("LevelSelectWindow", "CompLevelSelect/BtnPlay");
        // Waits for the level to run. When the window with the special missions comes up during
        // loading, a tap in the middle of the screen moves it on.
        for (int i = 0; i < 900 && !(Level() && Level()->IsRunning()); ++i) {
            if (Windows().IsShowingWindow("SpecificMissionsLoadingWindow")) RunningGame::Tap(Phone.ScreenSize / 2);
            Frame::Step(Step);
        }
        // A failed ASSERT leaves just this function. Callers therefore wrap it in
        // ASSERT_NO_FATAL_FAILURE, or they would go on without a level.
        ASSERT_TRUE(Level() && Level()->IsRunning()) << number;
        ASSERT_EQ(ChosenLevel().LevelId(), Lantern(number));
    }
    void Win(int number) {
        ASSERT_NO_FATAL_FAILURE(BeginLevel(number));
        // The level is decided by this setting, without serving guests. The win window is left
        // open, so the caller chooses between going on and ending the game there.
        Settings::Set("Result", "CustomerOverWin");
        Find("GameWinWindow", "CompPanel/BtnContinue");
    }
};
class RoadToHut : public testing::Test, protected RoadGame {};

TEST_F(RoadToHut, WhoLosesOrLeavesFindsTheSameLanternAndTheWayBackToHisTown) {
    ComeFromTown();
    // Noted before the current city is overwritten below, since this is the town the road has to
    // lead back to.
    const int town = Road()->FromCityId;
    EXPECT_EQ(town, Cities::First);
    Profile<RestaurantProfile>()->SetCurCityId(34908);  // as older saves have it
    ASSERT_NO_FATAL_FAILURE(BeginLevel(1));
    // The first way out is a loss on time, the second, further down, is leaving through the pause
    // window. Both must bring the player back to the map with lantern 1 still unlocked.
    Settings::Set("Result", "TimeOverFail");
    TouchIn("GameFailReasonWindow", "BaseInfo/BtnClose");
    TouchIn("GameLevelFailWindow", "GameFailPanel/BtnClose");
    ComeToMap();
    ASSERT_NO_FATAL_FAILURE(BeginLevel(1));
    PressBack();
    TouchIn("RestaurantPauseWindow", "BtnBack");
    TouchIn("GameLeaveWindow", "BtnQuit");
    ComeToMap();
    EXPECT_EQ(Road()->GetLevelStatus(Lantern(1))->Status, LevelStatusType::Unlocked);
    // Lantern 1 was not won, so lantern 2 must not open a level.
    TapLantern(2);
    EXPECT_FALSE(Windows().IsShowingWindow("LevelSelectWindow")) << "it is dark";
    PressBack();
    for (int i = 0; i < 900 && Scene::Active().Name() != "MainTown"; ++i) Frame::Step(Step);
    EXPECT_EQ(Profile<RestaurantProfile>()->CurCityId(), town);
    EXPECT_EQ(Log.Texts(LogLevel::Error), std::vector<std::string>{});
}

TEST_F(RoadToHut, IsClosedAfterTheEvent) {
    ComeFromTown();
    ASSERT_NO_FATAL_FAILURE(Win(1));
    // The event ends while the win window is still open. Its start lies an hour back, so an end
    // equal to the start is already over.
    Road()->EndTime = Road()->StartTime;
    TouchIn("GameWinWindow", "CompPanel/BtnContinue");
    ComeToMap();
    EXPECT_EQ(Road()->GetLevelStatus(Lantern(1))->Status, LevelStatusType::Passed) << "it was won in time";
    Pass(3);
    Photograph("Road_Over");
    // The next lantern now answers with a message, and confirming it leads to the town.
    TapLantern(2);
    Find("CommonTipsWindow", "CompCommonTips/BtnConfirm");
    Save("Road_Closed");
    TouchIn("CommonTipsWindow", "CompCommonTips/BtnConfirm");
    for (int i = 0; i < 900 && Scene::Active().Name() != "MainTown"; ++i) Frame::Step(Step);
    EXPECT_EQ(Scene::Active().Name(), "MainTown");
}

TEST_F(RoadToHut, WhoWasTooLateForItGetsItsPresentInTheTown) {
    // The last lantern is marked as passed directly, without a walk. The event is then closed
    // before the town loads, so the present cannot have been fetched on the map.
    Road()->SetLevelPassed(Lantern(40));
    Road()->EndTime = Road()->StartTime;
    const int64_t before = Gems();
    Scene::Load("MainTown", false);
    for (int i = 0; i < 600 && !Windows().IsShowingWindow("CommonRewardWindow"); ++i) {
        // The achievements tip may come first and is closed, so that it does not hold up the
        // reward.
        if (Windows().IsShowingWindow("AchievementsTipWindow")) PressBack();
        Pass(0.1);
    }
    EXPECT_TRUE(Windows().IsShowingWindow("CommonRewardWindow"));
    EXPECT_EQ(Gems(), before + Road()->FinalRewards.at(0).Amount);
    Pass(3);
    Save("Road_Late");
}

TEST_F(RoadToHut, InvitesEverybodyAndTellsWhoIsTooEarlyWhatToDo) {
    Open<ChristmasMapPreviewWindow>();
    // RoadGame has set a sufficient level, so the requirement is hidden. It must show once the
    // level is put back to 21001007 below.
    EXPECT_FALSE(Find("ChristmasMapPreviewWindow", "RootNode").As<UIComponent>()->Need("RequirementJoin")->IsVisible());
    Save("Road_Invitation");
    TouchIn("ChristmasMapPreviewWindow", "RootNode/BtnClose");
    Pass(1);
    Profile<RestaurantProfile>()->LevelId = 21001007;
    ComeToTown();
    TouchIn("MainMapWindow", "CompRight/RightMenuList/List/general_christmas_map");
    Handle<UIObject> play = Find("ChristmasMapPreviewWindow", "RootNode/BtnPlay");
    EXPECT_TRUE(play->Parent()->Need("RequirementJoin")->IsVisible());
    Save("Road_TooEarly");
    TouchIn("ChristmasMapPreviewWindow", "RootNode/BtnPlay");
    Find("LevelSelectWindow", "CompLevelSelect/BtnPlay");
    // For someone too early, the play button opens the next ordinary level, 21001008 after
    // 21001007, and not a lantern.
    EXPECT_EQ(ChosenLevel().LevelId(), 21001008);
}

// Every other time the game ends while a win is still being celebrated.
TEST(RoadWalk, FortyLanternsByTouchesWithTheGameKilledOnTheWay) {
    std::string saves = std::filesystem::temp_directory_path() / "RoadXXXXXX";
    mkdtemp(saves.data());
    constexpr int Stretch = 5;
    // The count grows inside the body, five wins to a game, so forty lanterns take eight games.
    // Levels has to be a multiple of Stretch, or the last game would ask for a lantern beyond the
    // end.
    for (int lit = 0; lit < ChristmasMapProfile::Levels;) {
        RoadGame game(saves);
        // The first check of a new game: the lantern after the last win must be open, though that
        // win was saved without its continue button being touched.
        ASSERT_EQ(RoadGame::Road()->GetLevelStatus(RoadGame::Lantern(lit + 1))->Status, LevelStatusType::Unlocked);
        game.ComeFromTown();
        for (int i = 1; i <= Stretch; ++i) {
            ASSERT_NO_FATAL_FAILURE(game.Win(++lit));
            // Leaves before the continue button, so the game is destroyed with the win window
            // still open.
            if (i == Stretch) break;
            game.TouchIn("GameWinWindow", "CompPanel/BtnContinue");
            game.ComeToMap();
        }
        EXPECT_EQ(game.Log.Texts(LogLevel::Error), std::vector<std::string>{});
    }
    int64_t gems = 0;
    {
        // The block ends this game before the next one opens the same saves. In between, the
        // present for the finished road must have been paid and kept.
        RoadGame game(saves);
        gems = RoadGame::Gems();
        game.ComeToTown();
        RoadGame::Road()->OnClick(nullptr);
        // Nothing is touched on the map. The loop steps frames until the gems change, and the
        // check then wants the exact amount.
        for (int i = 0; i < 900 && RoadGame::Gems() == gems; ++i) Frame::Step(RoadGame::Step);
        EXPECT_EQ(RoadGame::Gems(), gems + RoadGame::Road()->FinalRewards.at(0).Amount);
        game.Pass(6);
        Photograph("Road_Glide");
    }
    RoadGame game(saves);
    // The sum is compared right after loading and again after a visit to the map, so a present
    // lost with the game or paid a second time would both be noticed.
    EXPECT_EQ(RoadGame::Gems(), gems + RoadGame::Road()->FinalRewards.at(0).Amount);
    EXPECT_TRUE(Profile<ClosetProfile>()->HasItem(13050105));
    game.ComeFromTown();
    game.Pass(5);
    Photograph("Road_Won");
    EXPECT_EQ(RoadGame::Gems(), gems + RoadGame::Road()->FinalRewards.at(0).Amount) << "once";
    std::filesystem::remove_all(saves);
}

// Stands on Beginner and not on RoadGame, so the level and the announcement are set in the test
// itself.
class RoadLesson : public testing::Test, protected Beginner {
protected:
    // Follows hands and closes what other features have to say.
    bool GoOnTo(const std::string& window) {
        // Looks every 0.1 seconds, up to 600 times. A running lesson goes first, then the
        // achievements tip is closed by back and the reward by a tap. Other windows are left
        // alone.
        for (int i = 0; i < 600 && !Windows().IsShowingWindow(window); ++i, Pass(0.1)) {
            const std::string top = Windows().GetTopWindow() ? Windows().GetTopWindow()->ViewName() : "";
            if (Guides().IsInGuide())
                GoOn([] { return !Guides().IsInGuide(); });
            else if (top == "AchievementsTipWindow")
                PressBack();
            else if (top == "CommonRewardWindow")
                RunningGame::Tap(Phone.ScreenSize / 2);
        }
        // Reports the outcome and does not fail by itself, so the caller can stop with its own
        // message.
        return Windows().IsShowingWindow(window);
    }
};

TEST_F(RoadLesson, LeadsFromTheTownToTheFirstLanternAndLaterToTheEnd) {
    Guides().SetGuideStep(GuideManager::MaxForceGuideId);
    Profile<RestaurantProfile>()->LevelId = 21002003;
    InGameEvent event = RoadEvent(DeliveredRoad(BuiltContent()));
    Profile<ChristmasMapProfile>()->OnServerDataFetched(&event);
    Scene::Load("MainTown", false);
    ASSERT_TRUE(GoOnTo("ChristmasMapPreviewWindow")) << "the invitation follows the lesson";
    TouchIn("ChristmasMapPreviewWindow", "RootNode/BtnPlay");
    ASSERT_TRUE(GoOnTo("LevelSelectWindow"));
    EXPECT_EQ(ChosenLevel().LevelId(), ChristmasMapProfile::FirstLevel);
    TouchIn("LevelSelectWindow", "CompLevelSelect/BtnClose");

    // Emptied so that the comparison at the end sees just the steps from the map, not those from
    // the town.
    Steps.clear();
    Scene::Load("ChristmasMap", false);
    // Ends with the first recorded step or after 300 rounds. The list must then hold exactly one
    // step.
    for (int i = 0; i < 300 && Steps.empty(); ++i, Pass(0.1)) GoOn([] { return !Guides().IsInGuide(); });
    EXPECT_EQ(Steps, std::vector{3220586});
}

}  // namespace
}  // namespace Game
