/*
 * Leads a duel's session from the search to the end of the match. StartMatchmaking makes a fresh
 * record, gets a ticket over HTTP, polls until it is completed and then opens the real-time
 * connection with the address in it. From there the client calls back: Take writes a message into
 * the record and then dispatches it to the rest of the game. Outgoing messages pass through the
 * client and are dropped without one. The searches are coroutines, so they compare their record
 * with RuntimeData after waiting to learn whether they still count.
 */
#include "Game/RestaurantPK/RestaurantPKEvent.h"

#include <algorithm>
#include <charconv>
#include <cmath>

#include "Engine/Core/Frame.h"
#include "Engine/Core/Guard.h"
#include "Engine/Core/Log.h"
#include "Engine/Data/Format.h"
#include "Game/Common/Login/LoginUtils.h"
#include "Game/Common/Message/ApplicationMessages.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Utilities/JsonUtils.h"
#include "Game/DressUp/Model/PetDressUpProfile.h"
#include "Game/MainTown/RestaurantDoors.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/RestaurantPK/DuelMessages.h"
#include "Game/RestaurantPK/RestaurantPKProfile.h"
#include "Game/RestaurantPK/RestaurantPKRuntimeData.h"
#include "Game/Server/DataModels/Matchmaking.h"
#include "Game/Server/NetworkHelper.h"

namespace Game {

static constexpr const char* Channel = "Duel";

RestaurantPKEvent::RestaurantPKEvent() {
    Messages().RegisterMessage(MessageKey::Application_Quit, this, &RestaurantPKEvent::DisconnectFromServer);
}
RestaurantPKEvent::~RestaurantPKEvent() = default;

// Finding an opponent. Each search has its own record of the match: once that is no longer the session's, or the player
// has lost patience, the search ends at its next step and touches nothing.

Task<bool> RestaurantPKEvent::StartMatchmaking() {
    DisconnectFromServer();  // what an earlier match still says must not reach the new one
    _isStopMatching = false;
    _sentScore.reset();
    // Replacing the record is what ends an older search: the stop flag has just been cleared, but
    // HasStopped still sees that its record is another one.
    RuntimeData = std::make_shared<RestaurantPKRuntimeData>();
    bool isIn = false;
    try {
        isIn = co_await Matchmaking(RuntimeData);
    } catch (const std::exception& error) {
        // A failure counts as no match, so the caller gets false instead of the exception.
        Log::Error(Format("the search for an opponent has failed: {0}", error.what()), Channel);
    }
    Log::Info(isIn ? "the player sits in a match" : "there is no match", Channel);
    co_return isIn;
}

Task<bool> RestaurantPKEvent::Matchmaking(Match match) {
    if (!co_await SendStartMatchingRequest(match) || !co_await WaitForMatchmaking(match)) co_return false;
    Messages().DispatchMessage(MessageKey::RestaurantPK_MatchmakingSuccess);
    // Listeners have just run and may have stopped the search or begun another.
    if (HasStopped(match)) co_return false;
    // A copy, because StopMatchmaking may reset the record's ticket while the connection is being
    // made.
    const MatchmakingTicket ticket = *match->MatchmakingTicket;
    int port = -1;
    const char* end = ticket.Port.data() + ticket.Port.size();
    // The whole text has to be a number: "9000" passes, "9000x" leaves a rest and is refused, and
    // an empty text is an error.
    if (auto [rest, error] = std::from_chars(ticket.Port.data(), end, port); error != std::errc() || rest != end) {
        Log::Error(Format("the match has no port but \"{0}\"", ticket.Port), Channel);
        co_return false;
    }
    _client = std::make_unique<RTSClient>(this);
    // A connection that stands only after the player has stopped doesn't count as a match.
    co_return co_await _client->ConnectToServer(ticket.IpAddress, port, ticket.PlayerSessionId) && !HasStopped(match);
}

// Takes the id by value: the task is detached and StopMatchmaking resets the ticket right after
// the call, so a reference could outlive its string.
static Task<> SendStopMatchingRequest(std::string ticketId) {
    StopMatchmakingRequest request;
    request.TicketId = std::move(ticketId);
    co_await ServerHttpApi::StopMatchmaking(request);
}

Task<bool> RestaurantPKEvent::SendStartMatchingRequest(Match match) {
    Handle<RestaurantProfile> progress = Profile<RestaurantProfile>();
    StartMatchmakingRequest request;
    request.UserId = LoginUtils::GetBackendId();
    request.Levels = progress->LevelId;
    request.RestaurantId = progress->GetMaxPassedRegion();
    request.Score = Profile<RestaurantPKProfile>()->Score;
    request.UserAttributes.PetId = match->PetId;
    // 0 and below stand for no pet, which has nothing to wear.
    if (match->PetId > 0)
        request.UserAttributes.PetDressUps = Profile<PetDressUpProfile>()->QueryUseItemsByPetId(match->PetId);
    auto answer = co_await ServerHttpApi::StartMatchmaking(request);
    if (!answer) co_return false;
    if (!HasStopped(match)) {
        match->MatchmakingTicket = answer->MatchmakingTicket;
        co_return true;
    }
    // He has stopped before there was a ticket to give back: nobody shall be matched with him.
    SendStopMatchingRequest(answer->MatchmakingTicket.TicketId).Detach();
    co_return false;
}

Task<bool> RestaurantPKEvent::WaitForMatchmaking(Match match) {
    constexpr double First = 2, Next = 3.1;  // seconds
    // Asks first after 2 seconds and then 3.1 seconds after the previous answer. There is no limit
    // here: the search goes on until the server ends it, the connection fails or the player stops.
    for (double pause = First;; pause = Next) {
        const double end = Clock::Time() + pause;
        // Stopping ends the pause at once instead of letting it run out.
        co_await Until([this, match, end] { return HasStopped(match) || Clock::Time() >= end; });
        if (HasStopped(match) || !match->MatchmakingTicket || !NetworkHelper::CheckConnections()) co_return false;
        GetMatchmakingStatusRequest request;
        request.TicketId = match->MatchmakingTicket->TicketId;
        request.EventId = Profile<RestaurantPKProfile>()->EventId;
        auto answer = co_await ServerHttpApi::GetMatchmakingStatus(request);
        // The player may have stopped while the request was under way; its answer must not touch
        // the record then.
        if (HasStopped(match)) co_return false;
        // One failed request doesn't end the search, the next round asks again.
        if (!answer) continue;
        const std::string& status = answer->Status;
        if (status == MatchmakingStatus::COMPLETED) {
            // The completed ticket replaces the first one because Matchmaking reads the address,
            // port and player session from it.
            match->MatchmakingTicket = *answer;
            Log::Info(GetMatchmakingTicketString(), Channel);
            co_return true;
        }
        if (status == MatchmakingStatus::TIMED_OUT || status == MatchmakingStatus::FAILED ||
            status == MatchmakingStatus::CANCELLED) {
            Log::Info("the search has ended: " + status, Channel);
            co_return false;
        }
    }
}

void RestaurantPKEvent::StopMatchmaking() {
    // A running search sees this at its next check and ends without writing to the record.
    _isStopMatching = true;
    if (RuntimeData && RuntimeData->MatchmakingTicket) {
        SendStopMatchingRequest(RuntimeData->MatchmakingTicket->TicketId).Detach();
        // Without a ticket a second call has nothing to cancel, and a waiting search finds none to
        // ask about.
        RuntimeData->MatchmakingTicket.reset();
    }
    DisconnectFromServer();
}

bool RestaurantPKEvent::HasStopped(const Match& match) const {
    // The flag covers a stop by the player; the comparison covers a new search, which clears the
    // flag again.
    return _isStopMatching || RuntimeData != match;
}

std::string RestaurantPKEvent::GetMatchmakingTicketString() const {
    if (!RuntimeData || !RuntimeData->MatchmakingTicket) return "_matchmakingTicket == null";
    // Works on a copy, so blanking the ids leaves the real ticket usable.
    MatchmakingTicket ticket = *RuntimeData->MatchmakingTicket;
    // A session id opens a seat.
    ticket.PlayerSessionId = "...";
    for (MatchmakingPlayer& player : ticket.MatchmakingPlayers) player.PlayerSessionId = "...";
    return "_matchmakingTicket == " + JsonUtils::SerializeObject(ticket);
}

// The line to the match

void RestaurantPKEvent::DisconnectFromServer() {
    // It may be the one that is calling.
    if (auto client = std::exchange(_client, nullptr)) client->DisconnectFromServer();
}

bool RestaurantPKEvent::IsConnectedToServer() const {
    // Narrower than IsInMatch: once the level or the session has ended this is false, even if the
    // line is still open.
    return IsInMatch() && RuntimeData && !RuntimeData->IsLevelEnd && !RuntimeData->IsSessionEnd;
}

void RestaurantPKEvent::OnOpenEvent(RTSClient&) {
    Messages().DispatchMessage(MessageKey::RestaurantPK_OnOpenEvent);
}
void RestaurantPKEvent::OnCloseEvent(RTSClient&) {
    // Closes first and tells afterwards, so listeners already find the session disconnected; the
    // two error events below do the same.
    DisconnectFromServer();
    Messages().DispatchMessage(MessageKey::RestaurantPK_OnCloseEvent);
}
void RestaurantPKEvent::OnConnectionErrorEvent(const std::string&, RTSClient&) {
    DisconnectFromServer();
    Messages().DispatchMessage(MessageKey::RestaurantPK_OnConnectionErrorEvent);
}
void RestaurantPKEvent::OnLoginFailedEvent(RTSClient&) {
    DisconnectFromServer();
    Messages().DispatchMessage(MessageKey::RestaurantPK_OnLoginFailedEvent);
}
// Any kitchen up to the one that the server is told may be the match's.
static int HighestKitchenHere() {
    const int passed = Profile<RestaurantProfile>()->GetMaxPassedRegion();
    // Counts up to the first gap: with 5 passed and kitchens 1, 2 and 4 on the device the result
    // is 2.
    int highest = 0;
    while (highest < passed && RestaurantDoors::IsOnDevice(highest + 1)) ++highest;
    return highest;
}

void RestaurantPKEvent::OnLoginEvent(RTSClient&) {
    Send(MatchmakingOpCode::CMsgPlayerStatistics, MessagePlayerStatistics{HighestKitchenHere()});
    Messages().DispatchMessage(MessageKey::RestaurantPK_OnLoginEvent);
}

// One message that makes no sense costs only itself.
void RestaurantPKEvent::OnDataReceived(const SessionMessage& data, RTSClient&) {
    // Without a record there is nothing to write to, and the message is dropped.
    if (RuntimeData) Guarded(Format("taking message {0} of the duel", data.Code), [&] { Take(data); });
}

static void TellOfSkill(const RestaurantPKRuntimeData& match, const std::string& text) {
    if (!Level() || !Level()->IsRunning()) return;
    constexpr float Most = 1e6f;  // whatever the other one's game says
    auto skill = std::make_shared<MessageUseItem>();
    FromJsonText(text, *skill);
    // A skill of the player himself isn't news; only the other one's is dispatched.
    if (skill->LogicalId == match.GetSelfLogicalId()) return;
    // 5e9 becomes 1e6 and -3 becomes 0. NaN needs the check of its own, since clamp compares and
    // would hand it through.
    skill->Value = std::isfinite(skill->Value) ? std::clamp(skill->Value, 0.0f, Most) : 0;
    Messages().DispatchMessage(MessageKey::RestaurantPK_OpponentReleasedSkill, skill);
}

void RestaurantPKEvent::Take(const SessionMessage& message) {
    using namespace MessageKey;
    // Holds the record for the whole call: a listener may start a new search, which replaces
    // RuntimeData.
    const auto match = RuntimeData;
    const std::string& text = message.Payload;
    // The record is changed before the dispatch, as listeners read it from there. A code without a
    // case does nothing.
    switch (message.Code) {
        // Runs on by itself and dispatches nothing here.
        case MatchmakingOpCode::SMsgGameData: match->SetLevelData(text).Detach(); return;
        case MatchmakingOpCode::SMsgPlayerAccepted: return match->SetPlayerAccepted(text);
        case MatchmakingOpCode::SMsgGameStart:
            match->SetPlayerLogicalIds(text);
            return Messages().DispatchMessage(RestaurantPK_ReceivedLevelStart);
        case MatchmakingOpCode::SMsgGameTick:
            match->SetLevelRemainingTime(text);
            return Messages().DispatchMessage(RestaurantPK_ReceivedLevelTick);
        case MatchmakingOpCode::SMsgGameScore:
            match->SetLevelScore(text);
            return Messages().DispatchMessage(RestaurantPK_ReceivedPlayerScore);
        case MatchmakingOpCode::SMsgGameEnd:
            match->SetLevelEnd(text);
            return Messages().DispatchMessage(RestaurantPK_ReceivedLevelEnd);
        case MatchmakingOpCode::SMsgPlayerEmoji:
            match->SetPlayerEmoji(text);
            return Messages().DispatchMessage(RestaurantPK_ReceivedPlayerEmoji);
        case MatchmakingOpCode::SMsgPlayerUseItem: return TellOfSkill(*match, text);
        case MatchmakingOpCode::SMsgPlayerDisconnect:
            // The own connection stays open; only the opponent has gone.
            match->IsOpponentDisconnect = true;
            return Messages().DispatchMessage(RestaurantPK_ReceivedDisconnect);
        case MatchmakingOpCode::SMsgSessionEnd:
            DisconnectFromServer();
            match->IsSessionEnd = true;
            return Messages().DispatchMessage(RestaurantPK_ReceivedSessionEnd);
        case MatchmakingOpCode::MsgPing: return Messages().DispatchMessage(RestaurantPK_ReceivedPing);
    }
}

// A private template, so its definition can stand here beside its callers.
template <class Record>
void RestaurantPKEvent::Send(int code, const Record& record) {
    if (_client) _client->SendEvent(code, JsonUtils::SerializeObject(record));
}

void RestaurantPKEvent::SendSceneReady() {
    // Asks more than the other senders do: the level must not have ended either.
    if (IsConnectedToServer()) _client->SendEvent(MatchmakingOpCode::CMsgSceneReady);
}

void RestaurantPKEvent::SendEmoji(int emojiId) {
    const int self = IsInMatch() ? RuntimeData->GetSelfLogicalId() : -1;
    // -1 means that the player has no id in the match, and an emoji needs a sender.
    if (self != -1) Send(MatchmakingOpCode::CMsgPlayerEmoji, MessageEmoji{self, emojiId});
}

void RestaurantPKEvent::SendSkill(int skillId, float value) {
    if (IsInMatch())
        Send(MatchmakingOpCode::CMsgPlayerUseItem,
             MessageUseItem{RuntimeData->GetSelfLogicalId(), RuntimeData->GetOpponentLogicalId(), skillId, value});
}

// What the server last told may be older than what it was last sent.
void RestaurantPKEvent::CheckAndSendPlayerScore(const MessageNewScore& score) {
    if (!_client || score.Score < 0) return;
    const int told = RuntimeData->SelfRestaurantScore();
    // Say the server last told 100. If 120 was sent since and the score falls back to 100, it
    // equals what was told but not what was sent, so it goes out again. With nothing sent yet, the
    // told value stands in for it. A score of 120 is repeated at each call until the server tells
    // it back.
    if (score.Score == told && _sentScore.value_or(told) == told) return;
    _sentScore = score.Score;
    Send(MatchmakingOpCode::CMsgPlayerScore, score);
}

void RestaurantPKEvent::InitResultTestData(int ownScore, int opponentScore) {
    // Makes a record with results but no connection, so the result can be shown without a match.
    RuntimeData = std::make_shared<RestaurantPKRuntimeData>();
    RuntimeData->InitResultTestData(ownScore, opponentScore);
}

}  // namespace Game
