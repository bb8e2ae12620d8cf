// Gift bundles. The player never holds one: whoever grants it grants its contents, once for each piece.
#pragma once

#include <vector>

#include "Game/Common/Prop/ItemEntry.h"
#include "Game/Common/Prop/Reward.h"

namespace Game {

struct RewardBundleEntry : ItemEntry {
    std::vector<Reward> BundledRewards;
    int AnimationType = 0;  // how the gift box opens

    void OnRewarded(int, const Json& = {}) const override {}

    CLASS(RewardBundleEntry, ItemEntry, BundledRewards, AnimationType)
};

class RewardBundleConfig : public DataCollection<RewardBundleEntry> {
public:
    static constexpr int PetGiftBoxId = 1700005;  // its pet fragments are drawn from two pets of the lowest quality
    static constexpr int LargePetGiftBoxId = 1700006;  // from three

    void Check(TableCheck& check) const override;

    CLASS(RewardBundleConfig, DataCollection<RewardBundleEntry>)
};

}  // namespace Game
