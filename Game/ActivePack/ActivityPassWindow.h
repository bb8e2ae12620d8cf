// The activity pass: a rail of kitchen orders, one for each stage, with two presents each. Points that were earned
// since the last look run along the rail first.
#pragma once

#include <vector>

#include "Engine/Motion/Tween.h"
#include "Game/Common/UI/UIWindowView.h"

namespace Engine {
class UIList;
}

namespace Game {

class ActivityPassProfile;
class CommonRewardIconItem;
struct Reward;

class ActivityPassRewardItem : public UIComponent {
public:
    void Initialize(const Reward& reward);
    void Refresh(bool canClaim);  // what can be had pulses

private:
    Handle<CommonRewardIconItem> _icon;
    Tween _pulse;
};

class CompPassStageItem : public UIComponent {
public:
    int StagePoint = 0;
    void Initialize(int stagePoint, std::function<void(int stagePoint, bool isFree)> claim);
    void CheckStageState();
    Task<> PlayProgressAnim(int totalPoint);

private:
    void RefreshTouchAble();
    std::vector<Handle<ActivityPassRewardItem>> _rewards;
};

class ActivityPassWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override { Close(); }
    WINDOW(ActivityPassWindow)

protected:
    void OnShown() override;

private:
    void InitStageList();
    void ClaimStageReward(int stagePoint, bool isFree);
    void GoToTasks();
    Task<> CountPointsIn();
    Task<> PlayProgressAnim(int target);
    int ReachedStages(int points) const;

    Handle<ActivityPassProfile> _pass;
    Handle<UIList> _list;
    std::vector<Handle<CompPassStageItem>> _itemList;
};

class ActivityPassHelpWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override { Close(); }
    WINDOW(ActivityPassHelpWindow)
};

}  // namespace Game
