// Answers HTTP on this computer, and keeps the lines of those who want to stay in touch. One thread does all of it, one
// thing after the other, so whoever answers needs no locks.
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <thread>

namespace GameServer {

struct WebRequest {
    std::string Method;
    std::string Path;     // without the query
    std::string Query;    // behind the question mark
    std::string Session;  // what the caller proves himself with; may be empty
    std::string Id;       // the same when it is sent again; empty where that doesn't matter
    std::string Languages;  // that a browser prefers, as it says it
    std::string Body;
};

struct WebReply {
    int Code = 200;
    std::string Body;
    std::string Type = "application/json";
};

// Somebody who stays on the line (a WebSocket). He is there until Ended was called.
class WebLine {
public:
    virtual ~WebLine() = default;
    virtual void Send(std::string message) = 0;
    virtual void Close() = 0;  // when all has been sent

    std::function<void(const std::string& message)> Received;
    std::function<void()> Ended;
};

class HttpListener {
public:
    static constexpr size_t LargestBody = 16 << 20;
    using Answer = std::function<WebReply(WebRequest&)>;
    using Welcome = std::function<bool(WebRequest&, const std::shared_ptr<WebLine>&)>;  // false: nobody is there

    HttpListener(uint16_t port, Answer answer, Welcome welcome);  // port 0: a free one
    ~HttpListener();
    void Stop();  // after the request that is being answered
    uint16_t Port() const { return _port; }
    std::string Address() const { return "http://127.0.0.1:" + std::to_string(_port); }

    // Runs it on the listener's thread again and again.
    void Every(double seconds, std::function<void()> act);

private:
    struct Network;
    std::unique_ptr<Network> _network;
    uint16_t _port = 0;
    std::thread _thread;
};

}  // namespace GameServer
