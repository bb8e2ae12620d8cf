// A run of a wave challenge: one generated level after another in the same scene, with hit points instead of a goal.
#pragma once

#include "Game/Activity/AmusementPark/Model/BuffType.h"
#include "Game/Restaurant/Manager/LevelManager.h"

namespace Game {

class ChallengeRunTimeData;
struct AmusementParkLevelEntry;
struct BuffEntity;

class AmusementParkManager : public LevelManager {
public:
    Task<> Initialize() override;
    bool OpenPauseWindow() override;
    bool CheckBaseDevicesSpeedUp(float& percentage) override;
    bool IsCanTriggerCloseCall() override;
    float GetCloseCallMoodRate() override;
    bool CheckIgnoreServerWrongDish(int dishId) override;

    int CurWave() const;  // waves that are finished
    bool IsPassLevel() const;
    bool CanChangeRestaurant() const;
    int UsedRestaurantCount() const { return static_cast<int>(_restaurantIds.size()); }

    std::map<BuffType, std::shared_ptr<BuffEntity>> GetBuffs(SkillGroup group) const;  // None: all
    std::shared_ptr<BuffEntity> GetBuffByType(BuffType type) const;
    bool CheckBuff(BuffType type) const;  // held, and in effect
    bool CheckBuff(BuffType type, int& value) const;
    int GetDishDeductedPointAndShieldHp(Handle<ProductHolder> plate, BuffType limit, int& shieldHp) const;
    int GetCustomerDeductedPointAndShieldHp(int customerId, int& shieldHp) const;
    int ShieldMaxCount() const;
    int CurHpCoating() const;
    bool IsFullBlood() const;
    bool IsLessHalfBlood() const;

protected:
    Task<> GameStart() override;
    void CheckGuide() override;
    Task<> ShowGameWin() override;
    void RegisterMessage() override;
    void OnUpdateRunning() override;
    void Settlement(LevelResult result) override;
    LevelResult CheckResult() override;

private:
    void CreateWaveLevelController();
    Task<> PlayNextWave();
    Task<> ShowNextWave();
    Task<> ChangeRestaurant();
    void ShowStatement();

    std::shared_ptr<ChallengeRunTimeData> _runTimeData;
    const AmusementParkLevelEntry* _curLevelEntry = nullptr;
    int _eventId = -1;
    int _maxWave = 0;
    std::vector<int> _restaurantIds;
    bool _isRevived = false, _needChangeRestaurant = false;

    CLASS(AmusementParkManager, LevelManager)
};

}  // namespace Game
