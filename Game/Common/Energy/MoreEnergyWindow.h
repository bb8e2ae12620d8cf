// For a player with too few hearts: when the next one comes, all of them for gems, or one for an advert. It goes by
// itself once the hearts are full or unlimited. The energy manager's message keeps it up to date, second by second.
#pragma once

#include "Engine/Core/Fields.h"
#include "Game/Common/UI/UIWindowView.h"

namespace Engine {
class UIButton;
}

namespace Game {

class CommonEnergyHudComponent;
enum class CurrencyType : int;

class MoreEnergyWindow : public Window<>, public IClosableWindow {
public:
    ENUM(AdsBtnState, Normal, Cooling, Loading)

    Task<> Initialize() override;
    void CloseWindow() override;
    WINDOW(MoreEnergyWindow)

protected:
    void DoShowAnimation() override;

private:
    void RegisterMessage();
    void UnregisterMessages();
    void UpdateEnergyState();
    void RefreshBuyPrice(CurrencyType type);
    void CheckAdsBtnState();
    void OnRestoreButtonClick();
    void OnWatchAd();
    static void OnRewardedAdCompleted(const Handle<MoreEnergyWindow>& window);
    void FlyHearts(int count);
    void OnHeartsArrived();

    Handle<UIComponent> _node;
    Handle<UIButton> _btnRestore, _btnAds;
    Handle<CommonEnergyHudComponent> _energyHud;
    AdsBtnState _adsBtnState = AdsBtnState::Loading;
    bool _hadAdvert = false;
    bool _areHeartsFlying = false;  // they count only when they land, so nothing may be bought meanwhile
};

}  // namespace Game
