/*
 * Plays the reward window from grant to close and checks what it shows, in which order it calls
 * back, and when the player's bars change. Grant sends rewards through RewardHelper with the
 * shared record Data and picks up the window that opens. The callbacks in Data and the window's
 * close message each add a word to Story, so one string comparison checks both that they came and
 * in what order. Later tests cover adverts, outfits, fragments, a window destroyed from outside
 * and the split into screens.
 */
#include "Game/Common/CommonRewardUI/CommonRewardWindow.h"

#include "Engine/Toolkit/UIProgressBar.h"
#include "Game/Common/CommonRewardUI/CommonRewardIconItem.h"
#include "Game/Common/CommonRewardUI/CommonRewardItem.h"
#include "Game/Common/CommonRewardUI/RewardMessages.h"
#include "Game/Common/CommonRewardUI/ShowUntilClosed.h"
#include "Game/Common/Energy/EnergyManager.h"
#include "Game/Common/GameComponent/HUD/CommonCurrencyHudComponent.h"
#include "Game/Common/Prop/ConsumablesProfile.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/DressUp/Model/SkinConfig.h"
#include "Tests/Game/Common/CommonRewardUI/RewardWorld.h"

namespace Game {
namespace {

using enum RewardDisplayType;

class RewardWindow : public RewardWorld {
protected:
    RewardWindow() {
        // The close message and the two callbacks are separate signals: "closed" comes from the
        // message system, "next" and "shown" from the record handed to the window.
        Messages().RegisterMessage(MessageKey::CommonRewardWindow_Close, &Store(), [this] { Story += "closed "; });
        Data->CloseCallBack = [this] { Story += "next "; };
        Data->RewardDisplayEndCallBack = [this] { Story += "shown "; };
    }
    void Grant(std::vector<Reward> rewards) {
        // The grant runs on as a detached task, so a little time has to pass before there is a
        // window to find. A failed ASSERT here leaves only this helper, not the test that called
        // it.
        RewardHelper::OnRewarded(std::move(rewards), Data, "Test").Detach();
        Pass(0.1);
        Window = Windows().FindUIView<CommonRewardWindow>();
        ASSERT_TRUE(Window);
    }
    void TapAnywhere() { Tap(Root.Size() / 2); }

    std::shared_ptr<CommonRewardWindowData> Data = std::make_shared<CommonRewardWindowData>();
    Handle<CommonRewardWindow> Window;
    std::string Story;
};

TEST_F(RewardWindow, ShowsWhatWasGrantedAndFliesItHome) {
    Own(Gem, 100);
    Grant({{Gem, 20}, {Coin, 1500}, {Chocolate, 3}, {Hearts, 1}, {Piece, 8}});
    Save("RewardsAppear");
    Pass(3);
    Save("Rewards");
    EXPECT_EQ(Story, "shown ");
    ASSERT_EQ(Window->RewardItemList().size(), 5u);
    auto money = Window->Content()->Need<CommonCurrencyHudComponent>("CompCurrencyHud");
    EXPECT_FALSE(money->IsVisible());

    TapAnywhere();
    Pass(0.5);
    Save("RewardsFly");
    EXPECT_TRUE(money->IsVisible());
    // The 20 gems are granted already, but the bar starts from the old 100 and reaches 120 only
    // when the flying icons have landed.
    EXPECT_EQ(money->Need("List/CurrencyCompHud/TextValue")->Text(), "100") << "what was there before";
    Pass(0.9);
    Save("RewardsLand");
    EXPECT_EQ(money->Need("List/CurrencyCompHud/TextValue")->Text(), "120");
    Pass(2);
    // The record's callback comes before the close message. By then the handle is empty and touch,
    // which a flight switches off, is back on.
    EXPECT_EQ(Story, "shown next closed ");
    EXPECT_FALSE(Window);
    EXPECT_TRUE(UITouchController::IsEnabled());
}

TEST_F(RewardWindow, TheRecordStaysFreeOfTheWindowsOwnBars) {
    Grant({{Gem, 20}});
    // The window makes bars of its own when the record names none, and must not write them into
    // the record, which the caller still holds.
    EXPECT_FALSE(Data->CurrencyHud);
    EXPECT_FALSE(Data->EnergyHud);
}

TEST_F(RewardWindow, HeartsThatFlyElsewhereStillCount) {
    // With a bar from outside the window as the record's target, the hearts must still switch on
    // the super energy, and not before the tap sends them off.
    Data->CurrencyHud = Show<CommonCurrencyHudComponent>("ui://CommonHUDPackage/CommonCurrencyHud");
    Grant({{Hearts, 1}});
    Pass(3);
    EXPECT_FALSE(EnergyManager::Instance().IsUseSuperEnergy);
    TapAnywhere();
    Pass(3);
    EXPECT_TRUE(EnergyManager::Instance().IsUseSuperEnergy);
}

TEST_F(RewardWindow, AnImpatientTapShowsTheRestAtOnce) {
    Grant({{Gem, 1}, {Coin, 1}, {Chocolate, 1}, {Cake, 1}, {Hearts, 1}});
    // Comes 0.1 seconds after the grant, while the icons are still appearing. This tap only
    // finishes the appearing, so Story has "shown" and no "next".
    TapAnywhere();
    Pass(0.5);
    EXPECT_EQ(Story, "shown ");
    for (const auto& cell : Window->RewardItemList()) EXPECT_TRUE(cell->IconItem()->IsVisible());
}

TEST_F(RewardWindow, WithAdvertsTheBackKeyLeavesWithoutTheCallback) {
    Data->NeedShowAdsBtn = true;
    Grant({{Chocolate, 1}});
    Pass(1);
    Save("RewardsAds");
    TapAnywhere();
    Pass(0.5);
    ASSERT_TRUE(Window) << "only the buttons lead on";
    Window->CloseWindow();
    Pass(2);
    // Closing by CloseWindow still sends the close message but skips CloseCallBack, hence no
    // "next" in between.
    EXPECT_EQ(Story, "shown closed ");
}

TEST_F(RewardWindow, OutfitsComeOnCardsBeforeTheRest) {
    Use<ClothingConfig>("13010001 Collection=1 Rarity=2\n13010002 Collection=1 Rarity=3");
    Grant({{13010001, 1}, {13010002, 1}, {Gem, 5}});
    Pass(1.5);
    Save("RewardsOutfits");
    auto cards = Window->Content()->Need<UIComponent>("OutfitRewardList");
    ASSERT_EQ(cards->ChildCount(), 2);
    // The second card belongs to 13010002, the outfit with Rarity=3, so the cards keep the order
    // of the grant here.
    EXPECT_EQ(cards->ChildAt(1).As<UIComponent>()->Page("Rarity"), "3");
    EXPECT_TRUE(cards->ChildAt(1)->IsVisible());
    EXPECT_TRUE(Window->RewardItemList().empty());

    TapAnywhere();
    Pass(2);
    EXPECT_FALSE(cards->IsVisible());
    EXPECT_EQ(Window->RewardItemList().size(), 1u);
    // RewardDisplayEndCallBack comes once for each screen: first for the two outfits, then for the
    // gems. A caller must be ready to hear it more than once.
    EXPECT_EQ(Story, "shown shown ");
    TapAnywhere();
    Pass(3);
    EXPECT_EQ(Story, "shown shown next closed ");
}

TEST_F(RewardWindow, FragmentsFillTheirBarAndBecomeAWhole) {
    // FragmentConfig asks for 20 pieces, so 19 leave the bar one short and the single piece
    // granted below completes a Chocolate.
    Grant({{Piece, 19}});
    Pass(1.5);
    auto bar = Window->RewardItemList()[0]->Need<UIProgressBar>("ItemBase/ProgressBarGreen");
    EXPECT_TRUE(bar->IsVisible());
    EXPECT_EQ(bar->Value(), 19);
    // The first window has to be gone before the next grant, so that the search in Grant finds the
    // new one.
    Window->CloseImmediately();
    Pass(0.1);

    Grant({{Piece, 1}});
    // The cell knows at once that its piece completes a whole; the change of its icon to the
    // Chocolate is seen only after the animation.
    EXPECT_TRUE(Window->RewardItemList()[0]->CheckIsFragmentToConsumable());
    Pass(3);
    EXPECT_EQ(Window->RewardItemList()[0]->IconItem()->Reward().Id, Chocolate);
    EXPECT_FALSE(Window->RewardItemList()[0]->Need("ItemBase/ProgressBarGreen")->IsVisible());
    EXPECT_EQ(Profile<ConsumablesProfile>()->GetCount(Chocolate), 1);
}

TEST_F(RewardWindow, WhoWaitsForItGoesOnWhenASceneThrowsItAway) {
    // Kept instead of detached, so that the test can ask whether the waiting has ended. Destroying
    // the windows must end it too, or whoever awaits the rewards would hang.
    const Task<> seen = ShowUntilClosed(RewardHelper::Grant({{Gem, 1}}, "Test"), Data);
    Pass(1);
    ASSERT_TRUE(Windows().FindUIView<CommonRewardWindow>());
    EXPECT_FALSE(seen.IsDone());
    Windows().DestroyAllWindows();
    Pass(0.1);
    EXPECT_TRUE(seen.IsDone());
}

TEST_F(RewardWindow, ManyRewardsComeOnSeveralScreens) {
    struct Case {
        std::vector<std::pair<RewardDisplayType, int>> Rows;
        std::vector<size_t> Screens;
    };
    // Outfits come three to a screen, so 4 make 3 and 1 before the 2 currencies. Ten currencies
    // and eleven consumables share one screen of 21, but larger mixes are split: in the last case
    // 10 consumables and 10 others fill a screen of 20, then come 4 fragments and 1 pet fragment.
    // In the case before it, 15 and 10 stay apart.
    for (const Case& c : std::initializer_list<Case>{
             {{}, {}},
             {{{Currency, 10}, {Consumable, 11}}, {21}},
             {{{DressUpOutfit, 4}, {Currency, 2}}, {3, 1, 2}},
             {{{Consumable, 10}, {Currency, 5}, {Other, 5}, {DressUp, 2}}, {5, 2, 15}},
             {{{Consumable, 15}, {Other, 10}, {ConsumableFragment, 4}}, {15, 4, 10}},
             {{{Consumable, 10}, {Other, 10}, {ConsumableFragment, 4}, {PetFragment, 1}}, {20, 4, 1}}}) {
        CommonRewardWindow::Rows rows;
        for (auto [type, count] : c.Rows)
            for (int i = 0; i < count; ++i) {
                // Only the type is filled in, as the expected split rests on the types and their
                // numbers alone.
                DisplayReward row;
                row.DisplayType = type;
                rows.push_back(row);
            }
        std::vector<size_t> screens;
        for (const auto& stage : CommonRewardWindow::StagesOf(rows)) screens.push_back(stage.size());
        EXPECT_EQ(screens, c.Screens);
    }
}

}  // namespace
}  // namespace Game
