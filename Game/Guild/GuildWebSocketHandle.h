// The line on which the game server tells what happens in the guild's chat. It is open while the guild's windows are,
// and comes back by itself after an error.
#pragma once

#include <string>

#include "Engine/Data/WebSocket.h"
#include "Game/Common/Utilities/Singleton.h"
#include "Game/Engine.h"

namespace Game {

class GuildWebSocketHandle : public Singleton<GuildWebSocketHandle>, public Object {
public:
    void SocketInit(const std::string& uid);  // nothing while it is open for him, or the guild isn't known yet
    void SocketClose();

    bool SocketIsConnecting() const { return _line.GetStatus() == WebSocket::Status::Connecting; }
    bool SocketStatus() const { return _line.GetStatus() == WebSocket::Status::Open; }
    const std::string& UID() const { return _uid; }  // whose line it is; empty: nobody's

private:
    Task<> GuildChatHeartBeat();
    WebSocket _line;
    std::string _uid;
};

}  // namespace Game
