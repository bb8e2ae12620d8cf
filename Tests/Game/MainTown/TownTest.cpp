// What the player finds when he comes home from his restaurants.
#include <gtest/gtest.h>

#include "Engine/Toolkit/UIController.h"
#include "Engine/Toolkit/UIList.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/SceneManagement/SceneMessages.h"
#include "Game/MainTown/BuildingProfile.h"
#include "Game/MainTown/TownHud.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Restaurant/UI/LevelScore/LevelScoreWindow.h"
#include "Game/Restaurant/UI/LevelSelect/LevelSelectWindow.h"
#include "Game/Restaurant/UI/RestaurantComplate/RestaurantComplateWindow.h"
#include "Game/Restaurant/UI/UnlockReward/RestaurantUnlockRewardWindow.h"
#include "Tests/Game/GameWindows.h"

namespace Game {
namespace {

class Town : public testing::Test, protected GameWindows {
protected:
    static constexpr int NoodleHouse = 35002;

    // The diner's ten levels, each with so many stars.
    static void WinDiner(int stars) {
        for (int level = 21001001; level <= 21001010; ++level)
            Profile<RestaurantProfile>()->UpdatePassedLevel(level, stars, 100, 0);
    }
    void ComeHome() {
        Windows().DestroyAllWindows();
        Scene::Load("MainTown", false);
        Pass(3);
    }
    Handle<TownHud> Hud() {
        for (const Handle<UIObject>& child : Root.Children())
            if (auto hud = child.As<TownHud>()) return hud;
        return nullptr;
    }
    Handle<UIComponent> Sign(int index) { return Hud()->Need<UIList>("Signs")->ItemAt(index).As<UIComponent>(); }
    bool IsHudShown() { return Hud() && Hud()->IsShown(); }
    // To another scene, behind the loading picture. Answers how many pictures had the town's signs on that.
    int Travel(const std::string& scene) {
        Messages().DispatchMessage(MessageKey::SceneController_JumpScene, scene);
        int spoiled = 0;
        bool isLoading = false;
        for (int i = 0; i < 900 && (isLoading || Scene::Active().Name() != scene); ++i) {
            Frame::Step(Step);
            isLoading = Scene::FindLoaded(SharedConsts::SceneNameLoading) != nullptr;
            spoiled += isLoading && IsHudShown();
        }
        EXPECT_EQ(Scene::Active().Name(), scene);
        return spoiled;
    }
    void TapPlay() {
        Handle<SceneObject> play = SceneObject::FindActive("Canvas/Screen/Play");
        ASSERT_TRUE(play);
        RunningGame::Tap(*play);
        Pass(1);
    }
    static bool IsOpen(int restaurant) { return Profile<BuildingProfile>()->QueryIsUnlockById(restaurant); }
};

TEST_F(Town, ASignLeadsIntoItsRestaurantOnlyWhenThatIsOpen) {
    ComeHome();
    EXPECT_EQ(Sign(0)->Page("State") + Sign(1)->Page("State") + Sign(2)->Page("State"), "OpenLockedSoon");
    for (int closed : {1, 2}) Tap(Sign(closed));
    Pass(3);
    EXPECT_FALSE(Windows().GetTopWindow());
    Tap(Sign(0));
    Pass(1);
    EXPECT_TRUE(Windows().FindUIView<LevelScoreWindow>());
    Save("Town");
}

TEST_F(Town, ItsSignsNeverLieOverTheLoadingPicture) {
    ComeHome();
    EXPECT_TRUE(IsHudShown());
    EXPECT_EQ(Travel("GameStart"), 0);
    EXPECT_FALSE(IsHudShown());
    EXPECT_EQ(Travel("MainTown"), 0);
    EXPECT_TRUE(IsHudShown());
}

TEST_F(Town, TheNextRestaurantOpensWithItsKeysAndIsCelebratedOnce) {
    WinDiner(2);
    ComeHome();
    EXPECT_FALSE(IsOpen(NoodleHouse)) << "the keys are for the third stars";
    TapPlay();
    ASSERT_TRUE(Windows().FindUIView<LevelScoreWindow>()) << "where the keys are";

    WinDiner(3);
    ComeHome();
    EXPECT_TRUE(IsOpen(NoodleHouse));
    EXPECT_EQ(Sign(1)->Page("State"), "Open");
    ASSERT_TRUE(Windows().FindUIView<RestaurantUnlockRewardWindow>());
    EXPECT_FALSE(Windows().FindUIView<RestaurantComplateWindow>()) << "one after the other";
    for (int i = 0; i < 40 && !Windows().FindUIView<RestaurantComplateWindow>(); ++i) {
        PressBack();
        Pass(0.5);
    }
    ASSERT_TRUE(Windows().FindUIView<RestaurantComplateWindow>());
    for (int i = 0; i < 20 && Windows().GetTopWindow(); ++i) {
        PressBack();
        Pass(0.5);
    }

    ComeHome();
    EXPECT_FALSE(Windows().GetTopWindow()) << "nothing is told twice";
    TapPlay();
    EXPECT_TRUE(Windows().FindUIView<LevelSelectWindow>());
    EXPECT_EQ(PersistentObjectLocator::Get<LevelInfo>().LevelId(), 21002001);
}

}  // namespace
}  // namespace Game
