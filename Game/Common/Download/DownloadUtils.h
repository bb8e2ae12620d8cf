// Single files from the web, beside the content. A file is there completely or not at all; a failure is logged and
// leaves the old one.
#pragma once

#include <functional>
#include <string>

#include "Engine/Core/Task.h"
#include "Game/Engine.h"

namespace Game::DownloadUtils {

// By way of the temporary path, if there is one.
Task<> DownloadAndSaveFile(std::string url, std::string filePath, std::string downloadTempPath = {});
// Into the save folder, under the player's id, which the callback gets. Nobody is called after a failure.
Task<> DownLoadSinglePlayerPic(std::string avatarUrl, std::string playerId, std::function<void(std::string)> callback);

}  // namespace Game::DownloadUtils
