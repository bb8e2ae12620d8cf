// Players' pictures outside of the windows: taken of the dressed heroine, uploaded, fetched and kept for others. What a
// player has as his picture is told to others as a text: the number of a built-in one, or a web address.
#pragma once

#include <memory>
#include <string>

#include "Engine/Core/Task.h"
#include "Game/Engine.h"

namespace Engine {
class Texture;
}

namespace Game::AvatarHelper {

inline constexpr const char* SelfCustomAvatarSuffix = "0";
inline constexpr int CaptureAvatarSize = 220;  // pixels, of every picture

std::string AvatarPath(const std::string& suffix);         // the file of a picture that was taken here
std::string GetAvatarSavePath(const std::string& userId);  // of one that was fetched; empty for no proper id
std::string GetUnknownAvatarUrl();
std::string GetDefaultCustomAvatarUrl();
Task<std::string> GetLocalStaticAvatarUrl(std::string suffix);  // empty when there is none
std::shared_ptr<Texture> LoadAvatar(const std::string& path);   // null, and no word about it, without such a file

// Where the game server takes the player's picture; empty when it gives no address. The part that lasts becomes his
// avatar's address, and others are told of it if they shall see it already.
Task<std::string> TryGetAvatarUploadUrl(bool isPublished);
Task<> UploadAvatar();
// Another player's picture, once in a run. Ends when it is there or can't be had; what came earlier stays.
Task<> CheckDownloadAvatar(std::string userId, std::string avatarUrl);
void DeleteAllCaptiveAvatarAssets();  // the pictures that were taken on this device

}  // namespace Game::AvatarHelper
