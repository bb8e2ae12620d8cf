/*
 * Turns what happens in a level into hit points, held skills and wave grades. Messages and direct
 * calls lead to the same few methods: GetSkill records a buff and carries out its immediate
 * effect, while a fault goes through CalculateLostHp and Deduct to AddHp, which takes from the
 * coating before the hit points. Deduct also marks the current wave, AddCurWave turns that mark
 * into a count when the wave is over, and SettlementReward reads the counts at the end. When the
 * hit points, rounded down, reach zero, a message tells the rest of the game.
 */
#include "Game/Activity/AmusementPark/Model/ChallengeRunTimeData.h"

#include <algorithm>
#include <cmath>

#include "Engine/Core/Log.h"
#include "Engine/Core/Random.h"
#include "Engine/Data/Numbers.h"
#include "Game/Activity/AmusementPark/ChallengeGuestMessages.h"
#include "Game/Activity/AmusementPark/ChallengeHpMessages.h"
#include "Game/Activity/AmusementPark/ChallengePowerMessages.h"
#include "Game/Activity/AmusementPark/ChallengeSkillMessages.h"
#include "Game/Activity/AmusementPark/ChallengeWaveMessages.h"
#include "Game/Activity/AmusementPark/Model/AmusementParkConfig.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Prop/ChallengeTokenMessages.h"
#include "Game/Common/Utilities/Common.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/BuffMessages.h"
#include "Game/Restaurant/Model/CustomerConfig.h"
#include "Game/Restaurant/Model/DishGroupConfig.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/RestaurantEntity/Model/ProductHolder.h"

namespace Game {
namespace {

constexpr int ImportantSeat = 4;  // that important customers take away
constexpr float IgnoreSeconds = 1;

// Hit points for a plate with one ingredient, and with more. The rows are the types of dish groups.
struct Price {
    // Single is charged for a plate with one ingredient, Whole for any other.
    int Single, Whole;
};
// Types 1 and 2 share the first row, type 3 takes the second and type 4 the third. A wrongly
// served plate of type 3 costs 100 with one ingredient and 120 with more. Other types, and limits
// without a table, cost nothing.
Price PriceOf(BuffType limit, int groupType) {
    static const std::map<BuffType, std::array<Price, 3>> prices = {
        {BuffType::DoNotBurnAnything, {{{240, 260}, {160, 180}, {120, 140}}}},
        {BuffType::DoNotThrowFood, {{{220, 240}, {140, 160}, {100, 120}}}},
        {BuffType::DoNotServeWrong, {{{140, 200}, {100, 120}, {70, 100}}}},
    };
    // find, since the table is const and most kinds of buff have no entry in it.
    auto found = prices.find(limit);
    if (found == prices.end() || groupType < 1 || groupType > 4) return {0, 0};
    return found->second[static_cast<size_t>(std::max(0, groupType - 2))];
}

}  // namespace

int BuffEntity::LimitTimes() const {
    return Config<AmusementParkSkillConfig>().GetLimitTimes(Id);
}
// Count starts at 1 when the buff is made, so a limit of 1 is reached by the first taking. Skills
// that don't stack, or whose limit is -1, never reach one.
bool BuffEntity::ReachUpperLimit() const {
    const AmusementParkSkillEntry* skill = Config<AmusementParkSkillConfig>().QueryById(Id);
    return skill && skill->TriggerType == TriggerType::Stacking && skill->LimitTimes != -1 &&
           Count >= skill->LimitTimes;
}

// The hit points are set before the debuffs are taken, because a debuff may cut the maximum or
// halve what is there. The control point drawn here decides where between the least and the most
// rate the reward will lie.
ChallengeRunTimeData::ChallengeRunTimeData(int eventId) : EventId(eventId) {
    const auto& events = Config<AmusementParkConfig>();
    MaxHp = events.GetInitHp(eventId);
    _curHp = static_cast<float>(MaxHp);
    if (const AmusementParkEntry* event = events.QueryById(eventId))
        for (int skill : event->Debuffs) GetSkill(skill);
    RewardControlPoint = Random::Shared().Range(0.4f, 0.6f);
    RegisterMessages();
}

void ChallengeRunTimeData::RegisterMessages() {
    using namespace MessageKey;
    Messages().RegisterMessage(Challenge_AddWave, this, &ChallengeRunTimeData::AddCurWave);
    Messages().RegisterMessage(Challenge_GetSkill, this, &ChallengeRunTimeData::GetSkill);
    Messages().RegisterMessage(Challenge_WatchAdWheelAd, this, &ChallengeRunTimeData::WatchAdWheelAd);
    Messages().RegisterMessage(Challenge_TriggerAllYouCanEat, this, &ChallengeRunTimeData::IgnoreDish);
    Messages().RegisterMessage(Challenge_TransformHpCoating, this, &ChallengeRunTimeData::TransformHpCoating);
    Messages().RegisterMessage(Challenge_CostHpCoating, this, &ChallengeRunTimeData::SubHpCoating);
    // The lambdas below capture a bare this, so they may run only while the run exists; self names
    // the object that they belong to.
    LifeId self(this);
    Messages().RegisterMessage(ConsumablesData_ChallengeToken, self,
                               [this] { HealPercent(Config<AmusementParkConfig>().GetResurrectValue(EventId)); });
    // The message names the booster's effect, while Buffs is sorted by kind of buff, hence the
    // translation.
    Messages().RegisterMessage(LevelBuffData_CostBuff, self, [this](EffectType booster) {
        CostBuff(LevelManager::GetBuffTypeByEffectType(booster));
    });
    Messages().RegisterMessage(Challenge_CustomerEncouragement, self,
                               [this](Vec3, float ratio) { AddHp(static_cast<float>(MaxHp) * ratio); });
    Messages().RegisterMessage(Challenge_AddHpByEnergyHormones, self, [this](float amount, Vec3) { AddHp(amount); });
    Messages().RegisterMessage(Challenge_TriggerSuperDiningCar, self, [this](float percent) {
        // A share of the present hit points, not of the maximum, and the coating doesn't soften
        // it: 10 percent of 250 takes 25.
        LosePoints(static_cast<int>(_curHp / 100 * percent));
        Messages().DispatchMessage(Challenge_ChangeHp, CurHp());
    });
}

// Rounded down, so a remainder of 0.6 shows as 0 and counts as having lost everything.
int ChallengeRunTimeData::CurHp() const {
    return FloorToInt(_curHp);
}
int ChallengeRunTimeData::CurHpCoating() const {
    return FloorToInt(_curHpCoating);
}
int ChallengeRunTimeData::WavesOf(WavePerformance performance) const {
    // Looked up without operator[], which would add an entry and can't be used in a const method.
    auto found = _waves.find(performance);
    return found == _waves.end() ? 0 : found->second;
}

// Hit points.

void ChallengeRunTimeData::AddHp(float value) {
    // Only a whole point of coating absorbs anything; a fraction below 1 is left alone. With a
    // coating of 12.5, a loss of 30 uses it up and takes 17.5 from the hit points.
    if (value < 0 && CurHpCoating() >= 1) {
        float absorbed = std::min(-value, _curHpCoating);
        SubHpCoating(absorbed);
        value += absorbed;
        // The coating took the entire loss, so the hit points stay untouched and needn't be
        // checked.
        if (value == 0) return;
    }
    _curHp = std::clamp(_curHp + value, 0.0f, static_cast<float>(MaxHp));
    // Tests the rounded value, and the message goes out again with each further call that leaves
    // it at zero.
    if (CurHp() <= 0) Messages().DispatchMessage(MessageKey::Challenge_LostAllHp);
}

void ChallengeRunTimeData::LosePoints(int lost) {
    _curHp = std::clamp(_curHp - static_cast<float>(lost), 0.0f, static_cast<float>(MaxHp));
    if (CurHp() <= 0) Messages().DispatchMessage(MessageKey::Challenge_LostAllHp);
}

void ChallengeRunTimeData::HealPercent(int percent) {
    // Whole-number arithmetic drops the fraction: 33 percent of 250 heals 82.
    AddHp(static_cast<float>(MaxHp * percent / 100));
}
void ChallengeRunTimeData::AddMaxHp(int value) {
    // The maximum has to rise first, since AddHp cuts at it. A run at 100 of 100 that gains 20
    // ends at 120 of 120.
    MaxHp += value;
    AddHp(static_cast<float>(value));
}
void ChallengeRunTimeData::SubMaxHpPercent(int percent) {
    // Rounded down: 15 percent off 250 leaves 212. The present hit points drop only when they lie
    // above the new maximum.
    MaxHp = MaxHp * (100 - percent) / 100;
    _curHp = std::clamp(_curHp, 0.0f, static_cast<float>(MaxHp));
}

void ChallengeRunTimeData::AddHpCoating(float value) {
    _curHpCoating += value;
    Messages().DispatchMessage(MessageKey::Challenge_UpdateHpCoating, _curHpCoating);
}
void ChallengeRunTimeData::SubHpCoating(float value) {
    // Takes no more than there is, so the coating can't fall below zero this way, and goes through
    // AddHpCoating to have the change announced.
    AddHpCoating(-std::min(value, _curHpCoating));
}
// Trades coating for hit points, rate of them for each point, and spends only what is needed. With
// 70 of 100 hit points, a coating of 20 and a rate of 2, 15 points of coating fill the missing 30
// and 5 remain.
void ChallengeRunTimeData::TransformHpCoating(float rate) {
    // The rate is a divisor below, so zero has to be ruled out.
    if (rate <= 0) return;
    float missing = static_cast<float>(MaxHp - CurHp());
    float used = std::min(_curHpCoating, missing / rate);
    // missing is counted from the rounded-down hit points and may be a fraction too large; the
    // minimum keeps that from passing MaxHp.
    _curHp = std::min(_curHp + used * rate, static_cast<float>(MaxHp));
    _curHpCoating -= used;
    Messages().DispatchMessage(MessageKey::Challenge_ChangeHp, CurHp());
    Messages().DispatchMessage(MessageKey::Challenge_UpdateHpCoating, _curHpCoating);
}

// Skills.

bool ChallengeRunTimeData::CheckBuff(BuffType type) const {
    auto held = Buffs.find(type);
    return held != Buffs.end() && held->second->Efficacy;
}
bool ChallengeRunTimeData::CheckBuff(BuffType type, int& value) const {
    int value2 = 0;
    return CheckBuff(type, value, value2);
}
bool ChallengeRunTimeData::CheckBuff(BuffType type, int& value, int& value2) const {
    auto held = Buffs.find(type);
    // Both values are written even when the buff is held but no longer in effect, so a caller has
    // to go by the result and not by the values.
    value = held == Buffs.end() ? -1 : held->second->Value;
    value2 = held == Buffs.end() ? -1 : held->second->Value2;
    return CheckBuff(type);
}

// Taking a kind that is already held adds to its one entry. The effects further down use the value
// of this skill alone, not the sum, because earlier takings have already had theirs.
void ChallengeRunTimeData::GetSkill(int skillId) {
    const AmusementParkSkillEntry* skill = Config<AmusementParkSkillConfig>().QueryById(skillId);
    if (!skill) return Log::Error("There is no skill " + std::to_string(skillId) + " for wave challenges");
    int value = skill->BuffValue, value2 = skill->BuffValue2;
    // Heals at once and leaves nothing behind, so it never appears in Buffs and has no count.
    if (skill->BuffType == BuffType::EnergyDrink) return HealPercent(value);

    if (auto held = Buffs.find(skill->BuffType); held == Buffs.end()) {
        Buffs[skill->BuffType] = std::make_shared<BuffEntity>(BuffEntity{
            .BuffType = skill->BuffType, .Group = skill->Group, .Id = skillId, .Value = value, .Value2 = value2});
    } else {
        BuffEntity& buff = *held->second;
        // A skill at its limit does nothing at all: neither the sums nor the effects below are
        // touched.
        if (buff.ReachUpperLimit()) return;
        buff.Value += value;
        buff.Value2 += value2;
        ++buff.Count;
    }

    LevelInfo& level = PersistentObjectLocator::Get<LevelInfo>();
    auto addBooster = [&](EffectType effect, int strength, int uses) {
        level.LevelBuffs.AddBuff(skillId, static_cast<float>(strength), effect, uses);
    };
    // May be empty, so what needs the manager is skipped without one, while the buff itself is
    // still recorded.
    Handle<LevelManager> manager = Level();
    auto addPatience = [&](int hearts) {
        if (manager) manager->LevelStatistics->AddExtraCustomerHeart(static_cast<float>(hearts));
    };
    switch (skill->BuffType) {
        case BuffType::IncreaseMaxHp: return AddMaxHp(value);
        case BuffType::ChangePet: level.PetId = value; return;
        case BuffType::IncreaseCustomerHeart: return addPatience(value);
        case BuffType::ImpatientCustomer: return addPatience(-value);
        case BuffType::Shield: Shield += value; return;
        // The faster devices are paid for with a part of the maximum hit points, given by the
        // second value.
        case BuffType::Maintainer: addBooster(EffectType::DeviceBaseSpeedUp, value, -1); return SubMaxHpPercent(value2);
        case BuffType::ImportantCustomers:
            if (manager) manager->DisableSeat(ImportantSeat);
            return;
        case BuffType::ServeWrongDish: return addBooster(EffectType::ServeWrongDish, 0, value);
        case BuffType::NoThrowAway: return addBooster(EffectType::NoThrowAway, 0, value);
        case BuffType::NoBurnt: return addBooster(EffectType::NoBurnt, value, value);
        case BuffType::MusicalPerformance: return addBooster(EffectType::MusicalPerformance, value2, value);
        case BuffType::FlashPot: return addBooster(EffectType::FlashPot, 100, value);
        case BuffType::Excited: return HealPercent(value);
        case BuffType::ChangeRestaurant: return Messages().DispatchMessage(MessageKey::Challenge_ChangeRestaurant);
        // Half is rounded down, so this alone never takes the last point: 75 falls to 38, and 1
        // stays 1. The coating doesn't help.
        case BuffType::LoseHalfOfEnergy: return LosePoints(CurHp() / 2);
        case BuffType::RuthlessCustomer:
            return Messages().DispatchMessage(MessageKey::Challenge_TriggerRuthlessCustomer, true);
        default: return;  // whoever it concerns asks for it
    }
}

void ChallengeRunTimeData::CostBuff(BuffType type) {
    auto held = Buffs.find(type);
    if (held == Buffs.end()) return;
    BuffEntity& buff = *held->second;
    if (type == BuffType::Rally) {
        // The entry stays, so that the skill still counts as held, but CheckBuff answers false
        // from now on. Taking it again doesn't set Efficacy back.
        buff.Efficacy = false;
        return;
    }
    // Excited is used up whole, whatever its value. left is a copy, because erasing the entry may
    // destroy the buff that it was read from.
    int left = buff.Value = type == BuffType::Excited ? 0 : buff.Value - 1;
    if (left < 1) Buffs.erase(held);
    // Sent after the removal, so that listeners who ask for the buff see the new state. A left
    // below 1 tells them that it is gone.
    Messages().DispatchMessage(MessageKey::Challenge_CostBuff, type, left);
}

// Faults.

int ChallengeRunTimeData::CalculateLostHp(int points, int& shieldHp) const {
    float factor = 1;
    if (auto twice = Buffs.find(BuffType::DoubleDeduction); twice != Buffs.end())
        factor = static_cast<float>(twice->second->Count + 1);
    if (auto important = Buffs.find(BuffType::ImportantCustomers); important != Buffs.end())
        factor += static_cast<float>(important->second->Value) / 100;
    if (Buffs.contains(BuffType::Excited)) factor += 1;
    int lost = static_cast<int>(factor * static_cast<float>(points));
    int passes = std::max(0, 100 - Shield);
    // Adding 99 rounds up what gets through, so the shield's share is rounded down: of 5 points a
    // shield of 30 stops only 1. A shield of 100 or more stops everything.
    shieldHp = lost - (lost * passes + 99) / 100;
    return lost;
}

int ChallengeRunTimeData::GetCustomerDeductedPointAndShieldHp(int customerId, int& shieldHp) const {
    return CalculateLostHp(Config<CustomerConfig>().GetDeductPoints(customerId), shieldHp);
}

int ChallengeRunTimeData::GetDishDeductedPointAndShieldHp(const Handle<ProductHolder>& plate, BuffType limit,
                                                          int& shieldHp) const {
    // Set before the early return, so that the caller never reads an unset value.
    shieldHp = 0;
    if (!plate) return 0;
    Price price = PriceOf(limit, Config<DishGroupConfig>().GetType(plate->DishGroupId));
    return CalculateLostHp(plate->IsSingleFood() ? price.Single : price.Whole, shieldHp);
}

// The common end of all faults. The amount in the message is what is left after the shield but
// before the coating, and AddHp may already have announced the end of the run by then.
void ChallengeRunTimeData::Deduct(BuffType limit, int lost, int shieldHp) {
    int taken = lost - shieldHp;
    if (taken > 0) AddHp(static_cast<float>(-taken));
    Messages().DispatchMessage(MessageKey::Challenge_TriggerLimit, EnumName(limit), taken,
                               PersistentObjectLocator::Get<LevelInfo>().LevelId());
    // Even a fault that the shield has covered completely spoils the wave.
    _thisWave = WavePerformance::LostHp;
}

void ChallengeRunTimeData::DeductDish(const Handle<ProductHolder>& plate, BuffType limit) {
    int shieldHp = 0;
    int lost = GetDishDeductedPointAndShieldHp(plate, limit, shieldHp);
    // ProductThrow reads this mark, so the plate isn't charged again when it lands in the bin.
    if (plate) plate->HaveDeductedPoint = true;
    Deduct(limit, lost, shieldHp);
}

void ChallengeRunTimeData::CustomerFailToLeave(int customerId) {
    int shieldHp = 0;
    int lost = GetCustomerDeductedPointAndShieldHp(customerId, shieldHp);
    Deduct(BuffType::DoNotLostAnyCustomer, lost, shieldHp);
}
void ChallengeRunTimeData::ServeWrongDish(const Handle<ProductHolder>& plate) {
    DeductDish(plate, BuffType::DoNotServeWrong);
}
void ChallengeRunTimeData::ProductBurnt(const Handle<ProductHolder>& plate) {
    DeductDish(plate, BuffType::DoNotBurnAnything);
}
void ChallengeRunTimeData::ProductThrow(const Handle<ProductHolder>& plate) {
    // Without a plate there is no mark to read; the fault then costs nothing but still counts
    // against the wave.
    if (!plate || !plate->HaveDeductedPoint) DeductDish(plate, BuffType::DoNotThrowFood);
}

// Counts, because the same dish may come again before the first second is over. Two calls half a
// second apart give 2, then 1, and the entry goes with the second timer.
void ChallengeRunTimeData::IgnoreDish(int dishId) {
    ++_ignoredDishes[dishId];
    Common::DelayCallLinkObj(this, IgnoreSeconds, [this, dishId] {
        // The entry has to be erased and not left at zero, since CheckIgnoreServerWrongDish only
        // asks whether it exists.
        if (--_ignoredDishes[dishId] < 1) _ignoredDishes.erase(dishId);
    });
}

// Waves.

void ChallengeRunTimeData::AddCurWave(int value) {
    CurWave += value;
    if (_thisWave == WavePerformance::Perfect && _lastWave == WavePerformance::Perfect) {
        ++_waves[WavePerformance::ConsecutivePerfect];
        // The first perfect wave of a row isn't counted in it, so the bonus comes with the fifth,
        // ninth and so on, and stops at 0.3.
        if (++_perfectInARow % 4 == 0) ExtraRewardControlPoint = std::min(ExtraRewardControlPoint + 0.1f, 0.3f);
    } else {
        _perfectInARow = 0;
        int count = ++_waves[_thisWave];
        // The third and the eighth wave with a loss each lower the reward, once per run.
        if (_thisWave == WavePerformance::LostHp && (count == 3 || count == 8)) ExtraRewardControlPoint -= 0.1f;
    }
    _lastWave = _thisWave;
    // A wave is perfect until Deduct says otherwise.
    _thisWave = WavePerformance::Perfect;
}

void ChallengeRunTimeData::WatchAdWheelAd() {
    // Each advert is worth more than the one before: 0.1, 0.2, 0.3, so three of them add 0.6.
    RewardControlPoint += static_cast<float>(++_watchAdCount) * 0.1f;
}

int ChallengeRunTimeData::SettlementReward() const {
    const AmusementParkEntry* event = Config<AmusementParkConfig>().QueryById(EventId);
    if (!event) return 0;
    const auto& rates = event->StandardForEvaluation;
    // Where the rate lies between least and most. With rates from 10 to 20 and a share of 0.5,
    // each wave earns 15, and four waves 60.
    float share = RewardControlPoint + ExtraRewardControlPoint;
    auto earned = [&](int least, int most, WavePerformance performance) {
        float rate = static_cast<float>(least) + static_cast<float>(most - least) * share;
        return rate * static_cast<float>(WavesOf(performance));
    };
    // The fraction is dropped once, from the sum, and not from each part.
    return static_cast<int>(
        earned(rates.LostHpMin, rates.LostHpMax, WavePerformance::LostHp) +
        earned(rates.PerfectMin, rates.PerfectMax, WavePerformance::Perfect) +
        earned(rates.ConsecutivePerfectMin, rates.ConsecutivePerfectMax, WavePerformance::ConsecutivePerfect));
}

}  // namespace Game
