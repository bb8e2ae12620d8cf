// Items that are there to be looked at: the four keys of the event restaurants, which are open to everybody.
#pragma once

#include "Game/Common/Prop/ItemEntry.h"

namespace Game {

struct FunctionalItemEntry : ItemEntry {
    void OnRewarded(int, const Json& = {}) const override {}
    CLASS(FunctionalItemEntry, ItemEntry)
};

class FunctionalItemConfig : public DataCollection<FunctionalItemEntry> {
public:
    void Check(TableCheck& check) const override;

    CLASS(FunctionalItemConfig, DataCollection<FunctionalItemEntry>)
};

}  // namespace Game
