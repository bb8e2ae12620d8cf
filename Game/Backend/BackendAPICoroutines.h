// The account service as the game asks it. Each operation is one exchange, and its answer says whether it went well;
// nothing is thrown, logged or repeated here.
//
//     auto linked = co_await BackendAPICoroutines::Link(IdentityKind::Facebook, token);
//     if (linked.Error) …
#pragma once

#include <optional>
#include <string>

#include "Engine/Core/Task.h"
#include "Game/Backend/Accounts.h"

namespace Game {

// Exactly one of the two is there.
template <class T>
struct BackendAnswer {
    std::optional<T> Result;
    std::optional<ResultError> Error;

    explicit operator bool() const { return !Error; }
    bool Says(AccountErrorCodes code) const { return Error && Error->ErrorCode == static_cast<int>(code); }
};

namespace BackendAPICoroutines {

// Opens the session that all other operations of both servers belong to.
Task<BackendAnswer<LoginResult>> Login(IdentityKind kind, std::string token, bool createAccount);
Task<BackendAnswer<ResultEmpty>> Link(IdentityKind kind, std::string token);  // also if another account has it
Task<BackendAnswer<ResultEmpty>> Unlink(IdentityKind kind);
Task<BackendAnswer<ResultEmpty>> UpdateUserTitleDisplayName(std::string name);
Task<BackendAnswer<ResultEmpty>> UpdateAvatarUrl(std::string address);

Task<BackendAnswer<GetFilesResult>> GetFiles();  // of the account that is logged in, like all that follow
Task<BackendAnswer<InitiateFileUploadsResult>> InitiateFileUploads(std::string fileName);
Task<BackendAnswer<ResultEmpty>> FinalizeFileUpload(std::string fileName);
Task<BackendAnswer<ResultEmpty>> AbortFileUploads(std::string fileName);

}  // namespace BackendAPICoroutines

}  // namespace Game
