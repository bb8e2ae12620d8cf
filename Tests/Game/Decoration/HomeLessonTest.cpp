// From the key to the first task, as a player is led.
#include <gtest/gtest.h>

#include "Game/Common/SystemUnlock/SystemProfile.h"
#include "Game/Decoration/DecorationProfile.h"
#include "Game/Decoration/DecorationTaskConfig.h"
#include "Game/Decoration/DecorationTaskProfile.h"
#include "Game/Guide/Lessons.h"
#include "Game/MainHud/MainMapWindow.h"
#include "Game/UserData/CurrencyConfig.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Tests/Game/Guide/Beginner.h"

namespace Game {
namespace {

class HomeLesson : public testing::Test, protected Beginner {};

TEST_F(HomeLesson, LeadsFromTheTownToTheFirstTask) {
    Guides().SetGuideStep(GuideManager::MaxForceGuideId);
    Profile<RestaurantProfile>()->LevelId = 21001008;
    Profile<SystemProfile>()->Unlock(401005);
    Profile<CurrencyProfile>()->AddCurrencyNumById(CurrencyConfig::DecorateCoin, 3);
    Scene::Load("MainTown", false);
    // Waits at most 20 rounds of one second for the lesson to begin, pressing back whenever
    // something other than the main map is on top.
    for (int i = 0; i < 20 && !Guides().IsInGuide(); ++i) {
        Pass(1);
        if (!Windows().GetTopWindow().As<MainMapWindow>()) PressBack();  // presents and offers come first
    }
    Instead = [this](int step) {
        Pass(1.5);
        Photograph("HomeLesson" + std::to_string(step));
    };
    EXPECT_TRUE(GoOn([] { return Scene::Active().Name() == "Home"; }));
    EXPECT_TRUE(GoOn([] { return Profile<DecorationTaskProfile>()->CheckIsCompleted(19010011); }));
    // Comparing the whole vector checks the order too, and that no further step was recorded in
    // between.
    EXPECT_EQ(Steps, (std::vector<int>{3220254, 3220255}));
}

TEST_F(HomeLesson, ShowsHowAChoiceIsMade) {
    constexpr int Crates = 19010011, PaperTheWall = 19010021, Wall = 150101001;
    Guides().SetGuideStep(GuideManager::MaxForceGuideId);
    // Of the four lessons named in this file's tests, 3220257 is left open here, and it is the one
    // that must be complete at the end.
    for (int known : {3220254, 3220255, 3220256}) Guides().Complete(known, false);
    Profile<RestaurantProfile>()->LevelId = 21001008;
    Profile<CurrencyProfile>()->AddCurrencyNumById(CurrencyConfig::DecorateCoin, 3);
    Handle<DecorationTaskProfile> tasks = Profile<DecorationTaskProfile>();
    // Everything up to the crates is finished, then the wallpaper task is added by hand, so that
    // the first row of the task list is the one to confirm. The row must exist in the config, as
    // the result of the query is dereferenced unchecked.
    tasks->DebugFinishedTask(34001, 0, Crates);
    tasks->AddTask(*Config<DecorationTaskConfig>().QueryById(PaperTheWall));
    Scene::Load("Home", false);
    auto list = Find("DecorationTaskWindow", "BaseNode/TaskList").As<UIList>();
    Tap(list->ItemAt(0).As<UIComponent>()->Need("Btn_Confirm"));
    auto skins = Find("ChangeDecorateWindow", "BaseNode/Skins").As<UIList>();
    Pass(2);
    Photograph("HomeLesson_Skins");
    Handle<UIComponent> window = Windows().FindUIView("ChangeDecorateWindow")->Content();
    // There is nothing to confirm until a skin has been chosen.
    EXPECT_FALSE(window->Need("BaseNode/Btn_Ok")->IsVisible());
    // Going back without a choice must not end the lesson: the taps below still use the same
    // window and the list found before.
    PressBack();
    Pass(0.5);
    // The position in the list is also the skin's index, so the third item has to be saved as
    // SkinIndex 2 below.
    Tap(skins->ItemAt(2));
    Pass(0.5);
    Photograph("HomeLesson_Button");
    TouchIn("ChangeDecorateWindow", "BaseNode/Btn_Ok");
    EXPECT_TRUE(Guides().CheckGuideComplete(3220257));
    EXPECT_EQ(Profile<DecorationProfile>()->GetDecorationItemById(Wall)->SkinIndex, 2);
    EXPECT_FALSE(Guides().IsInGuide());
}

TEST_F(HomeLesson, ShowsHowToChangeAThingWhereItCanBeSeen) {
    Guides().SetGuideStep(GuideManager::MaxForceGuideId);
    // Unlike the test above, 3220257 is known already and 3220256 is left open.
    for (int known : {3220254, 3220255, 3220257}) Guides().Complete(known, false);
    Profile<RestaurantProfile>()->LevelId = 21001008;
    Profile<CurrencyProfile>()->AddCurrencyNumById(CurrencyConfig::DecorateCoin, 20);
    Scene::Load("Home", false);
    Find("DecorationTaskWindow", "BaseNode/BtnClose");  // nothing to change yet
    // The task is finished only after the first visit has shown the task window. The home is then
    // loaded a second time, so that it starts from the changed profile.
    Profile<DecorationTaskProfile>()->DebugFinishedTask(34001, 0, 19010022);
    Windows().DestroyAllWindows();
    Scene::Load("Home", false);
    // Up to 20 waits of half a second, so the lesson has ten seconds to start.
    for (int i = 0; i < 20 && !Guides().CheckGuideIsPlayingById(Lessons::HomeChange); ++i) Pass(0.5);
    Pass(2);
    EXPECT_TRUE(Guides().CheckGuideIsPlayingById(Lessons::HomeChange));
    EXPECT_FALSE(Windows().IsShowingWindow("DecorationTaskWindow"));
    Photograph("HomeLesson_Change");
}

// An older version taught this before the first level in the town.
TEST_F(HomeLesson, BeginsAgainWhereEverythingIsOldWhenItWasInterrupted) {
    constexpr int FirstTask = 19010011, Wall = 150101001;
    Handle<DecorationTaskProfile> tasks = Profile<DecorationTaskProfile>();
    Handle<DecorationProfile> home = Profile<DecorationProfile>();
    tasks->DebugFinishedTask(34001, 0, 19010021);
    // Makes sure that the wall is there before the reset; otherwise its absence afterwards would
    // prove nothing.
    EXPECT_TRUE(home->GetDecorationItemById(Wall));
    Guides().SetGuideStep(3210025);
    EXPECT_TRUE(Guides().CheckAndPreSetForceGuideScene());
    EXPECT_EQ(tasks->GetFinishedTaskCountOnCity(), 0);
    EXPECT_FALSE(home->GetDecorationItemById(Wall));
    EXPECT_TRUE(home->HasClearDecoration.empty());
    // The purse must hold exactly the price of the first task, neither the old balance nor an
    // empty one, so that the lesson can be played again.
    EXPECT_EQ(Profile<CurrencyProfile>()->GetCurrencyNumById(CurrencyConfig::DecorateCoin),
              Config<DecorationTaskConfig>().QueryById(FirstTask)->Stars);
}

}  // namespace
}  // namespace Game
