// A run of a wave challenge: one generated level after another in the same scene, with hit points instead of a goal.
#pragma once

#include "Game/Activity/AmusementPark/Model/BuffType.h"
#include "Game/Restaurant/Manager/LevelManager.h"

namespace Game {

class ChallengeRunTimeData;
class ChallengeTargetHud;
class CustomerEntity;
class ProductHolder;
struct AmusementParkLevelEntry;
struct BuffEntity;
struct Reward;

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
    Handle<ChallengeTargetHud> Display() const;
    void CreateWaveLevelController();
    bool IsLastWave() const;

    // From one wave to the next.
    Task<> PlayNextWave();
    Task<> EndWave();
    Task<> ShowNextWave();
    Task<> ChangeRestaurant();
    Task<> PlaceRestaurant(int restaurantId);
    Task<> ChooseSkill(SkillGroup group);
    Task<> ShowWheel(bool isFree);
    void CostWaveBuff();
    void CheckRestaurantGuide();
    Task<> ShowPauseWindow();

    // The end of the run.
    Task<> ShowRallyEffect(int hitPoints);
    Task<> ShowReviveWindow();
    void ShowStatement();
    std::vector<Reward> SettlementReward() const;

    // What happens while a wave is played.
    void LostCustomer(int customerId, int value, Handle<SceneObject> customer);
    void BurnFood(Handle<ProductHolder> plate, int value, Handle<SceneObject> place);
    void ThrowFood(Handle<ProductHolder> plate, int value, Handle<SceneObject> place);
    void ServeWrong(Handle<ProductHolder> plate, int value, Handle<SceneObject> place);
    void ServerComplete(Handle<CustomerEntity> customer, bool isPlayerTouch, bool isFinished, Vec3 orderPosition);
    void CheckCustomerEncouragement(Vec3 place);
    bool IsLucky(BuffType type) const;  // its value is a chance

    std::shared_ptr<ChallengeRunTimeData> _runTimeData;
    const AmusementParkLevelEntry* _curLevelEntry = nullptr;  // of the wave that is played
    int _eventId = -1;
    int _maxWave = 0;
    std::vector<int> _restaurantIds;  // in the order of the run
    bool _isRevived = false, _needChangeRestaurant = false;

    CLASS(AmusementParkManager, LevelManager)
};

}  // namespace Game
