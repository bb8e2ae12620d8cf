// The effects that act in the level being played: boosters chosen for it and skills won in it. Each effect is there at
// most once. It lasts for the whole level or has a number of uses, which whoever applies it spends with CostBuff.
#pragma once

#include <memory>
#include <vector>

#include "Game/Common/DataConfiguration/DataCollection.h"
#include "Game/Common/Prop/ConsumableType.h"

namespace Game {

struct LevelBuffEntry : DataEntry {
    float EffectParam = 0;  // its strength: per cent, or what the effect makes of it
    Game::EffectType EffectType = Game::EffectType::None;
    BuffCostType CostType = BuffCostType::Normal;
    int Count = 0;  // uses left; -1: any number

    LevelBuffEntry() = default;
    explicit LevelBuffEntry(int boosterId);
    LevelBuffEntry(int id, float effectParam, Game::EffectType effectType, int count);

    CLASS(LevelBuffEntry, DataEntry, EffectParam, EffectType, CostType, Count)
};

struct LevelBuffData {
    std::vector<std::shared_ptr<LevelBuffEntry>> Entries;

    std::shared_ptr<LevelBuffEntry> QueryByEffectType(EffectType type) const;  // null when it doesn't act
    std::shared_ptr<LevelBuffEntry> QueryByEffectType(EffectType type, BuffCostType costType) const;
    std::shared_ptr<LevelBuffEntry> GetBuffByType(EffectType type) const { return QueryByEffectType(type); }

    void AddBuff(int boosterId, bool isRestaurantPauseWindow);
    void AddBuff(int id, float effectParam, EffectType effectType,
                 int count);                          // a skill; a second one adds to the first
    void CostBuff(EffectType type, bool removeItem);  // removeItem: shows it, too
    void Reset() { Entries.clear(); }

    bool CheckBuffEnable(EffectType type) const { return QueryByEffectType(type) != nullptr; }
    bool CheckBuffEnable(EffectType type, float& value) const;  // with its strength, 0 when it doesn't act
    bool CheckMaxNoBurntEnable() const;                         // food never burns
    bool CheckFlashPotEnable(float& value, bool& isMax) const;  // how many times faster; isMax: done at once

    std::vector<EffectType> GetEnableEffects() const;
    std::vector<int> GetEnablePropIds() const;
    std::vector<std::shared_ptr<LevelBuffEntry>> GetAllCountBuff() const;
};

}  // namespace Game
