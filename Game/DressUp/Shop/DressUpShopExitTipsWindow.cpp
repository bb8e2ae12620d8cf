/*
 * Offers the player a last chance to buy a set of shop items before leaving. Initialize builds a
 * cell for each item and fixes which currencies are shown; RefreshPrice adds up the selected cells
 * per currency whenever a selection or the purse changes. Buying checks the sums, buys cell by
 * cell, lets the money fly and then leaves. The totals link these steps, so they must not change
 * between the payment and the flights.
 */
#include "Game/DressUp/Shop/DressUpShopExitTipsWindow.h"

#include <algorithm>

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UILoader.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/Common/BasicInformation/TextFieldUitls.h"
#include "Game/Common/CommonRewardUI/Sale.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/GameComponent/HUD/CommonCurrencyHudComponent.h"
#include "Game/Common/IconLoad/IconLoadHelper.h"
#include "Game/Common/Message/Deed.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/DressUp/Model/SkinConfig.h"
#include "Game/DressUp/Shop/ClothingPurchase.h"
#include "Game/DressUp/Shop/DressUpShopController.h"
#include "Game/DressUp/Shop/DressUpShopSkinItem.h"
#include "Game/UserData/CurrencyConfig.h"
#include "Game/UserData/CurrencyMessages.h"
#include "Game/UserData/FirstProfile.h"

namespace Game {

UI_CLASS(DressUpShopExitTipsWindow);

Task<> DressUpShopExitTipsWindow::Initialize(DressUpShopExitTipsWindowData data) {
    _exitHandler = std::move(data.ExitHandler);
    // Sorted by tab, then by rarity from low to high; equal items keep the order in which they
    // came.
    std::ranges::stable_sort(data.SkinItemDatas, {}, [](const auto& item) {
        return std::pair(item->SkinEntry->SkinConvertGroup(), item->SkinEntry->Rarity);
    });
    std::vector<const ItemEntry*> skins;
    for (const auto& item : data.SkinItemDatas) skins.push_back(item->SkinEntry);
    // Waits for the icons before any cell is made.
    co_await IconLoadHelper::LoadPackage(skins);

    const auto& currencies = Config<CurrencyConfig>();
    // Gems and dress coins get an entry even when no item costs them, so both are always in the
    // purse and the price list.
    for (CurrencyType type : {CurrencyType::Gem, CurrencyType::DressCoin})
        _totals[currencies.GetCurrencyIdByType(type)] = 0;
    // Each pointer was put in as a SkinEntry just above, so the cast back is valid.
    for (const ItemEntry* skin : skins) _totals[static_cast<const SkinEntry*>(skin)->CurrencyId] = 0;
    std::erase_if(_totals, [](const auto& total) { return total.first <= 0; });  // of things that are never sold
    std::vector<int> shown;
    for (const auto& [currencyId, total] : _totals) shown.push_back(currencyId);
    _purse = Content()->Need<CommonCurrencyHudComponent>("CompCurrencyHud");
    _purse->SetData(shown, true);

    auto panel = Content()->Need<UIComponent>("ExitTipsPanel");
    // This button does not go through Leave, so the exit handler is not called from here.
    CloseWith(panel->Need<UIButton>("BtnClose"));
    panel->Need("BtnLater")->OnClick.Add(*this, [this] { Leave(); });
    panel->Need("BtnBuy")->OnClick.Add(*this, [this] { OnPurchase().Detach(); });
    auto list = panel->Need<UIList>("SkinList");
    for (const auto& item : data.SkinItemDatas) {
        auto cell = list->AddItem().As<DressUpShopExitTipsSkinItem>();
        cell->SetData(item, _purse, [this](DressUpShopSkinItemBase&, bool) { RefreshPrice(); });
        _skinItems.push_back(cell);
    }
    RefreshPrice();
    // The sums do not change with the purse, but whether the money is enough for them does.
    Messages().RegisterMessage(MessageKey::UserResources_ChangeNum, *this, [this](CurrencyType) { RefreshPrice(); });
}

void DressUpShopExitTipsWindow::RefreshPrice() {
    // Buying changes the purse, and its message leads back here. The totals must stay as they were
    // paid, because the flights are chosen by them.
    if (_isPurchasing) return;
    // Set to zero and not removed, so a currency keeps its row. With items of 300 and 200 coins
    // selected and one of 50 gems not, the rows show 500 and 0.
    for (auto& [currencyId, total] : _totals) total = 0;
    for (const auto& cell : _skinItems)
        if (cell->IsSelected()) _totals[cell->SkinEntry().CurrencyId] += cell->Price();
    for (const auto& [currencyId, total] : _totals)
        TextFieldUitls::SetEnoughStyleText(PriceRow(currencyId)->Need<UIText>("TextPrice"), total, currencyId, 0, 3);
    Content()->Need("ExitTipsPanel/BtnBuy")->SetEnabled(std::ranges::any_of(_skinItems, [](const auto& cell) {
        return cell->IsSelected();
    }));
}

Handle<UIComponent> DressUpShopExitTipsWindow::PriceRow(int currencyId) {
    Handle<UIComponent>& row = _priceRows[currencyId];
    // A row is made when its currency is first asked for and then used again, so repeated
    // refreshes add none.
    if (!row) {
        row = Content()->Need<UIList>("ExitTipsPanel/ListPrice")->AddItem().As<UIComponent>();
        row->Need<UILoader>("LoaderCurrency")->SetUrl(Format("ui://CommonResIconPackage/icon_{0}", currencyId));
    }
    return row;
}

// All or nothing: she is told of the first thing that is missing.
bool DressUpShopExitTipsWindow::CanPay() const {
    // The sum counts, not the single price: 400 coins pay for either of two items at 300, but not
    // for both. The search ends at the first currency that falls short, so the player gets one
    // hint and not several.
    return std::ranges::all_of(_totals, [](const auto& total) {
        return total.second < 1 ||
               ClothingPurchase::CanPay(total.first, total.second,
                                        FirstType::FirstAutoOpenClothingTokenHelpWindow_PetHomeWindow);
    });
}

Task<> DressUpShopExitTipsWindow::OnPurchase() {
    // Brings the totals up to date with the selection before they are checked.
    RefreshPrice();
    if (!CanPay()) co_return;
    TouchHold hold;
    // Set after the check, so a refusal leaves the window working, and before the first purchase,
    // so no refresh comes in between. It is not taken back, as the window closes at the end.
    _isPurchasing = true;
    for (const auto& cell : _skinItems)
        if (cell->IsSelected())
            ClothingPurchase::Buy(cell->SkinEntry(), cell->Price(), "DressUpShopExitTipsWindow_BuySkin");
    Did(Deed::BoughtClothes);
    std::vector<Task<>> flights;
    for (const auto& [currencyId, total] : _totals)
        if (total > 0) flights.push_back(FlyMoney(currencyId, _purse, PriceRow(currencyId)->Need("LoaderCurrency")));
    // The flights run side by side, and the window stays until the last has landed, since they
    // start from its rows or purse.
    co_await All(std::move(flights));
    Leave();
}

// The shop must hear of it, though this window is gone by then.
static Task<> LeaveShop(Callback exit) {
    // The handler was passed by value, so this task has its own copy and does not need the window
    // any more.
    TouchHold hold;
    co_await Milliseconds(300);
    if (exit) exit();
}
void DressUpShopExitTipsWindow::Leave() {
    Close();
    LeaveShop(_exitHandler).Detach();
}

}  // namespace Game
