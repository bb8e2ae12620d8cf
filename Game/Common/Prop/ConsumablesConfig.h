// What the player holds by count: boosters, second chances, pet food, hearts, passes. A booster has a row for each of
// its levels; a row with Flag -1 is disabled and only there for those who still hold it.
#pragma once

#include <string>
#include <vector>

#include "Game/Common/Prop/ConsumableType.h"
#include "Game/Common/Prop/ItemEntry.h"

namespace Game {

struct ConsumablesEntry : ItemEntry {
    int DurationTime = 0;  // minutes of the kinds that last; -1 marks an instant delivery that is a single piece
    int Price = 0;         // gems for one
    BuffCostType CostType = BuffCostType::Normal;
    EffectType Effect = EffectType::None;
    int EffectParam = 0;  // seconds, customers, per cent, a pet quality, or the booster that a pass is for
    int Flag = 0;
    int Lv = -1;  // within its effect, from 1; -1 for kinds without levels
    ConsumableType Type = ConsumableType::None;
    int MinLevel = 0;  // id of the level that unlocks it
    int BoostUpgrade = 0;
    std::string BoostType;
    int DonateForGuilldCoins = 0;  // above 0: the guild takes it
    int DonateForGuilldXp = 0;

    bool IsEnabled() const { return Flag != -1; }
    bool IsUnlocked() const;        // the player can play that level now; CheckPropIsUnlocked wants it passed
    bool IsTimeEffectProp() const;  // a pass or delivery that lasts for its duration
    bool IsKept() const;            // until it is used; the others are opened or begin as soon as they come
    int Level() const override { return Lv; }
    std::string Describe() const override;
    std::string GetDescribe(int count) const;  // of so many at once
    static std::string DurationText(int minutes);
    std::string GetEffectParamShow() const;
    std::string UrlOfEffect() const;  // one icon for all levels of a booster
    void OnRewarded(int amount, const Json& param = {}) const override;

    CLASS(ConsumablesEntry, ItemEntry, DurationTime, Price, CostType, Effect, EffectParam, Flag, Lv, Type, MinLevel,
          BoostUpgrade, BoostType, DonateForGuilldCoins, DonateForGuilldXp)
};

// Rows are returned in the table's order.
class ConsumablesConfig : public DataCollection<ConsumablesEntry> {
public:
    using Rows = std::vector<const ConsumablesEntry*>;

    Rows GetItemsByTypes(ConsumableType type) const;  // the enabled ones, as in all queries by type and effect
    Rows GetItemsByTypes(EffectType effect) const;
    Rows GetUnlockedAndDonatable() const;
    // Disabled rows count here. Null when there is none.
    const ConsumablesEntry* GetFirstEntryByEffectAndEffectParam(EffectType effect, int param) const;

    // An id that the table lacks has no effect and no type, and -1 for everything else.
    EffectType GetEffectType(int id) const;
    ConsumableType GetType(int id) const;
    int GetLv(int id) const;
    int GetEffectParam(int id) const;
    int GetPropPrice(int id) const;  // throws for an id that the table lacks: nothing is free by mistake
    std::string GetPropDescribe(int id) const;
    std::string GetPropDescribe(int id, int amount) const;

    bool GetEntityIsMaxLevel(int id) const;
    const ConsumablesEntry* GetNextLvEntity(int id) const;  // null at the highest level
    int GetTheLowestItemId(EffectType effect) const;        // -1 when there is none
    bool CheckPropIsUnlocked(int id) const;
    int GetUnlockLevel(int id) const;  // the level's number within its city

    // What happens at once when it is used. The kitchen applies the effects that last.
    void TakeEffect(int id) const;

    void Check(TableCheck& check) const override;

    CLASS(ConsumablesConfig, DataCollection<ConsumablesEntry>)
};

}  // namespace Game
