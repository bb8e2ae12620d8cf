/*
 * Keeps the list of effects that act in the current level and tells the kitchen about changes
 * through messages. Boosters and skills enter through the two AddBuff methods, which look for the
 * effect first and change the entry they find instead of adding a second. Callers ask with the
 * Check methods, which spend nothing, and pay for a use with CostBuff, which drops the entry after
 * its last one.
 */
#include "Game/Restaurant/Model/LevelBuffData.h"

#include <cmath>

#include "Engine/Data/Format.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Logging/Logger.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Prop/ConsumablesConfig.h"
#include "Game/PetHome/PetSkillType.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/BuffEffectMessages.h"
#include "Game/Restaurant/Model/BuffMessages.h"

namespace Game {
namespace {

// Marks a skill without a limit of uses; CostBuff never counts it down.
constexpr int AnyNumber = -1;

// The kitchen reacts at once to what it has to show.
void Announce(EffectType type, bool isSkill) {
    switch (type) {
        case EffectType::FlashPot: Messages().DispatchMessage(MessageKey::LevelBuffData_AddBuffFlashPot); break;
        case EffectType::NoBurnt: Messages().DispatchMessage(MessageKey::LevelBuffData_CheckBuffNoBurnt); break;
        case EffectType::MusicalPerformance:
            if (isSkill)
                Messages().DispatchMessage(MessageKey::LevelBuffData_AddCountMusicalPerformance);
            else
                Messages().DispatchMessage(MessageKey::LevelBuffData_AddMusicalPerformance);
            break;
        case EffectType::AutoServer:
            if (!isSkill) Messages().DispatchMessage(MessageKey::LevelBuffData_AddBuffAutoServer);
            break;
        default: break;
    }
}

}  // namespace

LevelBuffEntry::LevelBuffEntry(int boosterId) {
    Id = boosterId;
    const ConsumablesEntry* booster = Config<ConsumablesConfig>().QueryById(boosterId);
    if (!booster) return;
    EffectParam = static_cast<float>(booster->EffectParam);
    EffectType = booster->Effect;
    CostType = booster->CostType;
    // For a booster paid by uses, DurationTime holds their number. Otherwise Count stays 0 and
    // means nothing.
    if (CostType == BuffCostType::CostCount) Count = booster->DurationTime;
}

// Only a positive count makes an effect that is used up; 0 and -1 last for the whole level.
LevelBuffEntry::LevelBuffEntry(int id, float effectParam, Game::EffectType effectType, int count)
    : EffectParam(effectParam),
      EffectType(effectType),
      CostType(count > 0 ? BuffCostType::CostCount : BuffCostType::Normal),
      Count(count) {
    Id = id;
}

std::shared_ptr<LevelBuffEntry> LevelBuffData::QueryByEffectType(EffectType type) const {
    for (const auto& buff : Entries)
        if (buff->EffectType == type) return buff;
    return nullptr;
}

std::shared_ptr<LevelBuffEntry> LevelBuffData::QueryByEffectType(EffectType type, BuffCostType costType) const {
    auto buff = QueryByEffectType(type);
    return buff && buff->CostType == costType ? buff : nullptr;
}

void LevelBuffData::AddBuff(int boosterId, bool isRestaurantPauseWindow) {
    const ConsumablesEntry* booster = Config<ConsumablesConfig>().QueryById(boosterId);
    if (!booster) {
        Logger::Error(Format("[LevelBuffData] there is no booster {0}", boosterId));
        return;
    }
    if (auto buff = QueryByEffectType(booster->Effect)) {
        // A booster for the whole level lifts the limit of an effect that had counted uses, as
        // CostBuff then no longer finds it. Strength and Count stay as they were.
        if (booster->CostType == BuffCostType::Normal) buff->CostType = BuffCostType::Normal;
    } else {
        Entries.push_back(std::make_shared<LevelBuffEntry>(boosterId));
        if (isRestaurantPauseWindow) Messages().DispatchMessage(MessageKey::RestaurantPause_AddBuff, Entries.back());
    }
    Announce(booster->Effect, false);
}

void LevelBuffData::AddBuff(int id, float effectParam, EffectType effectType, int count) {
    if (auto buff = QueryByEffectType(effectType)) {
        // Only this effect grows stronger: 10 and 5 make 15. The others keep the strength they
        // began with.
        if (effectType == EffectType::DeviceBaseSpeedUp) buff->EffectParam += effectParam;
        // Uses add up, 2 and 3 to 5, but unlimited on either side makes the sum unlimited.
        buff->Count = buff->Count == AnyNumber || count == AnyNumber ? AnyNumber : buff->Count + count;
    } else {
        Entries.push_back(std::make_shared<LevelBuffEntry>(id, effectParam, effectType, count));
    }
    Announce(effectType, true);
}

void LevelBuffData::CostBuff(EffectType type, bool removeItem) {
    auto buff = QueryByEffectType(type, BuffCostType::CostCount);
    // A counted effect that later became unlimited is still of the type CostCount. Without the
    // test for -1 it would fall to -2 and be removed.
    if (!buff || buff->Count == AnyNumber) return;
    if (--buff->Count <= 0) {
        // The local pointer keeps the entry alive while it leaves the list. This comes before the
        // message, so whoever reacts to it no longer finds the effect.
        std::erase(Entries, buff);
        if (type == EffectType::NoBurnt || type == EffectType::NoThrowAway || type == EffectType::ServeWrongDish)
            Messages().DispatchMessage(MessageKey::LevelBuffData_LostBuff, type, true);
    }
    if (removeItem) Messages().DispatchMessage(MessageKey::LevelBuffData_CostBuff, type);
}

bool LevelBuffData::CheckBuffEnable(EffectType type, float& value) const {
    auto buff = QueryByEffectType(type);
    value = buff ? buff->EffectParam : 0;
    if (!buff || type != EffectType::OrganicFood) return buff != nullptr;
    // Outside a level there are no statistics, and the pet skill counts as 0.
    float skill = Level() && Level()->LevelStatistics
                      ? Level()->LevelStatistics->PetSkill(PetSkillType::AddOrganicFoodEffectiveness)
                      : 0;
    if (skill == 0) return true;
    // In double, and a little less: 20 x 1.25 must stay 25.
    value = static_cast<float>(std::ceil(static_cast<double>(value) * (100.0 + skill) / 100.0 - 1e-6));
    return true;
}

bool LevelBuffData::CheckMaxNoBurntEnable() const {
    auto buff = QueryByEffectType(EffectType::NoBurnt);
    return buff && buff->EffectParam == -1;
}

// The parameter is a percentage on top of normal speed: 50 gives 1.5. Without the effect the value
// is 1, so a caller can multiply by it either way.
bool LevelBuffData::CheckFlashPotEnable(float& value, bool& isMax) const {
    auto buff = QueryByEffectType(EffectType::FlashPot);
    value = buff ? buff->EffectParam / 100 + 1 : 1;
    isMax = buff && buff->EffectParam == 100;
    return buff != nullptr;
}

std::vector<EffectType> LevelBuffData::GetEnableEffects() const {
    std::vector<EffectType> effects;
    for (const auto& buff : Entries) effects.push_back(buff->EffectType);
    return effects;
}

std::vector<int> LevelBuffData::GetEnablePropIds() const {
    std::vector<int> ids;
    for (const auto& buff : Entries) ids.push_back(buff->Id);
    return ids;
}

// The entries are shared with the list, not copied. One of them can have a Count of -1, if an
// unlimited skill was added to a counted effect.
std::vector<std::shared_ptr<LevelBuffEntry>> LevelBuffData::GetAllCountBuff() const {
    std::vector<std::shared_ptr<LevelBuffEntry>> counted;
    for (const auto& buff : Entries)
        if (buff->CostType == BuffCostType::CostCount) counted.push_back(buff);
    return counted;
}

}  // namespace Game
