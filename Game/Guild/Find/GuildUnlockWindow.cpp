/*
 * Looks up the level that opens guilds and puts its number into the window's text.
 */
#include "Game/Guild/Find/GuildUnlockWindow.h"

#include "Engine/Toolkit/UIButton.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/SystemUnlock/SystemUnlockConfig.h"
#include "Game/Common/SystemUnlock/Systems.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Restaurant/Model/LevelConfig.h"

namespace Game {

UI_CLASS(GuildUnlockWindow);

Task<> GuildUnlockWindow::Initialize() {
    // This is a level id; GetCityLvlById turns it into what the text shows, so the id itself never
    // reaches the player.
    const int level = Config<SystemUnlockConfig>().GetUnlockLevelUId(Systems::Guild);
    Content()
        ->Need("RootNode/Des")
        ->SetText(StringUtils::GetLocalizedString("JOIN_A_GUILD_UNLOCK", Config<LevelConfig>().GetCityLvlById(level)));
    CloseWith(Content()->Need<UIButton>("RootNode/BtnClose"));
    return {};
}

}  // namespace Game
