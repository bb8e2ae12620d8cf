/*
 * Chooses where an avatar's picture and frame come from: the player's own data, the guild's
 * members, or a temporary profile that GuildManager has for somebody else.
 */
#include "Game/Guild/GuildAvatar.h"

#include "Game/Common/Avatar/CommonAvatarItem.h"
#include "Game/Common/Login/LoginUtils.h"
#include "Game/Guild/GuildManager.h"
#include "Game/Server/DataModels/Team.h"

namespace Game {

void ShowGuildAvatar(CommonAvatarItem& avatar, const std::string& userId, bool hideDefaultFrame) {
    if (userId == LoginUtils::GetBackendId()) {
        avatar.SetSelfAvatarFrame(hideDefaultFrame);
        return avatar.SetSelfAvatar().Detach();
    }
    GuildManager& guild = GuildManager::Instance();
    std::shared_ptr<UserProfile> player = guild.GetMemberById(userId);
    // Someone found in neither place still gets an avatar, with frame 0 and the user id to go by.
    if (!player) player = guild.GetTempUserProfile(userId);
    avatar.SetAvatarFrame(player ? player->AvatarFrame : 0, hideDefaultFrame);
    avatar.SetAvatar(userId, player ? player->AvatarUrl : "").Detach();
}

}  // namespace Game
