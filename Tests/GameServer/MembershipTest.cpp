// Cards that last some days and give a present on each of them.
#include "Game/Server/DataModels/Subscription.h"

#include "Engine/Toolkit/UIList.h"
#include "Game/Common/GameComponent/Shop/MembershipProfile.h"
#include "Game/Common/GameComponent/Shop/ShopWindow.h"
#include "Game/Common/Login/UserLogin.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Store/Purchases.h"
#include "Game/Store/TestPurchase.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Tests/Game/GameWindows.h"
#include "Tests/GameServer/OnlineTest.h"
#include "Tests/GameServer/RestartedGames.h"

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

class RenewedCard : public RestartedGames {
protected:
    static MembershipItemStatus Status() {
        return Profile<MembershipProfile>()->MembershipInfo().MembershipItems[0]->GetItemStatus();
    }
    void Buy() {
        auto purchase = Purchases::Buy("membership_weekly");
        Phone->TouchIn("CommonTipsWindow", "CompCommonTips/BtnConfirm");
        EXPECT_TRUE(Wait(purchase).IsBought);
    }
    void Look() {
        Wait(Profile<MembershipProfile>()->CheckMembershipInfo());
        TimeKit::SetServerTimeUtc(TimeKit::GetServerTimeUtc().AddSeconds(600));
    }
    // Always to noon, as the looks take hours together.
    void PassDays(int days) {
        Online->Time = (TimeKit::GetServerUnixTime() / 86400 + days) * 86400 + 43200;
        TimeKit::SetServerTimeUtc(DateTime::FromUnix(Online->Time));
    }
};

TEST_F(RenewedCard, GivesWhatWasPaidWhenTheServerHearsOfItLate) {
    // It has ended when the next one is bought, or still runs and ends before the server hears of that.
    for (int daysLeft : {0, 1}) {
        Start(daysLeft == 0 ? "Ann" : "Ben");
        PassDays(0);
        Profile<MembershipProfile>()->SetIsValid();
        Buy();
        Live([this] {
            Look();
            return Status() == MembershipItemStatus::WaitClaim;
        });
        PassDays(daysLeft == 0 ? 10 : 6);
        Look();
        EXPECT_EQ(Status(), daysLeft == 0 ? MembershipItemStatus::WaitBuy : MembershipItemStatus::WaitClaim);

        const std::string address = Settings::Get("GameServer");
        Settings::Set("GameServer", daysLeft == 0 ? "http://127.0.0.1:1" : "");
        Buy();
        Frame::Step(GameWindows::Step);
        Settings::Set("GameServer", address);
        PassDays(3);
        Look();
        EXPECT_EQ(Status(), MembershipItemStatus::Loading) << "the card before says nothing about it";
        Purchases::DeliverUnfinished();  // as the town does
        Live([this] {
            Look();
            return Status() == MembershipItemStatus::WaitClaim;
        });
        PassDays(15);
        Look();
        EXPECT_EQ(Status(), MembershipItemStatus::WaitBuy);
    }
}

}  // namespace
}  // namespace GameServer
