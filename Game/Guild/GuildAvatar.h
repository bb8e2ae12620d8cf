// The picture and the frame of somebody in the guild's chat, who may have left the guild since.
#pragma once

#include <string>

namespace Game {

class CommonAvatarItem;

void ShowGuildAvatar(CommonAvatarItem& avatar, const std::string& userId, bool hideDefaultFrame = true);

}  // namespace Game
