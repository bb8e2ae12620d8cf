// Configurations of small games and of events that count a score. A requirement is a number of passed levels.
#pragma once

#include <string>
#include <vector>

#include "Engine/Core/Fields.h"
#include "Game/Common/Prop/Reward.h"

namespace Game {

struct WeightedReward {
    int Id = 0;
    std::vector<int> Amount;
    int Weight = 0;
    RECORD(WeightedReward, Id, Amount, Weight)
};

// What one depth holds. OctopusWeight stands beside the weights in WeightedRewards and isn't an
// entry among them.
struct DivingReward {
    int DivingDepth = 0;
    int ChestAmount = 0;
    int OctopusWeight = 0;
    std::vector<WeightedReward> WeightedRewards;
    RECORD(DivingReward, DivingDepth, ChestAmount, OctopusWeight, WeightedRewards)
};

// First plays have single numbers of their own, apart from the list in PlayConsume; the octopus
// has the same split.
struct VorazDiving {
    int Requirement = 0;
    std::vector<DivingReward> DivingRewards;
    int FirstPlayInEventConsume = 0;
    int FirstPlayInDayConsume = 0;
    std::vector<int> PlayConsume;
    int FirstOctopusInEventConsume = 0;
    // Per activity, where the matching number for plays is per day.
    int FirstOctopusInActivityConsume = 0;
    std::vector<int> OctopusConsume;
    // Goes with FinalRewarAmount: one id and a list of amounts, the shape of WeightedReward
    // without a weight.
    int FinalRewardId = 0;
    std::vector<int> FinalRewarAmount;  // so it is on the wire
    RECORD(VorazDiving, Requirement, DivingRewards, FirstPlayInEventConsume, FirstPlayInDayConsume, PlayConsume,
           FirstOctopusInEventConsume, FirstOctopusInActivityConsume, OctopusConsume, FinalRewardId, FinalRewarAmount)
};

struct VorazFishingConfig {
    int Requirement = 0;
    std::vector<Reward> StageRewards;
    RECORD(VorazFishingConfig, Requirement, StageRewards)
};

// One type behind both aliases below, so a field changed here changes both events, and overloads
// can't tell the two apart.
struct ScoreEventStage {
    int Id = 0;
    // Counted in score, unlike the Requirement of the configurations that hold these stages.
    int ScoreRequirement = 0;
    std::vector<Reward> StageRewards;
    std::vector<Reward> SpecialRewards;
    RECORD(ScoreEventStage, Id, ScoreRequirement, StageRewards, SpecialRewards)
};

using RizavEvirStageReward = ScoreEventStage;
using DizivezuveFunStageReward = ScoreEventStage;

struct RizavEvirConfig {
    int Requirement = 0;
    std::vector<RizavEvirStageReward> StageRewards;
    RECORD(RizavEvirConfig, Requirement, StageRewards)
};

struct DizivezuveFunConfig {
    int Requirement = 0;
    std::vector<DizivezuveFunStageReward> StageRewards;
    RECORD(DizivezuveFunConfig, Requirement, StageRewards)
};

struct SailRankRewards {
    int Rank = 0;
    std::vector<Reward> Rewards;
    RECORD(SailRankRewards, Rank, Rewards)
};

struct SailStageRewards {
    std::string GradeOfDifficulty;
    std::vector<SailRankRewards> RankRewards;
    RECORD(SailStageRewards, GradeOfDifficulty, RankRewards)
};

// Nested three deep: difficulty, then rank, then the rewards of that rank.
struct SailConfig {
    // Game:: keeps the type apart from the member, which has the same name.
    std::vector<Game::SailStageRewards> SailStageRewards;
    RECORD(SailConfig, SailStageRewards)
};

}  // namespace Game
