// A styling task that the player has received, as the save keeps it: how far it is and the best score. What it asks for
// stands in the table; a daily task (DressUpDailyTaskData) carries it itself. Windows share these records with the
// save.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Game/DressUpTask/DressUpTaskConfig.h"

namespace Game {

struct DressUpDailyTaskData;

ENUM(DressUpTaskStatus, New, NotActive, Activated, Pass, Finished)

struct DressUpTaskData : DataEntry {
    static constexpr int FirstClientId = 5900001;

    DressUpTaskStatus TaskStatus = DressUpTaskStatus::New;
    int Score = 0;  // the best one

    DressUpTaskData() = default;
    explicit DressUpTaskData(int id) { Id = id; }

    virtual DressUpTaskType Type() const;
    virtual const DressUpTaskEntry* TaskEntry() const;  // null when the table has no such task any more
    virtual int QueryStageByScore(int score) const;     // how many goals it reaches
    virtual void UpdateScore(int score, bool isWin);
    virtual void UpdateTaskStatus(DressUpTaskStatus status);
    // What a win pays, asked before the win is written down.
    virtual std::vector<Reward> QueryWinReward(int oldScore, int newScore) const;
    virtual std::vector<Reward> QueryQueryWinStageReward(int oldScore, int newScore) const;
    virtual std::string GetTaskTitleText() const;
    virtual std::string GetTaskDescribeText() const;
    virtual int SortValue() const;  // the list shows the smallest first

    // What the task asks for, from wherever it stands.
    virtual std::vector<SkinStyle> Styles() const;
    virtual std::vector<SkinLable> Labels() const;
    virtual std::vector<MandatoryPart> Parts() const;

    bool IsDailyTypeTask() const { return IsDailySingleTask() || IsDailyPKTask(); }
    bool IsSystemTypeTask() const { return IsSystemSingleTask() || IsSystemPKTask(); }
    bool IsDailySingleTask() const { return Type() == DressUpTaskType::DailySingle; }
    bool IsDailyPKTask() const { return Type() == DressUpTaskType::DailyPK; }
    bool IsSystemSingleTask() const { return Type() == DressUpTaskType::Single; }
    bool IsSystemPKTask() const { return Type() == DressUpTaskType::PK; }
    bool IsSingleTask() const { return IsSystemSingleTask() || IsDailySingleTask(); }
    bool IsPKTask() const { return IsSystemPKTask() || IsDailyPKTask(); }
    bool IsFinished() const { return TaskStatus == DressUpTaskStatus::Finished; }
    bool IsPassed() const { return TaskStatus >= DressUpTaskStatus::Pass; }
    int CompletionStage() const { return QueryStageByScore(Score); }
    int MaxStage() const;
    const DressUpDailyTaskData* AsDressUpDailyTaskData() const;

    CLASS(DressUpTaskData, DataEntry, TaskStatus, Score)
};

struct DressUpDailyTaskData : DressUpTaskData {
    static constexpr int DailyId = 101;

    DressUpTaskType DailyTaskType = DressUpTaskType::DailySingle;
    int NpcId = 0;
    std::vector<int> NpcClothingIds;  // in a contest
    int NpcTalkKeyIndex = 1;          // 1 to 10: what the client says in a contest
    int GoalValue = 0;                // in a contest, the client's own score
    DailyTaskDifficulty Difficulty = DailyTaskDifficulty::Easy;
    std::vector<SkinStyle> StyleRequirements;  // one at most
    std::vector<SkinLable> LabelRequirements;
    std::vector<MandatoryPart> MandatoryParts;
    std::vector<Reward> FirstPassRewards;

    const DressUpTaskNpcEntry* NpcEntry() const;
    ClientLook NpcLook() const;  // as she is drawn
    int FirstStyle() const { return StyleRequirements.empty() ? 0 : static_cast<int>(StyleRequirements.front()); }

    DressUpTaskType Type() const override { return DailyTaskType; }
    const DressUpTaskEntry* TaskEntry() const override { return nullptr; }
    int QueryStageByScore(int score) const override { return score >= GoalValue ? 1 : 0; }
    void UpdateScore(int score, bool isWin) override;
    void UpdateTaskStatus(DressUpTaskStatus status) override { TaskStatus = status; }
    std::vector<Reward> QueryWinReward(int oldScore, int newScore) const override;
    std::string GetTaskTitleText() const override;
    std::string GetTaskDescribeText() const override;
    int SortValue() const override;
    std::vector<SkinStyle> Styles() const override { return StyleRequirements; }
    std::vector<SkinLable> Labels() const override { return LabelRequirements; }
    std::vector<MandatoryPart> Parts() const override { return MandatoryParts; }

    CLASS(DressUpDailyTaskData, DressUpTaskData, DailyTaskType, NpcId, NpcClothingIds, NpcTalkKeyIndex, GoalValue,
          Difficulty, StyleRequirements, LabelRequirements, MandatoryParts, FirstPassRewards)
};

}  // namespace Game
