#include "Game/Common/GameComponent/HUD/CurrencyHelpWindows.h"

namespace Game {

UI_CLASS(DecorationStarGetWindow);
UI_CLASS(GoldCoinsHelpWindow);
UI_CLASS(ClothingTokenHelpWindow);

Task<> CurrencyHudHelpWindow::Initialize() {
    OnTouchBegin.Add(*this, [this] { CloseWindow(); });
    return {};
}

void CurrencyHudHelpWindow::OnShown() {
    UIWindowView::OnShown();
    _touchEnabled = true;
}

void CurrencyHudHelpWindow::CloseWindow() {
    if (std::exchange(_touchEnabled, false)) Close();
}

}  // namespace Game
