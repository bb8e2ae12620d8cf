/*
 * Fills the cells of the shop and turns a tap on them into a purchase. Init ties a cell to its
 * row, settles whether it is locked, builds the fixed parts through InitUI and ends in
 * RefreshDisplay, which brings up to date what a purchase or the clock can change. RefreshDisplay
 * is called again later, so whatever hangs on it must bear repetition. The status of the row
 * decides what OnPurchase makes of a tap.
 */
#include "Game/Common/GameComponent/Shop/ShopItems.h"

#include <cmath>

#include "Engine/Data/Format.h"
#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UILoader.h"
#include "Engine/Toolkit/UIText.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Common/BasicInformation/PlayerBehaviorProfile.h"
#include "Game/Common/BasicInformation/TextFieldUitls.h"
#include "Game/Common/CommonRewardUI/CommonRewardIconItem.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/GameComponent/Shop/ShopConfig.h"
#include "Game/Common/GameComponent/Shop/ShopCounter.h"
#include "Game/Common/GameComponent/Shop/ShopMessages.h"
#include "Game/Common/GameComponent/Shop/ShopProfile.h"
#include "Game/Common/GameComponent/Shop/ShopWindow.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/ConsumablesConfig.h"
#include "Game/Common/Prop/PropsIntroduceWindow.h"
#include "Game/Common/Prop/RewardBundleConfig.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/RedPoint/RedPointEventSystem.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Guide/Lessons.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Store/PackSale.h"
#include "Game/Store/Purchases.h"
#include "Game/UserData/CurrencyConfig.h"

namespace Game {

UI_CLASS(UnFoldedItem);
UI_CLASS(DiamondItem);
UI_CLASS(BundleItem);
UI_CLASS(BoostItem);

// Null when the reward is no consumable, such as a bundle. Init then takes the row as unlocked.
static const ConsumablesEntry* ConsumableOf(const ShopEntry& entry) {
    return Config<ConsumablesConfig>().QueryById(entry.Product.Reward.Id);
}

// Coming and going

void AbstractShopItemBase::Show() {
    // A fade from an earlier Hide would otherwise go on writing the same alpha.
    Tween::KillAllOf(*this);
    auto grow = [this](float scale) { SetScale(scale); };
    auto fade = [this](float alpha) { SetAlpha(alpha); };
    Tween::FromTo<float>(*this, 0, 1, 0.3f, fade);
    // Grows a little past full size and settles back, so ShowEnd comes after 0.3 + 0.1 seconds.
    Tween::FromTo<float>(*this, 0.5f, 1.03f, 0.3f, grow).OnComplete([this, grow] {
        Tween::FromTo<float>(*this, 1.03f, 1, 0.1f, grow).OnComplete([this] { ShowEnd(); });
    });
}

void AbstractShopItemBase::Hide() {
    Tween::KillAllOf(*this);
    // Starts from the present alpha, so a cell hidden halfway through its appearance does not
    // flash up first.
    Tween::FromTo<float>(*this, Alpha(), 0, 0.2f, [this](float alpha) { SetAlpha(alpha); });
}

Handle<UIObject> AbstractShopItemBase::Mark(const Handle<UIComponent>& button, RedPointEventType event) {
    // Looks for the badge by name before making one, so that a button refreshed many times keeps a
    // single badge. The name given below is what the next call, and BoostItem::RefreshDisplay,
    // find it by.
    auto badge = button->Find<RedPointNodeBase>("RedPoint");
    if (!badge && (badge = RedPointEventSystem::Instance().Init(event, button, RedPointType::Normal, -60, -20)))
        badge->SetName("RedPoint");
    if (badge) badge->Notify();
    return badge;
}

// What can be bought

void CommonShopItem::Init(const ShopEntry& entry) {
    // Only the address is kept, so the row has to outlive the cell's use of it.
    _entry = &entry;
    const ConsumablesEntry* consumable = ConsumableOf(entry);
    // Must be settled before InitUI, which asks IsLocked. CheckCooling never lifts a lock; only
    // another Init does.
    _status = consumable && !consumable->IsUnlocked() ? GoodsStatus::Locked : GoodsStatus::Normal;
    PurchaseBtn()->OnClick.Set(*this, [this] { OnPurchase(); });
    InitUI();
    RefreshDisplay();
}

Handle<UIButton> CommonShopItem::PurchaseBtn() const {
    return Need<UIButton>("PurchaseBtn");
}
std::string CommonShopItem::RewardText(int amount) const {
    return Format("[color=#ffe71d,#ff7e2f]{0}[/color]", amount);
}

void CommonShopItem::OnPurchase() {
    if (_status == GoodsStatus::Cooling) return;
    if (_status == GoodsStatus::Locked) {
        // The consumable cannot be null here, because Init sets Locked only when it has found one.
        const int level = Config<LevelConfig>().GetCityLvlById(ConsumableOf(*_entry)->MinLevel);
        Messages().DispatchMessage(MessageKey::Shop_ShowTips,
                                   StringUtils::GetLocalizedString("UPGRADE_AVAILABLE", level), PurchaseBtn());
        return;
    }
    // Real money goes through the store, which waits for an answer; the rest of this method is for
    // the game's own money.
    if (_entry->Product.IsUseCash())
        return ShopWindow::BuyInStore(_entry->Product.ProductId, _entry->IconUrl()).Detach();
    // During this lesson the booster is handed over without paying.
    const bool isPresent = Guides().CheckGuideIsPlayingById(Lessons::ShopBooster);
    std::optional<Granted> goods = isPresent ? ShopCounter::HandOver(*_entry) : ShopCounter::Buy(*_entry);
    if (goods) return ShopWindow::ShowGoods(std::move(*goods)).Detach();
    // Buy gave nothing, so the gems did not suffice: lead the player to the tab that sells them.
    if (_entry->Product.FinalCurrencyId() == CurrencyConfig::Gem)
        Messages().DispatchMessage(MessageKey::Shop_OpenHotSalePanel);
}

// Waiting until it can be had again

void CommonShopItem::RefreshDisplay() {
    CheckCooling();
}

void CommonShopItem::CheckCooling() {
    // Each refresh drops the old timer first, so a cell has one at most and none once the wait is
    // over.
    Timer::Cancel(std::exchange(_timer, nullptr));
    // The profile is asked anew each time, as a purchase may have started a wait or the clock
    // ended one. A locked cell stays locked.
    if (_status != GoodsStatus::Locked)
        _status = Profile<ShopProfile>()->CheckNowIsInTime(_entry->Id) ? GoodsStatus::Cooling : GoodsStatus::Normal;
    const bool isCooling = _status == GoodsStatus::Cooling;
    // The pages of the controller are chosen by the enumerator's name, so renaming a status means
    // renaming its page.
    SelectPage("CommodityState", EnumName(_status));
    PurchaseBtn()->SetEnabled(!isCooling);
    // The biscuit's wait may just have begun or ended, and the badges of the tab and the main
    // button depend on it.
    if (_entry->Id == ShopCounter::FreePetBiscuit)
        RedPointEventSystem::Instance().NotifySubject(SubjectType::ENET_Shop_PetTab);
    if (!isCooling) return;
    ShowTimeLeft();
    _timer =
        Timer::Register(1, [this] { ShowTimeLeft(); }, {.IsLooped = true, .UsesRealTime = true, .LinkedObject = this});
}

void CommonShopItem::ShowTimeLeft() {
    const int64_t left = Profile<ShopProfile>()->QueryTimeById(_entry->Id) - TimeKit::GetServerUnixTime();
    // At 0 seconds left the profile no longer counts the row as waiting, so this refresh turns it
    // to Normal and stops the timer. With an end at 1000, 999 still shows one second and 1000
    // frees the button.
    if (left < 1) return RefreshDisplay();
    Need("TextRemainingTime")->SetText(TimeKit::GetLeftTimeText(left, DateTimeFormat::Multilingual));
}

// Packs of gems

void DiamondItem::InitUI() {
    const Product& product = Entry().Product;
    Need<UILoader>("Icon")->SetUrl(Entry().IconUrl());
    PurchaseBtn()->SetText(product.Price != 0 ? Purchases::PriceText(product.ProductId)
                                              : StringUtils::GetLocalizedString("BUTTON_FREE"));
    // The old price is worked out from the store's price, so it stays hidden until the store is
    // ready.
    const bool isCheaper = product.Discount > 0 && Purchases::IsReady();
    auto before = Need("OldPrice");
    before->SetVisible(isCheaper);
    if (isCheaper) {
        // Undoes the discount and rounds up to a price ending in .99: 7.99 at 0.2 off gives 7.99 /
        // 0.8 = 9.9875, then 10, then 9.99.
        const double price = Purchases::Price(product.ProductId) / (1 - product.Discount);
        before->SetText(LikePrice(Purchases::PriceText(product.ProductId), std::ceil(price) - 0.01));
    }
    auto tag = Need<UIComponent>("Tips");
    tag->SetVisible(Entry().Popular || Entry().BestValue);
    // Popular wins when a row is marked as both.
    tag->SelectPage("c1", Entry().Popular ? 0 : 1);
    auto heart = Need<UIComponent>("FreeHeart");
    heart->SetVisible(Entry().SuperHeartId > 0);
    if (Entry().SuperHeartId > 0)
        heart->Need<CommonRewardIconItem>("CompRewardIcon")->SetData(Entry().SuperHeartId, 1).Detach();
}

void DiamondItem::RefreshDisplay() {
    CommonShopItem::RefreshDisplay();
    InitUnaidedDisplay();
}

void DiamondItem::InitUnaidedDisplay() {
    const Product& product = Entry().Product;
    // Asked on every refresh, because the first purchase uses up the extra. With 500 gems and 100
    // extra the cell shows 600 before it and 500 after.
    const bool isFirst = product.Extra > 0 && Profile<ShopProfile>()->IsFirstBuy(Entry().Id);
    Need("FinalValue")->SetText(RewardText(product.Reward.Amount + (isFirst ? product.Extra : 0)));
    Need("OldValue")->SetText(std::to_string(product.Reward.Amount));
    SelectPage("IsFirstBuy", isFirst ? "Yes" : "No");
}

void DiamondItem::ShowTwinkle() {
    Transition("Twinkle").Play();
}

// Replaces the gem display of DiamondItem with the contents of the bundle, while the price, tag
// and heart still come from DiamondItem::InitUI.
void BundleItem::InitUnaidedDisplay() {
    Need("TextProductName")->SetText(StringUtils::GetLocalizedString(Entry().TextId));
    Need("NoAd")->SetVisible(Entry().NoAd && !Profile<PlayerBehaviorProfile>()->AdsExemptions);
    auto things = Need<UIList>("PropList");
    // This runs on every refresh, so the list and both slots are cleared first; otherwise the
    // things would pile up.
    things->ReturnAll();
    for (const char* slot : {"Currency1", "Currency2"}) Need(slot)->SetVisible(false);
    const RewardBundleEntry* bundle = Config<RewardBundleConfig>().QueryById(Entry().Product.Reward.Id);
    if (!bundle) return;
    int currencies = 0;
    for (const Reward& reward : bundle->BundledRewards) {
        // The first two currencies get the large slots. A third one falls through to the list with
        // the other things.
        if (reward.IsCurrency() && currencies < 2) {
            auto slot = Need<UIComponent>(Format("Currency{0}", ++currencies));
            slot->SetVisible(true);
            slot->Need<UILoader>("Icon")->SetUrl(reward.ImageUrl());
            slot->Need("Text")->SetText(RewardText(reward.Amount));
            continue;
        }
        auto cell = things->AddItem().As<UIComponent>();
        auto icon = cell->Need<CommonRewardIconItem>("CompRewardIcon");
        icon->InitUI(cell->Need<UIText>("Text"));
        icon->SetData(reward, Format("[color=#ffe71d,#ff7e2f]x{0}[/color]", RewardHelper::GetDisplayAmount(reward)))
            .Detach();
        // The reward is captured by value, so the tap does not depend on the loop's reference.
        cell->OnClick.Set(
            *this, [reward] { Windows().Open<PropsIntroduceWindow>(PropsIntroduceWindowParamter{reward}).Detach(); });
    }
    // A bundle without any currency uses the page for one as well, with its slot hidden.
    SelectPage("CurrencyLayout", currencies < 2 ? "One" : "Two");
}

// Boosters and pet food

void BoostItem::InitUI() {
    const Product& product = Entry().Product;
    const Reward& reward = product.Reward;
    // Read from the final price, so a row whose price is cut to 0 counts as free too.
    const bool isFree = product.FinalPrice() <= 0;
    auto icon = Need<CommonRewardIconItem>("CompRewardIcon");
    icon->InitUI(Need<UIText>("Amount"));
    icon->SetData(reward, Format("[color=#ffea76,#ffd015]x{0}[/color]", RewardHelper::GetDisplayAmount(reward)))
        .Detach();
    const ItemEntry* item = reward.ItemEntry();
    Need("PropName")->SetText(item ? StringUtils::GetLocalizedString(item->TextId) : "");
    auto buy = PurchaseBtn();
    // A lock goes before the price: a free row that is still locked shows its level, not that it
    // is free.
    buy->SelectPage("Price", IsLocked() ? "Locked" : isFree ? "Free" : "Money");
    if (IsLocked())
        buy->Need("Level")->SetText(StringUtils::GetLocalizedString(
            "TIPS_LOCKED_MINI", Config<LevelConfig>().GetCityLvlById(ConsumableOf(Entry())->MinLevel)));
    if (!isFree)
        buy->Need<UILoader>("Icon")->SetUrl(Format("ui://CommonResIconPackage/icon_{0}", product.FinalCurrencyId()));
    auto info = Need("InfoBtn");
    // Only rows of the booster shop explain themselves; in other shops the button is hidden.
    info->SetVisible(Entry().ShopId == static_cast<int>(ShopEnum::BoostShop));
    info->OnClick.Set(*this, [this] {
        Messages().DispatchMessage(MessageKey::Shop_BoostItemInfoBtnClick, Handle<BoostItem>(this),
                                   Entry().Product.Reward.Id);
    });
}

void BoostItem::RefreshDisplay() {
    CommonShopItem::RefreshDisplay();
    const Product& product = Entry().Product;
    // Without an amount the text is emptied, so that nothing remains from an earlier row.
    const std::optional<int64_t> held = RewardHelper::HeldAmount(product.Reward.Id);
    Need("HaveText")->SetText(held ? StringUtils::GetLocalizedString("STORE_YOU_HAVE", *held) : "");
    // Repeated on each refresh, as any purchase can change whether the player can still afford
    // this one.
    if (product.FinalPrice() > 0)
        TextFieldUitls::SetEnoughStyleText(PurchaseBtn()->Need<UIText>("Text"), static_cast<int>(product.FinalPrice()),
                                           product.FinalCurrencyId());
    // Only the biscuit gets a badge made. For other rows an existing one is looked up just to hide
    // it, since the list hands out used cells again.
    const bool isBiscuit = Entry().Id == ShopCounter::FreePetBiscuit;
    auto badge = isBiscuit ? Mark(PurchaseBtn(), RedPointEventType::ShopFreeItem_PetBiscuit)
                           : PurchaseBtn()->Find("RedPoint");  // of the row that the cell showed before
    if (badge) badge->SetVisible(isBiscuit);
}

}  // namespace Game
