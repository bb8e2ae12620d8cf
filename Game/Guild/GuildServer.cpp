/*
 * Turns the language chosen in the game's settings into the code that guild requests carry as
 * Lang.
 */
#include "Game/Guild/GuildServer.h"

#include "Game/Common/GameComponent/GameSetting/GameSettingProfile.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Utilities/Localization.h"

namespace Game {

std::string GuildServer::Language() {
    return Localization::CodeOf(Profile<GameSettingProfile>()->CurLanguage());
}

}  // namespace Game
