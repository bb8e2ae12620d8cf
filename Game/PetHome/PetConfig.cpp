#include "Game/PetHome/PetConfig.h"

#include <numeric>

namespace Game {

REGISTER_CLASS(PetConfig);

int PetEntry::UpgradeTotalConsume() const {
    return std::accumulate(UpgradeConsume.begin(), UpgradeConsume.end(), 0);
}

int PetConfig::GetFragmentCountByRarity(int rarity) const {
    for (const PetEntry& pet : Entries)
        if (pet.Rarity == rarity && !pet.UpgradeConsume.empty()) return pet.UpgradeConsume.front();
    return -1;
}

}  // namespace Game
