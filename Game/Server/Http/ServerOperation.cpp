#include "Game/Server/Http/ServerOperation.h"

#include "Engine/Core/Frame.h"
#include "Engine/Core/Log.h"
#include "Engine/Data/Format.h"
#include "Engine/Data/Http.h"
#include "Game/Backend/BackendSession.h"
#include "Game/Common/Utilities/Settings.h"

namespace Game {
namespace {

constexpr int Done = 200, Refused = 400, Unknown = 401;
constexpr size_t LargestAnswer = 4 << 20;

ResultError FromEnvelope(const HttpResponse& envelope) {
    return {envelope.Code, envelope.ErrorMessage, envelope.ErrorCode};
}

void Read(const std::string& url, const HttpReply& reply, const ServerExchange::OnData& onData,
          const OnError& onError) {
    auto fail = [&](const ResultError& error) {
        if (onError) onError(error);
    };
    auto envelope = [&] {
        HttpResponse read;
        FromJsonText(reply.Body, read);
        return read;
    };
    if (reply.IsDone()) {
        if (reply.Body.empty()) {
            if (onData) onData(Json::Object());
            return;
        }
        HttpResponse answer = envelope();
        if (answer.Code != Done) return fail(FromEnvelope(answer));
        if (onData) onData(answer.Data);
        return;
    }
    std::string reason = reply.Error.empty() ? Format("the server answered {0}", reply.Code) : reply.Error;
    ResultError error{reply.Code, reason, 0};
    if (reply.Code == Refused)
        error = reply.Body.empty() ? ResultError{Refused, reason, Refused} : FromEnvelope(envelope());
    std::string told = Format("[HttpApi]: {0}: {1}", url, error.ErrorMessage);
    reply.Code == 0 ? Log::Warn(told) : Log::Error(told);  // a phone is often without a network
    fail(error);
}

void Exchange(HttpRequest request, ServerExchange::OnData onData, OnError onError) {
    std::string url = request.Url.substr(0, request.Url.find('?'));  // what follows may be a signature
    Http::Send(std::move(request),
               [url, onData = std::move(onData), onError = std::move(onError)](const HttpReply& reply) {
                   try {
                       Read(url, reply, onData, onError);
                   } catch (const std::exception& error) {
                       Log::Error(Format("[HttpApi]: {0}: unknown exception: {1}", url, error.what()));
                       if (onError) onError({reply.Code, std::string("Unhandled exception: ") + error.what(), 0});
                   }
               });
}

std::string Server() {
    return Settings::Get("GameServer", Settings::Get("LocalGameServer"));
}

}  // namespace

bool ServerExchange::HasServer() {
    return !Server().empty();
}

void ServerExchange::Post(std::string_view path, std::string body, OnData onData, OnError onError) {
    std::string server = Server();
    if (server.empty()) {  // played without one, which is no error
        MainThread::Run([onError = std::move(onError)] {
            if (onError) onError({0, "there is no game server", 0});
        });
        return;
    }
    HttpRequest request = Http::PostJson(server + std::string(path), std::move(body));
    request.LargestBody = LargestAnswer;
    // The caller's id stands in the body and is known to every player; the ticket proves it.
    std::string ticket = BackendSession::Instance().Ticket;
    if (!ticket.empty()) request.Headers.push_back("X-Session: " + ticket);
    Exchange(std::move(request), std::move(onData), [ticket, onError = std::move(onError)](const ResultError& error) {
        // A session that the server has forgotten ends here too, so that the next login begins a new one.
        BackendSession& session = BackendSession::Instance();
        if (error.HttpCode == Unknown && session.Ticket == ticket) session.Ticket.clear();
        if (onError) onError(error);
    });
}

void ServerExchange::Put(const std::string& url, const std::string& contentType, std::string bytes, OnData onData,
                         OnError onError) {
    HttpRequest request{.Url = url, .Method = "PUT", .Body = std::move(bytes)};
    request.Headers.push_back("Content-Type: " + contentType);
    Exchange(std::move(request), std::move(onData), std::move(onError));
}

void LogFailedCall(std::string_view path, const std::exception& reason) {
    Log::Warn(Format("[HttpApi]: {0}: {1}", path, reason.what()));
}

}  // namespace Game
