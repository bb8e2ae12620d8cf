/*
 * Fetches single files over HTTP and writes them to disk, either to a given path or as a player's
 * picture in the save folder. Both functions wait for the reply, log a failure with the text from
 * ReasonOf and return normally, so a caller of DownloadAndSaveFile has to look at the file to
 * learn the outcome.
 */
#include "Game/Common/Download/DownloadUtils.h"

#include <algorithm>
#include <filesystem>

#include "Engine/Core/Log.h"
#include "Engine/Data/Http.h"
#include "Game/Common/Utilities/FileUtils.h"
#include "Game/Common/Utilities/SharedConsts.h"

namespace Game {
namespace {

std::string ReasonOf(const HttpReply& reply) {
    return reply.Error.empty() ? "HTTP " + std::to_string(reply.Code) : reply.Error;
}

// The id becomes a file's name, and it came from another player.
bool IsSafeId(const std::string& id) {
    // The empty id is refused because it would name the file just .png; dots and slashes are
    // refused too, so ../a can't lead out of the folder. The test for 128 keeps letters to ASCII
    // whatever the locale.
    return !id.empty() && std::all_of(id.begin(), id.end(), [](unsigned char c) {
        return (c < 128 && std::isalnum(c)) || c == '-' || c == '_';
    });
}

}  // namespace

Task<> DownloadUtils::DownloadAndSaveFile(std::string url, std::string filePath, std::string downloadTempPath) {
    // Refers to one of the coroutine's own parameters, which live on across the wait.
    const std::string& target = downloadTempPath.empty() ? filePath : downloadTempPath;
    Log::Info("开始下载文件 " + target);
    HttpReply reply = co_await Http::Fetch(Http::Download(std::move(url), target));
    if (!reply.IsDone()) {
        Log::Warn("下载文件失败 " + ReasonOf(reply));
        // Only a target without content is deleted after a failure.
        if (FileUtils::GetFileSize(target) > 0) co_return;
        FileUtils::DeleteFile(target);
        Log::Info("删除文件 " + target);
        co_return;
    }
    // Replaces an existing file at filePath. This form of rename throws when it fails, so the
    // success below is not logged then.
    if (target != filePath) std::filesystem::rename(target, filePath);
    Log::Info("下载保存文件成功: " + filePath);
}

Task<> DownloadUtils::DownLoadSinglePlayerPic(std::string avatarUrl, std::string playerId,
                                              std::function<void(std::string)> callback) {
    if (!IsSafeId(playerId)) {
        Log::Error("A player's picture is not loaded: his id can't be the name of a file");
        co_return;
    }
    HttpReply reply = co_await Http::Fetch(Http::Download(avatarUrl, SharedConsts::SavePath() + playerId + ".png"));
    if (reply.IsDone()) {
        if (callback) callback(playerId);
        co_return;
    }
    // What follows the question mark may be a signature.
    std::string address = avatarUrl.substr(0, avatarUrl.find('?'));
    Log::Warn(playerId + "---" + address + "下载好友头像失败 " + ReasonOf(reply));
}

}  // namespace Game
