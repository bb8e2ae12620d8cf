/*
 * Makes feature buttons from a small layout and checks when they are locked, what a tap does, and
 * how unlocking is shown. The tables given by the fixture decide which level or condition a
 * feature needs, PassLevel sets how far the player has come, and SystemProfile keeps what is
 * unlocked. Taps and lock tips are both written to Story, so their order can be compared as one
 * string. Reaching the level and unlocking are separate steps: ShowUnlock, or a button made with
 * checkUnlock, does the second.
 */
#include "Game/Common/SystemUnlock/SystemButton.h"

#include "Engine/Toolkit/UIScrollPane.h"
#include "Game/Common/SystemUnlock/SystemProfile.h"
#include "Game/Common/SystemUnlock/SystemUnlockConfig.h"
#include "Game/Common/SystemUnlock/SystemUnlockMessages.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Tests/Game/WindowWorld.h"

namespace Game {
namespace {

class SystemButtonTest : public WindowWorld {
protected:
    static constexpr int Free = 401001, Achievements = 401003, Pets = 401004, Home = 401005, Guild = 401007,
                         DailyTasks = 401018;

    SystemButtonTest() {
        AddContent("CommonResUIPackage");
        // The row shows 200 units and scrolls sideways, so Far, at 900, lies outside the visible
        // part.
        AddLayout(R"(package Hud
component Feature 200x200 extends=button class=SystemButton
component Row 200x200 scroll=x
    Feature Near at=0,0
    Feature Far at=900,0
)");
        // Ties level ids to the number that the player reads: 21001005 is level 5 of its city.
        Use<LevelConfig>("21001003 CityId=34001 Region=1 CityLvl=3\n21001005 CityId=34001 Region=1 CityLvl=5\n");
        Use<SystemUnlockConfig>(R"(
            401001 TextId=map
            401003 TextId=achievements Level=21001003
            401004 TextId=pets Level=21001005
            401005 TextId=home Level=21001003 Conditions=DialogueFinished_7
            401006 TextId=nothing Level=21001003 Flag=-1
            401007 TextId=guild Level=21001005
            401018 TextId=tasks Level=21001003)");
        // The tip puts the level first in its arguments and the name second, so Pets, which needs
        // 21001005, gives "pets at 5".
        Localization::LoadTexts("English", "UNLOCK_FEATURES_TIPS \"{1} at {0}\"\n");
        Messages().RegisterMessage(MessageKey::SystemButon_ShowLockTips, &Store(),
                                   [this](const std::string& text, Handle<UIObject>) { Story += text + "; "; });
    }
    // With checkUnlock left false, a button whose level has been reached stays locked.
    Handle<SystemButton> Button(int id, bool checkUnlock = false) {
        auto button = UIPackage::Create<SystemButton>("ui://Hud/Feature");
        Root.Add(button);
        button->Initialize(
            id, [this] { Story += "opened; "; }, checkUnlock);
        return button;
    }
    // A level equal to the one in the table is enough.
    void PassLevel(int id) { Profile<RestaurantProfile>()->LevelId = id; }
    static bool IsUnlocked(int id) { return Profile<SystemProfile>()->QuerySystemIsUnlockById(id); }

    std::string Story;
};

TEST_F(SystemButtonTest, ALockedFeatureTellsWhatOpensIt) {
    auto pets = Button(Pets);
    Save("LockedButton");
    Tap(pets);
    EXPECT_EQ(Story, "pets at 5; ");
    PassLevel(21001005);
    Button(Pets);
    EXPECT_FALSE(IsUnlocked(Pets)) << "its unlocking is still to be shown";
    Tap(Button(Pets, true));
    EXPECT_EQ(Story, "pets at 5; opened; ");
    // The level is reached, but the button was made without checkUnlock: the tap neither opens the
    // guild nor gives a tip.
    Tap(Button(Guild));
    EXPECT_EQ(Story, "pets at 5; opened; ") << "the guild has a window for it";
}

TEST_F(SystemButtonTest, SomeNeedNoLevelAndSomeMoreThanThat) {
    // The row of this feature names no level, so it unlocks even without checkUnlock and before
    // any level is passed.
    Button(Free);
    EXPECT_TRUE(IsUnlocked(Free));
    PassLevel(21001005);
    // Level 21001003 is behind the player, but the row also asks for DialogueFinished_7, which
    // nobody has fulfilled.
    EXPECT_FALSE(Button(Home, true)->IsUnlock()) << "a story comes first";
    EXPECT_FALSE(Button(401006, true)->IsUnlock()) << "switched off";
    EXPECT_FALSE(Button(409999, true)->IsUnlock()) << "unknown";
}

TEST_F(SystemButtonTest, UnlockingIsShownOnceWhileNobodyTouches) {
    auto tasks = Button(DailyTasks);
    PassLevel(21001003);
    tasks->ShowUnlock();
    // The profile is changed at once and does not wait for the animation, so an interrupted
    // animation loses nothing.
    EXPECT_TRUE(IsUnlocked(DailyTasks));
    EXPECT_TRUE(tasks->IsPlayingUnlockAnim);
    Pass(1);
    Save("UnlockingButton");
    // Touch is still off after one second and must be on again after two.
    EXPECT_FALSE(UITouchController::IsEnabled());
    Pass(1);
    EXPECT_TRUE(UITouchController::IsEnabled());
    EXPECT_FALSE(tasks->IsPlayingUnlockAnim);
    EXPECT_TRUE(IsUnlocked(Achievements)) << "they come with the daily tasks";
    EXPECT_EQ(tasks->Scale(), (Vec2{1, 1}));
    // A feature that is already unlocked plays no second animation.
    tasks->ShowUnlock();
    EXPECT_FALSE(tasks->IsPlayingUnlockAnim);
}

TEST_F(SystemButtonTest, AButtonThatGoesMeanwhileLeavesTheTouchFree) {
    auto tasks = Button(DailyTasks);
    PassLevel(21001003);
    tasks->ShowUnlock();
    Pass(0.3);
    // At 0.3 seconds the animation is still running and holds the touch; disposing of the button
    // must release it, since nothing else would end the hold.
    tasks->Dispose();
    Pass(2);
    EXPECT_TRUE(UITouchController::IsEnabled());
}

TEST_F(SystemButtonTest, OutOfSightItJustOpens) {
    auto row = UIPackage::Create<UIComponent>("ui://Hud/Row");
    Root.Add(row);
    auto far = row->Need<SystemButton>("Far");
    far->Initialize(DailyTasks, {});
    PassLevel(21001003);
    // The button cannot be seen, so there is no animation to wait for and touch is never taken.
    far->ShowUnlock();
    EXPECT_TRUE(IsUnlocked(DailyTasks));
    EXPECT_FALSE(far->IsPlayingUnlockAnim);
    EXPECT_TRUE(UITouchController::IsEnabled());
}

}  // namespace
}  // namespace Game
