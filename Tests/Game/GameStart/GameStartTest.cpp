/*
 * Checks the way from the start screen into the game, in three layers. The first test only
 * computes how logo and background fit a screen. The next two use a RunningGame and look at the
 * level that is loaded and at what has reached the disk by then. The FirstMinutes tests boot the
 * GameStart scene on a fake device without a network, then press buttons and step frames until a
 * condition holds. Profiles, windows and guides are reached through global access, so the fixture
 * ends the session before it gives the device back.
 */
#include "Engine/Assets/AssetPackage.h"
#include "Engine/Canvas/Canvas.h"
#include "Engine/Data/Records.h"
#include "Engine/Platform/Input.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Energy/EnergyManager.h"
#include "Game/Common/Prop/ConsumablesProfile.h"
#include "Game/Common/Resource/ContentSources.h"
#include "Game/Common/SceneManagement/GoToScene.h"
#include "Game/GameStart/GameStartWindow.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/Places.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Tests/Game/RunningGame.h"
#include "Tests/Game/SkipStories.h"

namespace Game {

TEST(StartScreen, FitsAllScreens) {
    struct Case {
        float Aspect, LogoScale, LogoRise, BackgroundScale;
    };
    // The aspects lie on both sides of the limits. From 4:3 down to 1.2 both scales stay at 0.8
    // and 0.67 while the logo still rises from 58.75 to 60; from 2.3 up to 2.5 only the background
    // changes, from 1 to 1.024.
    for (const Case& each : {Case{2.5f, 1, 0, 1.024f}, Case{2.3f, 1, 0, 1}, Case{16.0f / 9, 0.9815f, 5.4f, 0.845f},
                             Case{4.0f / 3, 0.8f, 58.75f, 0.67f}, Case{1.2f, 0.8f, 60, 0.67f}}) {
        auto logo = GameStartWindow::FitLogo(each.Aspect);
        EXPECT_NEAR(logo.Scale, each.LogoScale, 1e-3f) << each.Aspect;
        EXPECT_NEAR(logo.Rise, each.LogoRise, 0.02f) << each.Aspect;
        EXPECT_NEAR(GameStartWindow::FitBackground(each.Aspect), each.BackgroundScale, 1e-3f) << each.Aspect;
    }
}

TEST(StartInTheRestaurant, FindsALevelWhateverIsWon) {
    RunningGame game;
    const auto& levels = Config<LevelConfig>();
    // The ends of the road: nothing won, and the last level of all. The last level of each region
    // joins them, where the next one is not simply the neighbour.
    std::vector<int> won{0, levels.AllEntries().back().Id};
    for (int region : {1, 2, 3, 4, 5, 6}) won.push_back(levels.GetMaxLevelIdByRegion(region));
    for (int level : won) {
        Profile<RestaurantProfile>()->LevelId = Profile<RestaurantProfile>()->LastLevelId = level;
        // Takes back the choice left by the round before, so that the level has to be found from
        // the progress alone.
        ChosenLevel().SetLevelId(0);
        Windows().DestroyAllWindows();
        // Kept to tell a newly loaded level from the old one, which might still be running and
        // would pass the check.
        const Handle<LevelManager> before = game.Level();
        game.LoadLevel();
        EXPECT_TRUE(game.Level() && game.Level() != before && game.Level()->IsRunning()) << level;
    }
}

TEST(ARunningLevel, HasTakenItsHeartAndBoostersFromTheDisk) {
    RunningGame game;
    constexpr int chocolate = 12010011;
    Profile<ConsumablesProfile>()->AddConsumable(chocolate, 3);
    // Brings the three boosters to the disk first, so that the later comparisons are about what
    // the level itself takes.
    GameSave::StoreCacheFile(true);
    game.Enter(21001001);
    // Opens the save anew each time and compares the stored text with the profile as it is in
    // memory now. A change that has not been stored yet makes the two differ.
    auto isOnDisk = [&](const auto& profile) {
        KeyValueFile save(game.Phone.PersistentFolder + "/Save", "secret");
        EXPECT_EQ(save.Load(), KeyValueFile::Result::Done);
        return *save.Find(profile->Key()) == ToJsonText(*profile);
    };
    // One heart below the full number, which is the price of entering.
    EXPECT_EQ(Profile<EnergyProfile>()->PlayerEnergy, EnergyManager::MaxEnergyWithNormal - 1);
    EXPECT_TRUE(isOnDisk(Profile<EnergyProfile>()));
    for (auto where : {BoosterUsedLocation::LevelFail, BoosterUsedLocation::LevelHud}) {
        EXPECT_TRUE(Profile<ConsumablesProfile>()->UseConsumable(chocolate, where));
        // Gives the game one frame, no more, to store what was used.
        Frame::Step(game.Step);
        EXPECT_TRUE(isOnDisk(Profile<ConsumablesProfile>()));
    }
}

// The game's own start, with its own content.
class FirstMinutes : public testing::Test {
protected:
    // The device comes first, because settings and content are looked up on it. The password has
    // to be there before the first scene loads, as the save is read with it.
    FirstMinutes() {
        Device::Use(&Phone);
        Phone.ContentFolder = RunningGame::BuiltContent();
        Phone.NetworkNow = NetworkKind::None;
        Settings::Load();
        Settings::Set("SavePassword", "secret");
        Frame::SetDrawing(false);
        InstallContentSources();
        AssetPackage::Default().Start({}).Detach();
    }
    // The session ends while Phone is still the current device. Phone is a member and is destroyed
    // after this body, so the pointer to it has to be taken back here.
    ~FirstMinutes() override {
        Session::End();
        Frame::SetDrawing(true);
        Device::Use(nullptr);
    }

    // At most 1500 steps of 0.03, which is 45 seconds of game time. The condition is tried before
    // the first step, so something already true costs no frame.
    static bool Wait(const std::function<bool()>& condition) {
        for (int i = 0; i < 1500 && !condition(); ++i) Frame::Step(0.03);
        return condition();
    }
    // Null while there is no start screen or its button is hidden, so waiting for the button also
    // waits for the boot to get that far.
    static Handle<CanvasButton> PlayButton() {
        auto screen = SceneObject::FindComponent<GameStartWindow>();
        return screen && screen->PlayButton->GetObject().IsActive() ? screen->PlayButton : nullptr;
    }
    // Exactly this one scene and touch enabled: during a change another scene may still be loaded
    // or touch locked, and neither counts as having arrived.
    static bool IsIn(const std::string& scene) {
        return Scene::LoadedNames() == std::vector{scene} && UITouchController::IsEnabled();
    }
    static bool SeesOpening() { return Windows().IsShowingWindow("BeginCGWindow"); }
    static bool GoOnTo(const std::string& scene) {
        // The comma runs SkipStories before each look at the scene, so stories on the way don't
        // use up the time.
        return Wait([&] { return SkipStories(), IsIn(scene); });
    }

    FakeDevice Phone;
    LogCapture Log;
};

TEST_F(FirstMinutes, ANewPlayerSeesTheOpeningOnceOnTheWayToTheTown) {
    Scene::Load("GameStart", false);
    ASSERT_TRUE(Wait([] { return static_cast<bool>(PlayButton()); }));
    auto screen = SceneObject::FindComponent<GameStartWindow>();
    EXPECT_TRUE(screen->PrivacyPolicy->IsActive());
    EXPECT_EQ(PlayButton()->GetObject().LocalPosition().Y, 100);
    PlayButton()->Click();
    ASSERT_TRUE(Wait([] { return SeesOpening() && UITouchController::IsEnabled(); }));
    ASSERT_TRUE(GoOnTo("DressUp")) << "where the heroine becomes the player's own";
    EXPECT_FALSE(SeesOpening());

    // Back at the start nothing is booted anew, and who has dressed her knows the story.
    Guides().SetGuideStep(3210014);
    GoToScene("GameStart");
    ASSERT_TRUE(Wait([] { return IsIn("GameStart") && PlayButton(); }));
    EXPECT_FALSE(SceneObject::FindComponent<GameStartWindow>()->PrivacyPolicy->IsActive());
    // A second boot would leave a second dispatcher behind.
    EXPECT_EQ(SceneObject::FindComponents<ApplicationEventsDispatcher>().size(), 1u);
    PlayButton()->Click();
    // Waits for either outcome, so that an opening shown by mistake is caught by the next line and
    // not only by the time running out.
    ASSERT_TRUE(Wait([] { return SeesOpening() || IsIn("GameScene"); }));
    EXPECT_FALSE(SeesOpening());
    for (const std::string& error : Log.Texts(LogLevel::Error))
        EXPECT_EQ(error.find("An error ended"), std::string::npos) << error;
}

TEST_F(FirstMinutes, WithoutANetworkWhoLacksHisTownPlaysInTheFirst) {
    Scene::Load("GameStart", false);
    ASSERT_TRUE(Wait([] { return static_cast<bool>(PlayButton()); }));
    auto progress = Profile<RestaurantProfile>();
    // All of the fifth region is won and the current city is the second, so the way from the start
    // screen leads to a town that this phone has no content for.
    progress->LevelId = progress->LastLevelId = Config<LevelConfig>().GetMaxLevelIdByRegion(5);
    progress->SetCurCityId(Cities::Second);
    Guides().SetGuideStep(GuideManager::MaxForceGuideId);
    PlayButton()->Click();
    ASSERT_TRUE(Wait([] { return Windows().IsShowingWindow("CommonTipsWindow"); }));
    // Declines in the window; the game must then lead to the first town and also change the
    // current city, not just the scene.
    Windows().FindUIView("CommonTipsWindow")->Content()->Need("CompCommonTips/BtnQuit")->FireClick();
    ASSERT_TRUE(GoOnTo("MainTown"));
    EXPECT_EQ(progress->CurCityId(), Cities::First);
}

TEST_F(FirstMinutes, AnotherPlayerBeginsInTheSameProcessAndFindsNothingOfTheFirst) {
    auto start = [] { return Wait([] { return static_cast<bool>(PlayButton()); }); };
    auto gems = [] { return Profile<CurrencyProfile>()->GetCurrencyNumById(CurrencyConfig::Gem); };
    Scene::Load("GameStart", false);
    ASSERT_TRUE(start());
    auto atFirst = gems();
    Profile<CurrencyProfile>()->AddCurrencyNumById(CurrencyConfig::Gem, 77);
    Guides().SetGuideStep(3210028);

    // The first half: beginning anew in the same process must keep the player, with his 77 gems
    // and his guide step.
    Session::BeginAnew();
    // Wait looks before it steps, so without this frame start() could be content with the button
    // of the old screen.
    Frame::Step(0.03);
    ASSERT_TRUE(start());
    EXPECT_EQ(gems(), atFirst + 77) << "the same player goes on";
    EXPECT_EQ(Guides().GuideStep(), 3210028);

    Session::End();
    // Only after the session has ended, since a running one could write its files again. With the
    // folder gone, whatever the next player still has could only come from memory, and that is
    // what the last two checks look for.
    std::filesystem::remove_all(Phone.PersistentFolder);
    Scene::Load("GameStart", false);
    ASSERT_TRUE(start());
    EXPECT_EQ(gems(), atFirst);
    EXPECT_EQ(Guides().GuideStep(), GuideManager::FirstForceGuideId);
}

}  // namespace Game
