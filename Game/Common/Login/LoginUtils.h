// Who the player is to the servers.
#pragma once

#include <string>

namespace Game::LoginUtils {

std::string GetBackendId();   // empty before the first login
std::string GetFaceBookId();  // empty when the player never signed in there

}  // namespace Game::LoginUtils
