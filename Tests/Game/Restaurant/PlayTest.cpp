/*
 * Whole levels are played through the game's own windows and touches while game time is moved on
 * by hand. A test enters a level or the town, acts or waits, and then reads the outcome from
 * Level(), which turns false once the player has left the level. That is why it is asserted again
 * after time has passed and before its result is read.
 */
#include <gtest/gtest.h>

#include <set>

#include "Engine/Toolkit/UIRoot.h"
#include "Game/Restaurant/LevelStartMessages.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Restaurant/UI/LevelSelect/LevelSelectWindow.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Tests/Engine/Graphics/OffscreenDevice.h"
#include "Tests/Game/Restaurant/ScriptedPlayer.h"

namespace Game {

class Play : public testing::Test, protected ScriptedPlayer {
protected:
    // The set reports an error once even if it was logged in many frames. Clearing the log
    // afterwards lets a loop call this per level without blaming one level for the errors of
    // another.
    void ExpectNoErrors() {
        std::set<std::string> errors;
        for (const std::string& error : Log.Texts(LogLevel::Error))
            if (!error.starts_with("[GetRewardById]")) errors.insert(error);  // so it tells what a level pays
        for (const std::string& error : errors) ADD_FAILURE() << error;
        Log.Clear();
    }
    // This text explains a failed expectation. It reads the running level, so Level() must still
    // be there.
    std::string Course() {
        const LevelStatistics& level = *Level()->LevelStatistics;
        return EnumName(Level()->Result()) + " after " + std::to_string(level.IntervalTime) + " s, goal at " +
               std::to_string(Level()->GetCurLevelGoal()) + ", " + std::to_string(level.CurDishCount) + " dishes, " +
               std::to_string(level.CurLostCustomerCount) + " customers lost, " +
               std::to_string(level.CurCreateCustomerCount) + " of " + std::to_string(Level()->CustomerNum()) +
               " came, " + std::to_string(level.LeftCustomerCount) + " left, " + EnumName(Level()->Status());
    }
};

TEST_F(Play, TheFirstLevelOfEachRestaurantIsWonByTouchesAlone) {
    for (int level : {21001001, 21002001}) {
        Enter(level);
        ASSERT_TRUE(Level() && Level()->IsRunning()) << level;
        PlayOn(300);
        ASSERT_TRUE(Level());
        EXPECT_EQ(Level()->Result(), LevelResult::CustomerOverWin) << level << ": " << Course();
        ExpectNoErrors();
        // The result has to be read before this touch, because the level is gone once the player
        // is back in the town.
        TouchIn("GameWinWindow", "CompPanel/BtnContinue");
        Pass(18);
        EXPECT_FALSE(Level()) << "the player is back in the town";
        // A lock on touches that outlived the level would leave the town dead.
        EXPECT_TRUE(UITouchController::IsEnabled());
        EXPECT_EQ(Profile<RestaurantProfile>()->LevelId, level);
    }
}

TEST_F(Play, EachLimitCanBeBroken) {
    constexpr int meat = 23000102;
    // The meat is put on and nobody takes it off, so 25 seconds are enough to burn it. In level
    // 21001005 this alone ends the game; in 21001006 it goes on until the burnt food is thrown
    // away.
    auto fry = [this] {
        Wait(5);
        EXPECT_TRUE(Fetch({meat}, {}));
        Wait(25);
    };
    struct Case {
        int Level;
        std::function<void()> Fail;
        LevelResult Result;
    };
    const Case cases[] = {
        {21001003, [this] { Wait(90); }, LevelResult::TimeOverFail},
        {21001008, [this] { Wait(90); }, LevelResult::LostCustomer},
        {21001005, fry, LevelResult::Burned},
        {21001006,
         [&] {
             fry();
             Act();  // throws burnt food away
             Wait(1);
         },
         LevelResult::ThrowAway},
    };
    for (const Case& each : cases) {
        Enter(each.Level);
        ASSERT_TRUE(Level() && Level()->IsRunning()) << each.Level;
        each.Fail();
        ASSERT_TRUE(Level());
        EXPECT_EQ(Level()->Result(), each.Result) << each.Level << ": " << Course();
        // The two windows follow each other: the reason for the failure has to be closed before
        // the window of the failed level can be.
        TouchIn("GameFailReasonWindow", "BaseInfo/BtnClose");
        TouchIn("GameLevelFailWindow", "GameFailPanel/BtnClose");
        Pass(5);
        EXPECT_FALSE(Level());
    }
}

// A phone whose picture stands still has nothing to do.
TEST_F(Play, NothingMovesWhileALevelWithBoostersIsPaused) {
    // The level before the one to be entered counts as won.
    Profile<RestaurantProfile>()->LevelId = 21001011;
    Enter(21001012);
    Wait(2);
    PressBack();
    Pass(3);
    ASSERT_TRUE(Windows().IsShowingWindow("RestaurantPauseWindow"));
    OffscreenDevice screen(800, 360);
    // Drawing is switched on for a single frame, so a picture costs one step of time and the
    // passes in between stay undrawn.
    const auto look = [] {
        Renderer::Clear(Black);
        Frame::SetDrawing(true);
        Frame::Step(Step);
        Frame::SetDrawing(false);
        return Renderer::ReadWindow();
    };
    const Image before = look();
    OffscreenDevice::Save(before, "PausedWithBoosters");
    // Anything still animated would have moved in this time and changed at least some pixels.
    Pass(0.4);
    EXPECT_TRUE(look().Pixels == before.Pixels);
}

TEST_F(Play, TheTownLeadsIntoTheNextLevel) {
    Scene::Load("MainTown", false);
    Pass(3);
    Object listener;
    int starts = 0;
    Messages().RegisterMessage(MessageKey::LevelManager_GameStart, LifeId(listener), [&](const auto&...) { ++starts; });
    Handle<UIObject> button = Windows().FindUIView("MainMapWindow")->Content()->Need("CompBottomRight/BtnLevel");
    // The middle of the button is converted from its own coordinates to the root's and then to the
    // screen's. A real touch there also fails if something covers the button.
    Tap(UIRoot::Get().RootToScreen(button->ToRoot(button->Size() / 2)));
    Pass(2);
    auto window = Windows().FindUIView<LevelSelectWindow>();
    ASSERT_TRUE(window);
    Handle<UIObject> play = window->Content()->Need("CompLevelSelect/BtnPlay");
    Tap(UIRoot::Get().RootToScreen(play->ToRoot(play->Size() / 2)));
    Pass(10);
    ASSERT_TRUE(Level());
    EXPECT_TRUE(Level()->IsRunning());
    EXPECT_EQ(Level()->LevelInfo()->LevelId(), 21001001);
    // The start must be announced once, not again by a second path into the level.
    EXPECT_EQ(starts, 1);
}

TEST_F(Play, AnExtraLevelPaysMoreToWhoeverCanUpgrade) {
    Profile<RestaurantProfile>()->LevelId = 21001010;
    // The win is forced, and the reward is divided by the coins earned in the level, so the two
    // runs can be compared even if they earned differently.
    auto payFor = [this](int coins) {
        Profile<CurrencyProfile>()->SetCurrencyNumByType(CurrencyType::CityCoin, coins);
        Enter(Profile<RestaurantProfile>()->GetExtraLevelOnRegion(1), LevelType::Extra);
        Settings::Set("Result", "CustomerOverWin");
        Pass(8);
        return static_cast<float>(Level()->CoinRewardCount) / Level()->LevelStatistics->CurGolds;
    };
    float poor = payFor(0);
    EXPECT_GT(payFor(1'000'000), poor * 1.2f);
}

// With fingers that also touch where they have no business.
TEST_F(Play, FiftyLevelsInARowLeaveNothingBehind) {
    // A generator of its own keeps these touches from using up draws of the shared one.
    Random chance(7);
    std::map<LevelResult, int> results;
    for (int i = 0; i < 50; ++i) {
        // Ten levels take turns, so each is entered five times.
        Enter(21001001 + i % 10);
        ASSERT_TRUE(Level() && Level()->IsRunning()) << "level " << i;
        // A level gets at most 240 seconds of game time, in steps of a tenth. The loop also ends
        // when a random touch has left the level, which is no failure.
        for (double end = Clock::Time() + 240; Clock::Time() < end && Level() && !HasResult(); Pass(0.1)) {
            if (Level()->Status() == LevelStatus::Paused)
                PressBack();  // something has opened a window
            else if (chance.Range(0, 8) == 0)
                Tap(Vec2{chance.Ratio() * Phone.ScreenSize.X, chance.Ratio() * Phone.ScreenSize.Y});
            else
                Act();
        }
        if (!Level()) continue;  // it was left
        EXPECT_TRUE(HasResult()) << Level()->LevelInfo()->LevelId() << ": " << Course();
        ++results[Level()->Result()];
        Pass(5);
        EXPECT_TRUE(UITouchController::IsEnabled()) << "after level " << i;
    }
    // Half of the fifty levels must be won. A result that never occurred counts as zero, since the
    // map creates it on access.
    EXPECT_GE(results[LevelResult::CustomerOverWin] + results[LevelResult::TimeOverWin], 25);
    ExpectNoErrors();
}

}  // namespace Game
