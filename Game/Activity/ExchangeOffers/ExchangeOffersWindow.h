// The store where the coins of wave challenges are spent.
#pragma once

#include "Game/Common/UI/UIWindowView.h"

namespace Game {

class ExchangeOffersWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override { Close(); }
    WINDOW(ExchangeOffersWindow)

protected:
    void OnShown() override;
};

}  // namespace Game
