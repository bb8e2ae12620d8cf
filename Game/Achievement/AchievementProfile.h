// What the player has achieved: a counter for each achievement, and how many of its tiers have been claimed.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Game/Common/Persistence/PersistentScriptableObject.h"

namespace Game {

enum class CurrencyType : int;
struct LevelInfo;
struct LevelStatistics;
struct Reward;

struct AchievementRecord {
    int ClaimedMaxId = 0;  // the row of the last claimed tier; 0: none
    int Condition = 0;
    int Num = 0;
    int Best = 0;  // a tier that was reached stays so, also when a streak breaks
    int Reached() const { return Num > Best ? Num : Best; }
    RECORD(AchievementRecord, ClaimedMaxId, Condition, Num, Best)
};

class AchievementProfile : public PersistentScriptableObject, public IMessageReceiver {
public:
    std::string LastLoginTime;  // a day of the device
    std::vector<std::shared_ptr<AchievementRecord>> Achievements;
    int LastUploadPlayerAchievementCount = 0;  // that the game server has confirmed

    void AddNum(int condition, int value, bool isAdd);  // or sets it
    int GetNum(int condition) const;
    int GetClaimedIdByCondition(int condition) const;
    std::shared_ptr<AchievementRecord> Find(int condition) const;  // null when nothing was counted yet
    std::shared_ptr<AchievementRecord> GetOrCreateByType(int condition);
    bool RecordClaim(int condition, int id);  // false when that tier isn't the next one, or isn't reached
    std::vector<Reward> RecordAllClaims();    // of every tier that is reached; answers what they pay
    bool AnyAchievementClaimable() const { return CountClaimable() > 0; }
    int CountClaimable() const;                // tiers
    int GetCompleteNumOfAchievements() const;  // claimed tiers
    void SetLastUploadPlayerAchievementCount(int count);
    void FinishedAll();  // for developers: every tier can be claimed

    void FixErrorData() override { std::erase(Achievements, nullptr); }
    void RegisterMessages() override;
    void RemoveMessages() override;

    CLASS(AchievementProfile, PersistentScriptableObject, LastLoginTime, Achievements, LastUploadPlayerAchievementCount)

private:
    void OnCurrencyChanged(CurrencyType currency, int num, bool refreshHud);
    void RecordLevelAchievement(const std::shared_ptr<LevelStatistics>& reached,
                                const std::shared_ptr<LevelInfo>& level);
};

}  // namespace Game
