#include "Game/Server/Http/ServerOperation.h"

#include <unordered_map>

#include "Engine/Core/Frame.h"
#include "Engine/Core/Log.h"
#include "Engine/Data/Digest.h"
#include "Engine/Data/Format.h"
#include "Engine/Data/Http.h"
#include "Game/Backend/BackendSession.h"
#include "Game/Server/ServerAddress.h"

namespace Game {
namespace {

constexpr int Done = 200, Refused = 400, Unknown = 401;
constexpr size_t LargestAnswer = 4 << 20;

// Who hears nothing and then asks for the same again means the same request, whatever pressed the button: it keeps its
// id. Not for long, and not when something else was asked for at the same place meanwhile.
struct Unheard {
    static constexpr double Life = 600;  // seconds; the server remembers its answers longer
    std::string Body, Id;
    double Since = 0;
};
std::unordered_map<std::string, Unheard> g_unheard;  // by path

std::string IdFor(const std::string& path, const std::string& body) {
    auto last = g_unheard.extract(path);
    const bool isAgain = last && last.mapped().Body == body && Clock::UnscaledTime() - last.mapped().Since < Unheard::Life;
    return isAgain ? last.mapped().Id : Engine::ToHex(Engine::RandomBytes(16));
}

ResultError FromEnvelope(const HttpResponse& envelope) {
    return {envelope.Code, envelope.ErrorMessage, envelope.ErrorCode};
}

ServerExchange::Answer Read(const HttpReply& reply) {
    if (reply.IsDone() && reply.Body.empty()) return {Json::Object(), {}};
    if (reply.IsDone() || (reply.Code == Refused && !reply.Body.empty())) {
        HttpResponse answer;
        try {
            FromJsonText(reply.Body, answer);
        } catch (const RecordError& error) {
            return {{}, ResultError{reply.Code, std::string("Unhandled exception: ") + error.what(), 0}};
        }
        if (reply.IsDone() && answer.Code == Done) return {std::move(answer.Data), {}};
        return {{}, FromEnvelope(answer)};
    }
    std::string reason = reply.Error.empty() ? Format("the server answered {0}", reply.Code) : reply.Error;
    return {{}, ResultError{reply.Code, std::move(reason), reply.Code == Refused ? Refused : 0}};
}

// The line may have broken after the server had understood, so it is asked once more. The limit holds for both.
Task<HttpReply> Send(HttpRequest request) {
    const double end = Clock::UnscaledTime() + request.SecondsLimit;
    HttpReply reply = co_await Http::Fetch(request);
    request.SecondsLimit = end - Clock::UnscaledTime();
    if (reply.Code == 0 && request.SecondsLimit > 1) reply = co_await Http::Fetch(std::move(request));
    co_return reply;
}

Task<ServerExchange::Answer> Exchange(HttpRequest request) {
    const std::string url = request.Url.substr(0, request.Url.find('?'));  // what follows may be a signature
    ServerExchange::Answer answer = Read(co_await Send(std::move(request)));
    if (answer.Error) {
        std::string told = Format("[HttpApi]: {0}: {1}", url, answer.Error->ErrorMessage);
        // A phone is often without a network, and a server may say no or have forgotten a session.
        const bool isUsual = answer.Error->HttpCode == 0 || answer.Error->HttpCode == Unknown || answer.Error->ErrorCode > 0;
        isUsual ? Log::Warn(told) : Log::Error(told);
    }
    co_return answer;
}

}  // namespace

bool ServerExchange::HasServer() {
    return !ServerAddress().empty();
}

Task<ServerExchange::Answer> ServerExchange::Post(std::string path, std::string body, bool hasId,
                                                  std::string ownId) {
    const std::string server = ServerAddress();
    if (server.empty()) co_return Answer{{}, ResultError{0, "there is no game server", 0}};  // which is no error
    HttpRequest request = Http::PostJson(server + path, body);
    request.LargestBody = LargestAnswer;
    // The caller's id stands in the body and is known to every player; the ticket proves it.
    const std::string ticket = BackendSession::Instance().Ticket;
    if (!ticket.empty()) request.Headers.push_back("X-Session: " + ticket);
    const std::string id = !ownId.empty() ? ownId : hasId ? IdFor(path, body) : "";
    if (hasId) request.Headers.push_back("X-Request: " + id);
    Answer answer = co_await Exchange(std::move(request));
    if (!answer.Error) co_return answer;
    if (hasId && ownId.empty() && answer.Error->HttpCode == 0) g_unheard[path] = {std::move(body), id, Clock::UnscaledTime()};
    // A session that the server has forgotten ends here too, so that the next login begins a new one.
    BackendSession& session = BackendSession::Instance();
    if (answer.Error->HttpCode == Unknown && session.Ticket == ticket) session.Ticket.clear();
    co_return answer;
}

Task<ServerExchange::Answer> ServerExchange::Put(std::string url, std::string contentType, std::string bytes) {
    HttpRequest request{.Url = ReachableAddress(std::move(url)), .Method = "PUT", .Body = std::move(bytes)};
    request.Headers.push_back("Content-Type: " + contentType);
    return Exchange(std::move(request));
}

std::optional<ResultError> ServerExchange::Read(const Json& data, const Engine::Type& type, void* result) {
    if (&type == &Engine::TypeOf<ResultEmpty>()) return {};  // it is done, whatever came
    if (data.IsNull()) return ResultError{Done, "the server has nothing to give", 0};
    try {
        FromJson(data, type, result);
    } catch (const RecordError& error) {
        Log::Error(std::string("[HttpApi]: an answer can't be read: ") + error.what());
        return ResultError{Done, std::string("Unhandled exception: ") + error.what(), 0};
    }
    return {};
}

}  // namespace Game
