// The styling tasks that the player has received, and the one that today brought. A story task comes with its level and
// after the task before it; a daily task is made by DressUpDailyTaskController, at most three a day, one at a time.
//
// After a show: ask QueryWinReward, then ShowTaskResultWindowHandler, then UpdateScore, and grant at last.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Engine/Data/DateTime.h"
#include "Game/Common/Persistence/PersistentScriptableObject.h"
#include "Game/DressUpTask/DressUpTaskData.h"

namespace Game {

class DressUpDailyTaskController;
struct LevelInfo;
struct LevelStatistics;

class DressUpTaskProfile : public PersistentScriptableObject, public IMessageReceiver {
public:
    std::string DailyTaskNextResetTime;  // empty: due
    std::vector<std::shared_ptr<DressUpDailyTaskData>> DailyTasks;
    std::vector<std::shared_ptr<DressUpTaskData>> SystemTasks;
    bool IsNeedShowNewTaskTips = false;  // a new task has not been noticed yet
    bool IsCanShowDailyTask = false;     // after the first show
    bool IsCanShowDailyPKTask = false;   // after the first contest
    int DailyTaskCount = 0;

    DressUpTaskProfile();
    ~DressUpTaskProfile() override;

    DressUpDailyTaskController& DailyTaskController();
    bool IsRestaurantLevelConsecutiveFailure() const { return _restaurantLevelFailures > 2; }

    DateTime DailyTaskNextResetDateTime() const;
    double GetDailyTaskResetRemainTime() const;  // seconds
    void CheckResetDailyTasksData();
    void CheckNewDailyTask();
    void MainWindowOnCloseHandler();

    void CheckNewSystemTask();
    void AddSystemTask(const DressUpTaskEntry& entry);
    void UpdateTaskNewStatusToNotActiveStatus();
    void ShowNewTaskTips();  // they were noticed

    // The first task that still waits for the story by which it begins, or null.
    std::shared_ptr<DressUpTaskData> QueryFirstHaveDialogueNewTask() const;
    DressUpTaskStatus QueryTaskMinStatus() const;
    ClientLook QueryDailyTaskNpcDressUpData() const;  // of today's client, for stories that show her
    std::string QueryDailyTaskNpcName() const;
    std::vector<std::string> GetAllLabel() const { return {"Label_DressUpTask", "Label_Extend"}; }

    void ShowTaskResultWindowHandler(const DressUpTaskData& task);
    void UpdateSystemTaskStatusHandler(const DressUpTaskData& task, DressUpTaskStatus before);
    void PassSystemTaskHandler();

    void DebugCreateDailySingleTask(DailyTaskDifficulty difficulty);
    void DebugCreateDailyPKTask(DailyTaskDifficulty difficulty);

    void FixErrorData() override;
    void RegisterMessages() override;
    void RemoveMessages() override;

private:
    bool AddNewTasks(const std::vector<const DressUpTaskEntry*>& entries);
    void CheckNextSystemTask(const DressUpTaskData& task);
    void OnLevelComplete(const std::shared_ptr<LevelStatistics>&, const std::shared_ptr<LevelInfo>&);
    void OnGameFailed(const std::shared_ptr<LevelStatistics>&, const std::shared_ptr<LevelInfo>&);
    template <class Visit>
    void ForEachTask(Visit visit) const;

    int _restaurantLevelFailures = 0;  // in a row
    std::unique_ptr<DressUpDailyTaskController> _dailyTaskController;

    CLASS(DressUpTaskProfile, PersistentScriptableObject, DailyTaskNextResetTime, DailyTasks, SystemTasks,
          IsNeedShowNewTaskTips, IsCanShowDailyTask, IsCanShowDailyPKTask, DailyTaskCount)
};

}  // namespace Game
