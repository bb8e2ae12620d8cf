// The one way to servers and downloads. The network runs on a thread of its own; answers arrive on the main thread with
// the frame's queue, in the order in which they are complete. Nothing is repeated by itself.
//
//     HttpReply reply = co_await Http::Fetch(Http::PostJson(url, ToJsonText(request, FieldNames::Wire)));
//     if (!reply.IsDone()) ...
//
// A download grows beside its target and takes the target's place only when it is complete; a failed one leaves nothing
// behind. Addresses may be signed and bodies secret, so neither is ever logged.
#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "Engine/Core/Task.h"

namespace Engine {

struct HttpRequest {
    std::string Url;  // https, http to this computer, or file for reading; only a GET follows redirects, and to https
    std::string Method = "GET";
    std::string Body;
    std::vector<std::string> Headers;  // "Name: value"
    std::string File;                  // where the answer goes instead of the reply's body
    size_t LargestBody = 64 << 20;     // of the answer; what is larger belongs into a file
    double SecondsLimit = 15;          // for everything; 0: none
    double StallLimit = 0;             // how many seconds may pass without a byte; 0: any
    std::function<void(int64_t received, int64_t expected)> Progress;  // expected is 0 while unknown
    LifeId Owner;                                                      // once it is gone, nobody is called
};

struct HttpReply {
    int Code = 0;  // the server's status; 200 for a file address, 0 when no complete answer came
    std::string Body;
    std::string Error;  // what went wrong on the way; empty whenever the server answered

    bool IsDone() const { return Code >= 200 && Code < 300; }
};

// A request on its way. Letting go of it does not stop it.
class HttpCall {
public:
    HttpCall() = default;
    void Cancel();  // nobody is called any more
    bool IsRunning() const;

private:
    friend struct HttpAccess;
    uint64_t _id = 0;
};

namespace Http {

HttpRequest Get(std::string url);
HttpRequest PostJson(std::string url, std::string json);
HttpRequest Put(std::string url, std::string bytes);
HttpRequest Download(std::string url, std::string file);  // without a limit as a whole; a stall of 15 s ends it

HttpCall Send(HttpRequest request, std::function<void(const HttpReply&)> answer = {});
Task<HttpReply> Fetch(HttpRequest request);  // an empty reply when the owner is gone
bool IsQuiet();                              // nobody waits for an answer; tests go on then

}  // namespace Http

}  // namespace Engine
