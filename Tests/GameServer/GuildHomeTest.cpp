// The guild's window in a whole game, on the real server.
#include "Game/Common/GameComponent/CommonTips/CommonTipsWindow.h"
#include "Game/Common/Login/LoginUtils.h"
#include "Game/Common/Login/UserLogin.h"
#include "Game/Common/Message/Deed.h"
#include "Game/Common/Prop/ConsumablesProfile.h"
#include "Game/Common/SystemUnlock/SystemProfile.h"
#include "Game/Common/SystemUnlock/Systems.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Guild/GuildCenterWindow.h"
#include "Game/Guild/GuildDataCache.h"
#include "Game/Guild/GuildInformationProfile.h"
#include "Game/Guild/GuildManager.h"
#include "Game/Guild/GuildWebSocketHandle.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Tests/Game/GameWindows.h"
#include "Tests/Game/Photograph.h"
#include "Tests/GameServer/BadLine.h"
#include "Tests/GameServer/GuildTest.h"

namespace GameServer {
namespace {

class GuildHome : public GuildTest {
protected:
    static constexpr int GuildCoin = 1101000;
    GameWindows Game;

    GuildHome() {
        Game.Phone.NetworkNow = NetworkKind::Local;
        TimeKit::SetServerTimeUtc(TimeKit::GetDateTime(Here.Time));
        Wait(UserLogin::Instance()->Login());
        MyTicket = BackendSession::Instance().Ticket;
        Profile<SystemProfile>()->Unlock(Systems::Guild);
    }
    template <class T>
    T Wait(Task<T> task) {
        WaitUntil([&] { return task.IsDone(); });
        return task.await_resume();
    }
    // Play goes on while the server works.
    template <class Done>
    bool Until(Done isDone) {
        for (int i = 0; i < 3000 && !isDone(); ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            Frame::Step(1.0 / 60);
        }
        return isDone();
    }
    Handle<GuildCenterWindow> Open(GuildCenterPage page = GuildCenterPage::GuildCenterPage) {
        BackendSession::Instance().Ticket = MyTicket;
        UIWindowHelper::OpenGuildWindow(page);
        Until([] { return Windows().IsShowingWindow("GuildCenterWindow"); });
        Until([] { return UITouchController::IsEnabled() && !Windows().IsOpening(); });
        return Windows().FindUIView<GuildCenterWindow>();
    }
    // In the town's own guild of that name.
    void JoinTown(const std::string& name = "Open Door") {
        auto found = Wait(GuildSearch(name));
        ASSERT_TRUE(found && !found->Teams.empty());
        ASSERT_TRUE(Wait(GuildManager::Instance().GuildJoinRequest(found->Teams.front().TeamId)));
    }
    static Task<ServerAnswer<SearchTeamResult>> GuildSearch(std::string name) {
        SearchTeamRequest request;
        request.UserId = LoginUtils::GetBackendId();
        request.SearchText = std::move(name);
        request.Limit = 5;
        co_return co_await ServerHttpApi::SearchTeam(request);
    }
    static int64_t Has(int currency) { return Profile<CurrencyProfile>()->GetCurrencyNumById(currency); }
    static void Own(int currency, int64_t amount) {
        Profile<CurrencyProfile>()->AddCurrencyNumById(currency, amount - Has(currency));
    }
    std::string MyTicket;
};

TEST_F(GuildHome, TheWeeksGiftIsPaidOnceAndWhetherOrNotTheWindowStaysOpen) {
    JoinTown();
    Handle<GuildCenterWindow> home = Open();
    ASSERT_TRUE(home);
    Photograph("GuildHome");
    const int64_t before = Has(GuildCoin);
    Game.Tap(Game.Find("GuildCenterWindow", "BG/Pages/GuildCenterPage/CenterTop/BtnList/Gift"));
    home->CloseWindow();
    EXPECT_TRUE(Until([&] { return Has(GuildCoin) > before; }));
    const int64_t paid = Has(GuildCoin);

    home = Open();
    ASSERT_TRUE(home);
    auto gift = Game.Find("GuildCenterWindow", "BG/Pages/GuildCenterPage/CenterTop/BtnList/Gift");
    EXPECT_EQ(gift.As<UIComponent>()->Page("State"), "Waiting");
    Game.Tap(gift);
    Rest(200);
    EXPECT_EQ(Has(GuildCoin), paid);
}

TEST_F(GuildHome, TheShopSellsSoManyOfAThingAndFillsItsShelvesOnMonday) {
    constexpr const char* Shelf = "BG/Pages/GuildShopPage/ShopList/CompGuildShopShelf/ShopItemList/CompGuildShopItem";
    constexpr int Chocolate = 12010011, Price = 30, Limit = 3;
    JoinTown();
    Own(GuildCoin, 10 * Price);
    auto chocolate = [] { return Profile<ConsumablesProfile>()->GetCount(Chocolate); };
    const auto before = chocolate();
    ASSERT_TRUE(Open(GuildCenterPage::GuildShopPage));
    auto offer = [&] { return Game.Find("GuildCenterWindow", Shelf).As<UIComponent>(); };
    EXPECT_EQ(offer()->Need("LimitText")->Text(), "3 left") << "the cheapest comes first";
    for (int bought = 1; bought <= Limit; ++bought) {
        Game.Tap(offer()->Need("BuyBtn"));
        EXPECT_EQ(chocolate(), before + bought) << "at once, whatever still flies";
        EXPECT_EQ(Has(GuildCoin), (10 - bought) * Price);
        offer();  // taps what was bought away
    }
    EXPECT_FALSE(offer()->Need("BuyBtn")->IsEnabled());
    offer()->Need("BuyBtn")->FireClick();
    EXPECT_EQ(chocolate(), before + Limit);

    TimeKit::SetServerTimeUtc(TimeKit::GetDateTime(Here.Time).AddDays(7));
    Until([&] { return offer()->Need("BuyBtn")->IsEnabled(); });
    EXPECT_EQ(offer()->Need("LimitText")->Text(), "3 left");
}

TEST_F(GuildHome, ATaskIsChangedForGemsOnceForEachPaymentAndPaysOnce) {
    constexpr const char* Row = "BG/Pages/GuildTaskPage/GuildTaskList/GuildTaskList/CompGuildTaskItem";
    JoinTown();
    Own(CurrencyConfig::Gem, 39);
    ASSERT_TRUE(Open(GuildCenterPage::GuildTaskPage));
    Handle<GuildInformationProfile> guild = Profile<GuildInformationProfile>();
    auto first = [&] { return guild->GetTasks().front(); };
    auto change = [&] {
        Game.Tap(Game.Find("GuildCenterWindow", std::string(Row) + "/RefreshBtn"));
        Until([] { return UITouchController::IsEnabled(); });
    };
    for (int free = 3; free > 0; --free) {
        const TaskEntryRef task = first();
        EXPECT_EQ(guild->GetFreeChangeTimes(), free);
        change();
        EXPECT_NE(first(), task);
        EXPECT_EQ(Has(CurrencyConfig::Gem), 39);
    }
    TaskEntryRef task = first();
    change();
    EXPECT_NE(first(), task);
    EXPECT_EQ(Has(CurrencyConfig::Gem), 19);
    task = first();
    change();
    EXPECT_EQ(first(), task);
    EXPECT_EQ(Has(CurrencyConfig::Gem), 19);

    const int64_t coins = Has(GuildCoin);
    for (const TaskEntryRef& open : guild->GetTasks())
        if (open->State == TaskState::OnGoing)
            guild->CheckGuildTask(static_cast<DailyTaskType>(open->TaskType), open->Target(), SetValueMethod::Add);
    Windows().FindUIView<GuildCenterWindow>()->SwitchPage(GuildCenterPage::GuildTaskPage);
    Photograph("GuildTasksDone");
    Game.Tap(Game.Find("GuildCenterWindow", std::string(Row) + "/ReceiveBtn"));
    const int64_t paid = Has(GuildCoin);
    EXPECT_GT(paid, coins);
    EXPECT_FALSE(guild->AnyTaskCanClaim()) << "one tap takes all";
    Until([] { return UITouchController::IsEnabled(); });
    Rest(100);
    EXPECT_EQ(Has(GuildCoin), paid);
}

TEST_F(GuildHome, ANewLeaderSeesWhoAsksToComeIn) {
    constexpr const char* Buttons = "BG/Pages/GuildCenterPage/CenterTop/BtnList/";
    const Person ann = Come("Ann"), ben = Come("Ben");
    const int team = Found(ann, "Open");
    BackendSession::Instance().Ticket = MyTicket;
    ASSERT_TRUE(Wait(GuildManager::Instance().GuildJoinRequest(team)));
    Handle<GuildCenterWindow> home = Open();
    ASSERT_TRUE(home);
    EXPECT_FALSE(home->Content()->Find(Buttons + std::string("Requests")));
    Until([] { return GuildWebSocketHandle::Instance().SocketStatus(); });
    Rest(50);
    auto hand = Of<AssignTeamOwnerRequest>(team);
    hand.NewOwnerId = LoginUtils::GetBackendId();
    EXPECT_EQ(Try(ann, ServerHttpApi::AssignTeamOwner, hand), 0);
    EXPECT_EQ(Try(ben, ServerHttpApi::RequestTeams, {.Teams = {team}}), 0);
    BackendSession::Instance().Ticket = MyTicket;
    EXPECT_TRUE(Until([] { return Windows().IsShowingWindow("CommonTipsWindow"); }));
    Until([] { return UITouchController::IsEnabled() && !Windows().IsOpening(); });
    Windows().FindUIView<CommonTipsWindow>()->CloseWindow();
    EXPECT_TRUE(Until([&] {
        auto requests = home->Content()->Find<UIComponent>(Buttons + std::string("Requests"));
        return requests && requests->Page("State") == "Ready";
    }));
}

TEST_F(GuildHome, ALostAnswerPaysTheGiftOnceAndWithoutAServerNothingIsLost) {
    constexpr const char* Gift = "BG/Pages/GuildCenterPage/CenterTop/BtnList/Gift";
    JoinTown();
    ASSERT_TRUE(Open());
    const int64_t before = Has(GuildCoin);
    Settings::Set("GameServer", "http://127.0.0.1:1");
    Game.Tap(Game.Find("GuildCenterWindow", Gift));
    Until([] { return !Windows().IsShowingWindow("GuildCenterWindow"); });
    EXPECT_EQ(Has(GuildCoin), before);

    BadLine line;
    line.LeadTo(Here.Address());
    Settings::Set("GameServer", line.Address());
    ASSERT_TRUE(Open());
    Game.Tap(Game.Find("GuildCenterWindow", Gift));
    EXPECT_TRUE(Until([&] { return Has(GuildCoin) > before; }));
    const int64_t paid = Has(GuildCoin) - before;
    EXPECT_EQ(paid, 35) << "what a guild of the fourth level gives";
    EXPECT_GT(line.Lost, 0);
}

TEST_F(GuildHome, WhoIsRemovedFindsHisWindowClosed) {
    const Person ann = Come("Ann");
    const int team = Found(ann);
    BackendSession::Instance().Ticket = MyTicket;
    ASSERT_TRUE(Wait(GuildManager::Instance().GuildJoinRequest(team)));
    ASSERT_TRUE(Open());
    Until([] { return GuildWebSocketHandle::Instance().SocketStatus(); });
    Rest(50);
    auto remove = Of<LeaveTeamRequest>(team);
    remove.UserId = LoginUtils::GetBackendId();
    EXPECT_EQ(Try(ann, ServerHttpApi::LeaveTeam, remove), 0);
    EXPECT_TRUE(Until([] { return !Windows().IsShowingWindow("GuildCenterWindow"); }));
    EXPECT_EQ(Profile<GuildInformationProfile>()->CacheTeamId, -1);
    EXPECT_TRUE(Until([] { return UITouchController::IsEnabled(); }));
}

}  // namespace
}  // namespace GameServer
