/*
 * Checks the table of built-in pictures and keeps the player's list of owned ones, which rewards
 * add to.
 */
#include "Game/Common/Avatar/AvatarConfig.h"

#include <algorithm>

#include "Game/Common/DataConfiguration/TableCheck.h"
#include "Game/Common/Persistence/GameSave.h"

namespace Game {

REGISTER_CLASS(AvatarConfig);
REGISTER_CLASS(AvatarProfile);

void AvatarConfig::Check(TableCheck& check) const {
    check.IdsBeginWith("38");
}

void AvatarEntry::OnRewarded(int, const Json&) const {
    Profile<AvatarProfile>()->AddItem(Id);
}

bool AvatarProfile::HasItem(int id) const {
    return std::ranges::find(OwnedAvatars, id) != OwnedAvatars.end();
}
void AvatarProfile::AddItem(int id) {
    // A picture won twice is listed once, whatever the reward's amount, and nothing is saved
    // again.
    if (HasItem(id)) return;
    OwnedAvatars.push_back(id);
    SaveToCache();
}

}  // namespace Game
