// The consumables that the player holds, the fragments collected towards the next one, and until when a booster costs
// nothing. Reading a missing record may create it; records stay at their address.
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "Engine/Data/DateTime.h"
#include "Game/Common/DataConfiguration/DataCollection.h"
#include "Game/Common/Persistence/PersistentScriptableObject.h"
#include "Game/Common/Prop/ConsumableType.h"

namespace Game {

struct ConsumablesEntry;
struct FragmentEntry;

struct ConsumablesItem : DataEntry {
    int Count = 0;
    int FragmentAmount = 0;
    bool PlayedUnlockAnim = false;  // of its effect
    std::string UnlimitedUseEndTime;

    const ConsumablesEntry* Entry() const;  // null when the table has lost its row
    Game::ConsumableType ConsumableType() const;
    Game::EffectType EffectType() const;
    int Level() const;

    DateTime UnlimitedUseEndDateTime() const;   // now when there was none
    int64_t GetUnlimitedUseRemainTime() const;  // whole seconds, negative once past
    bool IsUnlimitedUse() const { return GetUnlimitedUseRemainTime() > 0; }
    void AddUnlimitedUseTime(int64_t addSeconds);  // to what is left; the profile is not saved

    CLASS(ConsumablesItem, DataEntry, Count, FragmentAmount, PlayedUnlockAnim, UnlimitedUseEndTime)
};

class ConsumablesProfile : public PersistentScriptableObject {
public:
    using Item = std::shared_ptr<ConsumablesItem>;
    std::vector<Item> Entries;

    Item GetEntry(int id) const;  // null when the player never had one
    Item GetOrCreateEntry(int id);
    int GetCount(int id) const;
    int GetFragmentAmount(int id) const;
    bool CheckHaveConsumable(int id) const { return GetCount(id) > 0; }
    Game::EffectType GetEffectType(int id) const;
    std::vector<Item> GetItemsByTypes(ConsumableType type) const;                                 // those with a count
    std::vector<Item> GetItemsByEffectTypes(EffectType effect, bool includeCount = false) const;  // true: with a count
    // The lowest level that the player holds; the given id when there is none.
    int GetLowestAndCountGreaterThanZero(int id, EffectType effect) const;
    Item GetTheLowestItemId(EffectType effect);  // the record of the effect's first level

    // The record that has grown: a pass's own is that of the booster it is for.
    Item AddConsumable(int id, int count = 1);
    Item AddTimeLimitConsumable(const ConsumablesEntry* entry, int count = 1);
    void AddConsumablesFragmentAmount(const FragmentEntry& fragment, int amount);
    void UnlockEntry(EffectType effect);  // the gift of three that comes with a new booster

    // Spends one, unless unlimited use runs, and does everything that follows from it. False when there is none.
    bool UseConsumable(int id, BoosterUsedLocation useLocation = BoosterUsedLocation::None);
    void ReduceConsumable(int id, int num = 1);  // spends without using; the caller has looked at the count
    void OnChangeCount(int id);

    void FixErrorData() override;

    CLASS(ConsumablesProfile, PersistentScriptableObject, Entries)

private:
    Item FindOrAppend(int id);
};

}  // namespace Game
