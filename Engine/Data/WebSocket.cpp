#include "Engine/Data/WebSocket.h"

#include <map>

#include "Engine/Core/Frame.h"
#include "Engine/Data/SocketLine.h"

namespace Engine {
namespace {

// What the main thread knows of a line. It never crosses to the line's thread, because tasks may hang on it.
struct Known {
    WebSocket::Events Events;
    WebSocket::Status Status = WebSocket::Status::Connecting;
    std::unique_ptr<SocketLine> Line;
};
// Never destroyed: at the end of the program nobody must be told that his line has ended.
std::map<uint64_t, Known>& AllKnown() {
    static auto& known = *new std::map<uint64_t, Known>;
    MainThread::IsCurrent();  // the queue must outlive the threads that fill it
    static const struct Ending {
        ~Ending() {
            for (auto& [id, each] : AllKnown()) each.Line.reset();
        }
    } ending;
    return known;
}
Known* FindOpen(uint64_t id) {
    auto found = AllKnown().find(id);
    bool isOpen = found != AllKnown().end() && found->second.Status != WebSocket::Status::Closed;
    return isOpen ? &found->second : nullptr;
}

}  // namespace

void SocketLine::TellOpened(uint64_t id) {
    Known* known = FindOpen(id);
    if (!known) return;
    known->Status = WebSocket::Status::Open;
    if (auto opened = known->Events.Opened) opened();
}
void SocketLine::TellReceived(uint64_t id, const std::string& message) {
    Known* known = FindOpen(id);
    if (!known) return;
    if (auto received = known->Events.Received) received(message);
}
void SocketLine::TellEnded(uint64_t id, const std::string& error) {
    auto node = AllKnown().extract(id);  // first: whoever is told may open the next one
    if (node && node.mapped().Events.Ended) node.mapped().Events.Ended(error);
}

void WebSocket::Open(const std::string& url, Events events) {
    Forget();
    static uint64_t last = 0;
    _id = ++last;
    Known& known = AllKnown()[_id];
    known.Events = std::move(events);
    std::optional<WebAddress> address = WebAddress::Parse(url);
    bool mayTravel = address && (address->Scheme == "wss" || (address->Scheme == "ws" && address->IsThisComputer()));
    if (mayTravel)
        known.Line = SocketLine::Open(_id, *address);
    else
        MainThread::Run([id = _id] { SocketLine::TellEnded(id, "only wss leads to another computer"); });
}

void WebSocket::Send(std::string message) {
    if (GetStatus() == Status::Open) AllKnown()[_id].Line->Send(std::move(message));
}

void WebSocket::Close() {
    Known* known = FindOpen(_id);
    if (!known) return;
    known->Status = Status::Closed;
    if (known->Line) known->Line->Close();
}

void WebSocket::Forget() {
    Close();
    if (auto found = AllKnown().find(_id); found != AllKnown().end()) found->second.Events = {};
}

WebSocket::Status WebSocket::GetStatus() const {
    Known* known = FindOpen(_id);
    return known ? known->Status : Status::Closed;
}

}  // namespace Engine
