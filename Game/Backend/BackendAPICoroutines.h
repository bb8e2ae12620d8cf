// The account service as the game asks it.
//
//     auto linked = co_await BackendAPICoroutines::Link(IdentityKind::Facebook, token);
//     if (!linked) …
#pragma once

#include <string>

#include "Engine/Core/Task.h"
#include "Game/Backend/Accounts.h"

namespace Game {

namespace BackendAPICoroutines {

// Opens the session that all other operations of both servers belong to.
Task<ServerAnswer<LoginResult>> Login(IdentityKind kind, std::string token, bool createAccount);
Task<ServerAnswer<ResultEmpty>> Link(IdentityKind kind, std::string token);  // also if another account has it
Task<ServerAnswer<ResultEmpty>> Unlink(IdentityKind kind);
Task<ServerAnswer<ResultEmpty>> UpdateUserTitleDisplayName(std::string name);
Task<ServerAnswer<ResultEmpty>> UpdateAvatarUrl(std::string address);

Task<ServerAnswer<GetFilesResult>> GetFiles();  // of the account that is logged in, like all that follow
Task<ServerAnswer<InitiateFileUploadsResult>> InitiateFileUploads(std::string fileName);
Task<ServerAnswer<ResultEmpty>> FinalizeFileUpload(std::string fileName);
Task<ServerAnswer<ResultEmpty>> AbortFileUploads(std::string fileName);

}  // namespace BackendAPICoroutines

}  // namespace Game
