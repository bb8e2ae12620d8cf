// How the player plays: since when, how often which level was won, lost and left, and with what settings it was last
// lost. The difficulty follows from it.
//
// The records of levels reach the disk with the next save of the profile, at the latest when the game pauses.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "Engine/Data/DateTime.h"
#include "Game/Common/BasicInformation/RateUsData.h"
#include "Game/Common/Persistence/PersistentScriptableObject.h"

namespace Game {

struct LevelInfo;
struct LevelStatistics;

// One level's record.
struct MissionEntry {
    int LevelId = 0;
    int MissionAbandonedCount = 0;
    int MissionCompletedCount = 0;
    int MissionFailedCount = 0;
    int MissionFailTriggeredCount = 0;  // also those that the player then continued
    int MissionStartedCount = 0;        // nobody counts it yet
    int PropUsedCount = 0;
    float ComboPerDishMax = 0;
    float ComboPerDishMin = 0;
    int GoalReachedMax = 0;

    // The level's parameters when it was last lost
    float Spawn = 0;
    float WaitTime = 0;
    float Density = 0;
    float Complexity = 0;
    int Combo = 0;
    float TipsRate = 0;
    float ComboPerDish = 0;
    int DishNum = 0;
    int OrderNum = 0;
    float ControlPoint = 0;

    int ContinueBoostUsedCount = 0;
    std::optional<DateTime> LastDateTimeMissionFailed;  // UTC
    std::optional<DateTime> LastDateTimeMissionStarted;
    std::optional<DateTime> FirstDateTimeMissionFailed;
    float LostCustomerHappinessMax = 0;

    RECORD(MissionEntry, LevelId, MissionAbandonedCount, MissionCompletedCount, MissionFailedCount,
           MissionFailTriggeredCount, MissionStartedCount, PropUsedCount, ComboPerDishMax, ComboPerDishMin,
           GoalReachedMax, Spawn, WaitTime, Density, Complexity, Combo, TipsRate, ComboPerDish, DishNum, OrderNum,
           ControlPoint, ContinueBoostUsedCount, LastDateTimeMissionFailed, LastDateTimeMissionStarted,
           FirstDateTimeMissionFailed, LostCustomerHappinessMax)
};

class PlayerBehaviorProfile : public PersistentScriptableObject, public IMessageReceiver {
public:
    using Mission = std::shared_ptr<MissionEntry>;

    std::vector<int> AutoShowUpgradeWindowList;  // levels
    std::string FirstLoginTime;                  // dates as they are saved, in game time
    std::vector<Mission> Missions;
    Game::RateUsData RateUsData;
    std::string VersionOfTheLastUpdateRewardreceived;
    int CollectCustomerHearts = 0;
    std::string LastLoginTime;
    bool AdsExemptions = false;  // the player has bought the removal of adverts

    void RegisterMessages() override;
    void RemoveMessages() override;

    Mission QueryMissionById(int levelId);      // made when there is none
    Mission GetMissionData(int levelId) const;  // null when there is none
    int GetPropUsedCount(int levelId) { return QueryMissionById(levelId)->PropUsedCount; }
    int GetCompletedCount(int levelId) { return QueryMissionById(levelId)->MissionCompletedCount; }
    int WonLevels() const;  // each as often as it was won
    int GetFailedCount(int levelId) { return QueryMissionById(levelId)->MissionFailedCount; }
    bool CheckHasAutoOpenedByLevel(int levelId) const;
    void SetAutoOpenedLevel(int levelId);
    void CollectCustomerHeart(int hearts);
    void SetAdsExemptionsState(bool exempt);  // once set it stays so

    void SetFirstLoginTime();            // when there is none yet; not saved
    DateTime GetFirstLoginTime() const;  // the smallest date when there is none
    bool TryGetLastLoginDateTime(DateTime& time) const;
    DateTime GetLastLoginDateTime();  // now, and kept, when there is none
    void UpdateVersionOfTheLastUpdateRewardreceived(bool save);

    // The player has tapped Play.
    void OnGameStart();
    void NoteDay();  // he plays now; a phone may keep the game alive for weeks, so the town asks for it, too
    void OnGameCompleted(const std::shared_ptr<LevelStatistics>& statistics, const std::shared_ptr<LevelInfo>& level);
    void OnGameFailed(const std::shared_ptr<LevelStatistics>& statistics, const std::shared_ptr<LevelInfo>& level);
    void OnGameFailTriggered(const std::shared_ptr<LevelStatistics>& statistics,
                             const std::shared_ptr<LevelInfo>& level);
    void OnGameAbandoned(const std::shared_ptr<LevelStatistics>& statistics, const std::shared_ptr<LevelInfo>& level);
    void OnUsePropInLevel(int levelId, int boosterId);

    // The question for a rating; see RateUsData.
    void SetCanAutoRateUs();  // the player has rated
    void SetOpenRateUsTag(RateType kind);
    void SetNotPromptAgainRateUs();
    void SetReceivedRateUsReward();
    bool QueryIsReceivedRateUsReward() const { return RateUsData.IsReceivedReward; }
    bool GetOpenRateUsTag(RateType kind) const { return RateUsData.GetOpenRateUsTag(kind); }
    int GetWinTimes(RateType kind) const { return RateUsData.GetWinTimes(kind); }
    void SetWinTimes(RateType kind);
    void ClearRateUsWinTimes();
    bool CheckAutoOpenRateUs(RateType& kind) const { return RateUsData.CheckAutoOpenRateUs(kind); }

    CLASS(PlayerBehaviorProfile, PersistentScriptableObject, AutoShowUpgradeWindowList, FirstLoginTime, Missions,
          RateUsData, VersionOfTheLastUpdateRewardreceived, CollectCustomerHearts, LastLoginTime, AdsExemptions)
};

}  // namespace Game
