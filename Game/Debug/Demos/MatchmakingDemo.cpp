/*
 * Tries online matchmaking from the first request to a small duel. MatchmakingDemo logs in, asks
 * for a ticket, polls it until the search is over and connects an RTSClient with the address the
 * ticket then holds. From there the session's messages lead: the delegate answers the login, adds
 * the MatchmakingLevel panel when game data comes and passes start, time and scores on to it.
 * Client and MatchmakingTicket are static and shared by both panels, and an emptied ticket is the
 * sign that the player gave up.
 */
#include "Game/Debug/Demos/MatchmakingDemo.h"

#include "Engine/Core/Guard.h"
#include "Engine/Data/Format.h"
#include "Engine/Data/Numbers.h"
#include "Game/Common/Logging/Logger.h"
#include "Game/Common/Login/UserLogin.h"
#include "Game/Common/Utilities/Session.h"
#include "Game/Common/Utilities/Settings.h"

namespace Game {

REGISTER_CLASS(MatchmakingDemo);
REGISTER_CLASS(MatchmakingLevel);
// Both are static and don't go away with a panel, so the session's end has to drop them.
REGISTER(SessionEnd{[] {
    MatchmakingDemo::Client.reset();
    MatchmakingDemo::MatchmakingTicket.reset();
}});

static MatchmakingDemoEventDelegate& Delegate() {
    static MatchmakingDemoEventDelegate delegate;
    return delegate;
}

static void Say(const std::string& what) {
    Logger::Info("[RTS客户端] " + what);
}

// The demo

void MatchmakingDemo::Bind() {
    UserId = Settings::Get("TestPlayer");
    On("Body/ButtonStartMatchmaking", [this] {
        Say("开始匹配");
        // Disabled while an attempt is under way, so two can't share the one ticket. Fail enables
        // it again.
        Enable("Body/ButtonStartMatchmaking", false);
        StartMatchmaking().Detach();
    });
    On("Body/ButtonStopMatchmaking", [this] {
        Say("停止匹配");
        StopMatchmaking();
    });
    Enable("Body/ButtonStopMatchmaking", false);
}

void MatchmakingDemo::OnApplicationQuit() {
    if (Client) Client->DisconnectFromServer();
}

void MatchmakingDemo::ShowStatus(const std::string& status) {
    Show("Body/TextMatchmakingStatus", status);
}
void MatchmakingDemo::Fail(const std::string& status) {
    ShowStatus(status);
    Enable("Body/ButtonStartMatchmaking", true);
    Enable("Body/ButtonStopMatchmaking", false);
}

Task<> MatchmakingDemo::StartMatchmaking() {
    // The login may take several frames, and the stop button stays disabled until there is a
    // ticket to give up.
    if (!UserLogin::Instance()->IsBackendLoggedIn()) co_await UserLogin::Instance()->Login();
    if (!co_await SendStartMatchingRequest()) {
        Logger::Warn("[RTS客户端] 发送匹配请求失败");
        co_return Fail("发送匹配请求失败");
    }
    Enable("Body/ButtonStopMatchmaking", true);
    ShowStatus(Format("匹配中, 预计匹配时间: {0}秒", MatchmakingTicket->EstimatedWaitTime));
    if (co_await WaitForMatchmaking()) co_await ConnectToServer();
}

Task<bool> MatchmakingDemo::SendStartMatchingRequest() {
    StartMatchmakingRequest request;
    request.UserId = UserId;
    request.Levels = request.RestaurantId = 1;
    const auto answer = co_await ServerHttpApi::StartMatchmaking(request);
    if (answer) MatchmakingTicket = answer->MatchmakingTicket;
    // An answer without a ticket id counts as a failure, just like no answer.
    co_return answer && !answer->MatchmakingTicket.TicketId.empty();
}

Task<bool> MatchmakingDemo::WaitForMatchmaking() {
    // The polled ticket replaces the first one, because its address, port and session id are what
    // ConnectToServer and ShowScores read. An empty result gets a status text of its own and so
    // ends in Fail, which is also how the start button comes back after the player has stopped.
    MatchmakingTicket = co_await PollingMatchmakingStatus();
    const std::string status = MatchmakingTicket ? MatchmakingTicket->Status : "无法获取匹配状态";
    if (status != MatchmakingStatus::COMPLETED) Fail("匹配失败， 失败原因: " + status);
    co_return status == MatchmakingStatus::COMPLETED;
}

// Nothing when the player gave up meanwhile.
Task<std::optional<MatchmakingTicket>> MatchmakingDemo::PollingMatchmakingStatus() {
    constexpr double Interval = 3;
    while (true) {
        co_await Seconds(Interval);
        // StopMatchmaking can empty the ticket during either wait, so it is tested after both,
        // before it is read or an outdated answer is shown.
        if (!MatchmakingTicket) co_return std::nullopt;
        ShowStatus("匹配状态查询中......");
        GetMatchmakingStatusRequest request;
        request.UserId = UserId;
        request.TicketId = MatchmakingTicket->TicketId;
        const auto answer = co_await ServerHttpApi::GetMatchmakingStatus(request);
        if (!MatchmakingTicket) co_return std::nullopt;
        // A query that fails doesn't end the search: it is asked again after the next 3 seconds,
        // as often as it takes.
        if (!answer) continue;
        ShowStatus("匹配状态: " + answer->Status);
        if (answer->Status != MatchmakingStatus::SEARCHING) co_return *answer;
    }
}

void MatchmakingDemo::StopMatchmaking() {
    Enable("Body/ButtonStopMatchmaking", false);
    ShowStatus("");
    if (!MatchmakingTicket) return;
    StopMatchmakingRequest request;
    request.UserId = UserId;
    request.TicketId = MatchmakingTicket->TicketId;
    // The request has taken its id by now. Emptying the ticket makes the polling return nothing
    // when it next wakes, so up to 3 seconds can pass, or the time of a query under way.
    MatchmakingTicket.reset();
    // The request is a parameter and not a capture: a coroutine keeps its parameters in its own
    // frame, while captures would be gone with the lambda at the end of this statement.
    [](StopMatchmakingRequest stop) -> Task<> {
        if (!co_await ServerHttpApi::StopMatchmaking(stop)) Logger::Warn("[RTS客户端] 发送停止匹配请求失败");
    }(std::move(request))
                                           .Detach();
}

Task<> MatchmakingDemo::ConnectToServer() {
    // A copy, because the shared ticket can be emptied while the connection is being made. The
    // stop button goes off first, as the search can't be called back any more.
    const Game::MatchmakingTicket ticket = *MatchmakingTicket;
    Enable("Body/ButtonStopMatchmaking", false);
    ShowStatus("匹配成功，开始连接服务器：" + ticket.IpAddress + ":" + ticket.Port);
    Client = std::make_unique<RTSClient>(&Delegate());
    // A port that isn't a number becomes 0.
    if (co_await Client->ConnectToServer(ticket.IpAddress, ReadInt(ticket.Port).value_or(0), ticket.PlayerSessionId))
        ShowStatus("连接服务器成功");
    else
        Fail("连接服务器失败");
}

void MatchmakingDemo::LoadLevel() {
    // Game data that comes again finds the panel and adds no second one.
    if (!SceneObject::FindComponent<MatchmakingLevel>()) GetObject().Add<MatchmakingLevel>();
}

// The duel

void MatchmakingLevel::Bind() {
    On("Body/ButtonScore", [this] { OnButtonScoreClick(); });
    Say("向服务器发送消息: SceneReady");
    // Sent from Bind, so the server hears it only when the panel can show what follows.
    if (MatchmakingDemo::Client) MatchmakingDemo::Client->SendEvent(MatchmakingOpCode::CMsgSceneReady);
}

void MatchmakingLevel::OnButtonScoreClick() {
    // Clicks before the start message or without a client don't count.
    if (!_hasBegun || !MatchmakingDemo::Client) return;
    ++Score;
    Show("Body/TextPlayerScore", std::to_string(Score));
    // The new total is sent, not the step: the third click sends 3. ShowScores later writes the
    // server's number into the same field but leaves Score alone.
    const std::string message = ToJsonText(MessageNewScore{.Score = Score}, FieldNames::Wire);
    Say("向服务器发送消息: " + message);
    MatchmakingDemo::Client->SendEvent(MatchmakingOpCode::CMsgPlayerScore, message);
}

void MatchmakingLevel::UpdatePlayerLogicalIds(const std::vector<PlayerLogicalId>& players) {
    _hasBegun = true;
    // The start can arrive while the panel is still loading.
    if (Panel()) Panel()->Need("Body/TextGameStart")->SetVisible(true);
    for (const PlayerLogicalId& player : players)
        _playerLogicalIdToSessionId[player.LogicalId] = player.PlayerSessionId;
}

void MatchmakingLevel::ShowTime(const std::string& seconds) {
    Show("Body/TextTimer", seconds);
}

void MatchmakingLevel::ShowScores(const MessageLevelScore& scores) {
    for (const PlayerScore& score : scores.Scores) {
        // Scores carry only logical ids, so the start message must have come first; an unknown id
        // is skipped. The id leads to a session id, and if that is the ticket's own the score is
        // the player's, otherwise the opponent's. Without a ticket each score goes to the
        // opponent's field.
        auto player = _playerLogicalIdToSessionId.find(score.Id);
        if (player == _playerLogicalIdToSessionId.end()) continue;
        const auto& own = MatchmakingDemo::MatchmakingTicket;
        const bool isOwn = own && own->PlayerSessionId == player->second;
        Show(isOwn ? "Body/TextPlayerScore" : "Body/TextOpponentScore", std::to_string(score.Score));
    }
}

// What the session says

// Nonsense reads as an empty message.
template <class Record>
static Record Read(const SessionMessage& data) {
    Record record;
    Guarded("reading a message of the session", [&] { FromJsonText(data.Payload, record); });
    return record;
}

void MatchmakingDemoEventDelegate::OnLoginEvent(RTSClient& client) {
    const std::string message = ToJsonText(MessagePlayerStatistics{.Region = 1}, FieldNames::Wire);
    Say("向服务器发送消息: " + message);
    client.SendEvent(MatchmakingOpCode::CMsgPlayerStatistics, message);
}

void MatchmakingDemoEventDelegate::OnDataReceived(const SessionMessage& data, RTSClient&) {
    Say(Format("收到服务器消息: 发送者{0} OpCode:{1} 数据长度:{2}", data.Sender, data.Code, data.Payload.size()));
    // The panel is added before it is looked for below. Start, time and score messages that come
    // earlier find no level and are dropped.
    if (data.Code == MatchmakingOpCode::SMsgGameData)
        if (auto demo = SceneObject::FindComponent<MatchmakingDemo>()) demo->LoadLevel();
    auto level = SceneObject::FindComponent<MatchmakingLevel>();
    if (!level) return;
    switch (data.Code) {
        case MatchmakingOpCode::SMsgGameStart:
            level->UpdatePlayerLogicalIds(Read<MessageLevelStart>(data).LogicalIds);
            break;
        // The time is shown just as it was sent, without being parsed.
        case MatchmakingOpCode::SMsgGameTick: level->ShowTime(data.Payload); break;
        case MatchmakingOpCode::SMsgGameScore: level->ShowScores(Read<MessageLevelScore>(data)); break;
        default: break;
    }
}

}  // namespace Game
