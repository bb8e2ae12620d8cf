/*
 * Finds the reward band of a rank and hands the bands' bundle ids to the table check.
 */
#include "Game/RestaurantPK/RestaurantPKCustomizeConfig.h"

#include <algorithm>

#include "Game/Common/DataConfiguration/TableCheck.h"
#include "Game/Common/Prop/RewardBundleConfig.h"

namespace Game {

REGISTER_CLASS(RestaurantPKCustomizeConfig);

const RestaurantPKRankRewardEntry* RestaurantPKCustomizeConfig::FindRankReward(int rank) const {
    // Players without a place have rank -1 and get no band.
    if (rank <= 0) return nullptr;
    auto found = std::ranges::find_if(RankRewardEntries, [rank](const auto& band) {
        // A band from 11 with MaxRank 0 takes rank 11 and everything behind it.
        return rank >= band.MinRank && (rank <= band.MaxRank || band.MaxRank < 1);
    });
    // Points into the table itself, so it lasts only as long as RankRewardEntries stays unchanged.
    return found == RankRewardEntries.end() ? nullptr : &*found;
}

void RestaurantPKCustomizeConfig::Check(TableCheck& check) const {
    for (size_t i = 0; i < RankRewardEntries.size(); ++i) {
        check.AtElement("RankRewardEntries", i);
        check.Needs<RewardBundleConfig>("RewardBundleId", RankRewardEntries[i].RewardBundleId);
    }
}

}  // namespace Game
