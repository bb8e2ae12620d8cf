/*
 * Follows the menu entry of the guild packs in the town while the last packs are bought. Two ranks
 * are emptied beforehand and the third is left with two pieces, so the first purchase must keep
 * the entry and the second must remove it and close the window. The entry is looked up by name
 * after a second of game time, which lets the menu catch up.
 */
#include "Engine/Toolkit/UIList.h"
#include "Game/Activity/GuildGift/GuildGiftProfile.h"
#include "Game/Activity/GuildGift/GuildPayGiftWindow.h"
#include "Tests/Game/MainHud/TownWithDisplay.h"

namespace Game {
namespace {

class GuildPacksInTown : public testing::Test, public TownWithDisplay {};

TEST_F(GuildPacksInTown, StayInTheMenuUntilAllAreSold) {
    Phone.NetworkNow = NetworkKind::Local;
    GuildGiftProfile& offer = GuildGiftProfile::Instance();
    Win(21002006, 2);
    Come();
    offer.TryStartNewActivity();
    for (int rank : {0, 1}) offer.SetPurchasableNumber(rank, 0);
    offer.SetPurchasableNumber(2, 2);
    auto hasEntry = [&] {
        Pass(1);
        return static_cast<bool>(Part<UIComponent>("CompRight/RightMenuList/List")->Find(GuildGiftProfile::Name));
    };
    EXPECT_TRUE(hasEntry());
    auto window = Open<GuildPayGiftWindow>();
    // Two purchases of the same card: 2 to 1 leaves the entry, 1 to 0 takes it away.
    for (bool isLeft : {true, false}) {
        Pass(1);
        Tap(window->Content()->Need<UIList>("RootNode/list_cards")->ItemAt(2).As<UIComponent>()->Need("BtnBuy"));
        TouchIn("CommonTipsWindow", "CompCommonTips/BtnConfirm");
        TouchIn("PurchaseResultWindow", "Root/BtnOK");
        Pass(1);
        // Taps the rewards away, for at most 30 rounds of half a second.
        for (int i = 0; i < 30 && Windows().IsShowingWindow("CommonRewardWindow"); ++i) {
            RunningGame::Tap(Phone.ScreenSize / 2);
            Pass(0.5);
        }
        EXPECT_EQ(hasEntry(), isLeft);
    }
    EXPECT_FALSE(Windows().IsShowingWindow("GuildPayGiftWindow"));
}

}  // namespace
}  // namespace Game
