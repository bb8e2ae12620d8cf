#include "Game/HotUpdate/HotUpdaterConfigHelper.h"

#include <filesystem>

#include "Engine/Core/Log.h"
#include "Engine/Data/Digest.h"
#include "Engine/Data/Format.h"
#include "Engine/Platform/Device.h"
#include "Game/Common/Utilities/Settings.h"
#include "Game/Common/Utilities/SharedConsts.h"

namespace Game {
namespace {

std::string FolderAddress(const std::filesystem::path& folder) {
    std::string address = "file://";
    for (char c : folder.string())
        address += std::string_view(" %?#").find(c) == std::string_view::npos ? std::string(1, c) : "%" + ToHex({&c, 1});
    return address;
}

std::string PathOnServer(const char* stage) {
    std::string server = Settings::Get("ContentServer");
    if (server.empty()) return FolderAddress(std::filesystem::path(Device::Current().ContentFolder).parent_path() / "ContentServer");
    if (!server.starts_with("http")) return server;
    return server + "/Android/" + stage + "/" + Device::Current().Version + "/";
}

}  // namespace

std::string HotUpdaterConfigHelper::GetRemotePath() {
    return GetReleasePath();
}
std::string HotUpdaterConfigHelper::GetReleasePath() {
    return PathOnServer("Production");
}
std::string HotUpdaterConfigHelper::GetDebugPath() {
    return PathOnServer("Development");
}

}  // namespace Game
