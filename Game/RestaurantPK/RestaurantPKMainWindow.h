// The lobby of the duels: the season's board, who and what comes along, and the way to a match, which is free at first,
// then costs an advert or gems. Nothing is paid here: a match is paid when it begins.
#pragma once

#include "Game/Common/UI/UIWindowView.h"
#include "Game/DressUp/LentHeroine.h"

namespace Game {

class CommonCurrencyHudComponent;
class PropToolTipComponent;
class ResPKBoostsIHelpPanel;
class ResPKDebugPanel;
class ResPKPetSelectPanel;
class ResPKPropSelectPanel;
class ResPKRankPanel;
class RestaurantPKCustomizeConfig;
class RestaurantPKProfile;
enum class RestaurantPKMatchmakingWay : int;

class RestaurantPKMainWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override;
    WINDOW(RestaurantPKMainWindow)

protected:
    void OnShown() override;
    void DoHideAnimation() override;
    void OnDispose() override;

private:
    Handle<UIComponent> Right() const { return Content()->Need<UIComponent>("CompRight"); }
    void RegisterMessages();
    void BuildParts();
    void Refresh();
    void ShowHeroine();
    void HideTips();
    void ShowBoostsHelpPanel();
    void HideBoostsHelp();
    void OnDebugButtonClick();

    // The way to a match
    void CheckMatchmakingButtonVisible();
    void Offer(RestaurantPKMatchmakingWay way, const char* titleKey, std::string remaining, bool isEnabled = true);
    void OnSecond();
    void ShowTimeLeft();
    void ShowTimeToNextDay();
    bool IsReady() const;
    void OnAdsMatckmakingButtonClick();
    Task<> OnPayMatckmakingButtonClick();
    void StartMatckmaking(RestaurantPKMatchmakingWay way);

    Task<> TakeRevenge();
    Task<> CheckReceivedReward();

    const RestaurantPKCustomizeConfig* _pkConfig = nullptr;
    Handle<RestaurantPKProfile> _pkProfile;
    Handle<CommonCurrencyHudComponent> _commonCurrencyHud;
    Handle<ResPKRankPanel> _rankPanel;
    Handle<ResPKPetSelectPanel> _petSelectPanel;
    Handle<ResPKPropSelectPanel> _propSelectPanel;
    Handle<ResPKBoostsIHelpPanel> _boostsIHelpPanel;
    Handle<PropToolTipComponent> _toolTip;
    Handle<ResPKDebugPanel> _debugPanel;
    LentHeroine _heroine;
    bool _isShowed = false, _wasActive = false, _isAwaitingAdvert = false, _isUsedUp = false;
};

}  // namespace Game
