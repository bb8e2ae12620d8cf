// A second player for developers: he searches, sits down and scores a little now and then, without a scene or a window.
// Each has a test account of his own, named by what the developer types; he plays nobody else's. He comes only where the
// setting "DuelTools" is 1.
//
//     ResPKDebugPlayerController bot("Rosa");  // and off he goes
#pragma once

#include <memory>
#include <string>

#include "Engine/Core/Task.h"
#include "Game/RestaurantPK/RestaurantPKRuntimeData.h"
#include "Game/Server/RealTime/RTSClient.h"

namespace Game {

class ResPKDebugRuntimeData : public RestaurantPKRuntimeData {
public:
    explicit ResPKDebugRuntimeData(std::string userId);
    const std::string UserId;

    bool SetLevelData(const std::string& message) { return TakeLevel(message); }  // and tells nobody
    const MatchmakingPlayer* QuerySelfData() const;                               // null without a ticket
};

class ResPKDebugPlayerController : public Object, public IRTSEventDelegate {
public:
    static bool IsAllowed();
    explicit ResPKDebugPlayerController(std::string userId);
    ~ResPKDebugPlayerController() override;

    const std::shared_ptr<ResPKDebugRuntimeData> RuntimeData;

    // What he has come through, for the panel that shows him. Only IsMatchmaking ends again.
    bool IsMatchmaking = false, IsMatchmakingSuccess = false, IsMatchmakingFail = false, IsStopMatching = false;
    bool IsConnectServerFail = false, IsReceivedLevelData = false, IsLevelStart = false, IsGameEnd = false;
    bool IsDisconnectFromServer = false;

    void StopMatchmaking();  // while he searches
    void DisconnectFromServer(const std::string& reason);
    bool IsConnectedToServer() const;

    void OnOpenEvent(RTSClient&) override {}
    void OnCloseEvent(RTSClient&) override { DisconnectFromServer("the line was closed"); }
    void OnDataReceived(const SessionMessage& data, RTSClient& client) override;
    void OnConnectionErrorEvent(const std::string& error, RTSClient&) override { DisconnectFromServer(error); }
    void OnLoginEvent(RTSClient& client) override;
    void OnLoginFailedEvent(RTSClient&) override { DisconnectFromServer("he wasn't let in"); }

private:
    Task<> RunGame();
    Task<bool> FindOpponent();
    Task<> CheckSendScore();
    void Take(const SessionMessage& message);
    template <class Operation, class Request>
    auto Ask(Operation operation, const Request& request);
    void Tell(const std::string& what) const;

    std::string _session, _account;  // his own, never logged
    std::unique_ptr<RTSClient> _client;
};

}  // namespace Game
