// The season pass: its stages with their rewards on three tracks, the points, and the time that is left. Points that
// were won since it was last open arrive before the player's eyes.
#pragma once

#include <string>
#include <vector>

#include "Game/BattlePass/SeasonStages.h"
#include "Game/Common/UI/UIWindowView.h"

namespace Engine {
class UIList;
}

namespace Game {

class CommonCurrencyHudComponent;
class MainRewardItem;
class MainStageRewardInfoBubble;
class MainStageScoreProgressBar;
class MainStageStageRewardItem;
struct BattlePassSpecialRewardsWindowData;

class BattlePassMainWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override;
    WINDOW(BattlePassMainWindow)

protected:
    void OnShown() override;

private:
    void ShowOutfits(const std::string& signboard, BattlePassRewardType track);
    void BuildStages();
    void RefreshStages();
    void ScrollToNews(bool animated);
    Task<> Arrive();
    Task<> CheckPlayScoreChangeAnimation(double delay);
    Task<> BreakLock(int stage);
    Task<> Announce(int reached);
    Handle<UIComponent> ShowLock(int stage);

    Task<> OnRewardTapped(Handle<MainRewardItem> cell);
    Task<> ClaimAll();
    Task<> ShowSpecials(BattlePassSpecialRewardsWindowData presents);
    Task<> BuyStage(Handle<UIObject> button);
    void BuyScore();

    Handle<UIComponent> _panel;
    Handle<UIList> _listReward;
    std::vector<Handle<MainStageStageRewardItem>> _stages;
    Handle<MainStageScoreProgressBar> _scoreBar;
    Handle<CommonCurrencyHudComponent> _gems;
    Handle<MainStageRewardInfoBubble> _rewardTip;
};

}  // namespace Game
