/*
 * Runs one connection to a match over a WebSocket. ConnectToServer picks the url, opens the line,
 * sends Login with the session id and waits until OnReceived sets _isLoggedIn or the wait ends.
 * Both flags are shared with the callbacks: _wasOpen decides whether OnEnded tells the receiver
 * anything, _isLoggedIn whether a Login is new. A lost line or a disconnect clears _isLoggedIn and
 * leaves _wasOpen as it is.
 */
#include "Game/Server/RealTime/RTSClient.h"

#include <arpa/inet.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include "Engine/Core/Frame.h"
#include "Engine/Core/Log.h"
#include "Engine/Data/Format.h"
#include "Engine/Data/WebAddress.h"
#include "Game/Server/ServerAddress.h"

namespace Game {

static constexpr const char* Channel = "Duel";

int RTSClient::FindAvailableUDPPort() {
    int probe = socket(AF_INET, SOCK_DGRAM, 0);
    if (probe < 0) return -1;
    // sin_port stays 0, so bind lets the system choose, and getsockname writes the chosen port
    // back into address.
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);  // and any port
    auto* any = reinterpret_cast<sockaddr*>(&address);
    socklen_t size = sizeof(address);
    bool isBound = bind(probe, any, size) == 0 && getsockname(probe, any, &size) == 0;
    close(probe);
    return isBound ? ntohs(address.sin_port) : -1;
}

Task<bool> RTSClient::ConnectToServer(std::string address, int port, std::string playerSessionId) {
    int udpPort = FindAvailableUDPPort();
    if (udpPort < 0) {
        Log::Warn("this device has no UDP port left", Channel);
        co_return false;
    }
    std::string url = ReachableAddress("/duel");
    // A port of 0 or less leaves address unused.
    if (port > 0) {
        WebAddress server{.Host = address.empty() ? DefaultEndpoint : std::move(address)};
        url = Format("{0}://{1}:{2}/duel", server.IsThisComputer() ? "ws" : "wss", server.Host, port);
    } else if (url.starts_with("http")) {
        url.replace(0, 4, "ws");  // and https is wss
    }
    _wasOpen = _isLoggedIn = false;
    _line.Open(url, {.Opened =
                         [this] {
                             _wasOpen = true;
                             if (_receiver) _receiver->OnOpenEvent(*this);
                         },
                     .Received = [this](const std::string& bytes) { OnReceived(bytes); },
                     .Ended = [this](const std::string& error) { OnEnded(error); }});
    co_await While([this] { return _line.GetStatus() == WebSocket::Status::Connecting; });
    // The receiver hears nothing of this case, as OnEnded stays silent while _wasOpen is false;
    // the result alone tells it.
    if (!_wasOpen) co_return false;

    SendEvent(SessionMessage::Login, ToJsonText(SessionLogin{std::move(playerSessionId), udpPort}));
    double end = Clock::Time() + LoginTimeout;
    // Three things end the wait. If the line closes after opening, the receiver hears of that from
    // OnEnded and then gets OnLoginFailedEvent as well.
    co_await Until(
        [this, end] { return _isLoggedIn || _line.GetStatus() == WebSocket::Status::Closed || Clock::Time() >= end; });
    if (_isLoggedIn) co_return true;
    Log::Warn("the match doesn't let the player in", Channel);
    DisconnectFromServer();
    if (_receiver) _receiver->OnLoginFailedEvent(*this);  // last: he may drop this client
    co_return false;
}

void RTSClient::SendEvent(int code, std::string payload) {
    _line.Send(SessionMessage{.Code = code, .Payload = std::move(payload)}.ToBytes());
}

void RTSClient::DisconnectFromServer() {
    _isLoggedIn = false;
    _line.Close();
}

void RTSClient::OnReceived(const std::string& bytes) {
    std::optional<SessionMessage> message = SessionMessage::Read(bytes);
    // Fewer than 8 bytes are no message. Without a receiver even a Login is dropped, so
    // _isLoggedIn stays false.
    if (!message || !_receiver) return;
    if (message->Code != SessionMessage::Login) return _receiver->OnDataReceived(*message, *this);
    // A second Login finds the flag set and is swallowed.
    if (!std::exchange(_isLoggedIn, true)) _receiver->OnLoginEvent(*this);
}

void RTSClient::OnEnded(const std::string& error) {
    _isLoggedIn = false;
    if (!error.empty()) Log::Warn("the line to the match: " + error, Channel);
    if (!_wasOpen || !_receiver) return;  // whoever wanted to connect is told so
    error.empty() ? _receiver->OnCloseEvent(*this) : _receiver->OnConnectionErrorEvent(error, *this);
}

}  // namespace Game
