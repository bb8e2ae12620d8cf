// Who the player is to the servers.
#pragma once

#include <string>
#include <vector>

#include "Engine/Core/Task.h"
#include "Game/Engine.h"

namespace Game {
struct Reward;
}

namespace Game::LoginUtils {

std::string GetBackendId();   // of the session, or of the last one; empty before the first login
std::string GetFaceBookId();  // empty when the player never signed in there
std::string GetFacebookAvatarUrlFromFacebookUserId(const std::string& userId);  // of the picture; empty for no id
// Another player's picture as a file of his name; a failure leaves the old one.
Task<> DownloadAvatar(std::string userId, std::string avatarUrl);

// What other players see. Nothing is sent without a network, or when the text is empty.
void UpdateBackendDisplayName(const std::string& name);
void UpdatePlayerPersonalPhoto(const std::string& url);

// For the first other service that an account is linked to.
std::vector<Reward> GetFirstLoginReward();
bool CheckNeedShowFirstLoginReward();

}  // namespace Game::LoginUtils
