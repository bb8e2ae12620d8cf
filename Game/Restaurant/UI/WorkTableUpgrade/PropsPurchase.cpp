/*
 * Fills a list with the rows of the boost shop and sells them for currency. The page builds one
 * item per row and hands it callbacks; a tap on an unlocked item comes back to Buy(), a tap on a
 * locked one opens the page's shared lock tip. Currency changes arrive as messages and redraw the
 * items in place, without rebuilding the list. Each item holds a pointer to its shop row, from
 * which price, reward and taps are read, so Initialize() must run on an item before RefreshUI().
 */
#include "Game/Restaurant/UI/WorkTableUpgrade/PropsPurchase.h"

#include <algorithm>

#include "Engine/Data/Format.h"
#include "Engine/Data/Numbers.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UILoader.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/Common/CommonRewardUI/CommonRewardIconItem.h"
#include "Game/Common/CommonRewardUI/CommonRewardWindow.h"
#include "Game/Common/CommonRewardUI/Sale.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/GameComponent/HUD/CommonCurrencyHudComponent.h"
#include "Game/Common/GameComponent/Shop/PurchaseMessages.h"
#include "Game/Common/GameComponent/Shop/ShopConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/ConsumablesConfig.h"
#include "Game/Common/Prop/ConsumablesProfile.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Restaurant/UI/Common/PropLockTips.h"
#include "Game/UserData/CurrencyDisplayMessages.h"
#include "Game/UserData/CurrencyProfile.h"

namespace Game {

UI_CLASS(PropsPurchaseComponent);
UI_CLASS(CompPropPurchaseItem);

namespace {

const std::string Channel = "WorkTableUpgradeWindow";

// The payment check and the sale both take the price from here, so they ask for the same whole
// amount.
int PriceOf(const ShopEntry& row) {
    return static_cast<int>(row.Product.Price);
}
bool CanPay(const ShopEntry& row, bool showTips = false) {
    return Profile<CurrencyProfile>()->CheckCurrencyNumById(row.Product.CurrencyId, PriceOf(row), showTips);
}

}  // namespace

void PropsPurchaseComponent::Constructed() {
    _propsGList = Need<UIList>("PropList");
    _propLockTips = Need<PropLockTips>("CompLockTips");
    _propLockTips->Reset();
    Messages().RegisterMessage(MessageKey::UserResources_CurrencyChange, *this, [this] { RefreshItems(); });
}

void PropsPurchaseComponent::Initialize(Handle<CommonCurrencyHudComponent> commonHud, const BoosterAction& showInfo) {
    _commonHud = commonHud;
    // Old items go back first, so a second call does not double the list.
    _propsGList->ReturnAll();
    for (const ShopEntry* row : Config<ShopConfig>().QueryByShopId(ShopEnum::BoostShop)) {
        auto item = _propsGList->AddItem().As<CompPropPurchaseItem>();
        item->Initialize(*row);
        item->SetAction([this](Handle<UIObject> icon, int id) { Buy(icon, id).Detach(); }, showInfo,
                        [this](Handle<UIObject> at, int booster) { _propLockTips->Show(booster, at); });
    }
}

void PropsPurchaseComponent::RefreshItems() {
    for (const auto& item : _propsGList->ChildrenOf<CompPropPurchaseItem>()) item->RefreshUI();
}

// Unlike the redraw on a currency change, this also resets the lock tip.
void PropsPurchaseComponent::RefreshUI() {
    RefreshItems();
    _propLockTips->Reset();
}

void PropsPurchaseComponent::OnTouchBegin() {
    // A touch on the tip itself leaves it open.
    if (_propLockTips->IsVisible() && !ToolkitUtils::CheckTouchTarget(_propLockTips)) _propLockTips->Hide();
}

Task<> PropsPurchaseComponent::Buy(Handle<UIObject> costIcon, int shopRowId) {
    const ShopEntry* row = Config<ShopConfig>().QueryById(shopRowId);
    if (!row) co_return;
    // A short purse leads to the shop window instead of a sale. Once that call is done the check
    // runs again only for its tips; its result is not used, so buying takes another tap.
    if (!CanPay(*row)) {
        co_await UIWindowHelper::OpenShopWindow();
        CanPay(*row, true);
        co_return;
    }
    const Product& product = row->Product;
    auto look = std::make_shared<CommonRewardWindowData>();
    // The callback runs later, when the page may be gone, so it keeps a handle and tests it
    // instead of using this.
    look->CloseCallBack = [page = Handle<PropsPurchaseComponent>(this)] {
        if (page) page->RefreshUI();
    };
    const bool isBought = co_await SellAndShow({.CurrencyId = product.CurrencyId,
                                                .Price = PriceOf(*row),
                                                .Reason = {Channel, product.Reward.Id, product.Reward.Amount},
                                                .Goods = {product.Reward}},
                                               {.Purse = _commonHud, .PriceIcon = costIcon, .Look = look});
    // Listeners hear of the reward only after a sale that went through.
    if (isBought) Messages().DispatchMessage(MessageKey::BuyItemWithDiamond, std::vector{product.Reward});
}

void CompPropPurchaseItem::Constructed() {
    _infoBtn = Need<UIButton>("InfoBtn");
    _purchaseBtn = Need<UIButton>("PurchaseBtn");
    _costCurrency = _purchaseBtn->Need("icon");
    _costNumText = _purchaseBtn->Need<UIText>("title");
    _propsName = Need("PropsName");
    _propsAmount = Need<UIText>("Amount");
    _propsHold = Need("HoldNum");
    _iconItem = Need<CommonRewardIconItem>("CompRewardIcon");
    _iconItem->InitUI(_propsAmount);
}

void CompPropPurchaseItem::Initialize(const ShopEntry& row) {
    _shopEntry = &row;
    const Reward& reward = row.Product.Reward;
    const ConsumablesEntry* booster = Config<ConsumablesConfig>().QueryById(reward.Id);
    // A reward that is not found among the consumables counts as locked, and its name stays empty.
    SelectPage("State", booster && booster->IsUnlocked() ? "Normal" : "Locked");
    _iconItem
        ->SetData(reward.Id, reward.Amount,
                  Format("[color=#FCEA75,#FFCD12]x{0}[/color]", RewardHelper::GetDisplayAmount(reward)))
        .Detach();
    _propsName->SetText(booster ? booster->NameText() : "");
    RefreshUI();
}

void CompPropPurchaseItem::RefreshUI() {
    const Product& product = _shopEntry->Product;
    _propsHold->SetText(
        StringUtils::GetLocalizedString("STORE_YOU_HAVE", Profile<ConsumablesProfile>()->GetCount(product.Reward.Id)));
    // When the purse falls short, the price turns #FF4D2B and loses its outline of width 3; both
    // are set on every call, so the normal look returns when enough currency comes in.
    bool canPay = CanPay(*_shopEntry);
    _costCurrency->SetIcon(Format("ui://CommonResIconPackage/icon_{0}", product.CurrencyId));
    _costNumText->SetText(
        Format("[color={0}]{1}[/color]", canPay ? "#FFF9F3" : "#FF4D2B", ToText(static_cast<double>(product.Price))));
    UITextEdge edge = _costNumText->Edge();
    edge.OutlineWidth = canPay ? 3 : 0;
    _costNumText->SetEdge(edge);
}

void CompPropPurchaseItem::SetAction(BoosterAction purchase, BoosterAction showInfo, BoosterAction showLocked) {
    _infoBtn->OnClick.Set(this, [this, showInfo] { showInfo(Handle<UIObject>(this), _shopEntry->Product.Reward.Id); });
    // The page chosen in Initialize() decides at the tap whether this is a purchase or a lock tip.
    _purchaseBtn->OnClick.Set(this, [this, purchase, showLocked] {
        if (Page("State") == "Normal")
            purchase(_costCurrency, _shopEntry->Id);
        else
            showLocked(Handle<UIObject>(this), _shopEntry->Product.Reward.Id);
    });
}

}  // namespace Game
