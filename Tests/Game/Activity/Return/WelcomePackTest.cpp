// The basket for new players: when it begins, and that it is sold once, wherever.
#include "Game/Activity/WelcomePack/WelcomePackProfile.h"
#include "Game/Activity/WelcomePack/WelcomePackWindow.h"
#include "Game/Common/GameComponent/Shop/ShopConfig.h"
#include "Game/Common/GameComponent/Shop/ShopCounter.h"
#include "Game/Common/GameComponent/Shop/ShopProfile.h"
#include "Game/GameStart/GameStartMessages.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Tests/Game/GameWindows.h"

namespace Game {
namespace {

class WelcomePack : public testing::Test, protected GameWindows {
protected:
    WelcomePack() { Phone.NetworkNow = NetworkKind::Local; }
    static Handle<WelcomePackProfile> Basket() { return Profile<WelcomePackProfile>(); }
    // The level is set first, because the tap on Play is when the basket looks at it.
    static void Play(int nextLevel) {
        Profile<RestaurantProfile>()->LevelId = nextLevel;
        Messages().DispatchMessage(MessageKey::GameStartWindow_PlayButtonTapped);
    }
    static void PassHours(double hours) {
        TimeKit::SetServerTimeUtc(TimeKit::GetServerTimeUtc().AddSeconds(hours * 3600));
    }
    static int64_t Gems() { return Profile<CurrencyProfile>()->GetCurrencyNumById(CurrencyConfig::Gem); }
};

// 21002005 is too early, 21002006 brings the basket. Playing on does not prolong it: at 47 hours
// it is there, at 48.1 it is gone.
TEST_F(WelcomePack, ComesOnceForTwoDays) {
    Play(21002005);
    EXPECT_EQ(Basket()->GetStatus(), ActivityStatus::Unavailable) << "too early";
    Play(21002006);
    EXPECT_TRUE(Basket()->CanAutoOpenWindow());
    // The network stays off from here on. That keeps the window from opening by itself, but the
    // status does not depend on it.
    Phone.NetworkNow = NetworkKind::None;
    EXPECT_FALSE(Basket()->CanAutoOpenWindow());
    PassHours(47);
    Play(21002009);
    EXPECT_EQ(Basket()->GetStatus(), ActivityStatus::IsActive);
    PassHours(1.1);
    Play(21002010);
    EXPECT_EQ(Basket()->GetStatus(), ActivityStatus::Unavailable);
}

TEST_F(WelcomePack, IsBoughtInItsWindow) {
    Play(21001010);
    const int64_t before = Gems();
    // He says no in the first round and buys in the second, so 470 gems in all show that the
    // refusal paid nothing. Each round waits 49 hours, past the end of the basket, and an open
    // window still sells.
    for (const char* answer : {"BtnQuit", "BtnConfirm"}) {
        auto window = Open<WelcomePackWindow>();
        ASSERT_TRUE(window);
        Pass(1);
        Save("Welcome");
        EXPECT_FALSE(Basket()->CanAutoOpenWindow());
        TouchIn("WelcomePackWindow", "RootNode/BtnBuy");
        PassHours(49);  // it ends while he thinks
        TouchIn("CommonTipsWindow", std::string("CompCommonTips/") + answer);
        Save("Welcome_Result");
        TouchIn("PurchaseResultWindow", "Root/BtnOK");
        Pass(1);
        // The window may have closed itself by now, which leaves the handle empty; otherwise the
        // next round would open over it.
        if (window) window->CloseImmediately();
        Pass(0.5);
    }
    EXPECT_EQ(Gems(), before + 470);
    EXPECT_TRUE(Basket()->IsPurchased);
    EXPECT_FALSE(Profile<ShopProfile>()->IsFirstBuy(ShopCounter::WelcomePack));
}

TEST_F(WelcomePack, TheShopSellsTheSameOne) {
    Play(21001010);
    // The goods are handed over without the basket's own window, and the basket must end all the
    // same.
    ShopCounter::HandOver(*Config<ShopConfig>().QueryById(ShopCounter::WelcomePack));
    EXPECT_EQ(Basket()->GetStatus(), ActivityStatus::Unavailable);
}

}  // namespace
}  // namespace Game
