/*
 * Wraps the account service's operations in plain functions and fills in what the session knows.
 * Login comes first: its success writes the player, the ticket and the entity into BackendSession,
 * and the file operations read the entity from there when they are called.
 */
#include "Game/Backend/BackendAPICoroutines.h"

#include "Engine/Platform/Device.h"
#include "Game/Backend/BackendSession.h"

namespace Game {
namespace {

// Reads the session at the time of the call, so after a new login the next request concerns the
// new account's files.
FileUploadRequest Own(std::string fileName) {
    const BackendSession& session = BackendSession::Instance();
    return {{session.EntityId, session.EntityType}, {std::move(fileName)}};
}

}  // namespace

Task<ServerAnswer<LoginResult>> BackendAPICoroutines::Login(IdentityKind kind, std::string token, bool createAccount) {
    std::string culture = Device::Current().Culture;  // "en-US"
    // What follows the first hyphen is sent as the country: "en-US" gives "US", and "en" gives an
    // empty code.
    size_t country = culture.find('-');
    auto answer =
        co_await AccountApi::Login({.Kind = kind,
                                    .Token = std::move(token),
                                    .CreateAccount = createAccount,
                                    .CountryCode = country == std::string::npos ? "" : culture.substr(country + 1)});
    // A refused login leaves the earlier session as it was. After a success the session is filled
    // before the caller goes on, so he can ask for files at once.
    if (answer) {
        BackendSession& session = BackendSession::Instance();
        session.PlayerId = answer.Result->PlayerId;
        session.Ticket = answer.Result->SessionTicket;
        session.EntityId = answer.Result->EntityId;
        session.EntityType = answer.Result->EntityType;
    }
    co_return answer;
}
Task<ServerAnswer<ResultEmpty>> BackendAPICoroutines::Link(IdentityKind kind, std::string token) {
    // The true is ForceLink, which takes the identity away from another account that has it.
    return AccountApi::Link({kind, std::move(token), true});
}
Task<ServerAnswer<ResultEmpty>> BackendAPICoroutines::Unlink(IdentityKind kind) {
    return AccountApi::Unlink({kind});
}
Task<ServerAnswer<ResultEmpty>> BackendAPICoroutines::UpdateUserTitleDisplayName(std::string name) {
    return AccountApi::UpdateDisplayName({std::move(name)});
}
Task<ServerAnswer<ResultEmpty>> BackendAPICoroutines::UpdateAvatarUrl(std::string address) {
    return AccountApi::UpdateAvatarUrl({std::move(address)});
}

Task<ServerAnswer<GetFilesResult>> BackendAPICoroutines::GetFiles() {
    // GetFiles takes an EntityRequest, the base of what Own builds, so the file name plays no part
    // here.
    return AccountApi::GetFiles(Own(""));
}
Task<ServerAnswer<InitiateFileUploadsResult>> BackendAPICoroutines::InitiateFileUploads(std::string fileName) {
    return AccountApi::InitiateFileUploads(Own(std::move(fileName)));
}
Task<ServerAnswer<ResultEmpty>> BackendAPICoroutines::FinalizeFileUpload(std::string fileName) {
    return AccountApi::FinalizeFileUploads(Own(std::move(fileName)));
}
Task<ServerAnswer<ResultEmpty>> BackendAPICoroutines::AbortFileUploads(std::string fileName) {
    return AccountApi::AbortFileUploads(Own(std::move(fileName)));
}

}  // namespace Game
