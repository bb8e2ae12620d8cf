// The whole server: tests start it inside their own process, GameServer/Main.cpp as a program.
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "GameServer/HttpListener.h"

namespace GameServer {

class Database;

class Server {
public:
    // The folder keeps everything; without one nothing outlives the server. Port 0: a free one.
    explicit Server(const std::string& folder = {}, uint16_t port = 0);
    ~Server();

    std::string Address() const;
    HttpListener& Listener() { return *_listener; }
    // What time it is for the server; tests turn its clock. Called on the listener's thread.
    std::function<int64_t()> Clock;

private:
    WebReply Answer(WebRequest& request);
    WebReply AnswerOperation(const struct Answering& operation, struct Call& call, const std::string& body);

    std::unique_ptr<Database> _data;
    std::unique_ptr<HttpListener> _listener;
};

}  // namespace GameServer
