// Items whose whole effect is their id: the four keys of the event restaurants.
#pragma once

#include "Game/Common/Prop/ItemEntry.h"

namespace Game {

struct FunctionalItemEntry : ItemEntry {
    void OnRewarded(int amount, const Json& param = {}) const override;
    CLASS(FunctionalItemEntry, ItemEntry)
};

class FunctionalItemConfig : public DataCollection<FunctionalItemEntry> {
public:
    static constexpr int FirstRestaurantKeyId = 6100001;
    static constexpr int LastRestaurantKeyId = 6100004;

    void Check(TableCheck& check) const override;

    CLASS(FunctionalItemConfig, DataCollection<FunctionalItemEntry>)
};

}  // namespace Game
