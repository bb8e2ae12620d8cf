// A list of tasks for a day or a week, drawn anew when that is over. What the player does advances the first task of its
// kind; a finished task waits until it is claimed, and then adds to the list's activity, which brings gifts.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Engine/Data/DateTime.h"
#include "Game/Common/DataConfiguration/DataCollection.h"
#include "Game/Common/Utilities/Registered.h"

namespace Game {

enum class SetValueMethod : int;
struct DailyTaskEntry;

ENUM(RefreshType, UnKnown = -1, DailyTask = 1, WeeklyTask, GuildTask, ReturnTask)  // which list a task belongs to
ENUM(TaskState, Receivable, OnGoing, Locked, Received)

struct TaskEntry : DataEntry {  // its id is the row's in the table of tasks
    int Progress = 0;
    TaskState State = TaskState::OnGoing;
    int TaskType = 0;  // a DailyTaskType

    TaskEntry() = default;
    explicit TaskEntry(const DailyTaskEntry& row);

    bool Count(int value, SetValueMethod method);  // false when nothing is left to count
    int Target() const;

    CLASS(TaskEntry, DataEntry, Progress, State, TaskType)
};
using TaskEntryRef = std::shared_ptr<TaskEntry>;

class TaskInfoBase : public Reflected {
public:
    int ExpValue = 0;                    // the activity of this day or week
    std::string LastRefreshTime;         // of the last draw, as dates are saved
    std::vector<int> ReceivedGiftIndex;  // claimed gifts, by the activity that they take
    std::vector<TaskEntryRef> Tasks;

    virtual Game::RefreshType RefreshType() const = 0;
    TaskEntryRef GetTaskById(int taskId) const { return FindById(Tasks, taskId); }
    TaskEntryRef GetTaskByType(int type) const;
    virtual bool ContainsTask(int taskId) const;  // or one that would count the same elsewhere

    bool CheckRefreshTasks();  // draws new ones when it is time to; true when it did
    void RefreshTask();
    void ReplaceRemovedTasks();  // whose rows have gone or are switched off

protected:
    virtual bool CheckRefreshTasksSpecial(DateTime lastDraw, DateTime now) const = 0;  // another day has begun
    virtual void ClearInfo();
    virtual void TellDrawn(int taskId) const;  // a new task is there

    CLASS(TaskInfoBase, void, ExpValue, LastRefreshTime, ReceivedGiftIndex, Tasks)
};

class DailyTaskInfo : public TaskInfoBase {
public:
    Game::RefreshType RefreshType() const override { return Game::RefreshType::DailyTask; }
    bool ContainsTask(int taskId) const override;

protected:
    bool CheckRefreshTasksSpecial(DateTime, DateTime) const override { return true; }

    CLASS(DailyTaskInfo, TaskInfoBase)
};

class WeeklyTaskInfo : public TaskInfoBase {
public:
    Game::RefreshType RefreshType() const override { return Game::RefreshType::WeeklyTask; }
    bool ContainsTask(int taskId) const override;
    static bool CheckNeedRefresh(DateTime lastDraw, DateTime now);  // a Monday has come since

protected:
    bool CheckRefreshTasksSpecial(DateTime lastDraw, DateTime now) const override {
        return CheckNeedRefresh(lastDraw, now);
    }

    CLASS(WeeklyTaskInfo, TaskInfoBase)
};

// A list that another feature keeps, such as a guild's. It and the two above avoid tasks of the same kind.
struct FurtherTaskList {
    TaskInfoBase& (*Get)();
};

}  // namespace Game
