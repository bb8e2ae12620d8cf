#include "Game/Achievement/AchievementsManager.h"

#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

void AchievementsManager::RecordNum(AchievementType, int) {
    NotBuilt("AchievementsManager::RecordNum");
}

void AchievementsManager::RecordLogin() {
    NotBuilt("AchievementsManager::RecordLogin");
}

void AchievementsManager::RemoveDisableAchievement() {
    NotBuilt("AchievementsManager::RemoveDisableAchievement");
}

bool AchievementsManager::CheckAchievementCanGetReward() const {
    NotBuilt("AchievementsManager::CheckAchievementCanGetReward");
    return false;
}

int AchievementsManager::GetRecordNum(AchievementType) const {
    NotBuilt("AchievementsManager::GetRecordNum");
    return 0;
}

void AchievementsManager::SetNum(AchievementType, int) {
    NotBuilt("AchievementsManager::SetNum");
}

}  // namespace Game
