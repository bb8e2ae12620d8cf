// How far the player has come in the towns' restaurants, with a record for each restaurant. Everything that changes a
// saved field also saves the profile, to the save's cache.
//
// A level counts as passed when the highest one won has a higher id; which level comes next is up to the table's order.
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "Game/Common/Persistence/PersistentScriptableObject.h"
#include "Game/Restaurant/Model/RestaurantEntry.h"

namespace Game {

class RestaurantProfile : public PersistentScriptableObject {
public:
    using Entities = RestaurantEntry::Entities;

    double BalancePoints = 0, BasePoints = 0;  // of the dynamic difficulty
    int LastLevelId = 0;                       // last started
    int LevelId = 0;                           // highest won; 0: none
    std::vector<std::shared_ptr<RestaurantEntry>> Restaurants;
    std::vector<std::string> ShowedFailReasons;
    int64_t InstantDeliveryEndTime = 0;       // server time in Unix seconds
    int UnlimitedInstantDeliveryEventId = 0;  // the season that lasts as long; 0: none
    bool LastGameWin = false;

    int CurCityId();  // the town city; from the holiday map, the one that it was entered from
    void SetCurCityId(int cityId);
    int GetCurrentCityIndex() { return CurCityId() % 1000; }

    // Progress.
    int PassLevelId() const { return LevelId; }
    int MaxPassLevelId() const { return LevelId; }
    int MaxPassRegionId() const;
    int MaxPassLvl() const;
    int MaxPassCityId() const;
    int CurRegionId() const;  // where the next level is
    // For unlocking, the next level anywhere; else the one to play in the current city.
    int GetNextLevelId(bool isForUnlock);
    bool CheckLevelPassed(int levelUId) const { return LevelId >= levelUId; }
    bool CheckLevelUnLocked(int levelId) { return GetNextLevelId(true) >= levelId; }
    bool IsPassedAllLevelOnCurrentCity() { return IsPassedAllLevelByCity(CurCityId()); }
    bool IsPassedAllLevelByCity(int cityId) const;
    bool IsPassedAllLevelOnRegion(int region) const;
    int GetMaxPassedRegion() const;  // the last restaurant whose levels are all won
    bool CheckRestaurantUnlock(int restaurantId) const;
    int GetPassedMaxLevelIdByCity(int cityId) const;
    int GetPassedMaxLvlByCity(int cityId) const;
    void SetLastLevelId(int lastLevelId);

    // A missing record is made and saved.
    std::shared_ptr<RestaurantEntry> GetRestaurantEntryByRegionId(int id);
    int GetRestaurantPassedLvByRegionId(int regionId) { return GetRestaurantEntryByRegionId(regionId)->PassedLv; }

    // Levels by id.
    void UpdatePassedLevel(int levelUid, int levelScore, int levelRecord, int combo);
    int GetLevelScore(int levelUId);
    int GetLevelGoal(int levelUId);  // the best result
    int GetLevelCombo(int levelUId);

    // Stars.
    int GetSumStarByRegionId(int regionId) { return GetRestaurantEntryByRegionId(regionId)->GetSumScore(); }
    int GetRestaurantsSumScore(int region) const;
    int GetPreSumStarByRegionId(int regionId) const;  // of the restaurants before it in its city
    int GetSumStarByCityId(int cityId) const;
    int GetCitySumScore(int cityId) const { return GetSumStarByCityId(cityId); }
    int GetSumStar() const;
    int GetLackStarRegionId(int regionId) const;  // the first before it in its city that lacks stars; -1

    // Keys.
    int QueryKeyCountByRegionId(int regionId) { return GetRestaurantEntryByRegionId(regionId)->KeyCount(); }
    int QueryKeyCountByRestaurantId(int restaurantId);
    int QueryKeyCountByCityId(int cityId) const;
    int GetLackKeyRegionId(int regionId, bool includingSelf) const;  // the last one in its city that lacks keys; -1
    std::pair<int, int> GetCanGetKeyLevelId(int regionId) const;     // restaurant and level; -1 and -1
    void SetNewKeyCount(int count) { _newKeyCount = count; }         // of the last win, until the town has shown them
    int GetNewKeyCount() const { return _newKeyCount; }
    int GetShowComplateRestaurantId();  // in the current city, whose stars are complete; told once, then -1

    // Extra levels.
    int GetExtraLevelOnRegion(int region);
    void ReRandomExtraLevel(int region);
    void OnExtraLevelWin(int region);   // two of them make the next ones harder
    void OnExtraLevelFail(int region);  // three of them make the next ones easier

    void SetBalancePoints(double value);
    void SetBasePoints(double value);
    void SetGameResult(bool state);
    bool CheckNeedShowedFailReason(const std::string&) const { return false; }

    // Devices and ingredients, by id. Reading a level makes its record without saving it.
    std::shared_ptr<UpgradableEntityEntry> GetUpgradableEntryById(int uId);
    std::shared_ptr<UpgradableEntityEntry> DebugGetUpgradableEntryById(int uId);  // null when no table has it
    int GetEntityLevel(int uId) { return GetUpgradableEntryById(uId)->Level; }
    bool UpdateRestaurantEntity(int uId);  // after the price was paid; true when the level rose at once
    bool UpgradeEntityLevel(int uId);      // rises along with another one; saved by that one
    int GetWorkTableUpgradeGoldAndDiamond(int itemId, int level, int& costDiamond) const;
    int GetWorkTableMinLevel(int itemId) const { return RestaurantEntry::GetItemMinLevel(itemId); }
    std::vector<int> GetWorkTablesIdByRegion(SlotType type, int restaurantId) const;
    std::string GetWorkTableNameByRegionId(int itemId) const;
    bool IsNewLockedItem(int itemId, int levelId, bool isInLevel);  // it is to be announced
    void AddUnLockedItem(int itemId, bool isInLevel);
    bool CheckNeedPlayUpgradeAnimation(int entryId) const;
    void SetPlayedUpgradeEffectInRestaurant(int entryId);

    // Deliveries.
    bool CheckNeedEnableTimer();                 // one is on its way to the current city
    Entities TryGetReceivingItemsByCurCityId();  // what has arrived
    Entities TryGetReceivingItemsByRegionId(int regionId);
    bool CheckCanReceivingByCurCityId() { return !TryGetReceivingItemsByCurCityId().empty(); }
    void UseInstantDeliveryProp(int propId, int count);
    int64_t GetInstantDeliveryRemainTime() const;  // seconds
    bool CheckIsUnlimitedInstantDelivery() const;
    bool CheckIsInstantDelivery() const { return GetInstantDeliveryRemainTime() > 0; }
    void SetAllDevicesAndIngredientsInstantDelivery();

    SlotType GetLowestLevelTypeInRestaurant(int restaurantId) const;  // the upgrade page to open first
    bool CheckIsAllMaxLevelInRestaurant(int restaurantId, bool isDevice) const;
    bool CheckAnyDeviceOrIngredientCanUpgradeOnCity(int cityId, int currency) const;
    bool CheckAllEntityIsMax() const;

    void FixErrorData() override;

    // For developers.
    bool ClearInfo();
    void ChangeLevelId(int newLevel);
    void DebugChangePassedLevel(int targetLevel);
    void DebugJumpCity(int targetCity);

private:
    std::shared_ptr<RestaurantEntry> FindRestaurant(int regionId) const;
    std::vector<std::shared_ptr<RestaurantEntry>> RestaurantsOfCity(int cityId) const;
    std::shared_ptr<RestaurantEntry> RestaurantOf(int entityId);
    std::shared_ptr<UpgradableEntityEntry> FindEntity(int entityId) const;
    Entities ArrivedIn(const std::vector<std::shared_ptr<RestaurantEntry>>& restaurants);
    void DebugPass(const std::vector<const struct LevelEntry*>& levels);
    bool FixRestaurant(RestaurantEntry& restaurant);
    void FixLevelsBeyondContent(int region);
    void Store();

    int _curCityId = 0;
    int _newKeyCount = 0;

    CLASS(RestaurantProfile, PersistentScriptableObject, _curCityId, BalancePoints, BasePoints, LastLevelId, LevelId,
          Restaurants, ShowedFailReasons, InstantDeliveryEndTime, UnlimitedInstantDeliveryEventId, LastGameWin)
};

}  // namespace Game
