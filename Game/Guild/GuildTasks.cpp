// The guild's tasks: how they are drawn, counted, changed and claimed.
#include <algorithm>
#include <stdexcept>

#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/Deed.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/DailyTasks/DailyTaskConfig.h"
#include "Game/DailyTasks/DailyTaskProfile.h"
#include "Game/Guild/GuildConfig.h"
#include "Game/Guild/GuildDataCache.h"
#include "Game/Guild/GuildInformationProfile.h"
#include "Game/Guild/GuildManager.h"
#include "Game/Guild/GuildMessages.h"

namespace Game {

// The lambda puts off the profile lookup until it is called. A plain reference would need the
// profile while static objects are still being built.
REGISTER(FurtherTaskList{[]() -> TaskInfoBase& { return Profile<GuildInformationProfile>()->GuildTaskInfo; }});

void GuildTaskInfo::ClearInfo() {
    TaskInfoBase::ClearInfo();
    // Set after the base class has cleared its part, so a cleared list starts with its three
    // changes whatever the base does to this field.
    ExpValue = FreeChanges;
}

// A task also counts as contained when the daily or weekly list has one with the same CompleteType
// under another id. An id without a row is looked for in the guild's own list alone.
bool GuildTaskInfo::ContainsTask(int taskId) const {
    const DailyTaskEntry* row = Config<DailyTaskConfig>().QueryById(taskId);
    const auto& others = *Profile<DailyTaskProfile>();
    return TaskInfoBase::ContainsTask(taskId) || (row && (others.DailyTaskInfo.GetTaskByType(row->CompleteType) ||
                                                          others.WeeklyTaskInfo.GetTaskByType(row->CompleteType)));
}

void GuildInformationProfile::CheckRefreshTasks() {
    if (!GuildTaskInfo.CheckRefreshTasks()) return;
    // GetTasks brings the states up to date before the first message goes out, and leaves out
    // tasks whose target is 0 or less.
    for (const TaskEntryRef& task : GetTasks()) Messages().DispatchMessage(MessageKey::GuildSystem_TaskShown, task->Id);
}

// With a target of 5, a progress of 4 is OnGoing, and 5 or 7 is Receivable. The old state is
// overwritten, so callers must keep Received tasks away from here.
static void ShowProgress(TaskEntry& task) {
    task.State = task.Progress < task.Target() ? TaskState::OnGoing : TaskState::Receivable;
}

std::vector<TaskEntryRef> GuildInformationProfile::GetTasks() {
    const auto& guild = GuildManager::Instance().GuildMainCache;
    // Until the guild is known the level is 0, which locks the places that need more.
    const int level = guild && guild->MyTeamInfo ? guild->MyTeamInfo->Lv : 0;
    const std::vector<int>& unlock = Config<GuildConfig>().TaskUnlockLv;
    std::vector<TaskEntryRef> shown;
    for (size_t place = 0; place < GuildTaskInfo.Tasks.size(); ++place) {
        TaskEntryRef task = GuildTaskInfo.Tasks[place];
        const DailyTaskEntry* row = Config<DailyTaskConfig>().QueryById(task->Id);
        // Forced, so it costs no free change. The new task takes the same place in the list, which
        // keeps the loop's index right; if none can be drawn, the old one is returned.
        if (!row || row->Flag == DailyTaskEntry::Off) task = ChangeTask(task, true);
        if (task->Target() <= 0) continue;
        if (task->State != TaskState::Received) {
            ShowProgress(*task);
            // With unlock levels 1, 3, 5 and a guild of level 3, places 0 and 1 are open and place
            // 2 is locked. ShowProgress has run before, so a place locked earlier opens once the
            // level suffices.
            if (place < unlock.size() && level < unlock[place]) task->State = TaskState::Locked;
        }
        shown.push_back(task);
    }
    SaveToCache();
    // Stable, so tasks of the same state keep the order of their places. An index in the result is
    // therefore not a place.
    std::ranges::stable_sort(shown, {}, &TaskEntry::State);
    return shown;
}

// Wins in a row go back to 0, and further than its target a task may count too.
void GuildInformationProfile::CheckGuildTask(DailyTaskType taskType, int value, SetValueMethod method) {
    bool isCounted = false;
    for (const TaskEntryRef& task : GuildTaskInfo.Tasks) {
        const bool isClosed = task->State == TaskState::Locked || task->State == TaskState::Received;
        if (task->TaskType != static_cast<int>(taskType) || isClosed || task->Target() <= 0) continue;
        // From 3, a value of 2 gives 5 with Add and 2 otherwise. A value set to 0 can thus turn a
        // Receivable task back to OnGoing.
        task->Progress = method == SetValueMethod::Add ? task->Progress + value : value;
        ShowProgress(*task);
        isCounted = true;
    }
    if (isCounted) SaveToCache();
}

Granted GuildInformationProfile::FinishedTask(const TaskEntryRef& task) {
    const DailyTaskEntry* row = Config<DailyTaskConfig>().QueryById(task->Id);
    const bool isHere = std::ranges::find(GuildTaskInfo.Tasks, task) != GuildTaskInfo.Tasks.end();
    if (!isHere || !row || task->State != TaskState::Receivable) return {};
    // Marked and saved before the reward is granted, so a second call with this task gets nothing.
    task->State = TaskState::Received;
    SaveToCache();
    Granted reward = RewardHelper::Grant({{row->RewardId, 1}}, "GuildTaskComplete");
    Messages().DispatchMessage(MessageKey::GuildSystem_TaskCompleted, task->Id);
    Did(Deed::FinishedGuildTask);
    GuildManager::Instance().AddGuildExperience(row->Activity);
    return reward;
}

TaskEntryRef GuildInformationProfile::ChangeTask(const TaskEntryRef& task, bool force) {
    auto place = std::ranges::find(GuildTaskInfo.Tasks, task);
    if (place == GuildTaskInfo.Tasks.end()) return task;
    const int number = static_cast<int>(place - GuildTaskInfo.Tasks.begin()) + 1;
    const DailyTaskEntry* drawn = Config<DailyTaskConfig>().RandomGuildTaskWithGroup(number, false);
    if (!drawn) return task;
    if (!force && GuildTaskInfo.ExpValue > 0) --GuildTaskInfo.ExpValue;
    // Copied first, because the parameter may refer to the very slot that is overwritten next.
    const int before = task->Id;
    TaskEntryRef changed = *place = std::make_shared<TaskEntry>(*drawn);
    SaveToCache();
    Messages().DispatchMessage(MessageKey::GuildSystem_TaskRefreshed, before);
    Messages().DispatchMessage(MessageKey::GuildSystem_TaskShown, before);
    return changed;
}

bool GuildInformationProfile::AnyTaskCanClaim() const {
    return std::ranges::find(GuildTaskInfo.Tasks, TaskState::Receivable, &TaskEntry::State) !=
           GuildTaskInfo.Tasks.end();
}

}  // namespace Game
