/*
 * Carries one socket's traffic between the game and the page's script. Open makes a Line, which
 * asks the page for a socket under the caller's id; what the game sends goes out through that
 * object. What comes back arrives in the exported functions at the end, which know just the id and
 * hand it to SocketLine's Tell functions.
 */
#include "Engine/Data/SocketLine.h"

#include "Phone/Engine/Platform/Page.h"

FROM_PAGE(openSocket) void PageOpenSocket(double id, const char* url, size_t size);
FROM_PAGE(sendSocket) void PageSendSocket(double id, const char* bytes, size_t size);
FROM_PAGE(closeSocket) void PageCloseSocket(double id);

namespace Engine {
namespace {

class Line final : public SocketLine {
public:
    Line(uint64_t id, const WebAddress& address) : _id(static_cast<double>(id)) {
        std::string url =
            address.Scheme + "://" + address.Host + (address.Port.empty() ? "" : ":" + address.Port) + address.Target;
        PageOpenSocket(_id, url.data(), url.size());
    }
    // Dropping the line closes it as well, so after Close the page hears the same id once more.
    ~Line() override { PageCloseSocket(_id); }
    void Send(std::string message) override { PageSendSocket(_id, message.data(), message.size()); }
    void Close() override { PageCloseSocket(_id); }

private:
    const double _id;
};

}  // namespace

std::unique_ptr<SocketLine> SocketLine::Open(uint64_t id, const WebAddress& address) {
    return std::make_unique<Line>(id, address);
}

}  // namespace Engine

FOR_PAGE(socketOpened) void SocketOpened(double id) {
    Engine::SocketLine::TellOpened(static_cast<uint64_t>(id));
}
FOR_PAGE(socketReceived) void SocketReceived(double id, char* bytes, int size) {
    Engine::SocketLine::TellReceived(static_cast<uint64_t>(id), Engine::FromPage(bytes, size).Text());
}
FOR_PAGE(socketEnded) void SocketEnded(double id, char* bytes, int size) {
    Engine::SocketLine::TellEnded(static_cast<uint64_t>(id), Engine::FromPage(bytes, size).Text());
}
