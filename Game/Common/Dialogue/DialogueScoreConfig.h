// What the player earns by living through the stories: stages that follow one another, with gifts along each.
#pragma once

#include <vector>

#include "Game/Common/DataConfiguration/DataCollection.h"

namespace Game {

struct DialogueScoreReward {
    int RewardId = 0;
    int Score = 0;  // points into the stage
    RECORD(DialogueScoreReward, RewardId, Score)
};

struct DialogueScoreEntry : DataEntry {
    int StageScore = 0;  // the stage's length
    int TotalScore = 0;  // the score at which it ends
    std::vector<DialogueScoreReward> BundledRewards;

    CLASS(DialogueScoreEntry, DataEntry, StageScore, TotalScore, BundledRewards)
};

class DialogueScoreConfig : public DataCollection<DialogueScoreEntry> {
public:
    int GetMaxScore() const;  // 0 without stages
    bool IsMax(int score) const { return score >= GetMaxScore(); }
    const DialogueScoreEntry* QueryByTotalScore(int totalScore) const;  // beyond the end: the last; null without stages
    void Check(TableCheck& check) const override;

    CLASS(DialogueScoreConfig, DataCollection<DialogueScoreEntry>)
};

}  // namespace Game
