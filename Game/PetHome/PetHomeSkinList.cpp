/*
 * Lists the clothes of a pet and handles trying on and buying. SetData creates a list controller
 * for the pet and rebuilds the cells. A tap on a cell goes through the list to that controller,
 * and then all cells are asked again what is worn. Buying stays inside the cell, which pays, sends
 * money flying and redraws itself. Init of the list must come before SetData, as the cells need
 * its controller and purse.
 */
#include "Game/PetHome/PetHomeSkinList.h"

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UILoader.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/Common/BasicInformation/TextFieldUitls.h"
#include "Game/Common/CommonRewardUI/Sale.h"
#include "Game/Common/IconLoad/IconLoadHelper.h"
#include "Game/Common/Message/Deed.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/DressUp/Model/SkinConfig.h"
#include "Game/DressUp/Shop/ClothingPurchase.h"
#include "Game/DressUp/Wardrobe/DressUpListController.h"
#include "Game/HotUpdate/AssetUpdateHelper.h"
#include "Game/HotUpdate/HotUpdaterConfigHelper.h"
#include "Game/PetHome/PetInfoController.h"
#include "Game/PetHome/Pets.h"
#include "Game/UserData/FirstProfile.h"

namespace Game {

UI_CLASS(PetHomeSkinItem);
UI_CLASS(PetHomeSkinList);

// A cell

void PetHomeSkinItem::Constructed() {
    UIButton::Constructed();
    Need("BtnSkin")->OnClick.Add(this, [this] {
        // Asks for the opposite of the present state, so tapping a piece that is worn takes it
        // off.
        if (_onClickAction) _onClickAction(*_entry, !_isSelected);
    });
    Need("BtnBuy")->OnClick.Add(this, [this] { OnBuyButtonClick().Detach(); });
}
int PetHomeSkinItem::SkinId() const {
    // Valid only after Init, since _entry starts as null.
    return _entry->Id;
}

void PetHomeSkinItem::Init(const SkinEntry& entry, bool isPetUnlocked, Handle<CommonCurrencyHudComponent> purse,
                           ClickAction onClick) {
    // The cell keeps the address, so the entry must live as long as the cell shows it.
    _entry = &entry;
    _petIsUnlock = isPetUnlocked;
    _purse = purse;
    _onClickAction = std::move(onClick);
    RefreshUI();
}

void PetHomeSkinItem::RefreshUI() {
    Need("LoaderIcon")->SetIcon(_entry->IconUrl());
    Need("LoaderBackground")->SetIcon(_entry->BackgroundIconUrl());
    auto tag = Need<UILoader>("LoaderTag");
    tag->SetUrl(_entry->RarityIconUrl());
    tag->SetTint(_petIsUnlock ? White : Color{0.7f, 0.7f, 0.7f, 1});
    Need("BlackMask")->SetVisible(!_petIsUnlock);
    Need("CompLockTips")->SetVisible(!_petIsUnlock);
    Need("BtnSkin")->SetVisible(_petIsUnlock);
    // Unlocked and not owned means a price is shown; the buy button needs the piece to be selected
    // as well. Thus a piece must be tried on before it can be bought.
    const bool isForSale = _petIsUnlock && !_entry->CheckIsOwned();
    Need("CompBtnSkinPrice")->SetVisible(isForSale);
    Need("BtnBuy")->SetVisible(isForSale && _isSelected);
    // The price parts are hidden by now, so their old contents do not matter.
    if (!isForSale) return;
    Need("CompBtnSkinPrice/LoaderCurrencyIcon")
        ->SetIcon(Format("ui://CommonResIconPackage/icon_{0}", _entry->CurrencyId));
    TextFieldUitls::SetEnoughStyleText(Need<UIText>("CompBtnSkinPrice/TextPrice"), _entry->QueryPrice(),
                                       _entry->CurrencyId, 0, 0, "#853A1D");
}

void PetHomeSkinItem::SetSelectedState(bool isSelected) {
    _isSelected = isSelected;
    SelectPage("Selected", isSelected ? "Selected" : "Unselected");
    // Needed because the buy button depends on the selection.
    RefreshUI();
}

Task<> PetHomeSkinItem::OnBuyButtonClick() {
    // Read once, so that the check and the purchase use the same price.
    const int price = _entry->QueryPrice();
    if (!ClothingPurchase::CanPay(_entry->CurrencyId, price,
                                  FirstType::FirstAutoOpenClothingTokenHelpWindow_PetHomeWindow))
        co_return;
    TouchHold hold;
    if (!ClothingPurchase::Buy(*_entry, price, "PetHome_BuySkin")) co_return;
    // Reached only when Buy has succeeded; a failed purchase changes nothing in the cell.
    Did(Deed::BoughtClothes, {.Which = _entry->Id});
    // The money starts from the icon on the price tag, so it must fly before RefreshUI hides the
    // tag.
    co_await FlyMoney(_entry->CurrencyId, _purse, Need("CompBtnSkinPrice/LoaderCurrencyIcon"));
    RefreshUI();
}

// The page

void PetHomeSkinList::Init(std::shared_ptr<PetInfoController> infoController, Handle<CommonCurrencyHudComponent> purse,
                           Callback onSkinClicked) {
    _infoController = std::move(infoController);
    _purse = purse;
    _clickSkinButtonHandler = std::move(onSkinClicked);
}

Task<> PetHomeSkinList::SetData(int petId, std::shared_ptr<PetDressUpController> figure) {
    _petId = petId;
    // A new controller for each call, bound to this pet and figure. It must exist before the list
    // asks it for skins.
    _dressUpListController = std::make_shared<DressUpPetClothingListController>(petId, std::move(figure));
    return RefreshSkinListUI();
}

Task<> PetHomeSkinList::RefreshSkinListUI() {
    constexpr int AllClothes = 1;
    auto list = Need<UIList>("SkinList");
    list->ReturnAll();
    _skinItemList.clear();
    const IDressUpListController::Skins skins = _dressUpListController->SkinListByGroup(AllClothes);
    Need("TextNothing")->SetVisible(skins.empty());
    // The old cells are already gone here, so a pet without clothes shows just the text.
    if (skins.empty()) co_return;
    TouchHold hold;
    std::vector<int> ids;
    for (const SkinEntry* skin : skins) ids.push_back(skin->Id);
    // The icons are awaited before any cell is made, because Init sets them straight away.
    co_await IconLoadHelper::LoadPackage(ids);
    for (const SkinEntry* skin : skins) {
        auto cell = list->AddItem().As<PetHomeSkinItem>();
        cell->Init(*skin, _infoController->QueryIsUnLockById(_petId), _purse,
                   [this](const SkinEntry& entry, bool isPutOn) { OnSkinItemClicked(&entry, isPutOn).Detach(); });
        _skinItemList.push_back(cell);
    }
    list->ScrollToItem(0);
    // Cells are drawn by Init with the selection they had; this sets it from what the figure
    // wears.
    RefreshSkinItemSelectStatus();
}

Task<> PetHomeSkinList::OnSkinItemClicked(const SkinEntry* entry, bool isPutOn) {
    // The first pet skips this check. For another pet, lacking assets end the tap here, and
    // nothing is put on.
    if (_petId != Pets::First &&
        AssetUpdateHelper::Instance().CheckAssetIsLackAndDownload(HotUpdaterConfigHelper::PetExtendLabel))
        co_return;
    TouchHold hold;
    co_await _dressUpListController->OnSkinItemClicked(*entry, isPutOn);
    // Asks the controller about all cells and does not rely on isPutOn, so the marks show what is
    // really worn after the change.
    RefreshSkinItemSelectStatus();
    // Tells the window that the clothes may need saving.
    if (_clickSkinButtonHandler) _clickSkinButtonHandler();
}
void PetHomeSkinList::RefreshSkinItemSelectStatus() {
    for (const auto& cell : _skinItemList) cell->SetSelectedState(_dressUpListController->IsPutOn(cell->SkinId()));
}

}  // namespace Game
