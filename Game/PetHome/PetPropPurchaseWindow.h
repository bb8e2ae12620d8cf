// Sells three of a pet food.
#pragma once

#include "Game/Common/UI/UIWindowView.h"

namespace Game {

class CommonCurrencyHudComponent;

struct PetPropPurchaseWindowData {
    int PropId = 0;
};

class PetPropPurchaseWindow : public Window<PetPropPurchaseWindowData>, public IClosableWindow {
public:
    Task<> Initialize(PetPropPurchaseWindowData data) override;
    // Does nothing while a purchase is running.
    void CloseWindow() override;

protected:
    void OnShown() override;

private:
    void RefreshPrice();
    Task<> OnPriceButtonClick();

    Handle<CommonCurrencyHudComponent> _commonCurrencyHud;
    Handle<UIButton> _btnPrice;
    // _prize is for the whole pack, not for one piece.
    int _propId = 0, _prize = 0;
    // Stays true until 300 ms after the purchase has been answered, whether it succeeded or not.
    bool _isPurchase = false;

    WINDOW(PetPropPurchaseWindow)
};

}  // namespace Game
