// What the player has reached in one restaurant: stars and records of its levels, keys, the extra level on offer, and
// the levels of its devices and ingredients. Levels are named by their number within the restaurant. The profile makes
// a record when somebody first asks for the restaurant, and saves after calling what changes one.
#pragma once

#include <memory>
#include <vector>

#include "Game/Restaurant/Model/LevelType.h"
#include "Game/Restaurant/Model/UpgradableEntityEntry.h"

namespace Game {

struct LevelScore : DataEntry {
    int Score = 0;                          // best stars
    LevelGoal Goal = LevelGoal::Undefined;  // what HistoryGoal counts
    int HistoryGoal = 0;                    // best result; 0: none
    int HistoryCombo = 0;

    LevelScore() = default;
    LevelScore(int id, int score, int goal, LevelGoal goalType, int combo);
    void CheckHistoryGoalValidity(LevelGoal goalType);  // forgets a result that counted something else

    CLASS(LevelScore, DataEntry, Score, Goal, HistoryGoal, HistoryCombo)
};

struct RestaurantEntry : DataEntry {
    using Entities = std::vector<std::shared_ptr<UpgradableEntityEntry>>;

    int CurDiffLimit = 3;  // of the extra level
    Entities Devices;
    int ExtraLevelId = -1;  // 0 or less: none was drawn yet
    int FailTimes = 0;
    Entities Ingredients;
    std::vector<int> LockedIds, LockedInLevelIds;  // announced as new, in the upgrade window and in a level
    int PassedLv = 0;
    int VictoryTimes = 0;
    std::vector<std::shared_ptr<LevelScore>> LevelScores;
    int StageRewardsClaimed = 0;
    bool NeedShowComplateWindow = false;  // all stars are there, and the player hasn't been told

    RestaurantEntry() = default;
    explicit RestaurantEntry(int regionId) { Id = regionId; }

    int CityId() const;
    int RestaurantId() const;
    int GetSumScore() const;  // stars
    bool IsFullStar() const;
    int KeyCount();
    int MaxKeyCount();
    bool IsFullKey() { return KeyCount() >= MaxKeyCount(); }
    int GetCurrentDiff() const;
    bool IsPassedAllLevelOnRegion() const;

    // Answers whether something changed that counts as progress.
    bool UpdatePassedLevel(int level, int levelScore, int levelRecord, int combo);
    bool UpdateLevelScore(int regionLvl, int levelScore, int levelRecord, int combo);
    int GetLevelScore(int regionLvl) const;
    int GetLevelHistory(int regionLvl);
    int GetLevelCombo(int regionLvl) const;
    int GetCanGetKeyLevelId() const;  // the first level with a key left; -1
    void CleanKeyCount() { _keyCount = -1; }
    void GetStageReward(int stage) { StageRewardsClaimed = stage; }
    bool ClearInfo();
    void FixErrorData();  // three stars for each level that was passed

    // Devices and ingredients. GetOrCreate and the levels make a record that is missing, at level 1.
    std::shared_ptr<UpgradableEntityEntry> QueryDeviceEntity(int id) const;
    std::shared_ptr<UpgradableEntityEntry> QueryIngredientEntity(int id) const;
    std::shared_ptr<UpgradableEntityEntry> GetOrCreateDeviceEntity(int id) { return GetOrCreate(Devices, id); }
    std::shared_ptr<UpgradableEntityEntry> GetOrCreateIngredientEntity(int id) { return GetOrCreate(Ingredients, id); }
    std::shared_ptr<UpgradableEntityEntry> GetOrCreateEntity(SlotType type, int uId);
    int GetEntityLevel(SlotType type, int uId) { return GetOrCreateEntity(type, uId)->Level; }
    int GetDeviceLevel(int id) { return GetOrCreateDeviceEntity(id)->Level; }
    int GetIngredientLevel(int id) { return GetOrCreateIngredientEntity(id)->Level; }
    // True when the level rose at once, false when a delivery started or nothing can be done.
    bool UpdateEntity(SlotType type, int uId);
    bool UpdateDevice(int id);
    bool UpdateIngredient(int id);
    void SetAllInstantDelivery();

    static int GetItemMinLevel(int itemId);
    bool IsUnLockedItem(int uId, bool isInLevel) const;  // it was not announced yet
    void AddUnLockedItem(int uId, bool isInLevel);
    bool AnyDeviceCouldUpgrade(int currency) const;
    bool AnyIngredientCouldUpgrade(int currency) const;
    bool CheckAnyEntryUpgradable(int currencyAmount) const;
    // What to upgrade next for that level: the lowest first, then the better bargain; -1 when nothing is left.
    int GetRecItem(SlotType type, int levelUid);
    int GetRecDevice(int levelUid);
    int GetRecIngredient(int levelUid);

    CLASS(RestaurantEntry, DataEntry, CurDiffLimit, Devices, ExtraLevelId, FailTimes, Ingredients, LockedIds,
          LockedInLevelIds, PassedLv, VictoryTimes, LevelScores, StageRewardsClaimed, NeedShowComplateWindow)

private:
    static std::shared_ptr<UpgradableEntityEntry> Find(const Entities& entities, int id);
    static std::shared_ptr<UpgradableEntityEntry> GetOrCreate(Entities& entities, int id);
    static bool Upgrade(Entities& entities, int id, int maxLevel, int secondsAtLevel1);
    LevelScore* FindScore(int regionLvl) const;
    void SendLevelRecord(int regionLvl, int levelRecord) const;
    void SendAllStars() const;

    int _keyCount = -1;  // -1: to be counted
    int _maxKeyCount = 0;
};

}  // namespace Game
