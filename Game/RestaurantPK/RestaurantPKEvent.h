// The duel's session: finds an opponent, takes the player's seat in their match, and tells everybody what happens there
// (DuelMessages.h). What a message has changed stands in RuntimeData before it is told.
#pragma once

#include <memory>
#include <optional>
#include <string>

#include "Engine/Core/Task.h"
#include "Game/Server/RealTime/RTSClient.h"

namespace Game {

class RestaurantPKRuntimeData;

class RestaurantPKEvent : public Object, public IRTSEventDelegate {
public:
    RestaurantPKEvent();
    ~RestaurantPKEvent() override;

    std::shared_ptr<RestaurantPKRuntimeData> RuntimeData;  // of the last match; null before the first

    Task<bool> StartMatchmaking();  // true: there is an opponent, and the player sits in the match
    void StopMatchmaking();
    void DisconnectFromServer();
    bool IsConnectedToServer() const;  // and the level goes on

    // These say nothing without a connection.
    void SendSceneReady();
    void SendEmoji(int emojiId);
    void SendSkill(int skillId, float value);
    void CheckAndSendPlayerScore(const MessageNewScore& score);  // if the server doesn't know it yet

    void InitResultTestData(int ownScore, int opponentScore);
    std::string GetMatchmakingTicketString() const;  // for the log

    void OnOpenEvent(RTSClient& client) override;
    void OnCloseEvent(RTSClient& client) override;
    void OnDataReceived(const SessionMessage& data, RTSClient& client) override;
    void OnConnectionErrorEvent(const std::string& error, RTSClient& client) override;
    void OnLoginEvent(RTSClient& client) override;
    void OnLoginFailedEvent(RTSClient& client) override;

private:
    using Match = std::shared_ptr<RestaurantPKRuntimeData>;
    Task<bool> Matchmaking(Match match);
    Task<bool> SendStartMatchingRequest(Match match);
    Task<bool> WaitForMatchmaking(Match match);
    bool HasStopped(const Match& match) const;
    bool IsInMatch() const { return _client && _client->IsConnectedToServer(); }
    void Take(const SessionMessage& message);
    template <class Record>
    void Send(int code, const Record& record);

    std::unique_ptr<RTSClient> _client;
    bool _isStopMatching = false;
    std::optional<int> _sentScore;
};

}  // namespace Game
