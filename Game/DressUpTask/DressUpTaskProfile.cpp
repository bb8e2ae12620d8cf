/*
 * Keeps the player's story and daily styling tasks and decides when they are added or dropped.
 * Story tasks come from the table, either in a sweep over what is unlocked or right after the task
 * before them is passed; daily ones are left to a controller that works on this profile. Adding
 * story tasks raises IsNeedShowNewTaskTips and saves, and the flag stays up until the tasks have
 * been noticed. The result handlers open the daily tasks and the next story tasks, while level
 * messages keep a count of failures in a row.
 */
#include "Game/DressUpTask/DressUpTaskProfile.h"

#include <algorithm>

#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/UncountedProfile.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/DressUpTask/DressUpDailyTaskController.h"
#include "Game/Restaurant/LevelFailMessages.h"
#include "Game/Restaurant/LevelMessages.h"

namespace Game {

REGISTER_CLASS(DressUpTaskProfile);
REGISTER(UncountedProfile{DressUpTaskProfile::SimpleName});

// Defined here because the unique_ptr member needs the full controller type, which the header only
// declares.
DressUpTaskProfile::DressUpTaskProfile() = default;
DressUpTaskProfile::~DressUpTaskProfile() = default;

// Story tasks come first, then daily ones. The method is const but hands out tasks that can be
// changed, since constness doesn't reach through a shared_ptr. Null entries aren't tested for;
// FixErrorData removes them.
template <class Visit>
void DressUpTaskProfile::ForEachTask(Visit visit) const {
    for (const auto& task : SystemTasks) visit(*task);
    for (const auto& task : DailyTasks) visit(*task);
}

DressUpDailyTaskController& DressUpTaskProfile::DailyTaskController() {
    if (!_dailyTaskController) _dailyTaskController = std::make_unique<DressUpDailyTaskController>(*this);
    return *_dailyTaskController;
}

DateTime DressUpTaskProfile::DailyTaskNextResetDateTime() const {
    // No stored time counts as a reset one day ago, so the remaining time is about -86400 seconds
    // and the next check resets.
    if (DailyTaskNextResetTime.empty()) return TimeKit::GetServerTimeUtc().AddDays(-1);
    return DateTime::Read(DailyTaskNextResetTime).value_or(DateTime());
}
double DressUpTaskProfile::GetDailyTaskResetRemainTime() const {
    return DailyTaskNextResetDateTime() - TimeKit::GetServerTimeUtc();
}
void DressUpTaskProfile::CheckResetDailyTasksData() {
    if (GetDailyTaskResetRemainTime() > 0) return DailyTaskController().CheckClearPassedTask(false);
    // A window that still shares one of these tasks keeps it alive after the list is emptied.
    DailyTasks.clear();
    DailyTaskCount = 0;
    DailyTaskNextResetTime = TimeKit::GetStartTimeOfNextDay().ToText();
}
void DressUpTaskProfile::CheckNewDailyTask() {
    DailyTaskController().TryCreateNewTask();
}
void DressUpTaskProfile::MainWindowOnCloseHandler() {
    DailyTaskController().CheckClearPassedTask(true);
}

// A task without a predecessor passes at once; otherwise the predecessor must have been received
// and passed. Tasks added here start as New, so a chain advances by one link per call.
void DressUpTaskProfile::CheckNewSystemTask() {
    std::vector<const DressUpTaskEntry*> entries = Config<DressUpTaskConfig>().QueryUnlockTaskEntries();
    std::erase_if(entries, [&](const DressUpTaskEntry* entry) {
        if (entry->Predecessors == 0) return false;
        auto before = FindById(SystemTasks, entry->Predecessors);
        return !before || !before->IsPassed();
    });
    AddNewTasks(entries);
}
bool DressUpTaskProfile::AddNewTasks(const std::vector<const DressUpTaskEntry*>& entries) {
    bool isAny = false;
    for (const DressUpTaskEntry* entry : entries) {
        // Makes repeated calls harmless, and also catches an entry that stands twice in the same
        // batch.
        if (FindById(SystemTasks, entry->Id)) continue;
        AddSystemTask(*entry);
        isAny = true;
    }
    if (!isAny) return false;
    IsNeedShowNewTaskTips = true;
    SaveToCache();
    return true;
}
void DressUpTaskProfile::AddSystemTask(const DressUpTaskEntry& entry) {
    SystemTasks.push_back(std::make_shared<DressUpTaskData>(entry.Id));
}
void DressUpTaskProfile::UpdateTaskNewStatusToNotActiveStatus() {
    ForEachTask([](DressUpTaskData& task) {
        if (task.TaskStatus == DressUpTaskStatus::New) task.UpdateTaskStatus(DressUpTaskStatus::NotActive);
    });
    ShowNewTaskTips();
}
// Saves only when the flag really changes, so it may be called as often as a window likes.
void DressUpTaskProfile::ShowNewTaskTips() {
    if (!IsNeedShowNewTaskTips) return;
    IsNeedShowNewTaskTips = false;
    SaveToCache();
}

std::shared_ptr<DressUpTaskData> DressUpTaskProfile::QueryFirstHaveDialogueNewTask() const {
    for (const auto& task : SystemTasks) {
        const DressUpTaskEntry* entry = task->TaskEntry();
        // Relies on the order of the enum: New and NotActive are the two states before Activated.
        // The entry is tested first because the table may have dropped the task.
        if (entry && task->TaskStatus <= DressUpTaskStatus::NotActive &&
            std::ranges::any_of(entry->StartDialogueTexts,
                                [](const DialogueText& text) { return text.Type == DialogueType::Video; }))
            return task;
    }
    return nullptr;
}
// With no tasks at all the answer is Finished, the same as when all are done.
DressUpTaskStatus DressUpTaskProfile::QueryTaskMinStatus() const {
    DressUpTaskStatus least = DressUpTaskStatus::Finished;
    ForEachTask([&](const DressUpTaskData& task) { least = std::min(least, task.TaskStatus); });
    return least;
}
ClientLook DressUpTaskProfile::QueryDailyTaskNpcDressUpData() const {
    return DailyTasks.empty() ? ClientLook{} : DailyTasks.front()->NpcLook();
}
std::string DressUpTaskProfile::QueryDailyTaskNpcName() const {
    const DressUpTaskNpcEntry* client = DailyTasks.empty() ? nullptr : DailyTasks.front()->NpcEntry();
    return client ? client->Name : "";
}

// Any first show opens the daily tasks, but only a story contest opens the daily contests. This
// class never lowers either flag.
void DressUpTaskProfile::ShowTaskResultWindowHandler(const DressUpTaskData& task) {
    IsCanShowDailyTask = true;
    if (task.IsSystemPKTask()) IsCanShowDailyPKTask = true;
}
// The task already holds its new status, so the caller must pass the one from before. Activated to
// Pass resets the daily timer; Pass to Finished doesn't.
void DressUpTaskProfile::UpdateSystemTaskStatusHandler(const DressUpTaskData& task, DressUpTaskStatus before) {
    if (before <= DressUpTaskStatus::Activated && task.IsPassed()) PassSystemTaskHandler();
    CheckNextSystemTask(task);
}
void DressUpTaskProfile::PassSystemTaskHandler() {
    DailyTaskController().ResetNextCreateTime();
}
void DressUpTaskProfile::CheckNextSystemTask(const DressUpTaskData& task) {
    const DressUpTaskEntry* entry = task.TaskEntry();
    if (!entry || !task.IsPassed()) return;
    std::vector<const DressUpTaskEntry*> next =
        Config<DressUpTaskConfig>().QueryUnlockTaskEntriesByPredecessors(*entry);
    // Successors that needn't appear at once are left for the next CheckNewSystemTask.
    std::erase_if(next, [](const DressUpTaskEntry* each) { return !each->ShowImmediately; });
    AddNewTasks(next);
}

void DressUpTaskProfile::DebugCreateDailySingleTask(DailyTaskDifficulty difficulty) {
    DailyTaskController().DebugCreateTask(difficulty, DressUpTaskType::DailySingle);
}
void DressUpTaskProfile::DebugCreateDailyPKTask(DailyTaskDifficulty difficulty) {
    DailyTaskController().DebugCreateTask(difficulty, DressUpTaskType::DailyPK);
}

void DressUpTaskProfile::FixErrorData() {
    PersistentScriptableObject::FixErrorData();
    // Nulls have to go before the search below, which looks into each task. That search raises the
    // contest flag for saves that hold a passed story contest without it.
    std::erase(SystemTasks, nullptr);
    std::erase(DailyTasks, nullptr);
    if (std::ranges::any_of(SystemTasks, [](const auto& task) { return task->IsSystemPKTask() && task->IsPassed(); }))
        IsCanShowDailyPKTask = true;
}
// RemoveMessages must name the same keys and handlers, so a new message has to be added to both.
void DressUpTaskProfile::RegisterMessages() {
    Messages().RegisterMessage(MessageKey::LevelManager_LevelComplete, this, &DressUpTaskProfile::OnLevelComplete);
    Messages().RegisterMessage(MessageKey::LevelManager_GameFailed, this, &DressUpTaskProfile::OnGameFailed);
}
void DressUpTaskProfile::RemoveMessages() {
    Messages().RemoveMessage(MessageKey::LevelManager_LevelComplete, this, &DressUpTaskProfile::OnLevelComplete);
    Messages().RemoveMessage(MessageKey::LevelManager_GameFailed, this, &DressUpTaskProfile::OnGameFailed);
}
void DressUpTaskProfile::OnLevelComplete(const std::shared_ptr<LevelStatistics>&, const std::shared_ptr<LevelInfo>&) {
    _restaurantLevelFailures = 0;
}
// The third failure in a row makes IsRestaurantLevelConsecutiveFailure true. The count isn't among
// the saved fields and starts again from zero with a new profile object.
void DressUpTaskProfile::OnGameFailed(const std::shared_ptr<LevelStatistics>&, const std::shared_ptr<LevelInfo>&) {
    ++_restaurantLevelFailures;
}

}  // namespace Game
