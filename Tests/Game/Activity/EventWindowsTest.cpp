// The windows of the small events with the game's own content.
#include <algorithm>
#include <chrono>
#include <thread>

#include "Engine/Toolkit/UIController.h"
#include "Game/Activity/ActivityEntryMessages.h"
#include "Game/Activity/ActivityProfile.h"
#include "Game/Activity/CityCoinsExchange/CityCoinsExchangeProfile.h"
#include "Game/Activity/CityCoinsExchange/CityCoinsExchangeWindow.h"
#include "Game/Activity/DailySign/DailyRewardsWindow.h"
#include "Game/Activity/DailySign/DailySignProfile.h"
#include "Game/Activity/ExchangeOffers/CompCommodity.h"
#include "Game/Activity/ExchangeOffers/ExchangeOffersWindow.h"
#include "Game/Activity/ExchangeShopConfig.h"
#include "Game/Activity/LeaderBoardActivity.h"
#include "Game/Activity/Wheel/MagicWheelWindow.h"
#include "Game/Common/CommonRewardUI/Sale.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/Utilities/DateTimeUtils.h"
#include "Game/HotUpdate/AssetUpdateHelper.h"
#include "Game/HotUpdate/HotUpdaterConfigHelper.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/UserData/CurrencyConfig.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Game/WorldMap/CityProfile.h"
#include "Tests/Game/GameWindows.h"
#include "Tests/Game/Photograph.h"

namespace Game {
namespace {

int64_t Balance(int currency) {
    return Profile<CurrencyProfile>()->GetCurrencyNumById(currency);
}

TEST(EventWindows, TheWheelTurnsOnceForFreeAndThenForCoins) {
    GameWindows game;
    constexpr int Coin = 1100301;
    Profile<CurrencyProfile>()->AddCurrencyNumById(Coin, 150 - Balance(Coin));
    auto window = game.Open<MagicWheelWindow>();
    ASSERT_TRUE(window);
    game.Pass(1);
    game.Save("MagicWheelFree");
    game.TouchIn("MagicWheelWindow", "CompTopRight/BtnHelp");
    game.Pass(1.5);
    game.Save("MagicWheelHelp");
    game.TouchIn("MagicWheelWindow", "CompTopRight/BtnClose");  // back to the wheel
    game.TouchIn("MagicWheelWindow", "CompWheel/CompWheelContent/BtnStop");
    EXPECT_EQ(Profile<ActivityProfile>()->MagicWheelReceivedCount, 1);
    EXPECT_GE(Balance(Coin), 150);
    game.TouchIn("MagicWheelWindow", "CompWheel/CompWheelContent/BtnClaim");
    Handle<UIObject> again = game.Find("MagicWheelWindow", "CompWheel/CompWheelContent/BtnStop");
    game.Save("MagicWheelPaid");
    Profile<CurrencyProfile>()->AddCurrencyNumById(Coin, 150 - Balance(Coin));
    game.Tap(again);
    EXPECT_EQ(Profile<ActivityProfile>()->MagicWheelReceivedCount, 2);
    game.Find("MagicWheelWindow", "CompWheel/CompWheelContent/BtnClaim");
    game.Save("MagicWheelWon");
    game.TouchIn("MagicWheelWindow", "CompTopRight/BtnClose");  // shows the prize first
    game.Pass(1);
    EXPECT_TRUE(window);
    for (int i = 0; i < 20 && window; ++i) {
        game.RunningGame::Tap(game.Phone.ScreenSize / 2);
        game.Pass(0.5);
    }
    EXPECT_FALSE(window);
}

TEST(EventWindows, AFreeTurnWaitsForWhoeverReadsHisChances) {
    GameWindows game;
    Handle<ActivityProfile> profile = Profile<ActivityProfile>();
    profile->SetMagicWheelResetTime(DateTimeUtils::ToUnifiedString(TimeKit::GetServerTimeUtc().AddSeconds(3600)));
    auto window = game.Open<MagicWheelWindow>();
    ASSERT_TRUE(window);
    auto button = window->Content()->Need("CompWheel/CompWheelContent/BtnStop/CompStopBtn").As<UIComponent>();
    auto price = [&] { return button->Controller("CostType")->Page(); };
    game.TouchIn("MagicWheelWindow", "CompTopRight/BtnHelp");
    profile->SetMagicWheelResetTime("");
    game.Pass(2.5);
    EXPECT_EQ(price(), "Currency");
    game.TouchIn("MagicWheelWindow", "CompTopRight/BtnClose");
    for (int i = 0; i < 30 && price() != "Free"; ++i) game.Pass(0.1);
    EXPECT_EQ(price(), "Free");
}

TEST(EventWindows, WhoeverClosesTheCalendarHasTodaysPresentAndTheBoxThatIsDue) {
    GameWindows game;
    Handle<DailySignProfile> profile = Profile<DailySignProfile>();
    profile->CurSignDay = 6;
    profile->LastDate.clear();
    auto window = game.Open<DailyRewardsWindow>();
    ASSERT_TRUE(window);
    game.Pass(1);
    game.Save("DailySign");
    game.TouchIn("DailyRewardsWindow", "BtnClose");
    EXPECT_EQ(profile->CurSignDay, 7);
    for (int i = 0; i < 60 && window; ++i) {
        game.RunningGame::Tap(game.Phone.ScreenSize / 2);
        game.Pass(0.5);
        if (i == 2) game.Save("DailySignPaid");
    }
    EXPECT_FALSE(window);
    EXPECT_EQ(profile->SignBoxDay, 7);
    EXPECT_FALSE(profile->IsShowWindow());
}

TEST(EventWindows, TheTraderSellsUntilHisShelfIsEmpty) {
    GameWindows game;
    constexpr int Coin = 1100301, Town = 34002;
    Handle<CityCoinsExchangeProfile> trader = Profile<CityCoinsExchangeProfile>();
    trader->UnlockNewCity(Town);
    trader->Update();
    EXPECT_EQ(trader->GetStatus(), ActivityStatus::Unavailable) << "he waits in the new town";
    Profile<RestaurantProfile>()->SetCurCityId(Town);
    trader->Update();
    ASSERT_EQ(trader->GetStatus(), ActivityStatus::IsActive);
    Profile<CurrencyProfile>()->AddCurrencyNumById(Coin, 1000 - Balance(Coin));
    auto window = game.Open<CityCoinsExchangeWindow>();
    ASSERT_TRUE(window);
    game.Pass(1);
    game.Save("CoinExchange");
    game.Tap(window->Content()
                 ->Need("BaseNode/ShopItemList")
                 .As<UIComponent>()
                 ->ChildAt(0)
                 .As<UIComponent>()
                 ->Need("AddBtn"));
    game.Pass(0.2);
    game.Tap(window->Content()
                 ->Need("BaseNode/ShopItemList")
                 .As<UIComponent>()
                 ->ChildAt(0)
                 .As<UIComponent>()
                 ->Need("BuyBtn"));
    EXPECT_EQ(Balance(Coin), 700);
    EXPECT_EQ(trader->Items[0].ExchangeTimes, 2);
    game.TouchIn("CityCoinsExchangeWindow", "CloseBtn");
    game.Pass(1);
    EXPECT_FALSE(window);
}

TEST(EventWindows, TheStoreLetsThingsCoolDownAndSellsThemAgain) {
    GameWindows game;
    constexpr int Coin = CurrencyConfig::EventCoin;
    const ExchangeEntry& gems = *Config<ExchangeShopConfig>().GetEventStoreItems(Coin).front();
    EXPECT_EQ(CompCommodity::CheckCommodityState(gems), CommodityState::NoCurrency);
    EXPECT_FALSE(Sell(CompCommodity::SaleOf(gems)));
    Profile<CurrencyProfile>()->AddCurrencyNumById(Coin, 500);
    auto window = game.Open<ExchangeOffersWindow>();
    ASSERT_TRUE(window);
    const int64_t before = Balance(1100100);
    for (int i = 0; i < gems.Limit; ++i) EXPECT_TRUE(Sell(CompCommodity::SaleOf(gems)));
    EXPECT_EQ(Balance(1100100), before + gems.Amount * gems.Limit);
    EXPECT_EQ(CompCommodity::CheckCommodityState(gems), CommodityState::Cooling);
    EXPECT_FALSE(Sell(CompCommodity::SaleOf(gems)));
    game.Pass(1.5);
    game.Save("ExchangeStore");
    TimeKit::SetServerTimeUtc(TimeKit::GetServerTimeUtc().AddDays(-30));  // it was ahead
    for (CommodityState state : {CommodityState::Cooling, CommodityState::Normal}) {
        EXPECT_EQ(CompCommodity::CheckCommodityState(gems), state);
        TimeKit::SetServerTimeUtc(TimeKit::GetServerTimeUtc().AddSeconds(gems.CDTime));
    }
}

TEST(EventWindows, WhoJustMissedAnEventIsToldAndItsEntryGoes) {
    GameWindows game;
    struct Contest : LeaderBoardActivity {
        Contest() { ActivityName = "soup_contest"; }
        std::vector<std::string> GetAssetLabels() const override { return {}; }
        std::vector<Reward> TakeUncollected() override { return {}; }
    } contest;
    contest.StartTime = contest.EndTime = "01/01/2026 00:00:00";
    contest.IsSuccessfullyFetchedData = true;
    ASSERT_EQ(contest.GetStatus(), ActivityStatus::IsMissedThisEvent);
    std::string gone;
    Messages().RegisterMessage(MessageKey::ServerActivityEntryClosed, LifeId(contest),
                               [&gone](const std::string& name) { gone = name; });
    contest.OnClick(nullptr);
    game.Pass(1);
    game.Save("Missed");
    EXPECT_TRUE(gone.empty());
    game.TouchIn("CommonTipsWindow", "CompCommonTips/BtnConfirm");
    EXPECT_EQ(gone, "soup_contest");
}

// What waits for the player in the town comes by itself, one after the other, and the trader keeps an entry.
TEST(EventWindows, TheTownShowsWhatIsOnToday) {
    GameWindows game;
    constexpr int Town = 34002;
    Profile<RestaurantProfile>()->DebugChangePassedLevel(21006002);
    Profile<CityProfile>()->OpenCity(Town);
    Profile<RestaurantProfile>()->SetCurCityId(Town);
    game.Phone.NetworkNow = NetworkKind::Local;  // the second town must be fetched first
    AssetPackage::Default().Start(HotUpdaterConfigHelper::PackageSettings()).Detach();
    game.Pass(0.2);
    AssetUpdateHelper::Instance().CheckCityAssetUpdateAsset(Town, true).Detach();
    for (int i = 0; i < 1000 &&
                    AssetUpdateHelper::Instance().IsAssetLack(HotUpdaterConfigHelper::CityLabel + std::to_string(Town));
         ++i) {
        game.Pass(0.03);
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
    }
    Profile<DailySignProfile>()->LastDate.clear();
    std::vector<std::string> seen;  // one in each visit
    for (int i = 0; i < 240 && seen.size() < 2; ++i) {
        if (i % 120 == 0) Scene::Load("MainTown", false);
        game.Pass(0.25);
        Handle<UIWindowView> top = Windows().GetTopWindow();
        if (!top || top->ViewName() == "MainMapWindow") continue;
        const std::string name = top->ViewName();
        if ((name == "DailyRewardsWindow" || name == "CityCoinsExchangeWindow") &&
            std::ranges::count(seen, name) == 0) {
            seen.push_back(name);
            game.Pass(1);
            Photograph("Town" + name);
        }
        game.PressBack();
        if (i % 3 == 0) game.RunningGame::Tap(Vec2{20, 20});
    }
    EXPECT_EQ(seen, (std::vector<std::string>{"DailyRewardsWindow", "CityCoinsExchangeWindow"}));
    for (int i = 0; i < 40 && Windows().GetTopWindow() && Windows().GetTopWindow()->ViewName() != "MainMapWindow";
         ++i) {
        game.PressBack();
        game.Pass(0.5);
    }
    game.Pass(1);
    Photograph("TownWithTrader");
}

}  // namespace
}  // namespace Game
