// What the town celebrates: a new restaurant with its gifts, and one whose stars are all collected.
#include <gtest/gtest.h>

#include "Game/Audio/SEManager.h"
#include "Game/Common/CommonRewardUI/CommonRewardWindow.h"
#include "Game/Common/DataConfiguration/AuthoredTables.h"
#include "Game/Common/Prop/ConsumablesProfile.h"
#include "Game/Common/Prop/RewardBundleConfig.h"
#include "Game/Common/RewardTips/CommonGift.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"
#include "Game/Restaurant/UI/LevelScore/LevelScoreWindow.h"
#include "Game/Restaurant/UI/RestaurantComplate/RestaurantComplateWindow.h"
#include "Game/Restaurant/UI/UnlockReward/RestaurantUnlockRewardWindow.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Tests/Game/GameWindows.h"
#include "Tests/Game/Photograph.h"

namespace Game {
namespace {

// Opens the windows for an unlocked and for a completed restaurant, and the level list, each from
// its own parameter. Rewards end up in the profiles, so Held, Gifts and Gems compare what the
// player owns before and after a step.
class Milestones : public testing::Test, protected GameWindows {
protected:
    static constexpr int Gem = 1100100, NoodleHouse = 35002;
    static constexpr Vec2 Anywhere{100, 500};

    // With the boxes that a restaurant has.
    Handle<RestaurantUnlockRewardWindow> Unlock(const std::string& gifts) {
        // The table is replaced as a whole, so NoodleHouse is the only restaurant known
        // afterwards. The ids in gifts become its boxes: "1,2,3" gives three that refer to the
        // bundles below.
        PersistentObjectLocator::Get<GameConfig>().SetTable(AuthoredTables::FromText<RestaurantConfig>(
            "35002 Region=2 CityId=34001 TextId=RESTAURANT_NOODLE_HOUSE UnlockRewards=" + gifts));
        // Bundles 1 and 2 hold one item each and bundle 3 holds two, so opening all three boxes
        // brings four different items.
        PersistentObjectLocator::Get<GameConfig>().SetTable(AuthoredTables::FromText<RewardBundleConfig>(
            "1 BundledRewards=12010011:1\n2 BundledRewards=12010021:1\n3 BundledRewards=12010091:1,12010101:1"));
        auto window = Open<RestaurantUnlockRewardWindow>(RestaurantUnlockParam{NoodleHouse});
        Pass(1);
        return window;
    }
    // As the back key does.
    void LeaveTopWindow() {
        // A top window that can't be closed this way is left alone, and only the time passes.
        if (auto top = dynamic_cast<IClosableWindow*>(Windows().GetTopWindow().Get())) top->CloseWindow();
        Pass(2);
    }
    void TakeRewards() {
        Pass(5);
        // Several reward windows may follow one another, and each needs a tap. Five taps are the
        // limit, so one that stays open can't hang the test.
        for (int i = 0; i < 5 && Windows().FindUIView<CommonRewardWindow>(); ++i) {
            RunningGame::Tap(Anywhere);
            Pass(1.5);
        }
    }
    static std::vector<int> Held() {
        std::vector<int> held;
        for (int id : {12010011, 12010021, 12010091, 12010101})
            held.push_back(Profile<ConsumablesProfile>()->GetCount(id));
        return held;
    }
    // Counts kinds and not pieces: three of one item and none of the others give 1.
    static int Gifts() {
        std::vector<int> held = Held();
        return static_cast<int>(std::ranges::count_if(held, [](int count) { return count > 0; }));
    }
    static int64_t Gems() { return Profile<CurrencyProfile>()->GetCurrencyNumById(Gem); }
    static bool AreFireworksHeard() {
        return std::ranges::count(SEManager::Instance()->GetCurrentAudioNames(), "FireworksLoopSound") > 0;
    }
};

TEST_F(Milestones, TheFirstBoxIsFreeTheOthersCostGemsAndEachHasAnotherGift) {
    // Three gems pay for one further box at 2 gems but not for a second. The balance goes 3, 3
    // after the free box, 1 after the next, and 1 again when the third is refused.
    Profile<CurrencyProfile>()->SetCurrencyNumByType(CurrencyType::Gem, 3);
    auto window = Unlock("1,2,3");
    Save("Unlock");
    RunningGame::Tap(Anywhere);
    Pass(1);
    // Taps twice without letting time pass, so a box that could be claimed twice would show in the
    // gems or in the items.
    auto press = [&](int box) {
        Tap(window->Content()->Need("BaseNode/CompRewardPanel/BtnClaim" + std::to_string(box)));
        Tap(window->Content()->Need("BaseNode/CompRewardPanel/BtnClaim" + std::to_string(box)));
        TakeRewards();
    };
    // The middle box goes first, as the free one is whichever is opened first and not the
    // leftmost.
    press(1);
    EXPECT_EQ(Gems(), 3);
    EXPECT_GT(Gifts(), 0);
    press(0);
    EXPECT_EQ(Gems(), 1);
    press(2);  // too dear
    LeaveTopWindow();  // the shop
    EXPECT_EQ(Gems(), 1);
    Save("UnlockBoxes");
    Profile<CurrencyProfile>()->SetCurrencyNumByType(CurrencyType::Gem, 2);
    press(2);
    EXPECT_EQ(Gems(), 0);
    // One of each item proves that no bundle was drawn twice and that no double tap paid out
    // again.
    EXPECT_EQ(Held(), (std::vector{1, 1, 1, 1}));
    LeaveTopWindow();
    EXPECT_FALSE(window);
}

TEST_F(Milestones, WhoeverLeavesGetsOneGiftAndAWindowWithoutGiftsCloses) {
    // No bundle has the id 999. "2,999" therefore still has one gift to give, while "999" has
    // none.
    for (const char* gifts : {"1,2,3", "2,999", "999"}) {
        SCOPED_TRACE(gifts);
        int before = Gifts();
        auto window = Unlock(gifts);
        // Leaving may bring up a window with the gift, which has to be closed too, so the top
        // window is closed until the unlock window is gone, at most eight times.
        for (int i = 0; i < 8 && window; ++i) LeaveTopWindow();
        EXPECT_FALSE(window);
        EXPECT_TRUE(UITouchController::IsEnabled());
        EXPECT_EQ(Gifts() > before, std::string(gifts) != "999");
        // Gifts counts kinds, so an item left over from this round would hide the same gift in the
        // next.
        for (int id : {12010011, 12010021, 12010091, 12010101})
            Profile<ConsumablesProfile>()->GetOrCreateEntry(id)->Count = 0;
    }
}

// Also when the player is gone before they have begun.
TEST_F(Milestones, FireworksAreHeardOnlyAsLongAsTheyShow) {
    // 0 closes the window before a single frame has passed, 5 soon after it opened, and 60 once
    // the sound is playing. Silence is expected after each of them.
    for (int frames : {0, 5, 60}) {
        SCOPED_TRACE(frames);
        auto window = Open<RestaurantComplateWindow>(RestaurantComplateParam{35001});
        Pass(frames * Step);
        if (frames == 60) {
            EXPECT_TRUE(AreFireworksHeard());
            Save("AllStars");
        }
        window->CloseWindow();
        Pass(2);
        EXPECT_FALSE(window);
        EXPECT_FALSE(AreFireworksHeard());
    }
}

TEST_F(Milestones, ARestaurantThatNoTableHasClosesItsWindow) {
    // The id 1 is in neither case a known restaurant. Both windows have to go by themselves and
    // give touch back, or the player would be stuck in front of nothing.
    Open<RestaurantComplateWindow>(RestaurantComplateParam{1});
    Open<RestaurantUnlockRewardWindow>(RestaurantUnlockParam{1});
    Pass(2);
    EXPECT_FALSE(Windows().GetTopWindow());
    EXPECT_TRUE(UITouchController::IsEnabled());
}

TEST_F(Milestones, APresentOnTheLevelListShowsWhatIsInItWithinTheScreen) {
    auto window = Open<LevelScoreWindow>(LevelScoreWindowData{1});
    ShowOn({2796, 1290}, {177, 0, 177, 63});  // a phone with a notch and a strip for swipes
    Pass(0.6);
    Tap(window->Content()->Need<UIComponent>("Root/ProgressBar")->ChildrenOf<CommonGift>().front());
    Pass(0.5);
    auto tip = window->Content()->Need("Root/CompRewardTip");
    ASSERT_TRUE(tip->IsVisible());
    // In root coordinates 0 is the upper edge of the screen, so a negative value would mean that
    // the tip is cut off at the top.
    EXPECT_GE(tip->ToRoot(Vec2{}).Y, 0);
    Photograph("LevelListPresent");
    // Puts back the ordinary screen, as the size and margins set above were for this test only.
    ShowOn({1920, 1080});
}

}  // namespace
}  // namespace Game
