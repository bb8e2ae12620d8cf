#include "Game/Backend/BackendAPICoroutines.h"

#include "Engine/Core/Answered.h"
#include "Engine/Platform/Device.h"
#include "Game/Backend/BackendSession.h"

namespace Game {
namespace {

template <class Operation, class Answer = BackendAnswer<typename Operation::Result>>
Task<Answer> Ask(Operation operation, typename Operation::Request request) {
    return Answered<Answer>([&](TaskSource<Answer> source) {
        operation(
            request,
            [source](const auto& result) {
                // An answer without content is none for those who need it.
                result ? source.Set(Answer{result, {}})
                       : source.Set(Answer{{}, ResultError{.ErrorMessage = "no data"}});
            },
            [source](const ResultError& error) {
                source.Set(Answer{{}, error});
            });
    });
}

FileUploadRequest Own(std::string fileName) {
    const BackendSession& session = BackendSession::Instance();
    return {{session.EntityId, session.EntityType}, {std::move(fileName)}};
}

}  // namespace

Task<BackendAnswer<LoginResult>> BackendAPICoroutines::Login(IdentityKind kind, std::string token, bool createAccount) {
    std::string culture = Device::Current().Culture;  // "en-US"
    size_t country = culture.find('-');
    auto answer = co_await Ask(AccountApi::Login,
                               {.Kind = kind,
                                .Token = std::move(token),
                                .CreateAccount = createAccount,
                                .CountryCode = country == std::string::npos ? "" : culture.substr(country + 1)});
    if (answer) {
        BackendSession& session = BackendSession::Instance();
        session.PlayerId = answer.Result->PlayerId;
        session.Ticket = answer.Result->SessionTicket;
        session.EntityId = answer.Result->EntityId;
        session.EntityType = answer.Result->EntityType;
    }
    co_return answer;
}
Task<BackendAnswer<ResultEmpty>> BackendAPICoroutines::Link(IdentityKind kind, std::string token) {
    return Ask(AccountApi::Link, {kind, std::move(token), true});
}
Task<BackendAnswer<ResultEmpty>> BackendAPICoroutines::Unlink(IdentityKind kind) {
    return Ask(AccountApi::Unlink, {kind});
}
Task<BackendAnswer<ResultEmpty>> BackendAPICoroutines::UpdateUserTitleDisplayName(std::string name) {
    return Ask(AccountApi::UpdateDisplayName, {std::move(name)});
}
Task<BackendAnswer<ResultEmpty>> BackendAPICoroutines::UpdateAvatarUrl(std::string address) {
    return Ask(AccountApi::UpdateAvatarUrl, {std::move(address)});
}

Task<BackendAnswer<GetFilesResult>> BackendAPICoroutines::GetFiles() {
    return Ask(AccountApi::GetFiles, Own(""));
}
Task<BackendAnswer<InitiateFileUploadsResult>> BackendAPICoroutines::InitiateFileUploads(std::string fileName) {
    return Ask(AccountApi::InitiateFileUploads, Own(std::move(fileName)));
}
Task<BackendAnswer<ResultEmpty>> BackendAPICoroutines::FinalizeFileUpload(std::string fileName) {
    return Ask(AccountApi::FinalizeFileUploads, Own(std::move(fileName)));
}
Task<BackendAnswer<ResultEmpty>> BackendAPICoroutines::AbortFileUploads(std::string fileName) {
    return Ask(AccountApi::AbortFileUploads, Own(std::move(fileName)));
}

}  // namespace Game
