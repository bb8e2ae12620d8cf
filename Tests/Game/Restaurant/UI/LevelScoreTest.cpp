// A restaurant's list of levels with the gifts for its stars.
#include <gtest/gtest.h>

#include "Engine/Toolkit/UIController.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UIProgressBar.h"
#include "Game/Common/CommonRewardUI/CommonRewardWindow.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Restaurant/UI/LevelScore/LevelScoreWindow.h"
#include "Game/Restaurant/UI/LevelSelect/LevelSelectWindow.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Game/WorldMap/CityProfile.h"
#include "Tests/Game/GameWindows.h"

namespace Game {
namespace {

// Plays through the list of levels of a restaurant, from its stars and keys to the gifts and the
// extra level. Win writes results straight into the RestaurantProfile, so no level has to be
// played, and it has to come before the window opens that should show them. OpenList opens the
// window and waits 0.6 seconds; after that the tests look at single items, tap them and check
// which window follows. Items count from 0, so item 2 is level 3 and, after twelve levels, item 12
// is the extra one.
class LevelList : public testing::Test, protected GameWindows {
protected:
    static constexpr int Diner = 1, City = 34001;

    // Passes levels in a row from 21001001 on, one for each entry: {3, 1} gives level 1 three
    // stars and level 2 one.
    static void Win(const std::vector<int>& stars) {
        int level = 21001001;
        for (int count : stars) Profile<RestaurantProfile>()->UpdatePassedLevel(level++, count, 100, 0);
    }
    Handle<LevelScoreWindow> OpenList() {
        auto window = Open<LevelScoreWindow>(LevelScoreWindowData{Diner});
        Pass(0.6);
        return window;
    }
    static Handle<UIComponent> Item(const Handle<LevelScoreWindow>& window, int index) {
        return window->Content()->Need<UIList>("Root/Levels")->ItemAt(index).As<UIComponent>();
    }
    // "e" for an earned star, "k" for one with a key, "-" for any other.
    static std::string Stars(const Handle<UIComponent>& item) {
        std::string stars;
        for (const char* name : {"Star_1", "Star_2", "Star_3"}) {
            auto star = item->Need<UIComponent>(name);
            bool isEarned = star->Page("status") == "earned", hasKey = star->Need("CompRestaurantKey")->IsVisible();
            // Being earned goes first: such a star counts as "e" even if its key were still
            // visible.
            stars += isEarned ? "e" : hasKey ? "k" : "-";
        }
        return stars;
    }
    static int Claimed() {
        return Profile<RestaurantProfile>()->GetRestaurantEntryByRegionId(Diner)->StageRewardsClaimed;
    }
};

TEST_F(LevelList, ShowsStarsAndKeysAndLeadsOnlyIntoOpenLevels) {
    Win({3, 1});
    auto window = OpenList();
    EXPECT_EQ(Stars(Item(window, 0)) + " " + Stars(Item(window, 1)) + " " + Stars(Item(window, 2)), "eee e-- k--");
    // Four stars are won. The first gift needs seven and takes up a quarter of the bar, so the
    // value is 100 * 4 / 7 / 4, about 14.3.
    EXPECT_NEAR(window->Content()->Need<UIProgressBar>("Root/ProgressBar/ProgressBar")->Value(), 100.0 * 4 / 7 / 4,
                0.1);
    Save("LevelList");
    auto tip = window->Content()->Need<UIComponent>("Root/LevelTip");
    // Levels 1 and 2 are won, so level 3 is open. Item 3 is level 4 and misses one level; item 5
    // is level 6 and misses levels 3 to 5.
    for (auto [locked, answer] : {std::pair{3, "Win level 3 first"}, {5, "Win levels 3 to 5 first"}}) {
        Tap(Item(window, locked)->Need("BtnLevel"));
        Pass(0.5);
        EXPECT_TRUE(tip->IsVisible());
        EXPECT_EQ(tip->Need("Text")->Text(), answer);
        Save("LevelListLocked" + std::to_string(locked));
    }
    Pass(3);
    EXPECT_FALSE(tip->IsVisible());
    // Neither tap on a locked level may have opened the start window.
    EXPECT_FALSE(Windows().FindUIView<LevelSelectWindow>());
    Tap(Item(window, 2)->Need("BtnLevel"));
    Pass(1);
    EXPECT_TRUE(Windows().FindUIView<LevelSelectWindow>());
    EXPECT_EQ(PersistentObjectLocator::Get<LevelInfo>().LevelId(), 21001003);
}

TEST_F(LevelList, GivesAllReachedGiftsOnceInOneWindow) {
    // These are 16 stars, enough for two gifts at once.
    Win({3, 3, 3, 3, 3, 1});
    // Starts from zero, so that the 5 gems at the end can only come from the gifts.
    Profile<CurrencyProfile>()->SetCurrencyNumByType(CurrencyType::Gem, 0);
    auto window = OpenList();
    // The gifts are booked as claimed before their window is looked at, so they do not depend on
    // the player closing it.
    EXPECT_EQ(Claimed(), 2);
    Pass(5);
    Save("LevelListGifts");
    EXPECT_EQ(Windows().FindUIView<CommonRewardWindow>()->RewardItemList().size(), 3u);
    RunningGame::Tap(Vec2{100, 500});
    Pass(4);
    EXPECT_FALSE(Windows().FindUIView<CommonRewardWindow>());
    EXPECT_EQ(Profile<CurrencyProfile>()->GetCurrencyNumById(CurrencyConfig::Gem), 5);
    ASSERT_TRUE(window);
    EXPECT_TRUE(window->IsShowing());
    EXPECT_TRUE(UITouchController::IsEnabled());
}

TEST_F(LevelList, WhoeverHasEveryStarIsShownTheExtraLevel) {
    constexpr int Dairy = 7, Levels = 12;  // more than the window shows at once
    // Builds the ids from the region: 21000000 + 7 * 1000 + 1 = 21007001 for the first level.
    for (int level = 1; level <= Levels; ++level)
        Profile<RestaurantProfile>()->UpdatePassedLevel(21000000 + Dairy * 1000 + level, 3, 100, 0);
    auto window = Open<LevelScoreWindow>(LevelScoreWindowData{Dairy});
    Pass(0.6);
    auto list = window->Content()->Need<UIList>("Root/Levels");
    auto extra = Item(window, Levels)->Need("BtnPlay");
    // Nothing scrolls in this test, so the list itself must have moved until the lower edge of the
    // button is inside it. One unit is left for rounding.
    EXPECT_LE(extra->ToRoot(extra->Size()).Y, list->ToRoot(list->Size()).Y + 1);
}

TEST_F(LevelList, TheExtraLevelWaitsForAllOthersAndThenRestsForEightHours) {
    auto extra = [](const Handle<LevelScoreWindow>& window) {
        // The extra level lies below the visible part, so it is scrolled into view before use.
        window->Content()->Need<UIList>("Root/Levels")->ScrollToItem(12);
        return Item(window, 12);
    };
    auto window = OpenList();
    Pass(1);
    Tap(extra(window)->Need("BtnPlay"));
    Pass(0.5);
    EXPECT_TRUE(extra(window)->Need("ExtraPlayTip")->IsVisible());
    Pass(3);
    EXPECT_FALSE(extra(window)->Need("ExtraPlayTip")->IsVisible());
    window->CloseWindow();
    Pass(1);

    Win(std::vector<int>(12, 1));
    // Twelve stars would reach a gift; with the stages marked as claimed no reward window covers
    // the list.
    Profile<RestaurantProfile>()->GetRestaurantEntryByRegionId(Diner)->StageRewardsClaimed = 4;
    Profile<CityProfile>()->SetLastPlayExtraTimeOfCity(City);
    // The extra level was played just now and the clock then jumps to 5 seconds before the eight
    // hours are over. Opening takes 0.6 seconds, so the button still rests; the 6 seconds below
    // carry it past the end.
    TimeKit::SetServerTimeUtc(TimeKit::GetServerTimeUtc().AddSeconds(8 * 3600 - 5));
    window = OpenList();
    auto button = extra(window)->Need<UIComponent>("BtnPlay");
    EXPECT_FALSE(button->IsTouchable());
    Save("LevelListResting");
    Pass(6);
    EXPECT_TRUE(button->IsTouchable());
    Tap(button);
    Pass(1);
    // The handle is empty because the list closes on the way into the level.
    EXPECT_FALSE(window);
    EXPECT_EQ(PersistentObjectLocator::Get<LevelInfo>().LevelType, LevelType::Extra);
    EXPECT_TRUE(Windows().FindUIView<LevelSelectWindow>());
}

}  // namespace
}  // namespace Game
