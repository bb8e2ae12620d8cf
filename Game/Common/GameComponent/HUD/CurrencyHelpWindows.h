// What a currency is good for and where it comes from; a tap on it in the currency bar asks. The next touch closes it.
#pragma once

#include "Game/Common/UI/UIWindowView.h"

namespace Game {

class CurrencyHudHelpWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override;  // not before it has come up

protected:
    void OnShown() override;

private:
    bool _touchEnabled = false;
};

class DecorationStarGetWindow : public CurrencyHudHelpWindow {
    WINDOW(DecorationStarGetWindow)
};
class GoldCoinsHelpWindow : public CurrencyHudHelpWindow {
public:
    Task<> Initialize() override;  // with the coin of the town in which the player is

    WINDOW(GoldCoinsHelpWindow)
};
class ClothingTokenHelpWindow : public CurrencyHudHelpWindow {
    WINDOW(ClothingTokenHelpWindow)
};

}  // namespace Game
