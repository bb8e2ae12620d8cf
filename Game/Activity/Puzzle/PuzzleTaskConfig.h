// The tasks that may uncover a piece of the torn photo. One is drawn for each piece when an event begins.
#pragma once

#include <string>
#include <vector>

#include "Game/Common/DataConfiguration/DataCollection.h"
#include "Game/Common/Prop/Reward.h"

namespace Game {

enum class PuzzleTaskType : int;

struct TaskConditions {
    std::string DesTextId;  // {0} is the target
    int CompleteType = 0;   // a PuzzleTaskType
    int CompleteParam = 0;  // the target
    int ExtendParam = 0;
    RECORD(TaskConditions, DesTextId, CompleteType, CompleteParam, ExtendParam)
};

struct PuzzleTaskEntry : DataEntry {
    static constexpr int Off = -1;

    int SimilarType = 0;
    int PuzzleIndex = Off;  // the piece, from 1
    int UnlockLv = 0;
    int RewardId = 0;                            // a bundle
    std::vector<TaskConditions> TaskConditions;  // all must be met; the progress bar shows the first

    CLASS(PuzzleTaskEntry, DataEntry, PuzzleIndex, RewardId, TaskConditions, SimilarType, UnlockLv)
};

class PuzzleTaskConfig : public DataCollection<PuzzleTaskEntry> {
public:
    const PuzzleTaskEntry* GetRandomTasksByPuzzleIndex(int puzzleIndex) const;  // null when the piece has none
    int GetCompleteParamById(int taskId, PuzzleTaskType type) const;            // 0 without such a condition
    std::vector<Reward> RewardsOf(int taskId) const;

    void Check(TableCheck& check) const override;

    CLASS(PuzzleTaskConfig, DataCollection<PuzzleTaskEntry>)
};

}  // namespace Game
