/*
 * Answers questions about a feature from its row in the table, joined with the player's progress
 * through the levels. Each query goes through Find, which logs a missing row and returns null, and
 * then falls back to a value of its own: locked, switched off, 0 or an empty text. Nothing here is
 * stored, so the answer follows the profile at the moment of the call.
 */
#include "Game/Common/SystemUnlock/SystemUnlockConfig.h"

#include "Engine/Core/Log.h"
#include "Engine/Data/Format.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/DataConfiguration/TableCheck.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"

namespace Game {

REGISTER_CLASS(SystemUnlockConfig);

const SystemUnlockEntry* SystemUnlockConfig::Find(int systemId) const {
    const SystemUnlockEntry* system = QueryById(systemId);
    if (!system) Log::Error(Format("[SystemUnlockConfig] there is no system {0}", systemId));
    return system;
}

bool SystemUnlockConfig::CheckUnlock(int systemId) const {
    const SystemUnlockEntry* system = Find(systemId);
    // The -1 is tested first, so a feature without a level opens with no look at the profile.
    return system && (system->Level == -1 || Profile<RestaurantProfile>()->CheckLevelPassed(system->Level));
}
void SystemUnlockConfig::TellWhenItOpens(int systemId) const {
    UIWindowHelper::ShowTips(StringUtils::GetLocalizedString(
        "TIPS_LEVEL_LOCKED_SIMPLE", Config<LevelConfig>().GetCityLvlById(GetUnlockLevelUId(systemId))));
}
int SystemUnlockConfig::GetUnlockLevelUId(int systemId) const {
    const SystemUnlockEntry* system = Find(systemId);
    // The 0 means that the row is missing; a feature that needs no level gives -1.
    return system ? system->Level : 0;
}
std::string SystemUnlockConfig::GetUnlockConditions(int systemId) const {
    const SystemUnlockEntry* system = Find(systemId);
    return system ? system->Conditions : "";
}
bool SystemUnlockConfig::GetFlag(int systemId) const {
    const SystemUnlockEntry* system = Find(systemId);
    return system && system->Flag != -1;
}
std::string SystemUnlockConfig::GetSystemName(int systemId) const {
    const SystemUnlockEntry* system = Find(systemId);
    // A row without a text id gives an empty name and is not looked up.
    return system && !system->TextId.empty() ? StringUtils::GetLocalizedText(system->TextId) : "";
}

void SystemUnlockConfig::Check(TableCheck& check) const {
    check.IdsBeginWith("40");
    for (const SystemUnlockEntry& system : Entries) {
        check.At(system);
        if (system.Level != -1) check.Needs<LevelConfig>("Level", system.Level);
    }
}

}  // namespace Game
