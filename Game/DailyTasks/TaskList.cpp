/*
 * Counts progress on tasks and renews the lists that hold them. CheckRefreshTasks decides whether
 * a list's time is over; RefreshTask then draws rows, clears the old state and fills the list,
 * telling of each new task. ReplaceRemovedTasks is the gentler way, which swaps out single tasks
 * within a running day or week. Claiming is not done here: counting takes a task only as far as
 * Receivable.
 */
#include "Game/DailyTasks/TaskList.h"

#include <algorithm>

#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/Utilities/DateTimeUtils.h"
#include "Game/DailyTasks/DailyTaskConfig.h"
#include "Game/DailyTasks/DailyTaskType.h"
#include "Game/DailyTasks/TaskWindowMessages.h"

namespace Game {

// A task

TaskEntry::TaskEntry(const DailyTaskEntry& row) : TaskType(row.CompleteType) {
    Id = row.Id;
}

// Looked up by id each time and not saved with the task, so a changed table also applies to tasks
// already drawn.
int TaskEntry::Target() const {
    return Config<DailyTaskConfig>().GetCompleteParamById(Id);
}

// Add stops at the target: 3 plus 5 with a target of 6 gives 6, and the sum is taken in 64 bits so
// that it can't overflow first. Equals with 0 starts over; any other value can raise the progress
// but not lower it, so 4 stays 4 when told 2.
bool TaskEntry::Count(int value, SetValueMethod method) {
    const int target = Target();
    if (State == TaskState::Received || target <= 0) return false;
    if (method == SetValueMethod::Add)
        Progress = static_cast<int>(std::min<int64_t>(int64_t{Progress} + value, target));
    else
        Progress = value == 0 ? 0 : std::max(Progress, value);
    // The state doesn't go back: a finished task whose progress is later reset to 0 can still be
    // claimed.
    if (Progress >= target) State = TaskState::Receivable;
    return true;
}

// A list

TaskEntryRef TaskInfoBase::GetTaskByType(int type) const {
    auto found = std::ranges::find_if(Tasks, [type](const TaskEntryRef& task) { return task->TaskType == type; });
    return found == Tasks.end() ? nullptr : *found;
}

bool TaskInfoBase::ContainsTask(int taskId) const {
    return GetTaskById(taskId) != nullptr;
}

// Compares kinds, not ids: a different task of the same kind in a further list is enough. An id
// without a row gives false.
static bool IsCountedElsewhere(int taskId) {
    const DailyTaskEntry* row = Config<DailyTaskConfig>().QueryById(taskId);
    return row && std::ranges::any_of(Registered<FurtherTaskList>::All(), [row](const FurtherTaskList& list) {
               return list.Get().GetTaskByType(row->CompleteType) != nullptr;
           });
}
bool DailyTaskInfo::ContainsTask(int taskId) const {
    return TaskInfoBase::ContainsTask(taskId) || IsCountedElsewhere(taskId);
}
bool WeeklyTaskInfo::ContainsTask(int taskId) const {
    return TaskInfoBase::ContainsTask(taskId) || IsCountedElsewhere(taskId);
}

// An empty list, or one without a date, is drawn at once. Otherwise a new day must have begun and
// the list's own rule must agree; for daily tasks it always does.
bool TaskInfoBase::CheckRefreshTasks() {
    const DateTime last = DateTimeUtils::Convert2DateTime(LastRefreshTime), now = TimeKit::GetServerTimeUtc();
    if (!Tasks.empty() && !LastRefreshTime.empty() &&
        (TimeKit::IsSameDay(last, now) || !CheckRefreshTasksSpecial(last, now)))
        return false;
    RefreshTask();
    return true;
}

bool WeeklyTaskInfo::CheckNeedRefresh(DateTime lastDraw, DateTime now) {
    constexpr double Day = 24 * 60 * 60;
    // Sunday is 0. A draw on Sunday is renewed after 1 day, on Wednesday after 5, on Monday after
    // 7. Whole dates are compared, so the hour of the draw doesn't matter.
    const int weekday = lastDraw.DayOfWeek(), daysToMonday = weekday == 0 ? 1 : 8 - weekday;
    const bool wasClockAhead = lastDraw > now;  // else the list would stay until then
    return wasClockAhead || now.Date() - lastDraw.Date() >= daysToMonday * Day;
}

// The old tasks are still there while the new ones are drawn, so that the next day brings others.
void TaskInfoBase::RefreshTask() {
    DailyTaskConfig::Rows drawn = Config<DailyTaskConfig>().RandomTaskByType(RefreshType());
    // With nothing drawn the old list stays, and so does its date, which lets a later check try
    // again.
    if (drawn.empty()) return;
    ClearInfo();
    for (const DailyTaskEntry* row : drawn) {
        // Told before the task is added, so the list doesn't contain it yet at this point.
        TellDrawn(row->Id);
        Tasks.push_back(std::make_shared<TaskEntry>(*row));
    }
}

void TaskInfoBase::TellDrawn(int taskId) const {
    Messages().DispatchMessage(MessageKey::DailyTask_RefreshTask, taskId, EnumName(RefreshType()));
}

// Also stamps the time of the draw, so it belongs only where new tasks follow; otherwise the list
// would pass as fresh.
void TaskInfoBase::ClearInfo() {
    LastRefreshTime = DateTimeUtils::ToUnifiedString(TimeKit::GetServerTimeUtc());
    Tasks.clear();
    ReceivedGiftIndex.clear();
    ExpValue = 0;
}

// The day's other tasks, its activity and its gifts stay as they are.
void TaskInfoBase::ReplaceRemovedTasks() {
    const DailyTaskConfig& table = Config<DailyTaskConfig>();
    auto isRemoved = [&table](const TaskEntryRef& task) {
        const DailyTaskEntry* row = table.QueryById(task->Id);
        return !row || row->Flag == DailyTaskEntry::Off;
    };
    const auto missing = std::erase_if(Tasks, isRemoved);
    if (missing == 0) return;
    DailyTaskConfig::Rows spare = table.RandomTaskByType(RefreshType());
    // Drops the kinds that the remaining tasks already cover, because counting by kind reaches
    // only the first task of each.
    std::erase_if(spare, [this](const DailyTaskEntry* row) { return GetTaskByType(row->CompleteType) != nullptr; });
    // If 2 tasks were removed and only 1 spare is left, 1 is added and the list stays shorter.
    for (size_t i = 0; i < std::min(missing, spare.size()); ++i)
        Tasks.push_back(std::make_shared<TaskEntry>(*spare[i]));
}

}  // namespace Game
