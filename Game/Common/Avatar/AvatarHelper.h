// The player's own picture: taken of the dressed heroine, uploaded, kept for others.
#pragma once

#include <string>

#include "Engine/Core/Task.h"
#include "Game/Engine.h"

namespace Game::AvatarHelper {

// Where the game server takes the player's picture; empty when it gives no address. The part that lasts becomes his
// avatar's address, and others are told of it if they shall see it already.
Task<std::string> TryGetAvatarUploadUrl(bool isPublished);
Task<> UploadAvatar();
void DeleteAllCaptiveAvatarAssets();  // the pictures kept on this device

}  // namespace Game::AvatarHelper
