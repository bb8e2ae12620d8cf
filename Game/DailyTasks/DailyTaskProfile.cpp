/*
 * Keeps the lists of the day and the week: renews them, counts progress and books what is claimed.
 * A deed goes through CheckTaskProgress to a matching task in both lists. FinishedTask claims a
 * task and adds its activity to the list's ExpValue, which in turn decides what ReceivedGift lets
 * the player have. Counted progress and claims are saved with SaveToCache at once.
 */
#include "Game/DailyTasks/DailyTaskProfile.h"

#include <algorithm>

#include "Game/Ads/AdsMessages.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/Deed.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Persistence/UncountedProfile.h"
#include "Game/Common/SystemUnlock/SystemProfile.h"
#include "Game/Common/SystemUnlock/SystemUnlockConfig.h"
#include "Game/Common/SystemUnlock/Systems.h"
#include "Game/DailyTasks/DailyTaskConfig.h"
#include "Game/DailyTasks/DailyTaskType.h"
#include "Game/DailyTasks/TaskMessages.h"
#include "Game/DailyTasks/TaskWindowMessages.h"
#include "Game/UserData/CurrencyConfig.h"
#include "Game/UserData/CurrencyDisplayMessages.h"

namespace Game {

REGISTER_CLASS(DailyTaskProfile);
REGISTER(UncountedProfile{DailyTaskProfile::SimpleName});

// Whatever isn't DailyTask gets the weekly list, guild and return types too, so callers must rule
// those out beforehand.
const TaskInfoBase& DailyTaskProfile::ListOf(RefreshType type) const {
    if (type == RefreshType::DailyTask) return DailyTaskInfo;
    return WeeklyTaskInfo;
}

void DailyTaskProfile::FixErrorData() {
    // AnyTaskCanComplete and HasCompleteAllTask read the State of the entries without a test for
    // null.
    for (TaskInfoBase* list : Lists()) std::erase(list->Tasks, nullptr);
}

void DailyTaskProfile::RegisterMessages() {
    // This message leads straight to CheckTaskProgress, so it has to carry a type, a value and a
    // method in that order.
    Messages().RegisterMessage(MessageKey::DailyTaskWindow_CheckTask, this, &DailyTaskProfile::CheckTaskProgress);
    Messages().RegisterMessage(MessageKey::UserResources_CurrencyChange, this, &DailyTaskProfile::OnCurrencyChanged);
    Messages().RegisterMessage(MessageKey::Ads_AdsCompleted, this, &DailyTaskProfile::OnAdsCompleted);
}
void DailyTaskProfile::RemoveMessages() {
    Messages().RemoveMessage(this);
}

void DailyTaskProfile::CheckRefreshTask() {
    if (!Profile<SystemProfile>()->QuerySystemIsUnlockById(Systems::DailyTasks)) return;
    // Both calls are made before the test. Written inside the ||, a new day would skip the refresh
    // of the week.
    const bool isNewDay = DailyTaskInfo.CheckRefreshTasks(), isNewWeek = WeeklyTaskInfo.CheckRefreshTasks();
    if (isNewDay || isNewWeek) SaveToCache();
}

// Counting

void DailyTaskProfile::CheckTaskProgress(DailyTaskType type, int value, SetValueMethod method) {
    bool isCounted = false;
    for (TaskInfoBase* list : Lists())
        if (TaskEntryRef task = list->GetTaskByType(static_cast<int>(type))) isCounted |= task->Count(value, method);
    if (isCounted) SaveToCache();
}

void DailyTaskProfile::OnCurrencyChanged(CurrencyType currency, int num, bool) {
    // Only spending counts: a change of -30 gems is passed on as 30, and a gain ends here.
    if (num >= 0) return;
    if (currency == CurrencyType::Gem) CheckTaskProgress(DailyTaskType::ETT_SpendGem, -num, SetValueMethod::Add);
    if (currency == CurrencyType::CityCoin) CheckTaskProgress(DailyTaskType::ETT_SpendCoins, -num, SetValueMethod::Add);
}
void DailyTaskProfile::OnAdsCompleted(AdType, AdPlacement) {
    CheckTaskProgress(DailyTaskType::ETT_ViewAds, 1, SetValueMethod::Add);
}
void DailyTaskProfile::OnObtainConsumables(int count) {
    CheckTaskProgress(DailyTaskType::ETT_ObtainConsumables, std::max(0, count), SetValueMethod::Add);
}

// Claiming

bool DailyTaskProfile::FinishedTask(int taskId) {
    const DailyTaskEntry* row = Config<DailyTaskConfig>().QueryById(taskId);
    // Other types must stop here, or ListOf would search the weekly list for them.
    if (!row || !(row->Is(RefreshType::DailyTask) || row->Is(RefreshType::WeeklyTask))) return false;
    TaskInfoBase& list = ListOf(static_cast<RefreshType>(row->RefreshType));
    TaskEntryRef task = list.GetTaskById(taskId);
    if (!task || task->State != TaskState::Receivable) return false;
    // The claim is booked and saved before messages go out, so that their receivers find it done,
    // and a second call returns false. With an ExpValue of 40 and an Activity of 20, the list then
    // has 60.
    task->State = TaskState::Received;
    list.ExpValue += row->Activity;
    SaveToCache();

    if (row->Is(RefreshType::WeeklyTask)) {
        Did(Deed::GotWeeklyGift);
        return true;
    }
    Messages().DispatchMessage(MessageKey::DailyTask_GetActiveValue, row->Activity);
    Did(Deed::GotDailyGift);
    return true;
}

bool DailyTaskProfile::ReceivedGift(int progress, RefreshType type) {
    TaskInfoBase& list = ListOf(type);
    // A gift is known by the activity that it takes, so ReceivedGiftIndex holds these amounts and
    // not positions. With an ExpValue of 60, the gift at 40 is marked once and refused the next
    // time, and the one at 80 is refused. ExpValue isn't used up, and nothing is paid out here.
    if (CheckReceivedGift(progress, type) || list.ExpValue < progress) return false;
    list.ReceivedGiftIndex.push_back(progress);
    SaveToCache();
    return true;
}
bool DailyTaskProfile::CheckReceivedGift(int progress, RefreshType type) const {
    const std::vector<int>& received = ListOf(type).ReceivedGiftIndex;
    return std::ranges::find(received, progress) != received.end();
}

// Questions

const std::vector<TaskEntryRef>& DailyTaskProfile::GetTasksByType(RefreshType type) {
    // This may change the list, so it comes before the reference to the live list is handed out.
    ListOf(type).ReplaceRemovedTasks();
    return ListOf(type).Tasks;
}

bool DailyTaskProfile::AnyTaskCanComplete(RefreshType type) const {
    return std::ranges::any_of(ListOf(type).Tasks,
                               [](const TaskEntryRef& task) { return task->State == TaskState::Receivable; });
}
bool DailyTaskProfile::AnyGiftReceivable(RefreshType type) const {
    return std::ranges::any_of(Config<DailyTaskConfig>().GetGiftListByType(type), [&](const DailyTaskEntry* gift) {
        return gift->CompleteParam <= GetCurrentExp(type) && !CheckReceivedGift(gift->CompleteParam, type);
    });
}
bool DailyTaskProfile::HasCompleteAllTask(RefreshType type) const {
    const std::vector<TaskEntryRef>& tasks = DailyTaskInfo.Tasks;
    // all_of is true of an empty list, so without the test a player who has no tasks yet would
    // count as done.
    return type == RefreshType::DailyTask && !tasks.empty() &&
           std::ranges::all_of(tasks, [](const TaskEntryRef& task) { return task->State == TaskState::Received; });
}

bool DailyTaskProfile::CheckContainsTaskById(int taskId) const {
    switch (static_cast<RefreshType>(Config<DailyTaskConfig>().GetTaskRefreshTypeById(taskId))) {
        case RefreshType::UnKnown: return false;
        case RefreshType::DailyTask: return DailyTaskInfo.ContainsTask(taskId);
        case RefreshType::WeeklyTask: return WeeklyTaskInfo.ContainsTask(taskId);
        default:
            // Tasks of other types are kept outside this profile, in lists registered as
            // FurtherTaskList. The type doesn't tell which one, so they are searched in turn.
            return std::ranges::any_of(Registered<FurtherTaskList>::All(), [taskId](const FurtherTaskList& list) {
                return list.Get().ContainsTask(taskId);
            });
    }
}

}  // namespace Game
