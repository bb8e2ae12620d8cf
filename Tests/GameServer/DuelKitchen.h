// A duel in a running game: Ann cooks with her fingers, Ben is a line that says what the test wants. Time at the server
// passes as in her kitchen.
#pragma once

#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/RestaurantPK/Restaurant/RestaurantPKLevelManager.h"
#include "Game/RestaurantPK/Restaurant/RestaurantPKTargetHud.h"
#include "Game/RestaurantPK/RestaurantPKEvent.h"
#include "Game/RestaurantPK/RestaurantPKManager.h"
#include "Game/RestaurantPK/RestaurantPKRuntimeData.h"
#include "Game/Server/DataModels/Matchmaking.h"
#include "Game/Server/RealTime/RTSClient.h"
#include "Tests/Game/Photograph.h"
#include "Tests/Game/Restaurant/ScriptedPlayer.h"
#include "Tests/GameServer/OnlineTest.h"
#include "Tests/GameServer/Relay.h"

namespace GameServer {

// Speaks the match's protocol directly, without a kitchen. Line is given this object as its
// delegate, so what the server sends arrives in Heard, where the tests look it up by its code.
struct Rival : Object, IRTSEventDelegate {
    // A newer message replaces the older one with the same code. Scores during the game and at its
    // end have different codes, so both can still be read afterwards.
    std::map<int, std::string> Heard;  // the last of each kind
    RTSClient Line{this};

    void OnOpenEvent(RTSClient&) override {}
    void OnCloseEvent(RTSClient&) override {}
    void OnConnectionErrorEvent(const std::string&, RTSClient&) override {}
    // Sent as soon as he is logged in, as Ann's game isn't there to do it for him.
    void OnLoginEvent(RTSClient&) override {
        Send(MatchmakingOpCode::CMsgPlayerStatistics, MessagePlayerStatistics{1});
    }
    void OnLoginFailedEvent(RTSClient&) override {}
    void OnDataReceived(const SessionMessage& data, RTSClient&) override { Heard[data.Code] = data.Payload; }

    template <class Record>
    void Send(int code, const Record& record) {
        Line.SendEvent(code, ToJsonText(record, FieldNames::Wire));
    }
    // The score is his new total: Earn(60) after Earn(50) leaves him with 60.
    void Earn(int score) {
        Send(MatchmakingOpCode::CMsgPlayerScore, MessageNewScore{.Score = score, .Earnings = score});
    }
    void Use(RestaurantPKSkillType skill, float value = 0) {
        Send(MatchmakingOpCode::CMsgPlayerUseItem, MessageUseItem{.ItemId = static_cast<int>(skill), .Value = value});
    }
    // His own score, then hers.
    std::pair<int, int> Scores(int code = MatchmakingOpCode::SMsgGameScore) {
        MessageLevelScore told;
        if (Heard.contains(code)) FromJsonText(Heard[code], told);
        // Before the server has told both scores the answer is (-1, -1), which no test can mistake
        // for a real result.
        if (told.Scores.size() < 2) return {-1, -1};
        return {told.Scores[0].Score, told.Scores[1].Score};  // he came first
    }
};

// The scene is loaded last, after the choice of type and level that it is to play.
inline void EnterDuel() {
    ChosenLevel().LevelType = LevelType::RestaurantPK;
    ChosenLevel().SetLevelId(1);
    Scene::Load("GameScene", false);
}

// Joins three clocks: the frames of the game, the server's time and real time. Step() moves them
// together, SleepFor() moves the server alone. Meet(), Enter() and the ready message lead into a
// duel in this order; Begin() does all of it, and tests that need something in between call the
// parts.
class DuelKitchen : public OnlineTest {
protected:
    ScriptedPlayer Ann;
    Relay Train{static_cast<uint16_t>(std::stoi(Here.Address().substr(Here.Address().rfind(':') + 1)))};
    Rival Ben;
    const int64_t Begun = 1800000000;
    // Where her clock stood when the server's stood at Begun. SleepFor() moves it back, so it may
    // lie before the test's real start.
    double Start = Clock::Time();

    DuelKitchen() {
        Ann.Phone.NetworkNow = NetworkKind::Local;
        Here.Time = Begun;
    }
    // Runs while Ann, Train and Ben still exist: the line is closed before its relay goes, and a
    // last moment passes after the table is destroyed.
    ~DuelKitchen() override {
        RestaurantPKManager::Instance().ResPKEvent().DisconnectFromServer();
        if (Level()) Level()->WorkTable->Destroy();
        Ann.Pass(0.1);
    }

    // The server looks at its clock four times in a real second: where each of its seconds counts, and once her clock
    // has run out, frames mustn't fly by.
    bool IsSlow = false;
    // Sleeps 8 milliseconds a frame when time matters and half a millisecond otherwise. The server
    // is shown the time after the frame, so it doesn't run ahead of her clock here.
    void Step() {
        const bool isOver = Level() && Level()->Status() == LevelStatus::Finish;
        std::this_thread::sleep_for(std::chrono::microseconds(IsSlow || isOver ? 8000 : 500));
        Frame::Step(RunningGame::Step);
        ShowServerTheTime();
    }
    // Whole seconds, rounded down: 12.7 seconds after Start the server reads Begun + 12.
    void ShowServerTheTime() { Here.Time = Begun + static_cast<int64_t>(Clock::Time() - Start); }
    // Her phone lies in a pocket: no frame passes, but time does.
    void SleepFor(double seconds) {
        // An earlier Start makes the difference larger: after SleepFor(30) the server is 30
        // seconds further on and Clock::Time() is where it was. The real pause that follows is
        // long enough for the server to look at its clock twice.
        Start -= seconds;
        ShowServerTheTime();
        std::this_thread::sleep_for(std::chrono::milliseconds(600));
    }
    template <class Done>
    bool Live(double seconds, Done isDone) {
        // Counts game time and stops early when the condition holds. It is asked again at the end,
        // so the last step still counts.
        for (; seconds > 0 && !isDone(); seconds -= RunningGame::Step) Step();
        return isDone();
    }
    void Live(double seconds) {
        Live(seconds, [] { return false; });
    }
    // With her hands at work
    template <class Done>
    bool Cook(double seconds, Done isDone) {
        // Measures by the clock, as each turn lasts up to 0.2 seconds. It also ends when the level
        // is gone, and she acts only while it runs, so it may be called before the start.
        for (const double end = Clock::Time() + seconds; Clock::Time() < end && !isDone() && Level();) {
            if (Level()->IsRunning()) Ann.Act();
            Live(0.2);
        }
        return isDone();
    }

    bool IsInTown() {
        return Live(60, [] { return Scene::FindLoaded(SharedConsts::SceneNameMainTown) != nullptr; });
    }
    static Handle<RestaurantPKLevelManager> Duel() { return RestaurantPKLevelManager::Duel(); }
    static const RestaurantPKRuntimeData& Match() { return *RestaurantPKManager::Instance().RuntimeData(); }

    // Ben searches first and by plain requests, then Ann by the game's own code. The session holds
    // one player at a time, so it goes from Ben to Ann, back to Ben for his seat, and is left with
    // Ann and her relay for whatever follows.
    void Meet() {
        Settings::Set("GameServer", Here.Address());
        const LoginResult ben = LogIn("tablet");
        auto search = As<StartMatchmakingRequest>(ben.PlayerId);
        GetMatchmakingStatusRequest status;
        // Kept until Ann has been matched, because his seat is asked for with this ticket.
        status.TicketId = Ask(ServerHttpApi::StartMatchmaking, search)->MatchmakingTicket.TicketId;

        const LoginResult ann = LogIn("phone");
        BackendSession::Instance().PlayerId = ann.PlayerId;
        Settings::Set("GameServer", Train.Address());
        Task<bool> searching = RestaurantPKManager::Instance().ResPKEvent().StartMatchmaking();
        ASSERT_TRUE(Live(60, [&] { return searching.IsDone(); }));
        ASSERT_TRUE(searching.await_resume());

        Settings::Set("GameServer", Here.Address());
        BackendSession::Instance().Ticket = ben.SessionTicket;
        // Asked for only now: address, port and player session belong to a match that exists since
        // Ann's search ended.
        const MatchmakingTicket seat = *Ask(ServerHttpApi::GetMatchmakingStatus, status);
        Task<bool> connecting = Ben.Line.ConnectToServer(seat.IpAddress, std::stoi(seat.Port), seat.PlayerSessionId);
        ASSERT_TRUE(Live(60, [&] { return connecting.IsDone(); }));
        // Has to be Ann's again before frames run for long, as from here on her game does the
        // asking.
        BackendSession::Instance().Ticket = ann.SessionTicket;
        Settings::Set("GameServer", Train.Address());
        ASSERT_TRUE(Live(60, [&] { return Match().LevelEntry != nullptr; }));
    }
    void Enter() {
        EnterDuel();
        ASSERT_TRUE(Live(30, [] { return static_cast<bool>(Duel()); }));
    }
    void Begin() {
        Meet();
        Enter();
        // Ben has to say it himself, while Ann's game reports for her once its scene is there.
        Ben.Line.SendEvent(MatchmakingOpCode::CMsgSceneReady);
        ASSERT_TRUE(Live(60, [] { return Duel() && Duel()->IsRunning(); }));
    }
};

}  // namespace GameServer
