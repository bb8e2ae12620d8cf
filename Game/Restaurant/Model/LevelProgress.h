// How far the player has come through the levels, and how well each one went. A level counts as passed when the highest
// one won has a higher id; which level comes next is up to the table's order.
#pragma once

#include <string>

#include "Game/Restaurant/Model/RestaurantRecords.h"

namespace Game {

class LevelProgress : public RestaurantRecords {
public:
    double BalancePoints = 0, BasePoints = 0;  // of the dynamic difficulty
    int LastLevelId = 0;                       // last started
    int LevelId = 0;                           // highest won; 0: none
    bool LastGameWin = false;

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

    // Single levels, by id.
    void UpdatePassedLevel(int levelUid, int levelScore, int levelRecord, int combo);
    int GetLevelScore(int levelUId);
    int GetLevelGoal(int levelUId);  // the best result
    int GetLevelCombo(int levelUId);

    // The extra level that a restaurant offers when all others are won.
    int GetExtraLevelOnRegion(int region);
    void ReRandomExtraLevel(int region);
    void OnExtraLevelWin(int region);   // two of them make the next ones harder
    void OnExtraLevelFail(int region);  // three of them make the next ones easier

    void SetBalancePoints(double value);
    void SetBasePoints(double value);
    void SetGameResult(bool state);
    bool CheckNeedShowedFailReason(const std::string&) const { return false; }
};

}  // namespace Game
