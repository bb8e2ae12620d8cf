#pragma once

#include <string>

#include "Game/Engine.h"

namespace Game::SocialUtils {

// Opens the device's mail program with a letter to the support that names the version, the player and the device.
void SendMail(const std::string& address);

}  // namespace Game::SocialUtils
