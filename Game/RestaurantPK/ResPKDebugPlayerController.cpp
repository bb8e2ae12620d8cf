/*
 * Plays a whole duel for a test account with neither scene nor window. RunGame is the thread of
 * it: it logs in, searches, connects, waits for the level's data, reports itself ready and then
 * sends a growing score. The server's messages come in beside it through OnDataReceived and Take,
 * which set the flags and match data that RunGame's waits look at. Calls to the backend go through
 * Ask, which lends this account's session to the shared BackendSession for a moment.
 * DisconnectFromServer gives up the client, so code that has waited must ask IsConnectedToServer
 * before it uses _client.
 */
#include "Game/RestaurantPK/ResPKDebugPlayerController.h"

#include <algorithm>
#include <utility>

#include "Engine/Core/Frame.h"
#include "Engine/Core/Guard.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Random.h"
#include "Engine/Data/Format.h"
#include "Game/Backend/Accounts.h"
#include "Game/Backend/BackendSession.h"
#include "Game/Common/Message/ApplicationMessages.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Utilities/JsonUtils.h"
#include "Game/Common/Utilities/Settings.h"
#include "Game/RestaurantPK/RestaurantPKProfile.h"
#include "Game/Server/DataModels/PlayerData.h"

namespace Game {

static constexpr int HighestRestaurant = 12, HighestLevel = 21012120;  // that he says he has finished

// Pet and props are emptied here, whatever the base class has put there.
ResPKDebugRuntimeData::ResPKDebugRuntimeData(std::string userId) : UserId(std::move(userId)) {
    PetId = 0;
    UsedProps.clear();
}
// The pointer leads into the ticket's own list, so it holds only until the ticket is replaced or
// dropped; FindOpponent does the one and StopMatchmaking the other. It is also null when no player
// in the list has the ticket's session id.
const MatchmakingPlayer* ResPKDebugRuntimeData::QuerySelfData() const {
    if (!MatchmakingTicket) return nullptr;
    const auto& players = MatchmakingTicket->MatchmakingPlayers;
    auto self = std::ranges::find(players, MatchmakingTicket->PlayerSessionId, &MatchmakingPlayer::PlayerSessionId);
    return self == players.end() ? nullptr : &*self;
}

bool ResPKDebugPlayerController::IsAllowed() {
    return Settings::GetNumber("DuelTools", 0) != 0;
}

ResPKDebugPlayerController::ResPKDebugPlayerController(std::string userId)
    : RuntimeData(std::make_shared<ResPKDebugRuntimeData>(std::move(userId))) {
    // Where the tools are off, the object exists but does nothing: no login, no client, only the
    // flag for the panel.
    if (!IsAllowed()) {
        IsMatchmakingFail = true;
        return;
    }
    Messages().RegisterMessage(MessageKey::Application_Quit, LifeId(this), [this] { DisconnectFromServer("the game ends"); });
    RunGame().Detach();
}
ResPKDebugPlayerController::~ResPKDebugPlayerController() = default;

void ResPKDebugPlayerController::Tell(const std::string& what) const {
    Log::Info(Format("{0}: {1}", RuntimeData->UserId, what), "Duel");
}

// In his name, not in the player's.
template <class Operation, class Request>
auto ResPKDebugPlayerController::Ask(Operation operation, const Request& request) {
    // The ticket is shared with the real player, so it may be swapped only while the operation is
    // being called. The caller awaits the returned task after this scope has ended, when the
    // player's own ticket is back. The scope guard restores it even if the operation throws.
    std::string& session = BackendSession::Instance().Ticket;
    std::string players = std::exchange(session, _session);
    AtScopeEnd back([&] { session = std::move(players); });
    return operation(request);  // takes the session at once
}

Task<> ResPKDebugPlayerController::RunGame() {
    IsMatchmaking = true;
    if (!co_await FindOpponent()) {
        // DisconnectFromServer returns early without a client and then leaves this flag alone, so
        // a search that failed before connecting needs it cleared here.
        IsMatchmaking = false;
        DisconnectFromServer("there is no match");
        co_return;
    }
    co_await Until([this] { return IsReceivedLevelData; });
    IsMatchmaking = false;
    co_await Milliseconds(Random::Shared().Range(1000, 2000));  // as if a scene loaded
    if (IsConnectedToServer()) {
        _client->SendEvent(MatchmakingOpCode::CMsgSceneReady);
        // A lost connection ends the wait too, and CheckSendScore then finds its condition false
        // and returns at once.
        co_await Until([this] { return IsLevelStart || !IsConnectedToServer(); });
    }
    co_await Seconds(1);
    co_await CheckSendScore();
}

// True only once the client is connected. A match that was found but couldn't be joined shows as
// IsConnectServerFail, since IsMatchmakingFail is already cleared by then.
Task<bool> ResPKDebugPlayerController::FindOpponent() {
    IsMatchmakingFail = true;  // until there is one
    auto login = co_await Ask(AccountApi::Login, LoginRequest{.Token = "duel-" + RuntimeData->UserId, .CreateAccount = true});
    if (!login || IsStopMatching) co_return false;
    _session = login->SessionTicket;
    _account = login->PlayerId;

    StartMatchmakingRequest request;
    request.UserId = _account;
    request.Levels = HighestLevel;
    request.RestaurantId = HighestRestaurant;
    auto begun = co_await Ask(ServerHttpApi::StartMatchmaking, request);
    if (!begun) co_return false;
    // This refers to the optional inside RuntimeData, which StopMatchmaking empties.
    // IsStopMatching must therefore be asked after each wait, before the ticket is touched again.
    auto& ticket = RuntimeData->MatchmakingTicket = begun->MatchmakingTicket;
    // The first question goes out 2 seconds after the start, each later one 3.1 seconds after the
    // last answer came.
    for (double pause = 2;; pause = 3.1) {
        const double end = Clock::Time() + pause;
        co_await Until([this, end] { return IsStopMatching || Clock::Time() >= end; });
        if (IsStopMatching) co_return false;
        GetMatchmakingStatusRequest question;
        question.TicketId = ticket->TicketId;
        question.EventId = Profile<RestaurantPKProfile>()->EventId;
        auto answer = co_await Ask(ServerHttpApi::GetMatchmakingStatus, question);
        // Without an answer the search is given up as if it had been stopped by hand: the ticket
        // is cancelled and IsStopMatching makes the next line return.
        if (!answer) StopMatchmaking();
        if (IsStopMatching) co_return false;
        const std::string& status = answer->Status;
        if (status == MatchmakingStatus::QUEUED || status == MatchmakingStatus::SEARCHING) continue;
        Tell("the search has ended: " + status);
        if (status != MatchmakingStatus::COMPLETED) co_return false;
        // The completed answer takes the place of the first ticket, because the address, port and
        // player session used below are read from it.
        ticket = *answer;
        break;
    }
    IsMatchmakingFail = false;
    IsMatchmakingSuccess = true;
    _client = std::make_unique<RTSClient>(this);
    const bool isIn =
        co_await _client->ConnectToServer(ticket->IpAddress, std::stoi(ticket->Port), ticket->PlayerSessionId);
    IsConnectServerFail = !isIn;
    co_return isIn;
}

// IsMatchmaking lasts until the level's data are in, so this can also come after connecting and
// then closes the connection as well. The ticket is taken out before the request, so it is
// cancelled once at most.
void ResPKDebugPlayerController::StopMatchmaking() {
    if (!IsMatchmaking) return;
    IsStopMatching = true;
    if (auto ticket = std::exchange(RuntimeData->MatchmakingTicket, std::nullopt)) {
        StopMatchmakingRequest request;
        request.TicketId = ticket->TicketId;
        Ask(ServerHttpApi::StopMatchmaking, request).Detach();
    }
    DisconnectFromServer("he has stopped searching");
}

void ResPKDebugPlayerController::DisconnectFromServer(const std::string& reason) {
    // With _client already empty, a close event raised by disconnecting comes back here, finds
    // nothing and returns. The local keeps the client alive until the function ends.
    auto client = std::exchange(_client, nullptr);  // it may be the one that is calling
    if (!client) return;
    client->DisconnectFromServer();
    IsMatchmaking = false;
    IsDisconnectFromServer = true;
    Tell("he leaves: " + reason);
}

// A finished level or session counts as disconnected even while the line is still open; that is
// what stops the score loop.
bool ResPKDebugPlayerController::IsConnectedToServer() const {
    return _client && _client->IsConnectedToServer() && !RuntimeData->IsLevelEnd && !RuntimeData->IsSessionEnd;
}

void ResPKDebugPlayerController::OnLoginEvent(RTSClient& client) {
    client.SendEvent(MatchmakingOpCode::CMsgPlayerStatistics,
                     JsonUtils::SerializeObject(MessagePlayerStatistics{HighestRestaurant}));
}

// Sends the total, not the gain: draws of 12 and 20 go out as 12 and then 32. The condition is
// asked again after the pause because the match can end, and _client go, within those 20 to 40
// seconds.
Task<> ResPKDebugPlayerController::CheckSendScore() {
    for (int score = 0; IsConnectedToServer() && RuntimeData->LevelRemainingTime > 0;) {
        co_await Milliseconds(Random::Shared().Range(20000, 40000));
        if (!IsConnectedToServer() || RuntimeData->LevelRemainingTime <= 0) co_return;
        score += Random::Shared().Range(5, 30);
        _client->SendEvent(MatchmakingOpCode::CMsgPlayerScore, JsonUtils::SerializeObject(MessageNewScore{score}));
    }
}

void ResPKDebugPlayerController::OnDataReceived(const SessionMessage& data, RTSClient&) {
    Guarded("a developer's duellist taking a message", [&] { Take(data); });
}

void ResPKDebugPlayerController::Take(const SessionMessage& message) {
    const auto match = RuntimeData;
    switch (message.Code) {
        case MatchmakingOpCode::SMsgSessionEnd:
            DisconnectFromServer("the match is over");
            match->IsSessionEnd = true;
            return;
        case MatchmakingOpCode::SMsgPlayerDisconnect: match->IsOpponentDisconnect = true; return;
        // RunGame goes on only when the level has been accepted, not merely when a message has
        // come.
        case MatchmakingOpCode::SMsgGameData: IsReceivedLevelData = match->SetLevelData(message.Payload); return;
        case MatchmakingOpCode::SMsgGameStart:
            // The ids are set before the flag, so whoever waits for IsLevelStart finds them in
            // place.
            match->SetPlayerLogicalIds(message.Payload);
            IsLevelStart = true;
            return;
        case MatchmakingOpCode::SMsgGameTick: return match->SetLevelRemainingTime(message.Payload);
        case MatchmakingOpCode::SMsgGameScore: return match->SetLevelScore(message.Payload);
        case MatchmakingOpCode::SMsgGameEnd: {
            IsGameEnd = true;
            match->SetLevelEnd(message.Payload);
            // Any rating will do; the server takes none that his matches haven't brought.
            UpdateBackendStatisticsRequest request;
            request.UserId = _account;
            request.Statistics = {{StatisticNames::ArenaPoints, Random::Shared().Range(10, 200)}};
            Ask(ServerHttpApi::UpdateBackendStatistics, request).Detach();
            return DisconnectFromServer("the level is over");
        }
    }
}

}  // namespace Game
