#include "Game/Common/Dialogue/DialogueScoreConfig.h"

#include <algorithm>

#include "Game/Common/DataConfiguration/TableCheck.h"

namespace Game {

REGISTER_CLASS(DialogueScoreConfig);

int DialogueScoreConfig::GetMaxScore() const {
    int most = 0;
    for (const DialogueScoreEntry& stage : Entries) most = std::max(most, stage.TotalScore);
    return most;
}

const DialogueScoreEntry* DialogueScoreConfig::QueryByTotalScore(int totalScore) const {
    for (const DialogueScoreEntry& stage : Entries)
        if (stage.TotalScore > totalScore) return &stage;
    return Entries.empty() ? nullptr : &Entries.back();
}

void DialogueScoreConfig::Check(TableCheck& check) const {
    int end = 0;
    for (const DialogueScoreEntry& stage : Entries) {
        check.At(stage);
        end += stage.StageScore;
        check.That(stage.StageScore > 0 && stage.TotalScore == end, "must go on where the stage before it ends");
        for (const DialogueScoreReward& reward : stage.BundledRewards) {
            check.NeedsItem("BundledRewards", reward.RewardId);
            check.That(reward.Score > 0 && reward.Score <= stage.StageScore, "has a gift that lies outside of it");
        }
    }
}

}  // namespace Game
