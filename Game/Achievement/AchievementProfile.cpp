#include "Game/Achievement/AchievementProfile.h"

#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

REGISTER_CLASS(AchievementProfile);

int AchievementProfile::GetCompleteNumOfAchievements() const {
    NotBuilt("AchievementProfile::GetCompleteNumOfAchievements");
    return 0;
}

void AchievementProfile::SetLastUploadPlayerAchievementCount(int count) {
    if (LastUploadPlayerAchievementCount == count) return;
    LastUploadPlayerAchievementCount = count;
    SaveToCache();
}

}  // namespace Game
