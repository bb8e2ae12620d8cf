/*
 * Decides whether the player is invited to the community: from the unlock level on, that level
 * included.
 */
#include "Game/Common/GameComponent/GameSetting/CommunityProfile.h"

#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/SystemUnlock/SystemUnlockConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"

namespace Game {

REGISTER_CLASS(CommunityProfile);

bool CommunityProfile::CheckShowCommunityWindow() const {
    constexpr int CommunitySystem = 401022;
    // Joining is tested first, so for a member the level isn't looked up.
    return !HasCommunity &&
           Profile<RestaurantProfile>()->LevelId >= Config<SystemUnlockConfig>().GetUnlockLevelUId(CommunitySystem);
}

}  // namespace Game
