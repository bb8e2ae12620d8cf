/*
 * Fills the window that reports a purchase, choosing title, text and page by the one Result flag.
 * It only shows what it is told and grants nothing; both of its buttons just close it.
 */
#include "Game/Common/GameComponent/Shop/PurchaseResultWindow.h"

#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UILoader.h"
#include "Game/Common/Utilities/StringUtils.h"

namespace Game {

UI_CLASS(PurchaseResultWindow);

Task<> PurchaseResultWindow::Initialize(PurchaseResultWindowData data) {
    auto panel = Content()->Need<UIComponent>("Root");
    // Without an address the loader isn't touched and keeps what the layout gives it.
    if (!data.ImgUrl.empty()) panel->Need<UILoader>("ProductIcon")->SetUrl(data.ImgUrl);
    const char* title = data.Result ? "SHOP_BUY_TIPS_PURCHASE_SUCCESSED" : "SHOP_BUY_TIPS_PURCHASE_FAILED";
    panel->Need("TextTitle")->SetText(StringUtils::GetLocalizedString(title));
    panel->Need("TextDes")->SetText(StringUtils::GetLocalizedString(data.Result ? "SHOP_BUY_TIPS_ENJOY_NEW_PURCHASE"
                                                                                : "SHOP_BUY_TIPS_NOTHING_TAKEN"));
    panel->SelectPage("Result", data.Result ? "Good" : "Bad");
    panel->Need("BtnOK")->OnClick.Add(*this, [this] { CloseWindow(); });
    CloseWith(panel->Need<UIButton>("BtnClose"));
    return {};
}

}  // namespace Game
