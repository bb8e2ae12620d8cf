// The running record of one level. It counts by itself from the level's messages; everybody may read it, and whoever
// changes a number uses the operations, which tell the display.
#pragma once

#include <map>
#include <memory>
#include <vector>

#include "Engine/Core/Handle.h"
#include "Game/Engine.h"

namespace Game {

class CustomerEntity;
class Expense;
class ProductHolder;
enum class LevelGoal : int;
enum class PetSkillType : int;

struct LevelStatistics : Object {
    float CurGolds = 0;  // all coins of the level
    float DishGoldsPart = 0, TipGoldsPart = 0;
    int HundredthsOfPrices = 0;  // of a coin: what whole prices have left over so far, less than one
    int CurComboGolds = 0;
    int ExtraGolds = 0;
    float PetIncreasingDishGoldsPart = 0, PetIncreasingTipGoldsPart = 0;
    int PetIncreasingComboGolds = 0;
    int CurDishCount = 0, CurLikeCount = 0, HeartCount = 0;
    int CurCombo = 0;  // the highest
    int CurRecordCombo = 0;
    int CurServerCustomerCount = 0, CurLostCustomerCount = 0;
    int CurCreateCustomerCount = 0, LeftCustomerCount = 0, KillCustomerCount = 0;
    int ExtraCustomer = 0;
    int ThrowCount = 0, BurntCount = 0, ServeWrongDishCount = 0;
    float IntervalTime = 0;  // seconds that count against the limit
    float TotalCostFreezingTime = 0;
    float ExtraLimitTimer = 0;
    float FreezingTime = 0, AutoServerTime = 0, IncreaseComboGoldTime = 0, CloseCallCd = 0;  // seconds left
    float DeviceSpeedRate = 1;
    float ExtraCustomerHeart = 0;
    float ExtraCustomerRate = 0;  // percent that patience runs slower
    int UsePropItem = 0;
    bool IsUsePropResume = false;
    bool DisableRecoverHeart = false;
    int LevelScore = 0;

    LevelStatistics();
    void Initialize();                        // listens from now on
    void UnregisterMessages() { EndLife(); }  // the numbers stay for whoever still holds them

    // Whole coins. What the parts lose by rounding counts as dishes.
    int CurDishGolds() const;
    int TipGolds() const;
    int SumGolds() const;  // what a win pays
    int PetIncreasingDishGolds() const;
    int PetIncreasingTipGolds() const;
    int PetIncreasingGolds() const;
    float ComboPerDish() const;  // 0 while there are no dishes
    int GetGameCurGoalValue(LevelGoal goal) const;

    bool IsAutoServer() const { return AutoServerTime > 0 || _autoServerByProp; }
    bool IsAutoServerByProp() const { return _autoServerByProp; }
    bool IsFreezingTime() const { return FreezingTime > 0; }
    bool IsIncreaseComboGold() const { return IncreaseComboGoldTime > 0; }
    bool IsCanCloseCall() const { return CloseCallCd <= 0; }

    void AddIntervalTime(float seconds);  // one frame of a running level
    void AddGold(float value);
    void AddDishGold(float value);
    void AddTipGolds(float value);
    void AddComboGolds(int coins, int petPart);
    void AddExtraGolds(int value) { ExtraGolds += value; }
    void AddLikeCount(int value);
    void AddDishCount(int value);
    void AddHeartCount(int value);
    void AddExtraCustomer(int value);
    void AddExtraLimitTimer(float seconds);
    void AddExtraCustomerHeart(float value) { ExtraCustomerHeart += value; }
    void AddExtraCustomerRate(float value) { ExtraCustomerRate += value; }
    void UpdateDeviceSpeedRate(int percentage) { DeviceSpeedRate = 1 + percentage / 100.0f; }
    void RelieveLimitTarget();  // forgets the faults that ended the level
    void RestCustomer();        // a new wave

    // Skills that a pet brought along. Asking for the values of AddLimitTime takes it away.
    void AddReservePetSkill(PetSkillType type, const std::vector<float>& values);
    bool CheckReservePetSkill(PetSkillType type) const;
    bool CheckReservePetSkill(PetSkillType type, std::vector<float>& values);
    float PetSkill(PetSkillType type) const;  // its first value; 0 when no pet brought it
    const std::map<PetSkillType, std::vector<float>>& GetReservePetSkills() const { return _reservePetSkill; }
    bool CheckBaseDevicesSpeedUp(float& percentage) const;

private:
    void GetExpense(Handle<Expense> payment);
    void GetExtraGoal(int value);
    void CheckGoalChanged(LevelGoal kind);

    bool _autoServerByProp = false;  // for the whole level
    std::map<PetSkillType, std::vector<float>> _reservePetSkill;
};

}  // namespace Game
