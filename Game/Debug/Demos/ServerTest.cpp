/*
 * Drives one RTSClient from a panel of text fields and buttons, with the panel itself as the
 * client's delegate. The buttons follow the state of the connection: at first only connecting is
 * possible, opening it allows a ping and disconnecting, and the login allows the two player
 * messages. Closing brings back the first state.
 */
#include "Game/Debug/Demos/ServerTest.h"

#include "Game/Common/Logging/Logger.h"
#include "Game/Common/Utilities/Settings.h"
#include "Game/Debug/DebugPart.h"

namespace Game {

REGISTER_CLASS(ServerTest);

void ServerTest::Bind() {
    // The setting wins over the Address field, which is only the default.
    Show("Body/Address", Settings::Get("TestServer", Address));
    Show("Body/Port", std::to_string(Port));
    Show("Body/PlayerSessionId", PlayerSessionId);
    On("Body/ButtonConnect", [this] { Connect(); });
    On("Body/ButtonDisconnect", [this] {
        Logger::Info("[RTS客户端] 开始与服务器断开连接");
        if (_client) _client->DisconnectFromServer();
    });
    On("Body/ButtonPing", [this] { Send(PING_OPCODE, "Hello World!"); });
    On("Body/ButtonSendPlayerStats", [this] { Send(PLAYER_STATS_OPCODE, R"({"levels":1})"); });
    On("Body/ButtonSendPlayerScore", [this] { Send(PLAYER_SCORE_OPCODE, R"({"score":1})"); });
    for (const char* button : {"ButtonDisconnect", "ButtonPing", "ButtonSendPlayerStats", "ButtonSendPlayerScore"})
        Enable(std::string("Body/") + button, false);
}

// Reads the panel's texts at the moment of the press, so edits count. A port that isn't a number
// falls back to Port. The new client replaces the one before, which is destroyed.
void ServerTest::Connect() {
    Logger::Info("[RTS客户端] 开始连接服务器");
    _client = std::make_unique<RTSClient>(this);
    _client
        ->ConnectToServer(Panel()->Need("Body/Address")->Text(),
                          DebugPart::NumberIn(*Panel(), "Body/Port").value_or(Port),
                          Panel()->Need("Body/PlayerSessionId")->Text())
        .Detach();
}

// Before the first connection there is no client, and the message is only logged.
void ServerTest::Send(int code, const std::string& payload) {
    Logger::Info("[RTS客户端] 向服务器发送消息: " + payload);
    if (_client) _client->SendEvent(code, payload);
}

void ServerTest::OnOpenEvent(RTSClient&) {
    Enable("Body/ButtonConnect", false);
    Enable("Body/ButtonDisconnect", true);
    Enable("Body/ButtonPing", true);
}
void ServerTest::OnLoginEvent(RTSClient&) {
    Enable("Body/ButtonSendPlayerStats", true);
    Enable("Body/ButtonSendPlayerScore", true);
}
void ServerTest::OnCloseEvent(RTSClient&) {
    for (const char* button : {"ButtonDisconnect", "ButtonPing", "ButtonSendPlayerStats", "ButtonSendPlayerScore"})
        Enable(std::string("Body/") + button, false);
    Enable("Body/ButtonConnect", true);
}

}  // namespace Game
