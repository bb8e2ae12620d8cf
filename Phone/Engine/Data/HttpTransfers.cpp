// The browser carries the requests out, between two frames.
#include "Engine/Data/HttpTransfers.h"

#include "Engine/Core/Frame.h"
#include "Engine/Data/Files.h"
#include "Engine/Data/WebAddress.h"
#include "Phone/Engine/Platform/Page.h"

// Headers are lines; a limit of 0 is none.
FROM_PAGE(sendRequest)
void PageSendRequest(double id, const char* method, size_t methodSize, const char* url, size_t urlSize,
                     const char* headers, size_t headersSize, const char* body, size_t bodySize, double secondsLimit,
                     double stallLimit, double largestBody);
FROM_PAGE(cancelRequest) void PageCancelRequest(double id);

namespace Engine {
namespace {

// Holds the target path for each request id. Begin adds an entry; Finish or Cancel takes it out
// again.
std::map<uint64_t, std::string>& Files() {  // where an answer goes that nobody wants in the memory
    static std::map<uint64_t, std::string> files;
    return files;
}

// Turns each %XX into the byte it names: "a%20b" becomes "a b", as 0x20 is 32. A percent sign with
// fewer than two characters behind it stays as it is.
std::string Unescaped(std::string_view text) {
    std::string plain;
    for (size_t i = 0; i < text.size(); ++i) {
        const bool isEscaped = text[i] == '%' && i + 2 < text.size();
        plain += isEscaped ? static_cast<char>(std::stoi(std::string(text.substr(i + 1, 2)), nullptr, 16)) : text[i];
        if (isEscaped) i += 2;
    }
    return plain;
}

void Finish(uint64_t id, HttpReply reply) {
    // Taking the entry out means one answer at most is written for an id. Without an entry the
    // body stays in the reply.
    auto file = Files().extract(id);
    if (file && reply.IsDone() && reply.Error.empty()) {
        // A failed write replaces the whole reply, so the code that came with the answer is gone
        // too and only the error is left.
        if (!WriteFile(file.mapped(), reply.Body)) reply = {.Error = "cannot write " + file.mapped()};
        reply.Body.clear();
    }
    HttpTransfers::Answered(id, reply);
}

void FinishSoon(uint64_t id, HttpReply reply) {
    MainThread::Run([id, reply = std::move(reply)] { Finish(id, reply); });
}

}  // namespace

void HttpTransfers::Begin(uint64_t id, HttpRequest request) {
    // Noted before the early returns below: they too end in Finish, which removes the entry.
    if (!request.File.empty()) Files()[id] = request.File;
    if (request.Url.starts_with("file://") && request.Method == "GET") {
        std::optional<std::string> content = ReadFile(Unescaped(request.Url.substr(7)));
        if (!content) return FinishSoon(id, {.Error = "there is no such file"});
        return FinishSoon(id, {.Code = 200, .Body = std::move(*content)});
    }
    const std::optional<WebAddress> address = WebAddress::Parse(request.Url);
    // What can be read and changed on the way must not travel.
    if (!address || (address->Scheme != "https" && !(address->Scheme == "http" && address->IsThisComputer())))
        return FinishSoon(id, {.Error = "only https leads to another computer"});
    std::string headers;
    for (const std::string& header : request.Headers) {
        // Headers travel as lines, so a break within one would arrive as two headers.
        if (header.find_first_of("\r\n") != std::string::npos)
            return FinishSoon(id, {.Error = "a header holds a line break"});
        headers += header + "\n";
    }
    // The limit protects the memory; an answer meant for a file goes without one.
    const double largest = request.File.empty() ? static_cast<double>(request.LargestBody) : 0;
    PageSendRequest(static_cast<double>(id), request.Method.data(), request.Method.size(), request.Url.data(),
                    request.Url.size(), headers.data(), headers.size(), request.Body.data(), request.Body.size(),
                    request.SecondsLimit, request.StallLimit, largest);
}

void HttpTransfers::Cancel(uint64_t id) {
    // An answer that still comes after this finds no path and writes no file.
    Files().erase(id);
    PageCancelRequest(static_cast<double>(id));
}

}  // namespace Engine

FOR_PAGE(progressed) void RequestProgressed(double id, double received, double expected) {
    Engine::HttpTransfers::Progressed(static_cast<uint64_t>(id), static_cast<int64_t>(received),
                                      static_cast<int64_t>(expected));
}
FOR_PAGE(answered) void RequestAnswered(double id, int code, char* body, int bodySize, char* error, int errorSize) {
    // Both buffers are freed at the end of this function, so the reply gets copies.
    const Engine::FromPage content(body, bodySize), reason(error, errorSize);
    Engine::Finish(static_cast<uint64_t>(id), {.Code = code, .Body = content.Text(), .Error = reason.Text()});
}
