#include "Game/Activity/ReturnTask/ReturnTaskProfile.h"

#include <algorithm>
#include <cmath>

#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/DataConfiguration/TableCheck.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/RedPoint/RedPointEventSystem.h"
#include "Game/Common/SceneManagement/SceneMessages.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/Utilities/DateTimeUtils.h"
#include "Game/DailyTasks/DailyTaskConfig.h"
#include "Game/DailyTasks/TaskMessages.h"
#include "Game/Guild/GuildMessages.h"
#include "Game/UserData/CurrencyConfig.h"
#include "Game/UserData/CurrencyDisplayMessages.h"

namespace Game {

REGISTER_CLASS(ReturnTaskProfile);
REGISTER_CLASS(ReturnTaskConfig);

DayTaskEntry::DayTaskEntry(const DailyTaskEntry& row) : TaskEntry(row), Day(row.TaskPositionNum) {}

void ReturnTaskConfig::Check(TableCheck& check) const {
    int last = 0, points = 0;
    for (const ReturnStageEntry& row : Entries) {
        check.At(row);
        check.That(row.Stage == last + 1, "must follow the stage before it");
        check.That(row.Requirement > points && row.Requirement <= ReturnTaskProfile::MaxScore,
                   "needs more points than the stage before it, and no more than a player can have");
        last = row.Stage;
        points = row.Requirement;
    }
}

// Coming back

void ReturnTaskProfile::CheckActive(const std::string& scene) {
    constexpr int DaysBetween = 31;
    const std::optional<int> daysAway = _absence.DaysOnEntering(scene);
    if (!daysAway || *daysAway < LeaveDay) return;
    const std::optional<DateTime> last = DateTime::Read(LastActiveTime);
    if (!last || Absence::WholeDaysSince(*last) >= DaysBetween) Begin();
}

void ReturnTaskProfile::Begin() {
    constexpr int Days = 14, Event = 410206;
    KeepUncollected();
    const DateTime now = TimeKit::GetServerTimeUtc();
    Score = LastClaimLoginRewardDay = StageRewardsClaimed = 0;
    EventId = Event;
    EndTime = DateTimeUtils::ToUnifiedString(now.AddDays(Days));
    LastActiveTime = DateTimeUtils::ToUnifiedString(now);
    Tasks.clear();
    for (const DailyTaskEntry* row : Config<DailyTaskConfig>().GetReturnTasksByDay(-1))
        Tasks.push_back(std::make_shared<DayTaskEntry>(*row));
    SaveToCache();
}

ActivityStatus ReturnTaskProfile::GetStatus() const {
    return !EndTime.empty() && GetEndRemainTime() > 0 ? ActivityStatus::IsActive : ActivityStatus::Unavailable;
}

static constexpr double Day = 24 * 60 * 60;

int ReturnTaskProfile::GetCurDay() const {
    if (DebugDay) return *DebugDay;
    const std::optional<DateTime> begin = DateTime::Read(LastActiveTime);
    if (!begin) return 1;
    return std::max(1, static_cast<int>(std::ceil((TimeKit::GetServerTimeUtc() - *begin) / Day)));
}
double ReturnTaskProfile::SecondsUntil(int day) const {
    const DateTime begin = DateTime::Read(LastActiveTime).value_or(TimeKit::GetServerTimeUtc());
    return std::max(1.0, begin.AddSeconds((day - 1) * Day) - TimeKit::GetServerTimeUtc());
}

void ReturnTaskProfile::FixErrorData() {
    BaseActivity::FixErrorData();
    std::erase(Tasks, nullptr);
}

// Tasks

std::vector<std::shared_ptr<DayTaskEntry>> ReturnTaskProfile::GetTasksByDay(int day) const {
    std::vector<std::shared_ptr<DayTaskEntry>> tasks;
    std::ranges::copy_if(Tasks, std::back_inserter(tasks), [day](const auto& task) {
        return task->Day == day && Config<DailyTaskConfig>().QueryById(task->Id);
    });
    return tasks;
}

// Unlike the day's own list it counts every task of a kind, and a broken streak begins anew.
void ReturnTaskProfile::CheckTaskProgress(DailyTaskType type, int value, SetValueMethod method) {
    if (GetStatus() != ActivityStatus::IsActive) return;  // the run has been paid
    const int today = GetCurDay();
    bool isCounted = false;
    for (const auto& task : Tasks) {
        const int target = task->Target();
        if (task->Day > today || task->TaskType != static_cast<int>(type) || task->Progress >= target) continue;
        const int64_t reached = int64_t{value} + (method == SetValueMethod::Add ? task->Progress : 0);
        task->Progress = static_cast<int>(std::min<int64_t>(target, reached));
        if (task->Progress >= target) task->State = TaskState::Receivable;
        isCounted = true;
    }
    if (isCounted) SaveToCache();
    RedPointEventSystem::Instance().NotifySubject(SubjectType::ENET_ReturnTask);
}

bool ReturnTaskProfile::ClaimTask(DayTaskEntry& task) {
    const DailyTaskEntry* row = Config<DailyTaskConfig>().QueryById(task.Id);
    if (!row || task.State != TaskState::Receivable) return false;
    task.State = TaskState::Received;
    Score = std::min(Score + row->Activity, MaxScore);
    SaveToCache();
    RedPointEventSystem::Instance().NotifySubject(SubjectType::ENET_ReturnTask);
    return true;
}

std::vector<Reward> ReturnTaskProfile::TakeUncollected() {
    std::vector<Reward> left;
    for (const auto& task : Tasks) ClaimTask(*task);
    for (const ReturnStageEntry& stage : Config<ReturnTaskConfig>().AllEntries()) {
        if (stage.Stage <= StageRewardsClaimed || stage.Requirement > Score) continue;
        left.insert(left.end(), stage.RewardsList.begin(), stage.RewardsList.end());
        StageRewardsClaimed = stage.Stage;
    }
    if (!left.empty()) SaveToCache();
    return left;
}

void ReturnTaskProfile::ClaimLoginReward() {
    LastClaimLoginRewardDay = GetCurDay();
    SaveToCache();
}

void ReturnTaskProfile::OnCurrencyChanged(CurrencyType currency, int change, bool) {
    if (change < 1) return;
    if (currency == CurrencyType::CityCoin) CheckTaskProgress(DailyTaskType::ETT_GetCoin, change, SetValueMethod::Add);
    if (currency == CurrencyType::Gem) CheckTaskProgress(DailyTaskType::ETT_GetGem, change, SetValueMethod::Add);
}

void ReturnTaskProfile::RegisterMessages() {
    using namespace MessageKey;
    Messages().RegisterMessage(SceneController_SceneEntered, this, &ReturnTaskProfile::CheckActive);
    Messages().RegisterMessage(DailyTaskWindow_CheckTask, this, &ReturnTaskProfile::CheckTaskProgress);
    Messages().RegisterMessage(UserResources_CurrencyChange, this, &ReturnTaskProfile::OnCurrencyChanged);
    Messages().RegisterMessage(GuildSystem_SendMsg, this, [this] {
        CheckTaskProgress(DailyTaskType::ETT_SpeakInGuildChannel, 1, SetValueMethod::Add);
    });
}
void ReturnTaskProfile::RemoveMessages() {
    Messages().RemoveMessage(this);
}

}  // namespace Game
