// Counts what the player has achieved.
#pragma once

#include "Game/Achievement/AchievementType.h"
#include "Game/Common/Utilities/Singleton.h"

namespace Game {

class AchievementsManager : public Singleton<AchievementsManager> {
public:
    void RecordNum(AchievementType type, int num);  // adds to what was counted
    int GetRecordNum(AchievementType type) const;
    void SetNum(AchievementType type, int num);
    void RecordLogin();               // at the start of the game
    void RemoveDisableAchievement();  // drops the records of those that don't exist any more
    bool CheckAchievementCanGetReward() const;
};

}  // namespace Game
