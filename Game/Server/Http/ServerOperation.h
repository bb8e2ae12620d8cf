// One operation of the game server: where it is, what it takes and what it answers. The client calls it, the server
// answers it, and both read this one line beside the records:
//
//     namespace ServerHttpApi {
//     inline constexpr ServerQuestion<GetMailsRequest, GetMailsResult> GetMails{"/mail/GetMails"};
//     inline constexpr ServerOperation<DeleteMailsRequest, ResultEmpty> DeleteMails{"/mail/DeleteMails"};
//     }
//
//     auto mails = co_await ServerHttpApi::GetMails(request);
//     if (mails) Show(mails->Mails);
//
// A call takes 15 seconds at most, throws nothing and logs what went wrong. When its answer gets lost on the way it is
// sent once more. An operation changes something, so it carries an id by which the server counts it once and answers
// the same again; a question may be asked twice without one.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <utility>

#include "Engine/Core/Task.h"
#include "Engine/Data/Records.h"
#include "Game/Server/DataModels/ClientRequest.h"
#include "Game/Server/DataModels/Result.h"

namespace Game {

// Exactly one of the two is there.
template <class T>
struct ServerAnswer {
    std::optional<T> Result;
    std::optional<ResultError> Error;

    explicit operator bool() const { return Result.has_value(); }
    const T* operator->() const { return &*Result; }
    const T& operator*() const { return *Result; }
    template <class Code>
    bool Says(Code code) const {
        return Error && Error->ErrorCode == static_cast<int>(code);
    }
};

namespace ServerExchange {

struct Answer {
    Json Data;
    std::optional<ResultError> Error;
};

bool HasServer();  // one is named in the settings; the game is played without one too

Task<Answer> Post(std::string path, std::string body, bool hasId, std::string ownId = {});
Task<Answer> Put(std::string url, std::string contentType, std::string bytes);
std::optional<ResultError> Read(const Json& data, const Engine::Type& type, void* result);

template <class Result>
Task<ServerAnswer<Result>> Typed(Task<Answer> exchange) {
    Answer raw = co_await exchange;
    ServerAnswer<Result> answer{.Error = std::move(raw.Error)};
    if (answer.Error) co_return answer;
    answer.Error = Read(raw.Data, Engine::TypeOf<Result>(), &answer.Result.emplace());
    if (answer.Error) answer.Result.reset();
    co_return answer;
}

}  // namespace ServerExchange

template <class RequestType, class ResultType>
struct ServerOperation {
    using Request = RequestType;
    using Result = ResultType;
    std::string_view Path;  // below the server's address
    bool HasId = true;

    Task<ServerAnswer<Result>> operator()(const Request& request) const {
        return ServerExchange::Typed<Result>(
            ServerExchange::Post(std::string(Path), ToJsonText(request, FieldNames::Wire), HasId));
    }
    // With an id of the caller's own, by which the server knows later what became of it: Game/Claims.
    Task<ServerAnswer<Result>> Under(std::string id, const Request& request) const {
        return ServerExchange::Typed<Result>(ServerExchange::Post(
            std::string(Path), ToJsonText(request, FieldNames::Wire), HasId, std::move(id)));
    }
};

template <class RequestType, class ResultType>
struct ServerQuestion : ServerOperation<RequestType, ResultType> {
    explicit constexpr ServerQuestion(std::string_view path)
        : ServerOperation<RequestType, ResultType>{path, false} {}
};

}  // namespace Game
