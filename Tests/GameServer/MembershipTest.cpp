// Cards that last some days and give a present on each of them.
#include "Game/Server/DataModels/Subscription.h"

#include "Engine/Toolkit/UIList.h"
#include "Game/Common/GameComponent/Shop/MembershipProfile.h"
#include "Game/Common/GameComponent/Shop/ShopWindow.h"
#include "Game/Common/Login/UserLogin.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Store/TestPurchase.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Tests/Game/GameWindows.h"
#include "Tests/GameServer/OnlineTest.h"

namespace GameServer {
namespace {

class Membership : public OnlineTest {
protected:
    Membership() { Player = LogIn("Ann's phone").PlayerId; }
    void Buy(const std::string& product, const std::string& transaction) {
        TestPurchaseRequest request = As<TestPurchaseRequest>(Player);
        request.ProductId = product;
        request.TransactionId = transaction;
        EXPECT_TRUE(Ask(ServerHttpApi::TellTestPurchase, request));
    }
    std::vector<Subscription> Cards() {
        return Ask(ServerHttpApi::GetUserSubscriptions, As<GetUserSubscriptionsRequest>(Player))->Subscriptions;
    }
    bool Claim(const std::string& type) {
        ClaimSubscriptionRewardsRequest request = As<ClaimSubscriptionRewardsRequest>(Player);
        request.Type = type;
        return Ask(ServerHttpApi::ClaimSubscriptionRewards, request).has_value();
    }
    std::string Player;
};

TEST_F(Membership, GivesOnePresentADayForAsLongAsWasPaid) {
    EXPECT_TRUE(Cards().empty());
    EXPECT_FALSE(Claim("WEEKLY"));
    Buy("membership_weekly", "1");
    Buy("membership_weekly", "1");  // told twice
    Buy("gems_1", "2");
    ASSERT_EQ(Cards().size(), 1u);
    EXPECT_EQ(Cards()[0].Type, "WEEKLY");
    EXPECT_EQ(Cards()[0].DaysRemaining, 6) << "besides today";
    EXPECT_EQ(Cards()[0].SecondsUntilReward, 0);
    EXPECT_TRUE(Claim("WEEKLY"));
    EXPECT_FALSE(Claim("WEEKLY"));
    EXPECT_GT(Cards()[0].SecondsUntilReward, 0);
    Buy("membership_weekly", "3");
    Buy("membership_weekly", "1");  // whose answer was lost
    EXPECT_EQ(Cards()[0].DaysRemaining, 13);
    EXPECT_FALSE(Claim("MONTHLY"));
}

// With the game, up to the present of the day.
TEST(MembershipCards, AreBoughtAndGiveTheirPresentInTheShop) {
    Server online;
    GameWindows game;
    game.Phone.NetworkNow = NetworkKind::Local;
    game.Phone.UniqueId = "phone";
    Settings::Set("GameServer", online.Address());
    auto live = [&](auto isDone) {
        for (int i = 0; i < 3000 && !isDone(); ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            Frame::Step(GameWindows::Step);
        }
        EXPECT_TRUE(isDone());
    };
    Task<> login = UserLogin::Instance()->Login();
    live([&] { return login.IsDone(); });
    auto cards = Profile<MembershipProfile>();
    cards->SetIsValid();
    auto gems = [] { return Profile<CurrencyProfile>()->GetCurrencyNumById(CurrencyConfig::Gem); };
    const int64_t before = gems();
    game.Open<ShopWindow>(ShopWindowParameter{.OpenIndex = 3});
    game.Pass(2);
    auto card = game.Find("ShopWindow", "MembershipCardShop/List").As<UIList>()->ChildAt(0).As<UIComponent>();
    game.Tap(card->Need("BtnBuy"));
    game.Pass(1);
    game.TouchIn("CommonTipsWindow", "CompCommonTips/BtnConfirm");
    game.Pass(1);
    EXPECT_EQ(gems(), before + 150);
    game.TouchIn("PurchaseResultWindow", "Root/BtnOK");
    game.Find("ShopWindow", "PanelSwitch");
    live([&] { return card->Page("Status") == "WaitClaim"; });
    game.Save("Card_Present");
    EXPECT_TRUE(cards->CheckShowRedPoint());
    for (int i = 0; i < 2; ++i) {
        game.Tap(card->Need("BtnClaim"));
        live([&] { return card->Page("Status") == "Claimed"; });
    }
    EXPECT_EQ(gems(), before + 170);
    game.Find("ShopWindow", "PanelSwitch");
    game.Save("Card_Claimed");

    // The shop stays open overnight.
    online.Time = TimeKit::GetServerUnixTime() + 24 * 60 * 60;
    TimeKit::SetServerTimeUtc(DateTime::FromUnix(online.Time));
    live([&] { return card->Page("Status") == "WaitClaim"; });
    Settings::Set("GameServer", "");
}

}  // namespace
}  // namespace GameServer
