// A lasting line to a server that may speak whenever it likes: a match against somebody, a chat. The network runs on a
// thread of its own; everything that happens is told on the main thread, with the frame's queue and in its order. A
// network that went away without a word is noticed within half a minute.
//
//     _line.Open("wss://chat.example.com/?userId=7", {.Received = [this](const std::string& message) { … }});
#pragma once

#include <cstdint>
#include <functional>
#include <string>

namespace Engine {

class WebSocket {
public:
    struct Events {
        std::function<void()> Opened;
        std::function<void(const std::string& message)> Received;
        // Once, also when it never opened or was closed from here. No error: one of the two has said goodbye.
        std::function<void(const std::string& error)> Ended;
    };
    enum class Status { Closed, Connecting, Open };

    WebSocket() = default;
    ~WebSocket() { Forget(); }
    WebSocket(const WebSocket&) = delete;
    WebSocket& operator=(const WebSocket&) = delete;

    void Open(const std::string& url,
              Events events);        // wss, or ws to this computer; takes the place of an earlier line
    void Send(std::string message);  // nothing while it isn't open
    void Close();
    void Forget();  // closes it, and nobody is called any more
    Status GetStatus() const;

private:
    uint64_t _id = 0;
};

}  // namespace Engine
