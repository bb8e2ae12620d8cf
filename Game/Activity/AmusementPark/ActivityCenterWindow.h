// The activity centre: a card for each wave challenge, open or not, one for the restaurant duel, and the door to the
// store that takes their medals.
#pragma once

#include <vector>

#include "Game/Common/UI/UIWindowView.h"

namespace Game {

class CommonCurrencyHudComponent;
class CompActivityBase;

class ActivityCenterWindow : public Window<>, public IClosableWindow {
public:
    Task<> Initialize() override;
    void CloseWindow() override { Close(); }
    WINDOW(ActivityCenterWindow)

protected:
    void OnShown() override;
    void DoShowAnimation() override;
    void DoHideAnimation() override;

private:
    void FillList();

    std::vector<Handle<CompActivityBase>> _cards;  // in the order in which they appear
    Handle<CommonCurrencyHudComponent> _purse;
};

}  // namespace Game
