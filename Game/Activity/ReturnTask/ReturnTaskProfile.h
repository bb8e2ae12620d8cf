// What a player who comes back after a week or more can do and earn: for two weeks, seven days of tasks, a present for
// each day and a ladder of gifts for his points.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "Game/Activity/BaseActivity.h"
#include "Game/Activity/ReturnTask/Absence.h"
#include "Game/Common/Prop/Reward.h"
#include "Game/DailyTasks/TaskList.h"

namespace Game {

enum class CurrencyType : int;
enum class DailyTaskType : int;
enum class SetValueMethod : int;

struct DayTaskEntry : TaskEntry {
    int Day = 0;  // from 1: when it begins to count
    DayTaskEntry() = default;
    explicit DayTaskEntry(const DailyTaskEntry& row);
    CLASS(DayTaskEntry, TaskEntry, Day)
};

class ReturnTaskProfile : public BaseActivity, public IMessageReceiver {
public:
    static constexpr int LeaveDay = 7, MaxDay = 7, MaxScore = 175;

    ReturnTaskProfile() { ActivityName = "return_task"; }
    std::string LastActiveTime;  // when he last came back, as dates are saved
    int StageRewardsClaimed = 0;
    std::vector<std::shared_ptr<DayTaskEntry>> Tasks;
    int LastClaimLoginRewardDay = 0;
    int LastTaskShownDay = 0;  // of which analytics have heard
    std::optional<int> DebugDay;  // a developer's, in place of the present one

    void CheckActive(const std::string& scene);
    int GetCurDay() const;  // from 1; beyond the last one nothing new comes
    double SecondsUntil(int day) const;
    std::vector<std::shared_ptr<DayTaskEntry>> GetTasksByDay(int day) const;
    bool CanClaimLoginReward() const { return GetCurDay() > LastClaimLoginRewardDay; }
    void ClaimLoginReward();
    bool ClaimTask(DayTaskEntry& task);  // false when it isn't done, or was claimed
    void CheckTaskProgress(DailyTaskType type, int value, SetValueMethod method);

    ActivityStatus GetStatus() const override;
    bool CanAutoOpenWindow() override { return AutoOpenWindow && GetStatus() == ActivityStatus::IsActive; }
    std::vector<std::string> GetAssetLabels() const override { return {"Label_ReturnTask"}; }
    RedPointEventType GetRedPointEventType() const override { return RedPointEventType::ReturnTaskEntry; }

    std::vector<Reward> TakeUncollected() override;  // the gifts that all finished tasks together reach
    void FixErrorData() override;
    void RegisterMessages() override;
    void RemoveMessages() override;

    CLASS(ReturnTaskProfile, BaseActivity, LastActiveTime, StageRewardsClaimed, Tasks, LastClaimLoginRewardDay,
          LastTaskShownDay)

private:
    void Begin();
    void OnCurrencyChanged(CurrencyType currency, int change, bool refreshHud);
    Absence _absence;
};

struct ReturnStageEntry : DataEntry {
    int Stage = 0;        // from 1; also the colour of its gift
    int Requirement = 0;  // points
    std::vector<Reward> RewardsList;
    CLASS(ReturnStageEntry, DataEntry, Stage, Requirement, RewardsList)
};

class ReturnTaskConfig : public DataCollection<ReturnStageEntry> {
public:
    void Check(TableCheck& check) const override;
    CLASS(ReturnTaskConfig, DataCollection<ReturnStageEntry>)
};

}  // namespace Game
