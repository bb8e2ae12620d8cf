// The ladder of a season: which stage so many points have reached, and how far the next one is. A stage is complete when
// its own points are there.
#pragma once

#include <optional>
#include <vector>

#include "Engine/Core/Fields.h"
#include "Game/Common/Prop/Reward.h"

namespace Game {

struct SeasonPassReward;
struct SeasonPassStage;

ENUM(BattlePassRewardType, Free, Silver, Golden)  // the three tracks

struct StageData {
    int Stage = 0;              // the one in progress, or the last one
    int CurrentStageScore = 0;  // within it
    int MaxStageScore = 0;      // that it takes
    bool ScoreIsFull = false;
    int ReachedStage() const { return ScoreIsFull ? Stage : Stage - 1; }
};

class SeasonStages {
public:
    explicit SeasonStages(const std::vector<SeasonPassStage>& stages) : _stages(stages) {}

    std::optional<int> MaxScore() const;  // nothing without any stage
    int MaxStage() const;                 // -1 without any
    int ReachedBy(int score) const;       // the highest complete stage; -1: none
    StageData At(int score) const;
    const SeasonPassStage* Find(int stage) const;

private:
    int ScoreOf(int stage) const;  // 0 for one that isn't there
    const std::vector<SeasonPassStage>& _stages;
};

const SeasonPassReward& RewardOf(const SeasonPassStage& stage, BattlePassRewardType track);
// What is really given: each range is drawn.
std::vector<Reward> DrawRewards(const std::vector<RangedReward>& rewards);

}  // namespace Game
