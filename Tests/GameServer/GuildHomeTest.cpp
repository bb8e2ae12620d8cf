// The guild's window in a whole game, on the real server.
#include "Game/Common/Login/LoginUtils.h"
#include "Game/Common/Login/UserLogin.h"
#include "Game/Common/Message/Deed.h"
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
