// How every offer sells, with the test store's own window.
#include <filesystem>

#include "Engine/Core/Guard.h"
#include "Game/Common/GameComponent/GameSetting/GameSettingProfile.h"
#include "Game/Store/PackSale.h"
#include "Game/Store/Purchases.h"
#include "Game/Store/TestStore.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Tests/Game/GameWindows.h"

namespace Game {
namespace {

// Sells one made-up pack through SellPack and checks that its gems and its mark arrive exactly
// when it was paid for. Order supplies the pack, and the handler registered for its offer counts
// the sales in g_marked, which each test sets back or doesn't read. One test refuses and pays, one
// takes away the network or the store, and one ends the game between payment and delivery and goes
// on from a copy of its folder. The last checks how prices and discounts are written.
constexpr int Gem = 1100100;
int g_marked = 0;
// Called for sold packs of this offer. Order has EventId 1, so the sum is the number of packs
// sold.
REGISTER(PackSold{"soup_offer", [](const PackOrder& order) { g_marked += order.EventId; }});

int64_t Gems() {
    return Profile<CurrencyProfile>()->GetCurrencyNumById(Gem);
}
PackOrder Order(int gems = 70) {
    return {.ProductId = "welcome_pack_2",
            .Offer = "soup_offer",
            .Rewards = {{Gem, gems}},
            .Channel = "SoupWindow",
            .EventId = 1};
}

class Pack : public testing::Test, public GameWindows {
protected:
    Pack() {
        Phone.NetworkNow = NetworkKind::Local;
        g_marked = 0;
    }
};

TEST_F(Pack, IsTheirsWhoPayAndNobodyElses) {
    struct Case {
        const char* Answer;
        bool IsBought;
    };
    // The row that pays comes last, because g_marked isn't set back between the rows.
    for (const auto& [answer, isBought] : {Case{"BtnClose", false}, {"BtnQuit", false}, {"BtnConfirm", true}}) {
        const int64_t before = Gems();
        int paid = 0;
        Task<bool> sale = SellPack(Order(), {.Icon = "ui://StorePackage/ico_05", .Paid = [&] { ++paid; }});
        TouchIn("CommonTipsWindow", std::string("CompCommonTips/") + answer);
        EXPECT_EQ(Gems(), before + (isBought ? 70 : 0)) << answer;
        TouchIn("PurchaseResultWindow", "Root/BtnOK");
        Pass(1);
        EXPECT_FALSE(Windows().IsShowingWindow("BusynessWindow"));
        EXPECT_EQ(Windows().IsShowingWindow("CommonRewardWindow"), isBought);
        EXPECT_TRUE(sale.IsDone());
        EXPECT_EQ(paid, isBought);
        EXPECT_EQ(g_marked, isBought);
    }
}

TEST_F(Pack, IsNotSoldWithoutANetworkOrAStore) {
    AtScopeEnd done([] { Purchases::UseStore(nullptr); });
    for (bool hasNetwork : {false, true}) {
        Phone.NetworkNow = hasNetwork ? NetworkKind::Local : NetworkKind::None;
        // The store works exactly when the network doesn't, so each round has a single reason to
        // fail. Both must lead to the same window.
        Purchases::UseStore(std::make_shared<TestStore>(!hasNetwork));
        Task<bool> sale = SellPack(Order());
        Pass(1);
        EXPECT_TRUE(Windows().IsShowingWindow("NetOffLineWindow"));
        PressBack();
        Pass(1);
        EXPECT_TRUE(sale.IsDone());
    }
}

// The store has the money when the game ends; meanwhile the same product stands for another pack.
TEST(PackPowerCut, WhatWasPaidForComesAtTheNextStartAndOnce) {
    FakeDevice safe;
    int64_t before = 0;
    g_marked = 0;
    {
        GameWindows world;
        world.Phone.NetworkNow = NetworkKind::Local;
        before = Gems();
        struct CutStore : TestStore {
            CutStore() : TestStore(true) {}
            Task<bool> Buy(std::string product) override {
                // The payment goes through, but the answer is held back for 1000 seconds, far
                // longer than this world runs. So the sale is still waiting when the folder is
                // copied.
                co_await TestStore::Buy(product);
                co_await Seconds(1000);
                co_return true;
            }
        };
        Purchases::UseStore(std::make_shared<CutStore>());
        Task<bool> sale = SellPack(Order());
        world.TouchIn("CommonTipsWindow", "CompCommonTips/BtnConfirm");
        world.Pass(1);
        EXPECT_EQ(Gems(), before);
        std::filesystem::copy(world.Phone.PersistentFolder, safe.PersistentFolder + "/cut");
        Purchases::UseStore(nullptr);
    }
    GameWindows later(safe.PersistentFolder + "/cut");
    for (int i = 0; i < 2; ++i) {
        Purchases::DeliverUnfinished();
        // Checked after each of two deliveries: the first must bring the 70 gems and the mark, the
        // second nothing more.
        EXPECT_EQ(Gems(), before + 70);
        EXPECT_EQ(g_marked, 1);
    }
}

TEST_F(Pack, SaysWhatItSaves) {
    EXPECT_EQ(DiscountText(0.6), "60%\noff");
    // Takes the currency sign, its place and the decimal mark from the first price, and fills up
    // to two decimals.
    EXPECT_EQ(LikePrice("$4.99", 49.9), "$49.90");
    EXPECT_EQ(LikePrice("4,99 €", 9.98), "9,98 €");
    // Half off means that twice as much was asked before: 0.99 / (1 - 0.5) is 1.98. A discount of
    // 1 would divide by zero, so it gives no text.
    EXPECT_EQ(PriceBefore("gems_1", 0.5), "$1.98");
    EXPECT_EQ(PriceBefore("gems_1", 1), "");
    AtScopeEnd done([] { Profile<GameSettingProfile>()->Language.clear(); });  // the tests' profiles outlive them
    Profile<GameSettingProfile>()->Language = "Chinese";
    // 45% off leaves 0.55 of the price, which is 5.5 tenths.
    EXPECT_EQ(DiscountText(0.45), "5.5off") << "tenths of the price, whatever the words are";
}

}  // namespace
}  // namespace Game
