// The whole server: tests start it inside their own process, GameServer/Main.cpp as a program.
#pragma once

#include <atomic>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "GameServer/HttpListener.h"
#include "GameServer/Switches.h"

namespace GameServer {

class Database;
class Memory;
struct Call;

class Server {
public:
    // The folder keeps everything; without one nothing outlives the server. Port 0: a free one.
    explicit Server(const std::string& folder = {}, uint16_t port = 0, const Switches& allowed = {});
    ~Server();

    std::string Address() const;
    std::atomic<int64_t> Time = 0;  // what time it is for the server, in Unix seconds; 0: the real one

private:
    void OpenData();
    void BeginAnew(const struct DatabaseError& damage);
    bool IsOpenToNetwork() const;
    Call NewCall();
    void Recognise(Call& call, const std::string& session);
    WebReply Answer(WebRequest& request);
    WebReply AnswerOperation(const struct Answering& operation, Call& call, const WebRequest& request);
    bool Welcome(WebRequest& request, const std::shared_ptr<WebLine>& line);
    void LetIn(const struct LinePlace& place, WebRequest& request, const std::string& session,
               const std::shared_ptr<WebLine>& line);
    void SendStrangersAway();

    const std::string _folder;
    const Switches _allowed;
    std::unique_ptr<Database> _data;
    std::unique_ptr<Memory> _memory;
    std::unique_ptr<HttpListener> _listener;
    std::vector<std::pair<int64_t, std::weak_ptr<WebLine>>> _strangers;  // since when they haven't said who they are
};

}  // namespace GameServer
