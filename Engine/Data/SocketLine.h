// The platform's side of a WebSocket: one line, from the first look for the server to the goodbye. Only the .cpp files
// of this folder include it.
#pragma once

#include <memory>
#include <string>

#include "Engine/Data/WebAddress.h"

namespace Engine {

class SocketLine {
public:
    static std::unique_ptr<SocketLine> Open(uint64_t id, const WebAddress& address);
    virtual ~SocketLine() = default;
    virtual void Send(std::string message) = 0;
    virtual void Close() = 0;  // politely; TellEnded follows

    // On the main thread; WebSocket.cpp knows who listens.
    static void TellOpened(uint64_t id);
    static void TellReceived(uint64_t id, const std::string& message);
    static void TellEnded(uint64_t id, const std::string& error);  // destroys the line
};

}  // namespace Engine
