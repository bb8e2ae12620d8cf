// A won level's window in a restaurant that runs.
#include <gtest/gtest.h>

#include <map>

#include "Engine/Toolkit/UIController.h"
#include "Engine/Toolkit/UIList.h"
#include "Game/Common/CommonRewardUI/CommonRewardItem.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/GameComponent/HUD/CurrencyHudItem.h"
#include "Game/Common/SceneManagement/GoToScene.h"
#include "Game/Restaurant/Manager/LevelRewards.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/UI/GameWin/GameWinWindow.h"
#include "Game/UserData/CurrencyConfig.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Tests/Game/GameWindows.h"

namespace Game {
namespace {

// Opens the reward window of a won level inside a running restaurant and reads back what the
// player would see. The tests call Win, which writes a score and 40 coins into the level, grants
// the rewards and opens the window; then they let time pass, tap or press back. One controller
// page tells how far the window is: "Normal" while no buttons are offered, "ContinueAndReplay"
// once they are. Scene changes are counted in Jumps, which Win resets, so the count covers the
// latest window.
class GameWin : public testing::Test, protected GameWindows {
protected:
    static constexpr int Gem = 1100100, DecorateCoin = 1100200, Key = 1101800, Chocolate = 12010011;

    GameWin() {
        // The lambda captures this, so the subscription is tied to _listener, a member that ends
        // together with the fixture.
        OnGoToScene(LifeId(_listener), [this](const std::string&) { ++Jumps; });
    }

    Handle<GameWinWindow> Win(std::vector<Reward> rewards, int stars = 3) {
        // A level that is still running is used again, so the score and the coins below have to be
        // written anew for every window.
        if (!Level() || !Level()->IsRunning()) Enter(21001004);
        Jumps = 0;
        Level()->HistoryLevelScore = 0;
        Level()->LevelScore = stars;
        Level()->CoinRewardCount = Level()->CoinRewardCountToShow = 40;
        return Open<GameWinWindow>(GrantRewards(std::move(rewards)));
    }
    static std::string Buttons(const Handle<GameWinWindow>& window) {
        return window->Content()->Need<UIComponent>("CompPanel")->Page("ButtonStatusCtr");
    }
    // Running out of time is no failure here: the caller has to check the condition afterwards. A
    // condition that already holds lets no time pass.
    void PassUntil(const std::function<bool()>& condition, double seconds) {
        for (; seconds > 0 && !condition(); seconds -= Step) Pass(Step);
    }

    int Jumps = 0;

private:
    struct Listener : Object {
    } _listener;
};

TEST_F(GameWin, KeysStarsAndGemsComeFirstAndMoreThanFourRewardsTakeTwoRows) {
    struct Case {
        std::vector<Reward> Won;
        std::vector<int> Shown, Rows;
    };
    for (const Case& one : {
             // Case two shows that rewards of one kind share a cell: 5 and 2 gems give a single
             // Gem entry. In case three five rewards are split into a row of two and a row of
             // three, while four still fit in one.
             Case{{{Gem, 5}, {Chocolate, 1}, {Key, 1}, {DecorateCoin, 3}}, {Key, DecorateCoin, Gem, Chocolate}, {4}},
             Case{{{Gem, 5}, {Key, 1}, {Gem, 2}}, {Key, Gem}, {2}},
             Case{{{Chocolate, 1}, {12010021, 1}, {Gem, 5}, {12010091, 1}, {12010101, 1}},
                  {Gem, Chocolate, 12010021, 12010091, 12010101},
                  {2, 3}},
         }) {
        auto window = Win(one.Won);
        ASSERT_TRUE(window);
        window->SkipAnimation();
        PassUntil([&] { return Buttons(window) != "Normal"; }, 5);
        std::vector<int> shown, rows;
        for (const Handle<CommonRewardItem>& cell : window->RewardItemList) shown.push_back(cell->Id());
        auto lines = window->Content()->Need<UIList>("CompPanel/RewardNode/ListReward");
        for (const Handle<UIObject>& line : lines->Children())
            rows.push_back(line.As<UIComponent>()->Need<UIList>("RewardList")->ChildCount());
        EXPECT_EQ(shown, one.Shown);
        EXPECT_EQ(rows, one.Rows);
        auto band = window->Content()->Need("CompPanel/CompSettleBoard/Bg");
        // Y grows downwards, so the lower edge of the band has to lie above the upper edge of the
        // caption.
        EXPECT_LT(band->ToRoot(Vec2{0, band->Height()}).Y,
                  window->Content()->Need("CompPanel/RewardNode/Tab")->ToRoot(Vec2{}).Y)
            << "the caption hides no figures";
        Save("GameWin" + std::to_string(shown.size()));
        window->CloseImmediately();
        Pass(0.2);
    }
}

// City coins come from the level's payments and from its stars.
TEST_F(GameWin, TheCurrencyBarBeginsWithWhatThePlayerHadBefore) {
    int coin = Config<CurrencyConfig>().CurrentCityCoin();
    auto window = Win({{Gem, 5}, {coin, 100}, {Gem, 2}});
    std::map<int, std::string> shown, before;
    for (const Handle<UIObject>& cell : window->Content()->Need<UIList>("CompCurrencyHud/List")->Children())
        shown[cell.As<CurrencyHudItem>()->CurrencyId()] = cell.As<UIComponent>()->Need("TextValue")->Text();
    // The profile already holds the winnings, so taking them off gives the earlier amounts: 5 + 2
    // = 7 gems, and 100 coins as a reward plus the 40 from Win make 140. Comparing whole maps also
    // rules out further currencies in the bar.
    for (auto [id, won] : {std::pair{Gem, 7}, {coin, 140}})
        before[id] = std::to_string(Profile<CurrencyProfile>()->GetCurrencyNumById(id) - won);
    EXPECT_EQ(shown, before);
}

TEST_F(GameWin, OneTapSkipsToTheButtons) {
    auto window = Win({{Gem, 5}, {Key, 1}});
    Pass(0.3);
    EXPECT_EQ(Buttons(window), "Normal");
    RunningGame::Tap(Vec2{300, 300});
    PassUntil([&] { return Buttons(window) != "Normal"; }, 2);
    EXPECT_EQ(Buttons(window), "ContinueAndReplay");
    EXPECT_EQ(window->RewardItemList.size(), 2u);
    // The first tap comes right after the buttons appear and must do nothing. One second later the
    // same tap counts, and the page returns to "Normal".
    for (bool isAwake : {false, true}) {
        Tap(window->Content()->Need("CompPanel/BtnContinue"));
        Pass(1);
        EXPECT_EQ(Buttons(window), isAwake ? "Normal" : "ContinueAndReplay") << "a finger may still be cooking";
    }
}

// Coins only, in a level that asks for them and in one that asks for nothing.
TEST_F(GameWin, TheButtonsComeWithoutAnyReward) {
    // The pass without a goal comes second because the blank entry it puts into LevelInfo is not
    // taken out again.
    for (bool hasGoal : {true, false}) {
        SCOPED_TRACE(hasGoal);
        if (!hasGoal) PersistentObjectLocator::Get<LevelInfo>().SetLevelEntry(std::make_shared<LevelEntry>());
        auto window = Win({});
        ASSERT_TRUE(window);
        PassUntil([&] { return Buttons(window) != "Normal"; }, 15);
        EXPECT_EQ(Buttons(window), "ContinueAndReplay");
        Windows().DestroyAllWindows();
    }
}

// The start window opens for "again", everything else leads back to the town, however impatient the player is.
TEST_F(GameWin, EveryWayOutIsTakenOnce) {
    struct Case {
        const char* Button;  // none: the back key
        // Seconds between opening the window and the first press.
        double Moment;
        int Jumps;
    };
    for (const Case& one : {Case{nullptr, 0.1, 1}, Case{nullptr, 2.5, 1}, Case{nullptr, 10, 1},
                            Case{"BtnContinue", 10, 1}, Case{"BtnReplay", 10, 0}}) {
        SCOPED_TRACE(std::string(one.Button ? one.Button : "back") + " after " + std::to_string(one.Moment));
        auto window = Win({{Gem, 5}, {Key, 1}});
        ASSERT_TRUE(window);
        Pass(one.Moment);
        // Presses up to three times, 0.1 seconds apart, to show that repeating has no further
        // effect. The handle turns empty once the window is gone, which ends the loop.
        for (int times = 0; times < 3 && window; ++times) {
            if (one.Button)
                Tap(window->Content()->Need(std::string("CompPanel/") + one.Button));
            else
                PressBack();
            Pass(0.1);
            if (window) EXPECT_EQ(Buttons(window), "Normal") << "what does nothing any more has gone";
        }
        // Long enough for a second, late scene change to show up in Jumps.
        Pass(6);
        EXPECT_EQ(Jumps, one.Jumps);
        EXPECT_EQ(Windows().IsShowingWindow("LevelSelectWindow"), one.Jumps == 0);
        EXPECT_TRUE(UITouchController::IsEnabled());
        // Otherwise a LevelSelectWindow left by one case would be found by the next.
        Windows().DestroyAllWindows();
    }
}

}  // namespace
}  // namespace Game
