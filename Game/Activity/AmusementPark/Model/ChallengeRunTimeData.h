// The state of one run of a wave challenge: hit points, the skills that it has collected, and how well its waves went,
// from which the reward follows. It hears by itself of what happens in the level and ends with the level's manager.
//
// A buff may be held without being in effect any more; CheckBuff asks for both. What acts like a booster also stands in
// the level's list of boosters, where the kitchen finds it.
#pragma once

#include <map>
#include <memory>

#include "Engine/Core/Math.h"
#include "Game/Activity/AmusementPark/Model/BuffType.h"
#include "Game/Engine.h"

namespace Game {

class ProductHolder;
enum class EffectType : int;

ENUM(WavePerformance, None, LostHp, Perfect, ConsecutivePerfect)

struct BuffEntity {
    Game::BuffType BuffType = Game::BuffType::None;
    SkillGroup Group = SkillGroup::None;
    int Count = 1;  // how often the skill was taken
    int Id = 0;     // the first skill that gave it
    int Value = 0, Value2 = 0;
    bool Efficacy = true;

    int LimitTimes() const;
    bool ReachUpperLimit() const;
};

class ChallengeRunTimeData : public Object {
public:
    explicit ChallengeRunTimeData(int eventId);

    const int EventId;
    int MaxHp = 0;
    int Shield = 0;   // percent of a loss that it takes
    int CurWave = 0;  // waves that are finished
    std::map<BuffType, std::shared_ptr<BuffEntity>> Buffs;
    float RewardControlPoint = 0, ExtraRewardControlPoint = 0;

    int CurHp() const;
    int CurHpCoating() const;  // takes losses before the hit points do
    bool IsFullBlood() const { return CurHp() == MaxHp; }
    bool IsLessHalfBlood() const { return CurHp() * 2 < MaxHp; }
    int WavesOf(WavePerformance performance) const;

    bool CheckBuff(BuffType type) const;
    bool CheckBuff(BuffType type, int& value) const;  // -1 when it isn't held
    bool CheckBuff(BuffType type, int& value, int& value2) const;
    void GetSkill(int skillId);
    void CostBuff(BuffType type);  // one use

    // Faults. A plate is charged once: what was burnt may be thrown away for nothing.
    void CustomerFailToLeave(int customerId);
    void ServeWrongDish(const Handle<ProductHolder>& plate);
    void ProductBurnt(const Handle<ProductHolder>& plate);
    void ProductThrow(const Handle<ProductHolder>& plate);
    // What one would cost, and how much of it the shield takes.
    int GetCustomerDeductedPointAndShieldHp(int customerId, int& shieldHp) const;
    int GetDishDeductedPointAndShieldHp(const Handle<ProductHolder>& plate, BuffType limit, int& shieldHp) const;
    bool CheckIgnoreServerWrongDish(int dishId) const { return _ignoredDishes.contains(dishId); }

    void AddHp(float value);
    void AddMaxHp(int value);
    void SubMaxHpPercent(int percent);
    void AddHpCoating(float value);
    void Rally(int value) { AddHp(static_cast<float>(value)); }

    void AddCurWave(int value);
    int SettlementReward() const;  // the amount of the event's reward item

private:
    void RegisterMessages();
    void HealPercent(int percent);  // of the maximum
    void LosePoints(int lost);      // past the coating
    void SubHpCoating(float value);
    void TransformHpCoating(float rate);
    void IgnoreDish(int dishId);
    void WatchAdWheelAd();
    int CalculateLostHp(int points, int& shieldHp) const;
    void Deduct(BuffType limit, int lost, int shieldHp);
    void DeductDish(const Handle<ProductHolder>& plate, BuffType limit);

    float _curHp = 0, _curHpCoating = 0;
    int _watchAdCount = 0;
    std::map<int, int> _ignoredDishes;  // dishes that serve themselves, and how many of each are on their way
    int _perfectInARow = 0;
    WavePerformance _lastWave = WavePerformance::None, _thisWave = WavePerformance::Perfect;
    std::map<WavePerformance, int> _waves;
};

}  // namespace Game
