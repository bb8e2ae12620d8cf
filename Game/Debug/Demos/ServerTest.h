// Talks to one session of the real-time server directly, for whoever works on that: ./play --scene ServerTest
// Its codes are its own and not those of a duel.
#pragma once

#include <memory>
#include <string>

#include "Game/Debug/Demos/DemoPanel.h"
#include "Game/Server/RealTime/RTSClient.h"

namespace Game {

class ServerTest : public DemoPanel, public IRTSEventDelegate {
public:
    static constexpr int PING_OPCODE = 200, PLAYER_STATS_OPCODE = 202, PLAYER_SCORE_OPCODE = 203;

    std::string Address;  // --setting TestServer; empty: this computer
    int Port = 1937;
    std::string PlayerSessionId;

    void OnOpenEvent(RTSClient& client) override;
    void OnCloseEvent(RTSClient& client) override;
    void OnDataReceived(const SessionMessage&, RTSClient&) override {}
    void OnConnectionErrorEvent(const std::string&, RTSClient&) override {}
    void OnLoginEvent(RTSClient& client) override;
    void OnLoginFailedEvent(RTSClient&) override {}

protected:
    void Bind() override;

private:
    void Connect();
    void Send(int code, const std::string& payload);
    std::unique_ptr<RTSClient> _client;  // one for each connection

    CLASS(ServerTest, DemoPanel, Address, Port, PlayerSessionId)
};

}  // namespace Game
