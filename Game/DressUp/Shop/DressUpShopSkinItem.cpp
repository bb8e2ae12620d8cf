/*
 * Draws the cells of the clothing shop and carries a purchase through. SetData gives a cell its
 * item, and RefreshUI leads to the virtual ShowItem, where the derived kinds let the base draw the
 * common parts before they add or overrule their own. A tap goes through the click handler to the
 * owner of the list, which decides what becomes of it, while OnPurchase pays from the cell itself
 * and holds back its redrawing until the money has flown. A cell can be given one item after
 * another, so ShowItem sets things both ways instead of counting on a fresh cell.
 */
#include "Game/DressUp/Shop/DressUpShopSkinItem.h"

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UILoader.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/Common/BasicInformation/TextFieldUitls.h"
#include "Game/Common/CommonRewardUI/Sale.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/GameComponent/HUD/CommonCurrencyHudComponent.h"
#include "Game/Common/Message/Deed.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/DressUp/DUTaskClothingStyleItem.h"
#include "Game/DressUp/DressUpMessages.h"
#include "Game/DressUp/DressUpShared.h"
#include "Game/DressUp/Model/Garments.h"
#include "Game/DressUp/Model/SkinConfig.h"
#include "Game/DressUp/Shop/ClothingPurchase.h"
#include "Game/DressUp/Shop/DressUpShopController.h"
#include "Game/DressUpTask/UI/DUTaskRequirements.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/UserData/FirstProfile.h"

namespace Game {

UI_CLASS(DressUpShopSkinItem);
UI_CLASS(DressUpShopOutfitSkinItem);
UI_CLASS(DressUpShopExitTipsSkinItem);

static constexpr Color LockColor{0.7f, 0.7f, 0.7f, 1};

// What all of them have

void DressUpShopSkinItemBase::Constructed() {
    UIButton::Constructed();
    for (const char* name : {"BtnSkin", "BtnPrice"})  // under a price lies its button only once she has it on
        if (Handle<UIObject> card = Find(name)) card->OnClick.Add(*this, [this] { OnItemButtonClick(); });
    Need("BtnBuy")->OnClick.Add(*this, [this] {
        // This button doesn't pass through OnItemButtonClick, where a tap on the card marks the
        // item as checked, so it's done here too.
        _item->SetIsChecked(true);
        OnPurchase().Detach();
    });
    Handle<UIObject> lock = Need("CompLockTips/BtnLock");
    lock->OnClick.Add(*this, [this, lock] {
        // The cell only reports the tap. DressUpShopWindow listens for the message and hangs its
        // bubble on the lock that is passed along.
        Messages().DispatchMessage(MessageKey::DressUpShop_ShowSkinLockTips, _item->SkinEntry, lock);
    });
}

void DressUpShopSkinItemBase::SetData(std::shared_ptr<ShopSkinItemData> item, Handle<CommonCurrencyHudComponent> purse,
                                      ClickHandler onClick) {
    _item = std::move(item);
    _purse = purse;
    _onClick = std::move(onClick);
    // Read once and kept, so the price shown, the price checked and the price paid are the same
    // number until the next SetData.
    _price = _item->SkinEntry->QueryPrice();
    RefreshUI();
}

const SkinEntry& DressUpShopSkinItemBase::SkinEntry() const {
    return *_item->SkinEntry;
}
std::string DressUpShopSkinItemBase::CurrencyIconUrl() const {
    return Format("ui://CommonResIconPackage/icon_{0}", SkinEntry().CurrencyId);
}
std::string DressUpShopSkinItemBase::LockTips() const {
    return StringUtils::GetLocalizedString("LEVEL_TITLE",
                                           Config<LevelConfig>().GetCityLvlById(SkinEntry().UnlockLvAtShop));
}

void DressUpShopSkinItemBase::RefreshUI() {
    // An id is compared rather than a flag: if skin 12 is being bought and the list gives this
    // cell skin 15 meanwhile, 15 is still drawn.
    if (_item && _isPurchasingSkinId != _item->SkinEntry->Id) ShowItem();
}

void DressUpShopSkinItemBase::ShowItem() {
    const Game::SkinEntry& skin = SkinEntry();
    const bool isUnlocked = _item->IsUnlock();
    Need<UILoader>("LoaderIcon")->SetUrl(skin.IconUrl());
    auto tag = Need<UILoader>("LoaderTag");
    tag->SetUrl(skin.RarityIconUrl());
    tag->SetVisible(!skin.IsCustomization());
    tag->SetTint(isUnlocked ? White : LockColor);
    Need("CompPurchasedTips")->SetVisible(_item->IsOwned());
    Need("CompNewTips")->SetVisible(_item->IsNew);
    auto style = Need<DUTaskClothingStyleItem>("CompStyleItem");
    // Null for a skin that is no piece of clothing. There is no main style to ask for then, so the
    // badge is hidden and gets no data.
    const ClothingEntry* clothing = skin.AsClothingEntry();
    style->SetVisible(clothing);
    if (clothing) style->SetData(clothing->MainStyle());
    style->SetBlackMaskStatus(!isUnlocked);
    if (auto label = Find<DUTaskClothingLabelItem>("CompLabelItem")) label->SetData(clothing);
    for (const char* name : {"BtnSkin", "BtnPrice"})
        if (Handle<UIObject> card = Find(name)) card->SetVisible(isUnlocked);
    // The card's buttons and the lock take turns, so a tap on a locked cell reaches the lock and
    // not OnItemButtonClick.
    Need("CompLockTips")->SetVisible(!isUnlocked);
    if (!isUnlocked) Need("CompLockTips/TextUnlockLevel")->SetText(LockTips());
    SelectPage("ShowType", _item->IsFashionSale ? "LimitedTime" : "Normal");
    SelectPage("Selected", _item->IsPutOn() ? "Selected" : "Unselected");
}

void DressUpShopSkinItemBase::OnItemButtonClick() {
    _item->SetIsChecked(true);
    // Asks for the opposite of the present state: for something she wears the handler gets false,
    // which takes it off.
    if (_onClick) _onClick(*this, !_item->IsPutOn());
}

// Buying

// Whoever has broken the lesson off may have spent what it gave.
static void CompleteLessonsMoney(const SkinEntry& skin, int price) {
    if (skin.Id == Garments::LessonDress && Guides().CheckGuideIsPlayingById(Lessons::BuyingDress))
        ClothingPurchase::GiveMissingMoney(skin, price);
}

Task<> DressUpShopSkinItemBase::OnPurchase() {
    const Game::SkinEntry& skin = SkinEntry();
    const int currencyId = skin.CurrencyId;
    // Has to come before CanPay, which would otherwise turn the player away in the middle of the
    // lesson.
    CompleteLessonsMoney(skin, _price);
    if (!ClothingPurchase::CanPay(currencyId, _price,
                                  FirstType::FirstAutoOpenClothingTokenHelpWindow_DressUpShopWindow))
        co_return;
    TouchHold hold;
    // Set before Buy, because a change of money makes the window refresh its list. This cell would
    // then draw itself as owned and hide the price, whose icon FlyMoney still needs.
    _isPurchasingSkinId = skin.Id;
    const bool isBought = ClothingPurchase::Buy(skin, _price, "DressUp_BuySkin");
    if (isBought) {
        Did(Deed::BoughtClothes);
        co_await ScrollIntoView();
        co_await FlyMoney(currencyId, _purse, PriceIcon());
    }
    // Cleared before either branch: both come to RefreshUI, which passes the cell over as long as
    // the mark stands.
    _isPurchasingSkinId = 0;
    if (isBought)
        OnPurchaseSuccess();
    else
        RefreshUI();
}

// The money shall be seen to land.
Task<> DressUpShopSkinItemBase::ScrollIntoView() {
    auto list = Parent().As<UIList>();
    if (!list) co_return;
    // The cell's two opposite corners in the list's own coordinates. In a list 600 high, a cell
    // from 300 to 500 stays where it is, while one from 500 to 700 sticks out and is scrolled to.
    const Vec2 from = ToOther({}, *list), to = ToOther(Size(), *list);
    if (from.X >= 0 && from.Y >= 0 && to.X <= list->Width() && to.Y <= list->Height()) co_return;
    list->ScrollToItem(list->IndexOfItem(*this), true);
    // Leaves the scroll time to bring the cell into place before FlyMoney aims at its icon.
    co_await Milliseconds(300);
}

// Single things

void DressUpShopSkinItem::ShowItem() {
    DressUpShopSkinItemBase::ShowItem();
    Need<UILoader>("LoaderBackground")->SetUrl(SkinEntry().BackgroundIconUrl());
    const bool isPutOn = _item->IsPutOn(), isForSale = !_item->IsOwned() && _item->IsUnlock();
    auto price = Need<UIComponent>("CompBtnSkinPrice");
    price->SetVisible(isForSale);
    Need("BtnBuy")->SetVisible(isForSale && isPutOn);  // what she has on can be bought
    // All that follows belongs to the price, which is hidden now, so texts left from the cell's
    // last item aren't seen.
    if (!isForSale) return;
    price->SelectPage("Selected", isPutOn ? "Selected" : "Unselected");
    for (const char* icon : {"LoaderCurrencyIcon_1", "LoaderCurrencyIcon_2"})
        price->Need<UILoader>(icon)->SetUrl(CurrencyIconUrl());
    TextFieldUitls::SetEnoughStyleText(price->Need<UIText>("TextPrice_1"), Price(), SkinEntry().CurrencyId, 0, 0,
                                       "#853A1D");
    TextFieldUitls::SetEnoughStyleText(price->Need<UIText>("TextPrice_2"), Price(), SkinEntry().CurrencyId, 0, 3);
}

Handle<UIObject> DressUpShopSkinItem::PriceIcon() {
    return Need("CompBtnSkinPrice/LoaderCurrencyIcon_2");
}

// Outfits

void DressUpShopOutfitSkinItem::ShowItem() {
    constexpr float Usual = 360, OnSale = 600;
    DressUpShopSkinItemBase::ShowItem();
    Need("LoaderIcon")->SetTint(_item->IsUnlock() ? White : LockColor);
    const bool isForSale = !_item->IsOwned() && _item->IsUnlock();
    auto buy = Need<UIButton>("BtnBuy");
    buy->SetVisible(isForSale);
    // An outfit on sale can be bought only while time is left: 5 seconds enable the button, 0
    // disables it. The countdown doesn't matter to the others.
    buy->SetEnabled(!_item->IsFashionSale || _item->CountDown > 0);
    if (isForSale) {
        buy->Need<UILoader>("LoaderCurrency")->SetUrl(CurrencyIconUrl());
        TextFieldUitls::SetEnoughStyleText(buy->Need<UIText>("TextPrice"), Price(), SkinEntry().CurrencyId, 0, 3);
    }
    ShowGlow();
    SetWidth(_item->IsFashionSale ? OnSale : Usual);
    // A countdown below zero is shown as zero.
    if (_item->IsFashionSale)
        Need("CompTime/TextTime")
            ->SetText(TimeKit::GetLeftTimeText(std::max(_item->CountDown, 0), DateTimeFormat::Multilingual));
}

// It stays, dark, for the next outfit that the cell shows.
void DressUpShopOutfitSkinItem::ShowGlow() {
    constexpr float UnitsInCell = 68;
    auto place = Need<UIGraph>("GraphEffectNode");
    place->SetVisible(_item->IsPutOn());
    // The exchange raises the flag and returns its old value, so the effect is created for the
    // first worn outfit only. An unworn one ends the test on the left and leaves the flag down.
    if (!_item->IsPutOn() || std::exchange(_isShowSelectedEffect, true)) return;
    ToolkitUtils::CreateObjectToGGraph(DressUpShared::EffectPath("Effect_UI_fuzhuangshangdian"), place, UnitsInCell)
        .Detach();
}

// An outfit can be bought without being on her, unlike a single thing, so it's put on afterwards
// by way of an ordinary tap. If she wears it already there must be no tap, for that would take it
// off.
void DressUpShopOutfitSkinItem::OnPurchaseSuccess() {
    RefreshUI();
    if (!_item->IsPutOn()) OnItemButtonClick();
}
Handle<UIObject> DressUpShopOutfitSkinItem::PriceIcon() {
    return Need("BtnBuy/LoaderCurrency");
}

// What she still wears when she leaves

void DressUpShopExitTipsSkinItem::ShowItem() {
    DressUpShopSkinItemBase::ShowItem();
    Need<UILoader>("LoaderBackground")->SetUrl(SkinEntry().BackgroundIconUrl());
    const bool isForSale = !_item->IsOwned() && _item->IsUnlock();
    // The base has just shown this mark for new items, so hiding it must follow the base's
    // drawing.
    Need("CompNewTips")->SetVisible(false);
    Need("BtnBuy")->SetVisible(false);
    auto price = Need<UIComponent>("CompBtnSkinPrice");
    price->SetVisible(isForSale);
    price->SelectPage("Selected", "Unselected");
    price->Need<UILoader>("LoaderCurrencyIcon_1")->SetUrl(CurrencyIconUrl());
    price->Need("TextPrice_1")->SetText(std::to_string(Price()));
    SetTouchable(isForSale);
    // Whatever can be bought starts out chosen, and a redrawing brings the cell back to that. This
    // also replaces the page that the base set for worn clothes: here Selected means chosen for
    // buying.
    SetSelectedStatus(isForSale);
}

void DressUpShopExitTipsSkinItem::SetSelectedStatus(bool isSelected) {
    // A locked or owned item refuses the choice, whatever the caller asks for.
    _isSelected = isSelected && _item->IsUnlock() && !_item->IsOwned();
    SelectPage("Selected", _isSelected ? "Selected" : "Unselected");
}

void DressUpShopExitTipsSkinItem::OnItemButtonClick() {
    SetSelectedStatus(!_isSelected);
    // Unlike in the base, the handler is told the new choice, not whether she should wear the
    // item.
    if (_onClick) _onClick(*this, _isSelected);
}

}  // namespace Game
