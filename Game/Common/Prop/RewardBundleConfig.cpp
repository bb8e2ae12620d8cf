#include "Game/Common/Prop/RewardBundleConfig.h"

#include "Engine/Data/Format.h"
#include "Game/Common/DataConfiguration/TableCheck.h"

namespace Game {

REGISTER_CLASS(RewardBundleConfig);

void RewardBundleConfig::Check(TableCheck& check) const {
    check.IdsBeginWith("17");
    for (const RewardBundleEntry& bundle : Entries) {
        check.At(bundle);
        check.That(!bundle.BundledRewards.empty(), "needs BundledRewards");
        for (const Reward& reward : bundle.BundledRewards) {
            const ItemEntry* item = reward.ItemEntry();
            check.That(item || !PersistentObjectLocator::Get<GameConfig>().GetCollection(reward.Id),
                       Format("holds {0}, which is no item", reward.Id));
            check.That(!dynamic_cast<const RewardBundleEntry*>(item),
                       Format("holds the bundle {0}; bundles are opened once", reward.Id));
            check.That(reward.Amount > 0, Format("needs an amount above 0 of {0}", reward.Id));
        }
    }
}

}  // namespace Game
