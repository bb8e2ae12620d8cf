/*
 * Sells a fixed number of one prop for gems. Initialize settles prop and price and wires the
 * buttons; the price button pays through BuyWithFlyingGems, and a success is announced by message
 * before the window closes. _isPurchase guards that whole stretch against a second press and
 * against CloseWindow.
 */
#include "Game/PetHome/PetPropPurchaseWindow.h"

#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UILoader.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/Common/BasicInformation/TextFieldUitls.h"
#include "Game/Common/CommonRewardUI/CommonRewardIconItem.h"
#include "Game/Common/CommonRewardUI/GemPayment.h"
#include "Game/Common/GameComponent/HUD/CommonCurrencyHudComponent.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/PetHome/PetInfoController.h"
#include "Game/PetHome/PetPurchaseMessages.h"
#include "Game/UserData/CurrencyConfig.h"

namespace Game {

UI_CLASS(PetPropPurchaseWindow);

// Price, icon and order all use this, so they cannot disagree.
static constexpr int BuyCount = 3;

Task<> PetPropPurchaseWindow::Initialize(PetPropPurchaseWindowData data) {
    _propId = data.PropId;
    // The price of all three: at 20 apiece, 60.
    _prize = PetPropPurchaseController().GetPropPrize(_propId, BuyCount);
    auto body = Content()->Need<UIComponent>("CompPropPurchase");
    CloseWith(body->Need<UIButton>("BtnClose"));
    auto icon = body->Need<CommonRewardIconItem>("CompRewardIcon");
    icon->InitUI(body->Need<UIText>("TextCount"));
    icon->SetData(_propId, BuyCount).Detach();
    _commonCurrencyHud = Content()->Need<CommonCurrencyHudComponent>("CompCurrencyHud");
    _commonCurrencyHud->SetData({CurrencyConfig::Gem}, true);
    _btnPrice = body->Need<UIButton>("BtnPrice");
    _btnPrice->OnClick.Add(*this, [this] { OnPriceButtonClick().Detach(); });
    RefreshPrice();
    return {};
}
void PetPropPurchaseWindow::CloseWindow() {
    if (!_isPurchase) Close();
}
void PetPropPurchaseWindow::OnShown() {
    UIWindowView::OnShown();
    RefreshPrice();
}
void PetPropPurchaseWindow::RefreshPrice() {
    TextFieldUitls::SetEnoughStyleText(_btnPrice->Need<UIText>("TextPrice"), _prize);
}

Task<> PetPropPurchaseWindow::OnPriceButtonClick() {
    if (_isPurchase || !HasGemsOrOpensShop(_prize)) co_return;
    // Set before the first wait, since another press could arrive during it.
    _isPurchase = true;
    const bool isBought = co_await BuyWithFlyingGems(
        _commonCurrencyHud->GetAssignCurrencyIconById(CurrencyConfig::Gem), _btnPrice->Need("LoaderCurrencyIcon"),
        {.PropId = _propId, .Count = BuyCount, .Price = _prize, .Channel = ClassViewName});
    // Sent before the pause, so listeners hear of it while the window is still open.
    if (isBought) Messages().DispatchMessage(MessageKey::PetPropPurchase_PurchaseProp);
    co_await Milliseconds(300);
    _isPurchase = false;
    // Calls Close directly; after a failed purchase the window stays and can be tried again.
    if (isBought) Close();
}

}  // namespace Game
