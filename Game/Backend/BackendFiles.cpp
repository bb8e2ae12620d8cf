/*
 * Carries one file to the player's account or back and reports through Error. An upload announces
 * the file, puts its bytes at the address it is given and then finalizes it; a failed transfer
 * calls the announcement off. A download looks the file up in the account's listing, fetches it
 * and hands it over only when its size is right.
 */
#include "Game/Backend/BackendFiles.h"

#include <algorithm>

#include "Engine/Core/Guard.h"
#include "Engine/Core/Log.h"
#include "Engine/Data/Http.h"
#include "Game/Backend/BackendAPICoroutines.h"
#include "Game/Common/Utilities/Session.h"
#include "Game/Server/ServerAddress.h"

namespace Game {
namespace {

// One flag for all uploaders, whatever file they carry. The end of a session clears it too, so
// that an upload cut off there can't block the next session.
bool g_isUploading = false;
REGISTER(SessionEnd{[] { g_isUploading = false; }});

// Empty means success. A reply with code 404 and no error text gives "the server answered 404".
std::string ErrorOf(const HttpReply& reply) {
    if (reply.IsDone()) return {};
    return reply.Error.empty() ? "the server answered " + std::to_string(reply.Code) : reply.Error;
}

}  // namespace

Task<> BackendFileUploader::Upload() {
    Error.clear();
    if (g_isUploading) {
        Error = "another upload is on its way";
        co_return;
    }
    g_isUploading = true;
    // Clears the flag on every way out of the steps below, but not after the refusal above, where
    // it belongs to the other upload.
    AtScopeEnd done([] { g_isUploading = false; });
    co_await UploadProcess();
    Error.empty() ? Log::Info("[Backend] " + _fileName + " is uploaded")
                  : Log::Warn("[Backend] " + _fileName + " is not uploaded: " + Error);
}

Task<> BackendFileUploader::UploadProcess() {
    auto begun = co_await BackendAPICoroutines::InitiateFileUploads(_fileName);
    if (!begun) {
        Error = begun.Error->ErrorMessage;
        // What broke off earlier would be in the way of the next one too.
        if (begun.Says(AccountErrorCodes::EntityFileOperationPending))
            BackendAPICoroutines::AbortFileUploads(_fileName).Detach();
        co_return;
    }
    if (begun.Result->UploadDetails.empty()) {
        Error = "the server names no address";
        co_return;
    }
    HttpRequest put = Http::Put(ReachableAddress(begun.Result->UploadDetails.front().UploadUrl), _fileData);
    Error = ErrorOf(co_await Http::Fetch(std::move(put)));
    if (!Error.empty()) {
        // Not waited for: the caller learns of the failure at once, and Error keeps the transfer's
        // message whatever becomes of the abort.
        BackendAPICoroutines::AbortFileUploads(_fileName).Detach();
        co_return;
    }
    auto finished = co_await BackendAPICoroutines::FinalizeFileUpload(_fileName);
    if (!finished) Error = finished.Error->ErrorMessage;
}

Task<> BackendFileDownloader::Download() {
    auto listing = co_await BackendAPICoroutines::GetFiles();
    if (!listing) {
        Error = "the account's files can't be listed: " + listing.Error->ErrorMessage;
        co_return;
    }
    // Refers into listing, which lives until the coroutine ends, so file is still valid after the
    // fetch.
    const std::vector<EntityFile>& files = listing.Result->Files;
    auto file = std::ranges::find(files, _fileName, &EntityFile::FileName);
    if (file == files.end()) {
        Error = FileNotFound;
        co_return;
    }
    const std::string address = ReachableAddress(file->DownloadUrl);
    if (!address.starts_with("http")) {  // no server names a file of this device
        Error = "the server names no address";
        co_return;
    }
    HttpReply reply = co_await Http::Fetch(Http::Get(address));
    Error = ErrorOf(reply);
    // A listed size of 2048 and a body of 2047 bytes is a failure, and FileString stays untouched.
    if (Error.empty() && static_cast<int>(reply.Body.size()) != file->Size) Error = "the file arrived incomplete";
    if (Error.empty()) FileString = std::move(reply.Body);
}

}  // namespace Game
