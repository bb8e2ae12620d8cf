// The player's own picture: taken of the dressed heroine, uploaded, kept for others.
#pragma once

#include <string>

#include "Engine/Core/Task.h"
#include "Game/Engine.h"

namespace Game::AvatarHelper {

Task<> UploadAvatar();
void DeleteAllCaptiveAvatarAssets();  // the pictures kept on this device

}  // namespace Game::AvatarHelper
