#include "Engine/Data/Http.h"

#include <map>

#include "Engine/Core/Answered.h"
#include "Engine/Data/HttpTransfers.h"

namespace Engine {
namespace {

// What the main thread keeps of a call. It never crosses to another thread, because tasks may hang on it.
struct Waiting {
    std::function<void(const HttpReply&)> Answer;
    std::function<void(int64_t, int64_t)> Progress;
    LifeId Owner;

    bool IsWanted() const { return !Owner.IsSet() || Owner.IsAlive(); }
};
// Never destroyed: at the end of the program nobody must be told that his answer will not come.
std::map<uint64_t, Waiting>& AllWaiting() {
    static auto& waiting = *new std::map<uint64_t, Waiting>;
    return waiting;
}

// Out of the map first: whoever goes on when his call is dropped may send the next one.
Waiting TakeWaiting(uint64_t id) {
    auto node = AllWaiting().extract(id);
    return node ? std::move(node.mapped()) : Waiting();
}

}  // namespace

void HttpTransfers::Progressed(uint64_t id, int64_t received, int64_t expected) {
    auto found = AllWaiting().find(id);
    if (found == AllWaiting().end()) return;
    if (!found->second.IsWanted()) {
        TakeWaiting(id);
        return Cancel(id);
    }
    auto progress = found->second.Progress;  // the call may cancel itself
    if (progress) progress(received, expected);
}

void HttpTransfers::Answered(uint64_t id, const HttpReply& reply) {
    Waiting waiting = TakeWaiting(id);
    if (waiting.IsWanted() && waiting.Answer) waiting.Answer(reply);
}

struct HttpAccess {
    static HttpCall Start(HttpRequest request, std::function<void(const HttpReply&)> answer) {
        static uint64_t last = 0;
        HttpCall call;
        call._id = ++last;
        AllWaiting()[call._id] = {std::move(answer), request.Progress, request.Owner};
        if (request.Progress) request.Progress = [](int64_t, int64_t) {};  // the real one stays on this thread
        HttpTransfers::Begin(call._id, std::move(request));
        return call;
    }
};

void HttpCall::Cancel() {
    if (!IsRunning()) return;
    HttpTransfers::Cancel(_id);
    TakeWaiting(_id);
}
bool HttpCall::IsRunning() const {
    return AllWaiting().contains(_id);
}

bool Http::IsQuiet() {
    return AllWaiting().empty();
}

HttpRequest Http::Get(std::string url) {
    return {.Url = std::move(url)};
}
HttpRequest Http::PostJson(std::string url, std::string json) {
    return {.Url = std::move(url),
            .Method = "POST",
            .Body = std::move(json),
            .Headers = {"Content-Type: application/json; charset=utf-8", "Accept: application/json"}};
}
HttpRequest Http::Put(std::string url, std::string bytes) {
    return {.Url = std::move(url),
            .Method = "PUT",
            .Body = std::move(bytes),
            .Headers = {"Content-Type: application/octet-stream"}};
}
HttpRequest Http::Download(std::string url, std::string file) {
    return {.Url = std::move(url), .File = std::move(file), .SecondsLimit = 0, .StallLimit = 15};
}

HttpCall Http::Send(HttpRequest request, std::function<void(const HttpReply&)> answer) {
    return HttpAccess::Start(std::move(request), std::move(answer));
}
Task<HttpReply> Http::Fetch(HttpRequest request) {
    return Answered<HttpReply>([&](TaskSource<HttpReply> source) {
        Send(std::move(request), [source](const HttpReply& reply) { source.Set(reply); });
    });
}

}  // namespace Engine
