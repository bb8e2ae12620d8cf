// What a designer decides about the duel.
#pragma once

#include <vector>

#include "Game/Common/DataConfiguration/DataCollection.h"
#include "Game/RestaurantPK/DuelRating.h"

namespace Game {

struct RestaurantPKRankRewardEntry {
    int MinRank = 0, MaxRank = 0;  // from 1; without an upper end when MaxRank is below 1
    int RewardBundleId = 0;
    int BoxIndex = 0;  // the box that stands for it
    RECORD(RestaurantPKRankRewardEntry, MinRank, MaxRank, RewardBundleId, BoxIndex)
};

class RestaurantPKCustomizeConfig : public DataCollection<DataEntry> {
public:
    // Matches of a day. Free ones are offered while all of the day's together are fewer.
    int MaxFreeMatchmakingCount = 0, MaxAdsMatchmakingCount = 0, MaxPayMatchmakingCount = 0;
    int PayMatchmakingConsume = 0;    // gems for one
    int MaxUsedShortcutToolCount = 0;  // boosters of the toolbar in one match; -1: as many as one likes

    int ComboActivateSkillCondition = 0;  // the charge that a skill needs
    // Of guests who carry a skill, in percent. Who leads by that difference of ratings or more meets fewer of them.
    float CustomerActivateSkillProbability = 0, CustomerActivateSkillProbabilityOffset = 0;
    int CustomerActivateSkillScoreDifference = 0;

    std::vector<RestaurantPKRankRewardEntry> RankRewardEntries;  // of the season; the first that fits counts
    std::vector<int> EmojiIds;                                   // in the order in which they are offered
    std::vector<RestaurantPKScoreFactor> ScoreFactor;

    const RestaurantPKRankRewardEntry* FindRankReward(int rank) const;  // null when there is none

    std::string IdPrefix() const override { return ClassName(); }
    void Check(TableCheck& check) const override;

    CLASS(RestaurantPKCustomizeConfig, DataCollection<DataEntry>, MaxFreeMatchmakingCount, MaxAdsMatchmakingCount,
          MaxPayMatchmakingCount, PayMatchmakingConsume, MaxUsedShortcutToolCount, ComboActivateSkillCondition,
          CustomerActivateSkillProbability, CustomerActivateSkillProbabilityOffset,
          CustomerActivateSkillScoreDifference, RankRewardEntries, EmojiIds, ScoreFactor)
};

}  // namespace Game
