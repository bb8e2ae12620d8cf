// One operation of the game server: where it is, what it takes and what it answers. The client calls it, the server
// answers it, and both read this one line beside the records:
//
//     namespace ServerHttpApi {
//     inline constexpr ServerOperation<GetMailsRequest, GetMailsResult> GetMails{"/mail/GetMails"};
//     }
//
//     ServerHttpApi::GetMails(request, [](const std::optional<GetMailsResult>& mails) { … }, {});
//     std::optional<GetMailsResult> mails = co_await ServerHttpApiAsync::GetMailsAsync(request);
//
// Each call is one exchange of at most 15 seconds; nothing is repeated by itself.
#pragma once

#include <functional>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>

#include "Engine/Core/Task.h"
#include "Engine/Data/Records.h"
#include "Game/Server/DataModels/ClientRequest.h"
#include "Game/Server/DataModels/Result.h"

namespace Game {

template <class Result>
using OnResult = std::function<void(const std::optional<Result>&)>;  // nothing: the server had nothing to give
using OnError = std::function<void(const ResultError&)>;

// A failed call, for those who await it.
class ServerHttpException : public std::runtime_error, public ResultError {
public:
    explicit ServerHttpException(const ResultError& error)
        : runtime_error("the server refused: " + error.ErrorMessage), ResultError(error) {}
};

namespace ServerExchange {

using OnData = std::function<void(const Json&)>;

bool HasServer();  // one is named in the settings; the game is played without one too

// The answer's data arrives as it is, null or an object; an answer without a body counts as an empty object.
void Post(std::string_view path, std::string body, OnData onData, OnError onError);
void Put(const std::string& url, const std::string& contentType, std::string bytes, OnData onData, OnError onError);

template <class Result>
OnData Typed(OnResult<Result> onResult) {
    if (!onResult) return {};
    return [onResult = std::move(onResult)](const Json& data) {
        std::optional<Result> result;
        if constexpr (std::is_same_v<Result, ResultEmpty>)
            result.emplace();  // it is done, whatever came
        else if (!data.IsNull())
            FromJson(data, result.emplace());
        onResult(result);
    };
}

}  // namespace ServerExchange

template <class RequestType, class ResultType>
struct ServerOperation {
    using Request = RequestType;
    using Result = ResultType;
    std::string_view Path;  // below the server's address

    void operator()(const Request& request, OnResult<Result> onResult = {}, OnError onError = {}) const {
        ServerExchange::Post(Path, ToJsonText(request, FieldNames::Wire),
                             ServerExchange::Typed<Result>(std::move(onResult)), std::move(onError));
    }
};

// Throws ServerHttpException when the call fails.
template <class Operation>
Task<std::optional<typename Operation::Result>> RequestApiAsTask(Operation operation,
                                                                 typename Operation::Request request) {
    using Answer = std::optional<typename Operation::Result>;
    TaskSource<Answer> source;
    operation(
        request, [source](const Answer& answer) { source.Set(answer); },
        [source](const ResultError& error) { source.Fail(std::make_exception_ptr(ServerHttpException(error))); });
    return source.GetTask();
}

void LogFailedCall(std::string_view path, const std::exception& reason);

// The same operation for those who only want to know whether it went well: a failure is logged and gives nothing.
template <class Operation>
struct AwaitableOperation {
    Operation Called;

    Task<std::optional<typename Operation::Result>> operator()(typename Operation::Request request) const {
        return Ask(Called, std::move(request));
    }

private:
    static Task<std::optional<typename Operation::Result>> Ask(Operation called, typename Operation::Request request) {
        try {
            co_return co_await RequestApiAsTask(called, std::move(request));
        } catch (const std::exception& error) {
            LogFailedCall(called.Path, error);
        }
        co_return std::nullopt;
    }
};
template <class Operation>
AwaitableOperation(Operation) -> AwaitableOperation<Operation>;

}  // namespace Game
