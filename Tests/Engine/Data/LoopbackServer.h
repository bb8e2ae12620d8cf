// A server on loopback for tests of what goes wrong on the way.
#pragma once

#include <arpa/inet.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <chrono>
#include <functional>
#include <string>
#include <string_view>
#include <thread>

namespace Engine {

// A server in this process that answers each request with the bytes of its script, however wrong, and hangs up.
class LoopbackServer {
public:
    std::string Answer;                                            // the whole answer, headers included
    std::function<std::string(const std::string& path)> AnswerTo;  // instead, on the server's thread
    double SecondsBeforeEnd = 0;  // how long it keeps the line open after its last byte
    std::string Request;          // the last one; read it only after the reply has come

    LoopbackServer() {
        _listener = socket(AF_INET, SOCK_STREAM, 0);
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof(address);
        bind(_listener, reinterpret_cast<sockaddr*>(&address), size);
        listen(_listener, 8);
        getsockname(_listener, reinterpret_cast<sockaddr*>(&address), &size);
        Url = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port)) + "/x";
        _thread = std::thread([this] { Run(); });
    }
    ~LoopbackServer() {
        _ends = true;
        shutdown(_listener, SHUT_RDWR);
        _thread.join();
        close(_listener);
    }
    std::string Url;

private:
    void Run() {
        while (!_ends) {
            int line = accept(_listener, nullptr, nullptr);
            if (line < 0) return;
            Request.clear();
            char buffer[4096];
            while (!IsComplete()) {
                ssize_t got = recv(line, buffer, sizeof(buffer), 0);
                if (got <= 0) break;
                Request.append(buffer, static_cast<size_t>(got));
            }
            if (Request.empty()) {  // a line may be opened and never used
                close(line);
                continue;
            }
            std::string answer = AnswerTo ? AnswerTo(Path()) : Answer;
            send(line, answer.data(), answer.size(), MSG_NOSIGNAL);
            for (double left = SecondsBeforeEnd; left > 0 && !_ends; left -= 0.01)
                std::this_thread::sleep_for(std::chrono::milliseconds(10));
            close(line);
        }
    }
    bool IsComplete() const {
        size_t head = Request.find("\r\n\r\n");
        if (head == std::string::npos) return false;
        size_t length = Request.find("Content-Length: ");
        size_t body = length < head ? std::stoul(Request.substr(length + 16)) : 0;
        return Request.size() >= head + 4 + body;
    }
    std::string Path() const {  // "GET /x?time=1 HTTP/1.1"
        size_t start = std::min(Request.find(' '), Request.size() - 1) + 1;
        return Request.substr(start, Request.find_first_of(" ?", start) - start);
    }

    int _listener;
    std::atomic<bool> _ends = false;
    std::thread _thread;
};

// An answer whose header may promise another length than its body has.
inline std::string Reply(std::string_view status, std::string_view body, size_t length) {
    return "HTTP/1.1 " + std::string(status) + "\r\nContent-Length: " + std::to_string(length) + "\r\n\r\n" +
           std::string(body);
}
inline std::string Reply(std::string_view status, std::string_view body) {
    return Reply(status, body, body.size());
}

}  // namespace Engine
