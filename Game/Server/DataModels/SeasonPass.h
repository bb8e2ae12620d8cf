// Configurations of the season pass and of the activity pass.
#pragma once

#include <string>
#include <vector>

#include "Engine/Core/Fields.h"
#include "Game/Common/Prop/Reward.h"

namespace Game {

// Holds RangedReward entries where the activity pass below has plain Reward, so the two passes'
// lists can't be exchanged.
struct SeasonPassReward {
    int Type = 0;
    std::vector<RangedReward> Rewards;
    RECORD(SeasonPassReward, Type, Rewards)
};

// Each stage carries three separate rewards: the free one, and one for each of the two premium
// products that SeasonPassConfig names.
struct SeasonPassStage {
    int Stage = 0;
    int Score = 0;  // that reaches it
    SeasonPassReward FreeReward;
    SeasonPassReward SilverPremiumReward;
    SeasonPassReward GoldenPremiumReward;
    RECORD(SeasonPassStage, Stage, Score, FreeReward, SilverPremiumReward, GoldenPremiumReward)
};

// With OldAddScore 500 and AddScore 800, the sale gives 800 and shows 500 as what it gave before.
// AddMax marks the product that fills the pass instead.
struct SeasonPassScoreSale {
    std::string ProductId;
    bool AddMax = false;  // fills the whole pass
    int OldAddScore = 0;  // shown as what it gave before
    int AddScore = 0;
    RECORD(SeasonPassScoreSale, ProductId, AddMax, OldAddScore, AddScore)
};

struct SeasonPassConfig {
    int Requirement = 0;
    bool IsReusable = false;
    std::string SilverProductId;
    std::string GoldenProductId;
    int SilverExclusiveRewardId = 0;
    int GoldenExclusiveRewardId = 0;
    float SilverRewardRatio = 0;
    float GoldenRewardRatio = 0;
    float DiamondExchangeScoreRatio = 0;
    int AvatarFrameId = 0;
    std::vector<SeasonPassStage> Stages;
    std::vector<SeasonPassScoreSale> ScoreSale;
    RECORD(SeasonPassConfig, Requirement, IsReusable, SilverProductId, GoldenProductId, SilverExclusiveRewardId,
           GoldenExclusiveRewardId, SilverRewardRatio, GoldenRewardRatio, DiamondExchangeScoreRatio, AvatarFrameId,
           Stages, ScoreSale)
};

// Two tracks here, not three as in SeasonPassStage: ActivityPassConfig has a single product, so
// there is a single premium list.
struct ActivityPassStage {
    int Activity = 0;  // the points that reach it
    std::vector<Reward> FreeRewards;
    std::vector<Reward> PremiumRewards;
    RECORD(ActivityPassStage, Activity, FreeRewards, PremiumRewards)
};

struct ActivityPassConfig {
    std::string ProductId;
    int Requirement = 0;
    std::vector<ActivityPassStage> Stages;
    RECORD(ActivityPassConfig, ProductId, Requirement, Stages)
};

}  // namespace Game
