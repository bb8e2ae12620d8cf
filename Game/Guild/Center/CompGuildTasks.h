// What the guild asks of the player today. One tap claims everything that is finished; a task that doesn't suit can be
// changed for another one, some times a day for nothing, then for gems.
#pragma once

#include <utility>
#include <vector>

#include "Engine/Core/Task.h"
#include "Game/Common/Prop/Granted.h"
#include "Game/DailyTasks/TaskList.h"
#include "Game/Guild/GuildPage.h"

namespace Game {

class CompGuildTaskItem : public UIComponent {
public:
    static constexpr int ChangePrice = 20;  // gems

    void Initialize(TaskEntryRef task, Handle<CommonCurrencyHudComponent> purse, Callback claim);
    void SetButtonStatus();
    void RefreshItemState();
    void FlyRewards(const Granted& rewards, int count, const Handle<UIObject>& guildLevel);
    const TaskEntryRef& TaskEntry() const { return _task; }

private:
    void ShowRewards();
    Task<> Change();

    TaskEntryRef _task;
    Callback _claim;
    Handle<CommonCurrencyHudComponent> _purse;
    std::vector<std::pair<int, Handle<UIObject>>> _icons;  // of each reward
};

class CompGuildTasks : public GuildPage {
public:
    void Initialize() override;
    void Open() override;
    void RefreshGuildInfo() override;

private:
    void RefreshTasksState();
    void RefreshTaskList();
    void CountDown();
    Task<> ClaimTask();

    std::vector<Handle<CompGuildTaskItem>> _rows;
    DateTime _nextDraw;
    bool _isClaiming = false;
};

}  // namespace Game
