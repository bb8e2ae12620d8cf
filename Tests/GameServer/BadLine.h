// Stands between a player and the server: the first answer to each request that changes something gets lost.
#pragma once

#include <atomic>
#include <functional>
#include <set>
#include <string>

#include "Tests/Engine/Data/LoopbackServer.h"

namespace GameServer {

// Passes each request on to the real server and reads the whole answer, but returns nothing the
// first time an X-Request id appears. The server has thus already done the work when the player
// sees a failure, and a repeat with the same id gets its answer. LeadTo must name the server
// before the first request.
class BadLine {
public:
    BadLine() {
        _line.AnswerTo = [this](const std::string&) { return Pass(_line.Request); };
    }
    void LeadTo(const std::string& server) {
        _port = static_cast<uint16_t>(std::stoi(server.substr(server.rfind(':') + 1)));
    }
    std::string Address() const { return _line.Url.substr(0, _line.Url.rfind('/')); }

    std::atomic<int> Lost = 0;
    std::function<void()> Losing;  // what happens meanwhile, on the line's thread

private:
    std::string Pass(std::string request) {
        size_t id = request.find("X-Request: ");
        // The whole header line serves as the key; a request without one is never counted as first
        // and keeps its answer.
        bool isFirst = id != std::string::npos && _seen.insert(request.substr(id, request.find('\r', id) - id)).second;
        // Goes in right after the request line. The server then closes the connection when it is
        // done, which ends the reading loop below.
        request.insert(request.find("\r\n") + 2, "Connection: close\r\n");
        int line = socket(AF_INET, SOCK_STREAM, 0);
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        address.sin_port = htons(_port);
        connect(line, reinterpret_cast<sockaddr*>(&address), sizeof(address));
        send(line, request.data(), request.size(), MSG_NOSIGNAL);
        std::string answer;
        char buffer[4096];
        for (ssize_t got; (got = recv(line, buffer, sizeof(buffer), 0)) > 0;)
            answer.append(buffer, static_cast<size_t>(got));
        close(line);
        if (!isFirst) return answer;
        ++Lost;
        if (Losing) Losing();
        return "";
    }

    std::atomic<uint16_t> _port = 0;
    std::set<std::string> _seen;
    Engine::LoopbackServer _line;
};

}  // namespace GameServer
