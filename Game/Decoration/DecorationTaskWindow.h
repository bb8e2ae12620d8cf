// The list of what can be done next in the home. It first pays for what has been done, then hands out the gifts that
// are due. A task that the player begins costs stars; the home carries it out.
#pragma once

#include <vector>

#include "Game/Common/UI/UIWindowView.h"
#include "Game/DressUp/LentHeroine.h"

namespace Game {

class CommonCurrencyHudComponent;
class DecorationTaskItem;
class RewardStage;

class DecorationTaskWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override { Close(); }
    WINDOW(DecorationTaskWindow)

protected:
    void OnShown() override;

private:
    void RefreshTaskList();
    void CheckTips();
    Task<> Arrive();
    Task<bool> CheckFinishTask();  // whether there was something to pay
    Task<> ShowNewActivateTask();
    void Confirm(const Handle<DecorationTaskItem>& row);
    Task<> StartTask(Handle<DecorationTaskItem> row);

    Handle<CommonCurrencyHudComponent> _currencyHud;
    Handle<RewardStage> _rewardStage;
    std::vector<Handle<DecorationTaskItem>> _rows;
    LentHeroine _heroine;
    bool _isClick = false;  // a task has been chosen
};

}  // namespace Game
