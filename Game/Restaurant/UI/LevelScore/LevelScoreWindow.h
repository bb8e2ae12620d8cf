// The levels of one restaurant with the stars that the player has earned in them, and the gifts that these bring: what
// has been reached is given when the window opens. After the last level comes the extra one, which rests for some hours
// each time.
#pragma once

#include <memory>
#include <vector>

#include "Engine/Motion/Tween.h"
#include "Game/Common/Prop/Reward.h"
#include "Game/Common/TimeCore/Timer.h"
#include "Game/Common/UI/UIWindowView.h"

namespace Engine {
class UIList;
class UIButton;
}  // namespace Engine

namespace Game {

class CommonRewardTip;
class CompRewardProgressBar;
struct RestaurantEntry;

struct LevelScoreWindowData {
    int RegionId = 0;  // 0: where the player has got to
};

class LevelScoreWindow : public Window<LevelScoreWindowData>, public IClosableWindow {
public:
    Task<> Initialize(LevelScoreWindowData data) override;
    void CloseWindow() override;
    WINDOW(LevelScoreWindow)

protected:
    void OnShown() override;

private:
    void InitLevels();
    void LevelEntityOnClick(int levelId, Handle<UIObject> item);
    void InitExtraPlayBtn();
    void RestExtraLevel(int64_t seconds);
    void ShowRestingTime(int64_t seconds);
    void ExtraPlayBtnOnClick();
    void ShowTip(Handle<UIComponent> tip);  // until it has been read
    void HideTip(float delay);
    void HideTips();
    void PutAbove(const Handle<UIObject>& target, const Handle<UIObject>& tip);
    void ShowRewardTips(const std::vector<Reward>& rewards, Handle<UIObject> target);

    int _regionId = 0;
    std::shared_ptr<RestaurantEntry> _data;
    bool _extraLevelUnlock = false;
    Handle<UIComponent> _rootNode, _levelTip, _compExtraPlayTip;
    Handle<UIComponent> _shownTip;  // one of these two, or none
    Handle<UIList> _listLevels;
    Handle<UIButton> _btnExtraPlay;
    Handle<CompRewardProgressBar> _progressBar;
    Handle<CommonRewardTip> _rewardTip;
    Tween _tweener;
    TimerRef _extraLevelTimer;
    int64_t _shownSeconds = -1;
};

}  // namespace Game
