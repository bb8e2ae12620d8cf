/*
 * Sells a fixed pack of one booster for gems and reports to its opener through callbacks.
 * Initialize runs OpenAction, works out the price and fills the window. The buy button leads to
 * Purchase, which waits for the payment; both a purchase and a plain closing end in OnClose, where
 * the remaining callbacks run at most once.
 */
#include "Game/Restaurant/UI/ShortcutTool/SimplePropPurchaseWindow.h"

#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UILoader.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/Common/BasicInformation/TextFieldUitls.h"
#include "Game/Common/CommonRewardUI/GemPayment.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/GameComponent/HUD/CommonCurrencyHudComponent.h"
#include "Game/Common/GameComponent/Shop/PurchaseMessages.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/ConsumablesConfig.h"
#include "Game/Common/Prop/ConsumablesProfile.h"
#include "Game/Common/Prop/Reward.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/UserData/CurrencyMessages.h"
#include "Game/UserData/CurrencyProfile.h"

namespace Game {

UI_CLASS(SimplePropPurchaseWindow);

Task<> SimplePropPurchaseWindow::Initialize(SimplePropPurchaseWindowParameter data) {
    _parameter = data;
    if (_parameter.OpenAction) _parameter.OpenAction();
    // For the whole pack: a unit price of 20 gives 60.
    _price = Config<ConsumablesConfig>().GetPropPrice(_parameter.PropId) * BuyNum;
    _base = Content()->Need<UIComponent>("BaseInfo");
    _currencyHud = Content()->Need<CommonCurrencyHudComponent>("CurrencyHud");
    _currencyHud->SetData({CurrencyConfig::Gem});
    BuildUI();
    RefreshBuyPrice(CurrencyType::Gem);
    // The label's style depends on the gems the player has, so it is drawn again when they change.
    // The handler needs _base, hence the late registration.
    Messages().RegisterMessage(MessageKey::UserResources_ChangeNum, this, &SimplePropPurchaseWindow::RefreshBuyPrice);
    return {};
}

void SimplePropPurchaseWindow::BuildUI() {
    _base->Need<UILoader>("CompRewardIcon/LoaderIcon")->SetUrl(ItemEntry::IconUrlOf(_parameter.PropId));
    _base->Need<UIText>("TextDes")->SetText(Config<ConsumablesConfig>().GetPropDescribe(_parameter.PropId, BuyNum));
    _base->Need<UIButton>("BtnBuy")->OnClick.Add(this, &SimplePropPurchaseWindow::OnPurchaseButtonClick);
    CloseWith(_base->Need<UIButton>("BtnClose"));
}

void SimplePropPurchaseWindow::RefreshBuyPrice(CurrencyType type) {
    if (type != CurrencyType::Gem) return;
    Handle<UIText> price = _base->Need<UIText>("BtnBuy/Text");
    price->SetText(std::to_string(_price));
    TextFieldUitls::SetEnoughStyleText(price, _price);
}

void SimplePropPurchaseWindow::OnPurchaseButtonClick() {
    if (_isPaying || _isClosed) return;
    if (HasGemsOrOpensShop(_price)) Purchase().Detach();
}

Task<> SimplePropPurchaseWindow::Purchase() {
    TouchHold hold;
    _isPaying = true;
    // The flag is true during the wait and blocks both buying and closing. A failed payment sets
    // it to false, which frees the window for another try; after a success it stays true, so
    // CloseWindow can't report an unbought pack during the pause below.
    _isPaying = co_await BuyWithFlyingGems(
        _currencyHud->GetAssignCurrencyIconById(CurrencyConfig::Gem), _base->Need("BtnBuy/Icon"),
        {.PropId = _parameter.PropId, .Count = BuyNum, .Price = _price, .Channel = ClassViewName});
    if (!_isPaying) co_return;
    Messages().DispatchMessage(MessageKey::BuyItemWithDiamond, std::vector{Reward(_parameter.PropId, BuyNum)});
    co_await Seconds(0.3);
    // Let go before the callbacks run, rather than at the end of the function.
    hold.Release();
    OnClose(true);
}

// Until the gems have landed nobody knows whether it was bought.
void SimplePropPurchaseWindow::CloseWindow() {
    if (!_isPaying) OnClose(false);
}

void SimplePropPurchaseWindow::OnClose(bool isBought) {
    // The first call wins; a second one finds the flag set and runs no callback.
    if (std::exchange(_isClosed, true)) return;
    // The order matters to ShortcutToolItem: its success callback uses the booster, which needs
    // the level running again.
    if (_parameter.CloseAction) _parameter.CloseAction();
    if (isBought && _parameter.BuySuccessAction) _parameter.BuySuccessAction();
    Close();
}

void SimplePropPurchaseWindow::DoShowAnimation() {
    UIWindowView::DoShowAnimation();
    _currencyHud->Show(ShowAnimType::TopEntry);
}
void SimplePropPurchaseWindow::DoHideAnimation() {
    _currencyHud->Hide(HideAnimType::TopExit);
    UIWindowView::DoHideAnimation();
}

}  // namespace Game
