// Sells three of a booster for gems.
#pragma once

#include "Game/Common/UI/UIWindowView.h"

namespace Game {

enum class CurrencyType : int;

struct SimplePropPurchaseWindowParameter {
    int PropId = 0;
    Callback OpenAction;
    Callback CloseAction;  // before BuySuccessAction
    Callback BuySuccessAction;
};

class SimplePropPurchaseWindow : public UIWindowView, public IClosableWindow {
public:
    static constexpr int BuyNum = 3;

    Task<> Initialize(Value data) override;
    void CloseWindow() override;
    WINDOW(SimplePropPurchaseWindow)

protected:
    void DoShowAnimation() override;
    void DoHideAnimation() override;

private:
    Task<> OnPurchaseButtonClick();
    void OnClose(bool isBought);
    void RefreshBuyPrice(CurrencyType type);
    SimplePropPurchaseWindowParameter _parameter;
    int _price = 0;
    bool _isClosed = false;
};

}  // namespace Game
