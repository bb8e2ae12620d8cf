// A player's place in a match against others that a server leads. It knows nothing of the game that is played: messages
// are a number and bytes. Each match needs a new client; once that is destroyed, nobody hears of it any more.
//
//     _client = std::make_unique<RTSClient>(this);
//     if (co_await _client->ConnectToServer(ticket.IpAddress, port, ticket.PlayerSessionId)) …
#pragma once

#include <string>

#include "Engine/Core/Task.h"
#include "Engine/Data/WebSocket.h"
#include "Game/Engine.h"
#include "Game/Server/RealTime/SessionMessages.h"

namespace Game {

class RTSClient;

// Hears what happens in the match, on the main thread and in order. It must be an Object.
class IRTSEventDelegate {
public:
    virtual ~IRTSEventDelegate() = default;
    virtual void OnOpenEvent(RTSClient& client) = 0;
    virtual void OnCloseEvent(RTSClient& client) = 0;  // one of the two has said goodbye
    virtual void OnDataReceived(const SessionMessage& data, RTSClient& client) = 0;
    virtual void OnConnectionErrorEvent(const std::string& error, RTSClient& client) = 0;
    virtual void OnLoginEvent(RTSClient& client) = 0;
    virtual void OnLoginFailedEvent(RTSClient& client) = 0;
};

class RTSClient : public Object {
public:
    static constexpr int LoginTimeout = 30;  // seconds of the game's own time
    static constexpr const char* DefaultEndpoint = "127.0.0.1";

    explicit RTSClient(Handle<IRTSEventDelegate> receiver) : _receiver(receiver) {}

    // Port 0 is the game server's own address. True once the server has let the player in. The session id is what opens the match: it is never logged.
    Task<bool> ConnectToServer(std::string address, int port, std::string playerSessionId);
    bool IsConnectedToServer() const { return _isLoggedIn; }
    void SendEvent(int code, std::string payload = {});
    void DisconnectFromServer();

    static int FindAvailableUDPPort();  // on this computer; -1: there is none

private:
    void OnReceived(const std::string& bytes);
    void OnEnded(const std::string& error);

    Handle<IRTSEventDelegate> _receiver;
    WebSocket _line;
    bool _wasOpen = false;
    bool _isLoggedIn = false;
};

}  // namespace Game
