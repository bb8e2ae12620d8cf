// Pieces of boosters and pets. Enough pieces of a booster make a whole one; those of a pet unlock and level it, and
// turn into a currency once it needs no more.
#pragma once

#include <vector>

#include "Game/Common/Prop/ItemEntry.h"

namespace Game {

ENUM(FragmentType, Consumable = 0, Pet = 1)

struct FragmentEntry : ItemEntry {
    int ConsumablesId = 0;      // the booster, or the pet
    std::vector<int> Quantity;  // the first one: pieces of a whole booster
    FragmentType Type = FragmentType::Consumable;
    int Quality = 0;       // of the pet
    int CurrencyType = 0;  // the ID of the currency that a surplus piece turns into, in spite of the name
    float Exchange = 0;    // how much of it
    int CanRandom = 0;     // 1: random boxes may hold it
    int Probability = 0;   // its weight there

    int QueryDefaultQuantity() const { return Quantity.empty() || Quantity.front() < 1 ? 20 : Quantity.front(); }
    int Level() const override;  // of its booster
    void OnRewarded(int amount, const Json& param = {}) const override;

    CLASS(FragmentEntry, ItemEntry, ConsumablesId, Quantity, Type, Quality, CurrencyType, Exchange, CanRandom,
          Probability)
};

class FragmentConfig : public DataCollection<FragmentEntry> {
public:
    using Rows = std::vector<const FragmentEntry*>;

    const FragmentEntry* QueryByConsumablesId(int id) const;
    const FragmentEntry* QueryFirstEntryByTypeAndQuality(FragmentType type, int quality) const;
    Rows QueryCanRandomPropFragment() const;
    // Among which pets a box of that quality is handed out. A pet gift box draws some of them, maybe one twice.
    Rows QueryPetFragmentByQuality(int quality, int petGiftId = -1) const;
    int GetRandomCount(int petGiftId, int quality) const;  // -1 when it is no pet gift box

    void Check(TableCheck& check) const override;

    CLASS(FragmentConfig, DataCollection<FragmentEntry>)
};

}  // namespace Game
