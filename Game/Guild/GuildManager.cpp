#include "Game/Guild/GuildManager.h"

#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

void GuildManager::GetPlayerGuildData(Callback successAction, Callback) {
    NotBuilt("GuildManager::GetPlayerGuildData");
    if (successAction) successAction();
}

bool GuildManager::PlayerHasGuild() const {
    return false;
}

void GuildManager::AddGuildExperience(int, Callback, Callback failureAction) {
    NotBuilt("GuildManager::AddGuildExperience");
    if (failureAction) failureAction();
}

}  // namespace Game
