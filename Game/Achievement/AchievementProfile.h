// The player's achievements.
#pragma once

#include "Game/Common/Persistence/PersistentScriptableObject.h"

namespace Game {

class AchievementProfile : public PersistentScriptableObject {
public:
    int LastUploadPlayerAchievementCount = 0;  // that the game server has confirmed

    int GetCompleteNumOfAchievements() const;
    void SetLastUploadPlayerAchievementCount(int count);

    CLASS(AchievementProfile, PersistentScriptableObject, LastUploadPlayerAchievementCount)
};

}  // namespace Game
