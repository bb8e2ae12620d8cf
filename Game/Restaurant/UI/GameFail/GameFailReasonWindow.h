// The offer to go on after a failed level. The level waits, paused: a booster that cures what went wrong lets it run
// on, be it owned, bought here or replaced by an advert. Whoever declines has lost the level.
#pragma once

#include <memory>
#include <vector>

#include "Game/Common/UI/UIWindowView.h"

namespace Engine {
class UIButton;
}

namespace Game {

class BattlePassExitWarningPanel;
class CommonCurrencyHudComponent;
class DizivezuveFunExitWarningPanel;
class LevelManager;
struct ConsumablesEntry;
enum class CurrencyType : int;
enum class EffectType : int;
enum class LevelResult : int;

class GameFailReasonWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override;  // gives up, unless a warning is due first
    // Settles the lost level and shows what it has come to; also for a level that no offer could be made for.
    static void GiveUp();

    int GetDefaultSelectProp() const;                    // which of the cures to suggest, by what the player owns
    int GetRecProp(const std::vector<int>& from) const;  // the smallest that brings the first star; 0 from none
    WINDOW(GameFailReasonWindow)

protected:
    void OnShown() override;
    void DoShowAnimation() override;
    void DoHideAnimation() override;

private:
    void ReadFailure(LevelResult result);
    void CheckGuide();
    void InitAdvert();
    Task<> InitPropList();
    void Choose(int booster);  // of those that the player has
    void InitUI();
    void RefreshUI();
    void RefreshBuyPrice(CurrencyType type);
    void RefreshPropsCount();
    void OnCountChanged(int) { RefreshPropsCount(); }

    void UseConsumables();
    void OnPurchaseButtonClick();
    Task<> Purchase();
    void OnWatchAd();
    void WatchAd();
    const ConsumablesEntry* CureOfAdvert() const;

    Task<> CheckCreateActivityPanel();
    Task<bool> CheckCreateDizivezuveFunPanel();
    Task<bool> CheckCreateBattlePassPanel();
    Handle<UIComponent> PlacePanel(Handle<UIComponent> panel);
    bool CheckShowDizivezuveFunExitWarningPanel();
    bool CheckShowBattlePassExitWarningPanel();

    int NeededParam() const;
    void Leave();

    Handle<LevelManager> _level;
    EffectType _effectType{};        // that cures the failure
    std::vector<int> _propItemList;  // the boosters that have it
    std::vector<Handle<UIComponent>> _propCompList;
    int _selectItem = 0;  // the one on offer; 0: none
    int _price = 0;
    bool _isInGuide = false, _isPaying = false, _isLeaving = false;
    std::shared_ptr<BattlePassExitWarningPanel> _battlePassExitWarningPanel;
    std::shared_ptr<DizivezuveFunExitWarningPanel> _dizivezuveFunExitWarningPanel;

    Handle<UIComponent> _base;
    Handle<CommonCurrencyHudComponent> _currencyHud;
    Handle<UIButton> _btnUse, _btnBuy;
};

}  // namespace Game
