// A whole game whose player meets others in guilds, on the real server. Everybody else is a GuildTest::Person.
#pragma once

#include "Game/Common/Login/LoginUtils.h"
#include "Game/Common/Login/UserLogin.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/SaveMessages.h"
#include "Game/Common/SystemUnlock/SystemProfile.h"
#include "Game/Common/SystemUnlock/Systems.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Guild/GuildManager.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/UserData/CurrencyConfig.h"
#include "Tests/Game/GameWindows.h"
#include "Tests/GameServer/GuildTest.h"

namespace GameServer {

class GuildGame : public GuildTest {
protected:
    GameWindows Game;
    Person Me;

    GuildGame() {
        Game.Phone.NetworkNow = NetworkKind::Local;
        HearTime();
        Task<> login = UserLogin::Instance()->Login();
        Until([&] { return login.IsDone(); });
        Me = {LoginUtils::GetBackendId(), BackendSession::Instance().Ticket};
        constexpr int OpensGuilds = 21002002;
        Profile<RestaurantProfile>()->LevelId = OpensGuilds;
        Profile<SystemProfile>()->Unlock(Systems::Guild);
    }

    // From the server.
    void HearTime() {
        const int64_t before = TimeKit::GetServerUnixTime();
        TimeKit::SetServerTimeUtc(TimeKit::GetDateTime(Here.Time));
        Messages().DispatchMessage(MessageKey::GameSave_ClockSetRight, before);
    }
    // Play goes on while the server works. The player's own game asks in it.
    template <class Done>
    bool Until(Done isDone) {
        if (!Me.Ticket.empty()) BackendSession::Instance().Ticket = Me.Ticket;
        for (int i = 0; i < 3000 && !isDone(); ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            Frame::Step(1.0 / 60);
        }
        return isDone();
    }
    void Play(double seconds) {
        const double end = Clock::UnscaledTime() + seconds;
        Until([end] { return Clock::UnscaledTime() >= end; });
    }
    // Until nothing moves in it any more.
    bool Sees(const std::string& window) {
        return Until([&] {
            return Windows().IsShowingWindow(window) && !Windows().IsOpening() && UITouchController::IsEnabled() &&
                   !Windows().IsShowingWindow("BusynessWindow");
        });
    }
    Handle<UIComponent> In(const std::string& window) {
        Handle<UIWindowView> view = Windows().FindUIView(window);
        return view ? view->Content() : nullptr;
    }
    void Touch(const std::string& window, const std::string& path) {
        EXPECT_TRUE(Until([&] {
            auto content = In(window);
            auto part = content ? content->Find(path) : nullptr;
            return part && part->IsShown() && part->IsEnabled() && UITouchController::IsEnabled();
        })) << window
            << " has no " << path << " to touch";
        Game.Tap(In(window)->Need(path));
        Play(0.1);
    }
    bool OpenGuild(const std::string& leadsTo) {
        BackendSession::Instance().Ticket = Me.Ticket;
        UIWindowHelper::OpenGuildWindow();
        return Sees(leadsTo);
    }
};

// The player is in Ann's guild.
class InAnnsGuild : public GuildGame {
protected:
    static constexpr int GuildCoin = 1101000, Gem = CurrencyConfig::Gem;
    const Person Ann = Come("Ann");
    int Team = 0;

    InAnnsGuild() {
        Profile<RestaurantProfile>()->LevelId = 21003011;  // opens the league
        Team = Found(Ann);
        BackendSession::Instance().Ticket = Me.Ticket;
        EXPECT_TRUE(Wait(GuildManager::Instance().GuildJoinRequest(Team)));
        EXPECT_TRUE(Wait(GuildManager::Instance().GetPlayerGuildData()));
    }
    template <class T>
    T Wait(Task<T> task) {
        Until([&] { return task.IsDone(); });
        return task.await_resume();
    }
};

}  // namespace GameServer
