// Finds an opponent and plays a duel with him that is only a number on each side, to try the game server and its
// sessions without the game. Two of them on this computer find each other:
//
//     ./play --data /tmp/ann --scene MatchmakingDemo     and the same with /tmp/ben
//
// A session's id opens it for whoever knows it, so only its length is ever logged.
#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>

#include "Game/Debug/Demos/DemoPanel.h"
#include "Game/Server/DataModels/Matchmaking.h"
#include "Game/Server/RealTime/RTSClient.h"

namespace Game {

class MatchmakingDemo : public DemoPanel {
public:
    std::string UserId;  // --setting TestPlayer; the server knows its caller by his login and needs none

    // They stay when the scene changes, so that another one can go on with them.
    static inline std::optional<Game::MatchmakingTicket> MatchmakingTicket;
    static inline std::unique_ptr<RTSClient> Client;

    void LoadLevel();  // the server has sent one: both players may begin

protected:
    void Bind() override;
    void OnApplicationQuit() override;

private:
    void StopMatchmaking();
    Task<> StartMatchmaking();
    Task<bool> SendStartMatchingRequest();
    Task<bool> WaitForMatchmaking();
    Task<std::optional<Game::MatchmakingTicket>> PollingMatchmakingStatus();
    Task<> ConnectToServer();
    void Fail(const std::string& status);
    void ShowStatus(const std::string& status);

    CLASS(MatchmakingDemo, DemoPanel, UserId)
};

// The duel: each press of its button is a point more.
class MatchmakingLevel : public DemoPanel {
public:
    int Score = 0;

    void UpdatePlayerLogicalIds(const std::vector<PlayerLogicalId>& players);
    void ShowTime(const std::string& seconds);
    void ShowScores(const MessageLevelScore& scores);

protected:
    void Bind() override;

private:
    void OnButtonScoreClick();
    std::map<int, std::string> _playerLogicalIdToSessionId;
    bool _hasBegun = false;

    CLASS(MatchmakingLevel, DemoPanel)
};

// Hears the session and passes on what it says to whoever of the two is there.
class MatchmakingDemoEventDelegate : public Object, public IRTSEventDelegate {
public:
    void OnOpenEvent(RTSClient&) override {}
    void OnCloseEvent(RTSClient&) override {}
    void OnDataReceived(const SessionMessage& data, RTSClient& client) override;
    void OnConnectionErrorEvent(const std::string&, RTSClient&) override {}
    void OnLoginEvent(RTSClient& client) override;
    void OnLoginFailedEvent(RTSClient&) override {}
};

}  // namespace Game
