#include "GameServer/Server.h"

#include <ctime>
#include <filesystem>

#include "Engine/Core/Log.h"
#include "Engine/Data/Digest.h"
#include "GameServer/Database.h"
#include "GameServer/Service.h"

namespace GameServer {
namespace {

WebReply Envelope(int code, std::string_view data, const std::string& error = {}, int errorCode = 0) {
    std::string body = "{\"code\":" + std::to_string(code) + ",\"status\":\"" + (code == 200 ? "OK" : "Error") + "\",";
    body += "\"data\":" + std::string(data) + ",\"errorMessage\":" + Json(error).ToText() +
            ",\"errorCode\":" + std::to_string(errorCode) + "}";
    return {.Code = code, .Body = std::move(body)};
}

const Answering* FindOperation(std::string_view path) {
    for (const Answering& operation : Registered<Answering>::All())
        if (operation.Path == path) return &operation;
    return nullptr;
}

}  // namespace

Server::Server(const std::string& folder, uint16_t port)
    : Clock([] { return static_cast<int64_t>(std::time(nullptr)); }) {
    if (!folder.empty()) std::filesystem::create_directories(folder);
    _data = std::make_unique<Database>(folder.empty() ? ":memory:" : folder + "/Server.db");
    for (const Tables& tables : Registered<Tables>::All()) _data->Execute(tables.Script);
    _listener = std::make_unique<HttpListener>(port, [this](WebRequest& request) { return Answer(request); });
}

Server::~Server() {
    _listener.reset();  // nobody asks the tables any more
}

std::string Server::Address() const {
    return _listener->Address();
}

WebReply Server::Answer(WebRequest& request) {
    Call call{*_data, {}, Clock(), Address()};
    try {
        for (const Place& place : Registered<Place>::All())
            if (request.Path.starts_with(place.Prefix)) return place.Answer(call, request);
        const Answering* operation = request.Method == "POST" ? FindOperation(request.Path) : nullptr;
        if (!operation) return {.Code = 404};
        if (!request.Session.empty())  // only its digest is kept: a stolen table opens nothing
            if (auto player = _data->First<std::string>("SELECT PlayerId FROM sessions WHERE Ticket = ?",
                                                        Engine::Sha256(request.Session)))
                call.PlayerId = *player;
        if (operation->NeedsLogin && call.PlayerId.empty()) return {.Code = 401};
        return AnswerOperation(*operation, call, request.Body);
    } catch (const std::exception& error) {
        Log::Error(request.Path + ": " + error.what(), "Server");
        return {.Code = 500};
    }
}

// All that an operation writes, or nothing of it.
WebReply Server::AnswerOperation(const Answering& operation, Call& call, const std::string& body) {
    try {
        Database::Transaction everything(*_data);
        std::string result = operation.Answer(call, body);
        everything.Commit();
        return Envelope(200, result);
    } catch (const Refusal& refusal) {
        return Envelope(400, "null", refusal.what(), refusal.ErrorCode);
    } catch (const Engine::RecordError& mistake) {
        return Envelope(400, "null", mistake.what(), static_cast<int>(ServerErrorCodes::Unknown));
    }
}

}  // namespace GameServer
