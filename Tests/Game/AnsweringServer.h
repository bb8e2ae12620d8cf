// A game server that answers everything alike, for windows that only need something to show.
#pragma once

#include <string>

#include "Game/Common/Utilities/Settings.h"
#include "Game/Engine.h"
#include "Tests/Engine/Data/LoopbackServer.h"

namespace Game {

struct AnsweringServer {
    explicit AnsweringServer(const std::string& data) {
        Server.Answer = Engine::Reply("200 OK", R"({"code":200,"data":)" + data + "}");
        Settings::Set("GameServer", Server.Url.substr(0, Server.Url.rfind('/')));
    }
    ~AnsweringServer() { Settings::Set("GameServer", ""); }
    Engine::LoopbackServer Server;
};

}  // namespace Game
