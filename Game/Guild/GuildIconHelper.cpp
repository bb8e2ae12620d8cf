/*
 * Releases what was loaded under the guild's icon path, passing along the names of three packages
 * to be spared.
 */
#include "Game/Guild/GuildIconHelper.h"

#include "Game/Common/IconLoad/IconLoadHelper.h"
#include "Game/Common/Resource/AssetsManager.h"

namespace Game {

void GuildIconHelper::ReleasePackage() {
    AssetsManager::Instance().ReleaseByPrefixName(
        IconLoadHelper::GuildIconPath,
        {"GuildChestsPreviewPackage", "GuildEventPreviewPackage", "GuildPayGiftPackage"});
}

}  // namespace Game
