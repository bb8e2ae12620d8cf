// Counts what the player has achieved, and remembers which tiers are still to be announced in the town.
#pragma once

#include <vector>

#include "Game/Achievement/AchievementType.h"
#include "Game/Common/Utilities/Singleton.h"

namespace Game {

class AchievementsManager : public Singleton<AchievementsManager> {
public:
    // A restaurant's stars are an achievement too, counted by three; its condition is the restaurant's id.
    static constexpr int StarsThatCountOne = 3;
    static constexpr int StarsOfRestaurant(int region) { return 35000 + region; }
    static constexpr bool IsRestaurant(int condition) { return condition >= 35000 && condition < 36000; }
    static int StarsFor(int condition);  // those that the player has there

    void RecordNum(AchievementType type, int num) { Change(static_cast<int>(type), num, true); }  // adds to it
    void SetNum(AchievementType type, int num) { SetNum(static_cast<int>(type), num); }
    void SetNum(int condition, int num) { Change(condition, num, false); }
    int GetRecordNum(AchievementType type) const;

    bool CheckIsTip() const;  // something is to be announced
    const std::vector<int>& GetWaitTipList() const { return _waitTipIdList; }
    void ClearWaitTipList() { _waitTipIdList.clear(); }

    void RecordLogin();               // the player is there; each day counts once
    void RemoveDisableAchievement();  // drops the records of those that don't exist any more
    bool CheckAchievementCanGetReward() const;

    static void GoToTarget(int condition);  // where it is worked for; closes the tasks' window

private:
    void Change(int condition, int num, bool isAdd);
    void CheckAddTips(int condition, int lastNum);
    void SetDressUpNum();

    std::vector<int> _waitTipIdList;  // rows of tiers
};

}  // namespace Game
