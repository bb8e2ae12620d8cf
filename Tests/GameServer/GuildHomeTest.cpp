// The guild's window in a whole game, on the real server.
#include "Engine/Toolkit/UIList.h"
#include "Game/Common/GameComponent/CommonTips/CommonTipsWindow.h"
#include "Game/Common/Prop/ConsumablesProfile.h"
#include "Game/Guild/GuildCenterWindow.h"
#include "Game/Guild/GuildDataCache.h"
#include "Game/Guild/GuildInformationProfile.h"
#include "Game/Guild/GuildManager.h"
#include "Game/Guild/GuildMessages.h"
#include "Game/Guild/GuildSearchController.h"
#include "Game/Guild/GuildWebSocketHandle.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Tests/Game/Photograph.h"
#include "Tests/GameServer/BadLine.h"
#include "Tests/GameServer/GuildGame.h"

namespace GameServer {
namespace {

class GuildHome : public GuildGame {
protected:
    static constexpr int GuildCoin = 1101000;
    const std::string Buttons = "BG/Pages/GuildCenterPage/CenterTop/BtnList/";

    template <class T>
    T Wait(Task<T> task) {
        Until([&] { return task.IsDone(); });
        return task.await_resume();
    }
    // Asks in the player's name, whoever asked last.
    GuildManager& Mine() {
        BackendSession::Instance().Ticket = Me.Ticket;
        return GuildManager::Instance();
    }
    Handle<GuildCenterWindow> Open(GuildCenterPage page = GuildCenterPage::GuildCenterPage) {
        Mine();
        UIWindowHelper::OpenGuildWindow(page);
        Sees("GuildCenterWindow");
        return Windows().FindUIView<GuildCenterWindow>();
    }
    void JoinTown() {
        auto found = Wait(GuildSearchController::GetGuildByName("Open Door"));
        ASSERT_TRUE(found && !found->empty());
        ASSERT_TRUE(Wait(Mine().GuildJoinRequest(found->front()->TeamId)));
    }
    static int64_t Has(int currency) { return Profile<CurrencyProfile>()->GetCurrencyNumById(currency); }
    static void Own(int currency, int64_t amount) {
        Profile<CurrencyProfile>()->AddCurrencyNumById(currency, amount - Has(currency));
    }
    // The chat's line tells what others do to the player.
    void Listen() {
        Until([] { return GuildWebSocketHandle::Instance().SocketStatus(); });
        Rest(50);
    }
};

TEST_F(GuildHome, TheWeeksGiftIsPaidOnceAndWhetherOrNotTheWindowStaysOpen) {
    JoinTown();
    Handle<GuildCenterWindow> home = Open();
    ASSERT_TRUE(home);
    Photograph("GuildHome");
    const int64_t before = Has(GuildCoin);
    Game.Tap(Game.Find("GuildCenterWindow", Buttons + "Gift"));
    home->CloseWindow();
    EXPECT_TRUE(Until([&] { return Has(GuildCoin) > before; }));
    const int64_t paid = Has(GuildCoin);

    home = Open();
    ASSERT_TRUE(home);
    auto gift = Game.Find("GuildCenterWindow", Buttons + "Gift");
    EXPECT_EQ(gift.As<UIComponent>()->Page("State"), "Waiting");
    Game.Tap(gift);
    Rest(200);
    EXPECT_EQ(Has(GuildCoin), paid);
}

TEST_F(GuildHome, TheShopSellsSoManyOfAThingAndFillsItsShelvesOnMonday) {
    constexpr const char* Shelf = "BG/Pages/GuildShopPage/ShopList/CompGuildShopShelf/ShopItemList";
    constexpr int Chocolate = 12010011, Price = 30, Limit = 3;
    JoinTown();
    Own(GuildCoin, 10 * Price);
    auto chocolate = [] { return Profile<ConsumablesProfile>()->GetCount(Chocolate); };
    const auto before = chocolate();
    ASSERT_TRUE(Open(GuildCenterPage::GuildShopPage));
    // Pieces are cheaper and stand first.
    auto offer = [&] { return Game.Find("GuildCenterWindow", Shelf).As<UIList>()->ItemAt(1).As<UIComponent>(); };
    EXPECT_EQ(offer()->Need("LimitText")->Text(), "3 left");
    for (int bought = 1; bought <= Limit; ++bought) {
        Game.Tap(offer()->Need("BuyBtn"));
        EXPECT_EQ(chocolate(), before + bought) << "at once, whatever still flies";
        EXPECT_EQ(Has(GuildCoin), (10 - bought) * Price);
        offer();  // taps what was bought away
    }
    EXPECT_FALSE(offer()->Need("BuyBtn")->IsEnabled());
    offer()->Need("BuyBtn")->FireClick();
    EXPECT_EQ(chocolate(), before + Limit);

    // The shop stays open over midnight, through the week's last second.
    TimeKit::SetServerTimeUtc(TimeKit::GetFirstDayOfNextWeek().AddSeconds(-2));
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
    auto experience = [] { return GuildManager::Instance().GuildMainCache->MyTeamInfo->Xp; };
    const int before = experience();
    for (const TaskEntryRef& open : guild->GetTasks())
        if (open->State == TaskState::OnGoing)
            guild->CheckGuildTask(static_cast<DailyTaskType>(open->TaskType), open->Target(), SetValueMethod::Add);
    Windows().FindUIView<GuildCenterWindow>()->SwitchPage(GuildCenterPage::GuildTaskPage);
    Photograph("GuildTasksDone");
    Game.Tap(Game.Find("GuildCenterWindow", std::string(Row) + "/ReceiveBtn"));
    const int64_t paid = Has(GuildCoin);
    EXPECT_GT(paid, coins);
    EXPECT_FALSE(guild->AnyTaskCanClaim()) << "one tap takes all";
    EXPECT_TRUE(Until([&] { return experience() > before; })) << "the guild hears of it";
    EXPECT_EQ(experience(), before + 10 + 10 + 15 + 15);
    EXPECT_EQ(Has(GuildCoin), paid);
}

TEST_F(GuildHome, ANewLeaderSeesWhoAsksToComeIn) {
    const Person ann = Come("Ann"), ben = Come("Ben");
    const int team = Found(ann, "Open");
    ASSERT_TRUE(Wait(Mine().GuildJoinRequest(team)));
    Handle<GuildCenterWindow> home = Open();
    ASSERT_TRUE(home);
    EXPECT_FALSE(home->Content()->Find(Buttons + "Requests"));
    Listen();
    auto hand = Of<AssignTeamOwnerRequest>(team);
    hand.NewOwnerId = Me.Id;
    EXPECT_EQ(Try(ann, ServerHttpApi::AssignTeamOwner, hand), 0);
    EXPECT_EQ(Try(ben, ServerHttpApi::RequestTeams, {.Teams = {team}}), 0);
    EXPECT_TRUE(Until([] { return Windows().IsShowingWindow("CommonTipsWindow"); }));
    Until([] { return UITouchController::IsEnabled() && !Windows().IsOpening(); });
    Windows().FindUIView<CommonTipsWindow>()->CloseWindow();
    EXPECT_TRUE(Until([&] {
        auto requests = home->Content()->Find<UIComponent>(Buttons + "Requests");
        return requests && requests->Page("State") == "Ready";
    }));
}

TEST_F(GuildHome, ALostAnswerPaysTheGiftOnceAndWithoutAServerNothingIsLost) {
    JoinTown();
    ASSERT_TRUE(Open());
    const int64_t before = Has(GuildCoin);
    Settings::Set("GameServer", "http://127.0.0.1:1");
    Game.Tap(Game.Find("GuildCenterWindow", Buttons + "Gift"));
    Until([] { return !Windows().IsShowingWindow("GuildCenterWindow"); });
    EXPECT_EQ(Has(GuildCoin), before);

    BadLine line;
    line.LeadTo(Here.Address());
    Settings::Set("GameServer", line.Address());
    ASSERT_TRUE(Open());
    Game.Tap(Game.Find("GuildCenterWindow", Buttons + "Gift"));
    EXPECT_TRUE(Until([&] { return Has(GuildCoin) > before; }));
    const int64_t paid = Has(GuildCoin) - before;
    EXPECT_EQ(paid, 35) << "what a guild of the fourth level gives";
    EXPECT_GT(line.Lost, 0);
}

TEST_F(GuildHome, WhoIsRemovedFindsHisWindowClosed) {
    const Person ann = Come("Ann");
    const int team = Found(ann);
    ASSERT_TRUE(Wait(Mine().GuildJoinRequest(team)));
    ASSERT_TRUE(Open());
    Listen();
    auto remove = Of<LeaveTeamRequest>(team);
    remove.UserId = Me.Id;
    EXPECT_EQ(Try(ann, ServerHttpApi::LeaveTeam, remove), 0);
    EXPECT_TRUE(Until([] { return !Windows().IsShowingWindow("GuildCenterWindow"); }));
    EXPECT_EQ(Profile<GuildInformationProfile>()->CacheTeamId, -1);
    EXPECT_TRUE(Until([] { return UITouchController::IsEnabled(); }));
}

TEST_F(GuildHome, TabsMayBeTouchedUntilTheWindowOfWhoIsRemovedHasGone) {
    const Person ann = Come("Ann");
    const int team = Found(ann);
    ASSERT_TRUE(Wait(Mine().GuildJoinRequest(team)));
    ASSERT_TRUE(Open());
    auto remove = Of<LeaveTeamRequest>(team);
    remove.UserId = Me.Id;
    EXPECT_EQ(Try(ann, ServerHttpApi::LeaveTeam, remove), 0);
    Messages().DispatchMessage(MessageKey::GuildSystem_RePullGuildInfo);
    EXPECT_TRUE(Until([] {
        const auto window = Windows().FindUIView("GuildCenterWindow");
        if (!window) return true;
        const auto tabs = window->Content()->Need<UIList>("BG/SwitchBtnList");
        for (int i = tabs->ChildCount() - 1; i >= 0; --i) tabs->ChildAt(i)->FireClick();
        return false;
    }));
}

}  // namespace
}  // namespace GameServer
