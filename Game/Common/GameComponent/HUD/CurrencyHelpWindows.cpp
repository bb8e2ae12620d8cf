/*
 * Fills the help windows and closes them at a touch. The touch handler is there from Initialize
 * on, but CloseWindow does nothing until OnShown has set the flag.
 */
#include "Game/Common/GameComponent/HUD/CurrencyHelpWindows.h"

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UILoader.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/UserData/CurrencyConfig.h"

namespace Game {

UI_CLASS(DecorationStarGetWindow);
UI_CLASS(GoldCoinsHelpWindow);
UI_CLASS(ClothingTokenHelpWindow);

Task<> CurrencyHudHelpWindow::Initialize() {
    OnTouchBegin.Add(*this, [this] { CloseWindow(); });
    return {};
}

Task<> GoldCoinsHelpWindow::Initialize() {
    Content()
        ->Need<UILoader>("BaseNode/Coin")
        ->SetUrl(Format("ui://CommonResIconPackage/icon_{0}", Config<CurrencyConfig>().CurrentCityCoin()));
    return CurrencyHudHelpWindow::Initialize();
}

void CurrencyHudHelpWindow::OnShown() {
    UIWindowView::OnShown();
    _touchEnabled = true;
}

void CurrencyHudHelpWindow::CloseWindow() {
    // Reading the flag also clears it, so a second touch during the closing doesn't call Close
    // again.
    if (std::exchange(_touchEnabled, false)) Close();
}

}  // namespace Game
