// The work table: where coins turn into better devices and ingredients of one restaurant, and where boosters are bought
// and combined. Its parts tell it by messages what the player does, and it tells the others.
#pragma once

#include "Game/Common/UI/UIWindowView.h"
#include "Game/Restaurant/Model/UpgradableEntityEntry.h"

namespace Game {

struct Reward;
class BasicInfoComponent;
class CommonCurrencyHudComponent;
class PropsInfoComponent;
class PropsItemComp;
class PropsPurchaseComponent;
class PropsSynthesisComp;
class PropsSynthesisPropListComp;
class UpgradeResultComp;
class WorkTableList;

struct WorkTableUpgradeWindowParameter {
    int RegionId = 0;
    int PageIndex = -1;                    // a SlotType; -1: whatever is furthest behind
    bool IsFromLevelSelectWindow = false;  // which is still open below
    bool IsJustUpgradeProps = false;       // no way to the other pages
};

class WorkTableUpgradeWindow : public Window<WorkTableUpgradeWindowParameter>, public IClosableWindow {
public:
    Task<> Initialize(WorkTableUpgradeWindowParameter param) override;
    void CloseWindow() override;
    WINDOW(WorkTableUpgradeWindow)

protected:
    void OnShown() override;
    void CustomizeShow() override;

private:
    SlotType InitPage() const;
    void ConstructUI();
    void InitCombining();
    void RegisterMessages();
    void SetSelectedPage(const std::string& page);
    bool IsOnPage(std::string_view page) const;
    void OfferLevel(int next) const;

    // Deliveries
    Task<> CheckOpenReceivingWindow();
    Task<> ShowArrivals();
    void OnClosedReceivingWindow();
    void OnSeasonPassClosed();

    // Combining boosters
    void OnClearSelection(bool isUpgrade);
    Task<> CombineBoosters();
    void ShowGetUpgradeResult(const Reward& reward);
    void OnBoosterCountChanged(int boosterId);

    WorkTableUpgradeWindowParameter _param;
    bool _forceOpenLevelSelectWindow = false;  // a lesson goes on there
    bool _isReceiving = false;                 // the window of arrived deliveries is open or opens
    bool _isPlayingUpgradeEffect = false;      // boosters are being combined
    Handle<UIComponent> _compWorkTableUpgrade;
    Handle<WorkTableList> _workTableList;
    Handle<BasicInfoComponent> _basicInfoComponent;
    Handle<CommonCurrencyHudComponent> _commonCurrencyHud;
    Handle<PropsPurchaseComponent> _propsPurchasePanel;
    Handle<PropsInfoComponent> _propsTips;
    Handle<PropsSynthesisComp> _upgradeInfo;
    Handle<PropsSynthesisPropListComp> _propsList;
    Handle<UpgradeResultComp> _getResultPanel;
};

}  // namespace Game
