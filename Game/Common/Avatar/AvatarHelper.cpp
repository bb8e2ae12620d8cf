/*
 * Moves players' pictures between the disk, the server and memory. The player's own picture is
 * flattened to a JPEG and uploaded, one upload at a time; those of others are downloaded once per
 * player and found again through GetAvatarSavePath. LoadAvatar turns saved files into textures and
 * remembers the latest. Failures come back as false, an empty string or null, so callers can show
 * something else.
 */
#include "Game/Common/Avatar/AvatarHelper.h"

#include <algorithm>
#include <filesystem>
#include <list>
#include <map>

#include "Engine/Core/Log.h"
#include "Engine/Data/Files.h"
#include "Engine/Graphics/Texture.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Login/LoginUtils.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/Utilities/FileUtils.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/PetHome/PetConfig.h"
#include "Game/Server/DataModels/PlayerData.h"
#include "Game/Server/NetworkHelper.h"
#include "Game/UserData/PlayerProfile.h"

namespace Game {

Task<std::string> AvatarHelper::TryGetAvatarUploadUrl(bool isPublished) {
    GetAvatarUploadUrlRequest request;
    request.UserId = LoginUtils::GetBackendId();
    auto given = co_await ServerHttpApi::GetAvatarUploadUrl(request);
    if (!given || given->UploadUrl.empty()) {
        Log::Warn("[Avatar] the server takes no picture");
        co_return "";
    }
    // The profile keeps the address without its query, while the upload needs all of it:
    // "a.jpg?key=1" is stored as "a.jpg". Without a question mark find gives npos, and substr
    // keeps the whole.
    std::string lasting = given->UploadUrl.substr(0, given->UploadUrl.find('?'));
    Profile<PlayerProfile>()->SetCustomerAvatarUrl(lasting, isPublished);
    co_return given->UploadUrl;
}

static Task<bool> SendAvatar() {
    if (!NetworkHelper::CheckConnections() || LoginUtils::GetBackendId().empty()) co_return false;
    const std::string path = AvatarHelper::AvatarPath(AvatarHelper::SelfCustomAvatarSuffix);
    std::optional<std::string> file = ReadFile(path);
    if (!file) {
        Log::Info("there is no picture to upload yet: " + path, "Avatar");
        co_return false;
    }
    Image picture = Image::Decode(*file);
    constexpr int Ground[] = {255, 233, 196};  // others see no gaps
    // JPEG has no transparency, so each pixel is blended with the ground colour. A red of 100 with
    // alpha 128 becomes (100 * 128 + 255 * 127) / 255 = 177; alpha 0 gives the ground alone, and
    // alpha 255 leaves the pixel as it was.
    for (size_t i = 0; i + 3 < picture.Pixels.size(); i += 4) {
        const int alpha = std::exchange(picture.Pixels[i + 3], uint8_t{255});
        for (size_t c = 0; c < 3; ++c)
            picture.Pixels[i + c] =
                static_cast<uint8_t>((picture.Pixels[i + c] * alpha + Ground[c] * (255 - alpha)) / 255);
    }
    const std::string address = co_await AvatarHelper::TryGetAvatarUploadUrl(true);
    if (address.empty()) co_return false;
    auto sent = co_await ServerHttpApi::UploadAvatar({.UploadUrl = address, .Payload = picture.EncodeJpeg(75)});
    co_return static_cast<bool>(sent);
}

Task<> AvatarHelper::UploadAvatar() {
    static int newest = 0;
    static std::weak_ptr<int> underWay;
    ++newest;
    Profile<PlayerProfile>()->SetUploadAvatarSuccessStatus(false);
    // Two at once would get the same address, and it takes one picture: the newest follows the one under way.
    if (!underWay.expired()) co_return;
    // The coroutine is the only owner of this counter, so underWay expires when it ends, also
    // through an exception, and the next call can start.
    auto sending = std::make_shared<int>();
    underWay = sending;
    bool sent = false;
    // The counter starts at 0 and newest is at least 1, so one round is certain. If a second call
    // makes newest 2 while round 1 is sending, 1 != 2 starts another round with the file as it is
    // then. Only the last round's result counts.
    while (*sending != newest) {
        *sending = newest;
        sent = co_await SendAvatar();
    }
    if (sent) Profile<PlayerProfile>()->SetUploadAvatarSuccessStatus(true);
}

std::string AvatarHelper::AvatarPath(const std::string& suffix) {
    return SharedConsts::SavePath() + "Avatar_" + suffix + ".png";
}

// The id comes from other players' games: it must not lead to another folder, nor to the pictures taken here.
std::string AvatarHelper::GetAvatarSavePath(const std::string& userId) {
    // The parameter is an unsigned char because isalnum is undefined for negative values, which
    // bytes beyond ASCII can be in a plain char. An id such as "../x" fails on the dot and gives
    // an empty path, which LoadAvatar and CheckDownloadAvatar take as no picture.
    auto isProper = [](unsigned char c) { return std::isalnum(c) || c == '-' || c == '_'; };
    if (userId.empty() || userId.starts_with("Avatar_") || !std::ranges::all_of(userId, isProper)) return "";
    return SharedConsts::SavePath() + userId + ".png";
}

static constexpr const char* Pictures = "Assets/Game/Avatar/Textures/StaticAvatar/Avatar_";

std::string AvatarHelper::GetUnknownAvatarUrl() {
    return std::string("atlas://") + Pictures + "Unknown.png";
}
std::string AvatarHelper::GetDefaultCustomAvatarUrl() {
    return std::string("atlas://") + Pictures + "0.png";
}
Task<std::string> AvatarHelper::GetLocalStaticAvatarUrl(std::string suffix) {
    std::string address = Pictures + suffix + ".png";
    co_return co_await AssetsManager::Instance().CheckAssetExist(address) ? "atlas://" + address : "";
}

// A list shows the same faces again and again while it scrolls, and decoding one takes longer than a frame may.
std::shared_ptr<Texture> AvatarHelper::LoadAvatar(const std::string& path) {
    struct Face {
        std::string Path;
        std::filesystem::file_time_type Written;
        std::shared_ptr<Texture> Picture;
    };
    constexpr size_t MostFaces = 40;            // a guild
    // The list is never destroyed, so its textures aren't released among the other statics when
    // the program exits.
    static auto& faces = *new std::list<Face>;  // those seen last come first
    std::error_code none;
    // The error code keeps a missing file from throwing. The time of writing is compared below, so
    // a picture that was replaced under the same path is decoded again.
    const auto written =
        path.empty() ? std::filesystem::file_time_type() : std::filesystem::last_write_time(path, none);
    if (path.empty() || none) return nullptr;
    auto known = std::ranges::find(faces, path, &Face::Path);
    if (known == faces.end() || known->Written != written) {
        if (known != faces.end()) faces.erase(known);
        std::shared_ptr<Texture> picture = FileUtils::LoadTexture(path);
        if (!picture) return nullptr;
        known = faces.insert(faces.end(), {path, written, std::move(picture)});
    }
    // Moves the entry to the front without copying it, and known stays valid. The 41st face then
    // pushes out the one unseen for longest, never the one just asked for; a texture still on show
    // lives on through its other owners.
    faces.splice(faces.begin(), faces, known);
    if (faces.size() > MostFaces) faces.pop_back();
    return faces.front().Picture;
}

Task<> AvatarHelper::CheckDownloadAvatar(std::string userId, std::string avatarUrl) {
    static std::map<std::string, Task<>> fetched;  // in this run
    const std::string path = GetAvatarSavePath(userId);
    if (path.empty() || avatarUrl.empty() || !NetworkHelper::CheckConnections()) co_return;
    auto found = fetched.find(userId);
    // Callers that ask for the same player share one download. A finished one is repeated only if
    // its file has gone.
    if (found == fetched.end() || (found->second.IsDone() && !std::filesystem::exists(path)))
        found = fetched.insert_or_assign(userId, LoginUtils::DownloadAvatar(userId, avatarUrl)).first;
    // A copy, because another caller may erase or replace the map's entry while this one waits.
    Task<> download = found->second;
    try {
        co_await download;
    } catch (const std::exception& error) {
        fetched.erase(userId);  // the next one who asks tries again
        Log::Info("the picture of " + userId + " can't be fetched: " + error.what(), "Avatar");
    }
}

void AvatarHelper::DeleteAllCaptiveAvatarAssets() {
    FileUtils::DeleteFile(AvatarPath(SelfCustomAvatarSuffix));
    // Pets with Flag -1 keep their files. For the others LoadAvatar finds no file any more, so
    // AvatarChoice goes back to their built-in pictures.
    for (const PetEntry& pet : Config<PetConfig>().AllEntries())
        if (pet.Flag != -1) FileUtils::DeleteFile(AvatarPath(pet.ArtResources));
}

}  // namespace Game
