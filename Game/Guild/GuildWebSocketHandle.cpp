/*
 * Keeps the chat's line to the server. SocketInit builds the address from the player's id and
 * opens the line; once it is open, the ticket is sent and the messages missed meanwhile are
 * fetched. Frames that can be read go on to GuildManager. After an error the heartbeat waits three
 * seconds and calls SocketInit again with the id kept in _uid.
 */
#include "Game/Guild/GuildWebSocketHandle.h"

#include "Game/Backend/BackendSession.h"
#include "Game/Guild/GuildManager.h"
#include "Game/Server/DataModels/TeamMessage.h"
#include "Game/Server/ServerAddress.h"

namespace Game {

static std::string PercentEncoded(std::string_view text) {
    static constexpr std::string_view Plain = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-._~";
    static constexpr const char* Digits = "0123456789ABCDEF";
    std::string encoded;
    // Unsigned, so that bytes above 127 don't become negative indexes below. A space becomes %20,
    // and the two UTF-8 bytes of é become %C3%A9.
    for (unsigned char c : text)
        if (Plain.find(static_cast<char>(c)) != Plain.npos)
            encoded += static_cast<char>(c);
        else
            (encoded += '%') += {Digits[c >> 4], Digits[c & 15]};
    return encoded;
}

static void OnMessageReceived(const std::string& text) {
    WebSokectMessage frame;
    try {
        FromJsonText(text, frame);
    } catch (const RecordError&) {
        return;  // a newer server may say more than this game understands
    }
    if (frame.Payload.MsgId > 0) GuildManager::Instance().GuildChatReceiveMessage(std::move(frame.Payload));
}

void GuildWebSocketHandle::SocketInit(const std::string& uid) {
    if (uid.empty() || !GuildManager::Instance().GuildMainCache || SocketIsConnecting()) return;
    if (uid == _uid && SocketStatus()) return;
    _uid = uid;
    std::string url = ReachableAddress("/chat?userId=") + PercentEncoded(uid);
    if (url.starts_with("http")) url.replace(0, 4, "ws");  // and https is wss
    _line.Open(url, {.Opened =
                         [this] {
                             _line.Send(BackendSession::Instance().Ticket);  // the id proves nothing
                             GuildManager::Instance().GetMissedChatData().Detach();
                         },
                     .Received = OnMessageReceived,
                     .Ended =
                         [this](const std::string& error) {
                             if (!error.empty()) GuildChatHeartBeat().Detach();
                         }});
}

void GuildWebSocketHandle::SocketClose() {
    // Also ends a heartbeat that is still waiting: SocketInit returns at once for an empty id.
    _uid.clear();
    _line.Forget();
}

Task<> GuildWebSocketHandle::GuildChatHeartBeat() {
    co_await Seconds(3);
    SocketInit(_uid);
}

}  // namespace Game
