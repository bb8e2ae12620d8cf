#include "Game/Achievement/AchievementsManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/RedPoint/Badge.h"
#include "Game/Common/RedPoint/RedPointEventUtil.h"
#include "Game/Common/SystemUnlock/SystemProfile.h"
#include "Game/Common/SystemUnlock/SystemUnlockConfig.h"

namespace Game {

bool RedPointEventUtil::CheckAchievementCanGetRewardAll() {
    return Profile<SystemProfile>()->QuerySystemIsUnlockById(SystemUnlockConfig::AchievementsId) &&
           AchievementsManager::Instance().CheckAchievementCanGetReward();
}
REGISTER(Badge{RedPointEventType::AchievementsBtn,
               {SubjectType::ENET_Achievements_CanGetReward},
               RedPointEventUtil::CheckAchievementCanGetRewardAll});

}  // namespace Game
