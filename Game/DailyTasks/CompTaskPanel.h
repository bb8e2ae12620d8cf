// A page of the tasks' window: the activity of the day or week with the gifts that it brings, and the tasks below it. One
// tap claims everything that is finished.
#pragma once

#include <vector>

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIProgressBar.h"
#include "Game/DailyTasks/TaskList.h"

namespace Engine {
class UIList;
class UILoader;
}  // namespace Engine

namespace Game {

class CommonGift;

class CompTaskItem : public UIComponent {
public:
    void Initialize(TaskEntryRef task, Callback claimHandler);
    void RefreshItemState();
    const TaskEntryRef& TaskEntry() const { return _taskEntry; }
    Handle<UIObject> ExpObj() const { return Need("CompExp/Icon"); }

private:
    TaskEntryRef _taskEntry;
};

class CompTaskProgress : public UIComponent {
public:
    void Initialize(RefreshType type);
    Handle<UIObject> FlyTarget() const;
    void ProgressIncrease(float duration);  // to the present activity; then it shows which gifts can be had

private:
    struct Gift {
        int Threshold;
        Handle<CommonGift> Box;
    };
    void AddGifts();
    void RefreshGifts();

    RefreshType _refreshType{};
    std::vector<Gift> _gifts;
};

class CompTaskPanel : public UIComponent {
public:
    void Initialize(RefreshType type);
    void RefreshTaskList();

private:
    Task<> ClaimTask();
    void FlyActivity(Handle<CompTaskItem> item, Callback arrived);

    RefreshType _refreshType{};
    std::vector<Handle<CompTaskItem>> _compTaskItems;
};

}  // namespace Game
