// The tasks of the day and of the week. They count what the player does by themselves, from the messages of everyone.
#pragma once

#include <array>

#include "Game/Common/Persistence/PersistentScriptableObject.h"
#include "Game/DailyTasks/TaskList.h"

namespace Game {

enum class AdPlacement : int;
enum class AdType : int;
enum class CurrencyType : int;
enum class DailyTaskType : int;

class DailyTaskProfile : public PersistentScriptableObject, public IMessageReceiver {
public:
    Game::DailyTaskInfo DailyTaskInfo;
    Game::WeeklyTaskInfo WeeklyTaskInfo;

    void CheckRefreshTask();  // new tasks for a new day or week
    void CheckTaskProgress(DailyTaskType type, int value, SetValueMethod method);
    void OnObtainConsumables(int count);

    const std::vector<TaskEntryRef>& GetTasksByType(RefreshType type);
    int GetCurrentExp(RefreshType type) const { return ListOf(type).ExpValue; }
    bool FinishedTask(int taskId);  // claims it; false when it isn't there to be claimed
    bool ReceivedGift(int progress, RefreshType type);  // marks the gift as claimed; false when it can't be had
    bool CheckReceivedGift(int progress, RefreshType type) const;

    bool AnyTaskCanComplete(RefreshType type) const;  // a task waits to be claimed
    bool AnyGiftReceivable(RefreshType type) const;
    bool HasCompleteAllTask(RefreshType type) const;  // of the day
    bool CheckContainsTaskById(int taskId) const;

    void FixErrorData() override;
    void RegisterMessages() override;
    void RemoveMessages() override;

    CLASS(DailyTaskProfile, PersistentScriptableObject, DailyTaskInfo, WeeklyTaskInfo)

private:
    std::array<TaskInfoBase*, 2> Lists() { return {&DailyTaskInfo, &WeeklyTaskInfo}; }
    const TaskInfoBase& ListOf(RefreshType type) const;
    TaskInfoBase& ListOf(RefreshType type) { return const_cast<TaskInfoBase&>(std::as_const(*this).ListOf(type)); }
    void OnCurrencyChanged(CurrencyType currency, int num, bool refreshHud);
    void OnAdsCompleted(AdType type, AdPlacement placement);
};

}  // namespace Game
