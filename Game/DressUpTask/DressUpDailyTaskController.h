// Makes the daily styling tasks from clothes that the shop sells: up to three a day, each harder than the one before. A
// task is either a goal to reach or a contest against a client in clothes that were drawn for her.
#pragma once

#include <memory>
#include <optional>

#include "Engine/Data/DateTime.h"
#include "Game/DressUpTask/DressUpTaskData.h"
#include "Game/Engine.h"

namespace Game {

class DressUpTaskProfile;

class DressUpDailyTaskController {
public:
    static constexpr int MaxCreateCount = 3;  // a day

    explicit DressUpDailyTaskController(DressUpTaskProfile& profile) : _profile(profile) {}

    double GetNextCreateRemainTime() const;  // seconds
    void ResetNextCreateTime();              // ten minutes from now
    bool IsHaveWaitPassTask() const;
    void CheckClearPassedTask(bool resetNextCreateTime);
    bool IsCanCreateNewTask() const;
    void TryCreateNewTask();
    std::shared_ptr<DressUpDailyTaskData> CreateNewTask() const;  // null while there are no clients
    void DebugCreateTask(DailyTaskDifficulty difficulty, DressUpTaskType type);

    int RandomNpcId() const;  // 0: there is nobody
    void TryRandomSingleTaskData(DressUpDailyTaskData& task) const;
    // False, and nothing has changed, when the clothes allow no contest.
    bool TryRandomPKTaskData(DressUpDailyTaskData& task) const;

private:
    std::shared_ptr<DressUpDailyTaskData> NewTask(DailyTaskDifficulty difficulty) const;
    void Take(std::shared_ptr<DressUpDailyTaskData> task);

    DressUpTaskProfile& _profile;
    std::optional<DateTime> _nextCreateTime;  // of this run only
};

}  // namespace Game
