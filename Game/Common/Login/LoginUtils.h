// Who the player is to the servers.
#pragma once

#include <string>

namespace Game::LoginUtils {

std::string GetBackendId();   // empty before the first login
std::string GetFaceBookId();  // empty when the player never signed in there
std::string GetFacebookAvatarUrlFromFacebookUserId(const std::string& userId);  // of the picture; empty for no id

// What other players see. Nothing is sent without a network, or when the text is empty.
void UpdateBackendDisplayName(const std::string& name);
void UpdatePlayerPersonalPhoto(const std::string& url);

}  // namespace Game::LoginUtils
