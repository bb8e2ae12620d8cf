// Sells three of a booster for gems.
#pragma once

#include "Game/Common/UI/UIWindowView.h"

namespace Game {

class CommonCurrencyHudComponent;
enum class CurrencyType : int;

// What the opener asks for. Empty callbacks are skipped; CloseAction runs whether or not anything
// was bought.
struct SimplePropPurchaseWindowParameter {
    int PropId = 0;
    Callback OpenAction;
    Callback CloseAction;  // before BuySuccessAction
    Callback BuySuccessAction;
};

class SimplePropPurchaseWindow : public Window<SimplePropPurchaseWindowParameter>, public IClosableWindow {
public:
    // Price, description and delivered reward all take their amount from here, so they change
    // together.
    static constexpr int BuyNum = 3;

    Task<> Initialize(SimplePropPurchaseWindowParameter data) override;
    void CloseWindow() override;
    WINDOW(SimplePropPurchaseWindow)

protected:
    void DoShowAnimation() override;
    void DoHideAnimation() override;

private:
    void BuildUI();
    void OnPurchaseButtonClick();
    Task<> Purchase();
    void OnClose(bool isBought);
    void RefreshBuyPrice(CurrencyType type);

    SimplePropPurchaseWindowParameter _parameter;
    Handle<UIComponent> _base;
    Handle<CommonCurrencyHudComponent> _currencyHud;
    // The price of the whole pack, not of one piece.
    int _price = 0;
    // _isPaying stays true after a successful payment; _isClosed never goes back to false.
    bool _isPaying = false, _isClosed = false;
};

}  // namespace Game
