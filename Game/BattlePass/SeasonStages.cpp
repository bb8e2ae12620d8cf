/*
 * Turns a total of points into a place on the season's ladder. The score of a stage is counted
 * from the start of the season, so At subtracts the score of the stage before to get the points
 * within one stage. SeasonStages only refers to the caller's list, which must outlive it and be
 * sorted by rising score.
 */
#include "Game/BattlePass/SeasonStages.h"

#include <algorithm>

#include "Engine/Core/Random.h"
#include "Game/Server/DataModels/SeasonPass.h"

namespace Game {

std::optional<int> SeasonStages::MaxScore() const {
    if (_stages.empty()) return std::nullopt;
    return std::ranges::max_element(_stages, {}, &SeasonPassStage::Score)->Score;
}
int SeasonStages::MaxStage() const {
    return _stages.empty() ? -1 : std::ranges::max_element(_stages, {}, &SeasonPassStage::Stage)->Stage;
}

const SeasonPassStage* SeasonStages::Find(int stage) const {
    auto found = std::ranges::find(_stages, stage, &SeasonPassStage::Stage);
    return found == _stages.end() ? nullptr : &*found;
}
int SeasonStages::ScoreOf(int stage) const {
    const SeasonPassStage* found = Find(stage);
    return found ? found->Score : 0;
}

// The last match in list order wins, which is the highest stage only in a sorted list.
int SeasonStages::ReachedBy(int score) const {
    int reached = -1;
    for (const SeasonPassStage& stage : _stages)
        if (stage.Score <= score) reached = stage.Stage;
    return reached;
}

// With stages 0, 1 and 2 at 0, 100 and 250 points, a score of 130 gives stage 2 with 30 of 150. A
// score of 300 is full: stage 2 again, with the 200 points past stage 1 cut to 150.
StageData SeasonStages::At(int score) const {
    if (_stages.empty()) return {};
    auto next = std::ranges::find_if(_stages, [score](const SeasonPassStage& stage) { return stage.Score > score; });
    StageData data;
    data.ScoreIsFull = next == _stages.end();
    data.Stage = data.ScoreIsFull ? MaxStage() : next->Stage;
    const int before = ScoreOf(data.Stage - 1);
    data.MaxStageScore = ScoreOf(data.Stage) - before;
    data.CurrentStageScore = std::min(score - before, data.MaxStageScore);
    return data;
}

const SeasonPassReward& RewardOf(const SeasonPassStage& stage, BattlePassRewardType track) {
    switch (track) {
        case BattlePassRewardType::Silver: return stage.SilverPremiumReward;
        case BattlePassRewardType::Golden: return stage.GoldenPremiumReward;
        default: return stage.FreeReward;
    }
}

// Draws anew on each call, so what is shown and what is given must come from the same result.
std::vector<Reward> DrawRewards(const std::vector<RangedReward>& rewards) {
    std::vector<Reward> drawn;
    for (const RangedReward& reward : rewards)
        drawn.emplace_back(reward.Id, Random::Shared().Range(reward.AmountMin, reward.AmountMax + 1));
    return drawn;
}

}  // namespace Game
