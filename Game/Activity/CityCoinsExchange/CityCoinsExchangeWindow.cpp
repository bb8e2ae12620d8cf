/*
 * Lists what the profile offers, one row for each item that the shop configuration still knows,
 * and sells the number chosen in a row. A row keeps just its configuration entry and that number;
 * the stock left is asked from the profile at each refresh. A tap on buy goes through Exchange to
 * the profile's SaleOf, and a paid sale refreshes the rows. A looped timer redraws the time left,
 * but here it is the closing that asks the profile whether the hour is over.
 */
#include "Game/Activity/CityCoinsExchange/CityCoinsExchangeWindow.h"

#include <algorithm>

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/Activity/CityCoinsExchange/CityCoinsExchangeProfile.h"
#include "Game/Activity/ExchangeShopConfig.h"
#include "Game/Common/BasicInformation/TextFieldUitls.h"
#include "Game/Common/CommonRewardUI/CommonRewardIconItem.h"
#include "Game/Common/CommonRewardUI/RewardMessages.h"
#include "Game/Common/CommonRewardUI/Sale.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/GameComponent/HUD/CommonCurrencyHudComponent.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/ItemEntry.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/Utilities/StringUtils.h"

namespace Game {

UI_CLASS(CityCoinsExchangeWindow);
UI_CLASS(CompExchangeItem);

Task<> CityCoinsExchangeWindow::Initialize() {
    Handle<CityCoinsExchangeProfile> profile = Profile<CityCoinsExchangeProfile>();
    _currencyHud = Content()->Need<CommonCurrencyHudComponent>("CurrencyHUD");
    _currencyHud->SetData(std::vector{profile->CoinId()});
    CloseWith(Content()->Need<UIButton>("CloseBtn"));
    _shopItemList = Content()->Need<UIList>("BaseNode/ShopItemList");
    for (const CityCoinsExchangeItem& offered : profile->Items) {
        const ExchangeEntry* row = Config<ExchangeShopConfig>().QueryById(offered.Id);
        if (!row) continue;  // its shop has changed meanwhile
        auto item = _shopItemList->AddItem().As<CompExchangeItem>();
        // The handler holds the row's handle, not a number, so Exchange reads what is chosen at
        // the moment of the tap.
        item->Initialize(*row, [this, item] { Exchange(*item); });
    }
    ShowTimeLeft();
    _timer =
        Timer::Register(1, [this] { ShowTimeLeft(); }, {.IsLooped = true, .UsesRealTime = true, .LinkedObject = this});
    return {};
}

// Whoever is in the shop when the hour ends may still buy.
void CityCoinsExchangeWindow::ShowTimeLeft() {
    // A time already past counts as 0, and the cast drops the fraction: with 0.9 seconds left the
    // text is 00:00:00.
    const auto left = static_cast<int64_t>(std::max(0.0, Profile<CityCoinsExchangeProfile>()->GetLeftTimes()));
    Content()
        ->Need("BaseNode/EndTimer")
        ->SetText(StringUtils::GetLocalizedString("GUILD_TITLE_REMAINING_TIMES",
                                                  left > 0 ? TimeKit::GetLeftTimeText(left) : "00:00:00"));
}

void CityCoinsExchangeWindow::Exchange(const CompExchangeItem& item) {
    SellAndShow(Profile<CityCoinsExchangeProfile>()->SaleOf(item.Row(), item.SelectNum()),
                {.Purse = _currencyHud,
                 .PriceIcon = item.PriceIcon(),
                 .Paid =
                     [list = _shopItemList] {
                         // The sale may end after the window has gone, so the list is tested
                         // first. Every row is refreshed, not just the sold one, as rows may share
                         // a currency and a price that could be paid before may now be too high.
                         if (!list) return;
                         for (const auto& item : list->ChildrenOf<CompExchangeItem>()) item->Refresh();
                     }})
        .Detach();
}

void CityCoinsExchangeWindow::CloseWindow() {
    Profile<CityCoinsExchangeProfile>()->CheckIsTimeOut();
    Close();
    Messages().DispatchMessage(MessageKey::CommonRewardWindow_RefreshHud);
}

// One of its things

void CompExchangeItem::Initialize(const ExchangeEntry& row, std::function<void()> buy) {
    _exchangeEntry = &row;
    auto icon = Need<CommonRewardIconItem>("CompRewardIcon");
    icon->InitUI(Need<UIText>("Amount"));
    icon->SetData(row.ItemId, row.Amount).Detach();
    if (const ItemEntry* thing = icon->ItemEntry()) Need("NameText")->SetText(thing->NameText());
    PriceIcon()->SetIcon(Format("ui://CommonResIconPackage/icon_{0}", row.CurrencyId));
    // Select may be handed a number out of range, such as 0; Refresh brings it back.
    Need<UIButton>("AddBtn")->OnClick.Set(this, [this] { Select(_selectNum + 1); });
    Need<UIButton>("ReduceBtn")->OnClick.Set(this, [this] { Select(_selectNum - 1); });
    Need<UIButton>("BuyBtn")->OnClick.Set(this, std::move(buy));
    Refresh();
}

Handle<UIObject> CompExchangeItem::PriceIcon() const {
    return Need("BuyBtn/icon");
}

void CompExchangeItem::Select(int count) {
    _selectNum = count;
    Refresh();
}

void CompExchangeItem::Refresh() {
    const ExchangeEntry& row = *_exchangeEntry;
    const int left = Profile<CityCoinsExchangeProfile>()->GetExchangeLeftTimesById(row.Id);
    // With 3 left, a choice of 4 becomes 3. With none left the upper bound is raised to 1, since
    // std::clamp needs it to be no less than the lower one; the row then shows one portion that
    // can't be bought.
    _selectNum = std::clamp(_selectNum, 1, std::max(left, 1));
    const std::optional<int64_t> held = RewardHelper::HeldAmount(row.ItemId);
    Need("HoldText")->SetText(held ? StringUtils::GetLocalizedString("MYSTERY_SHOP_HAVE", *held) : "");
    // Counts things, not purchases: with 50 in a portion, 2 of 5 purchases left read 100/250.
    Need("LimitText")
        ->SetText(StringUtils::GetLocalizedString("MYSTERY_SHOP_LIMITED") +
                  Format("{0}/{1}", left * row.Amount, row.Limit * row.Amount));
    Need("NumText")->SetText(std::to_string(_selectNum * row.Amount));

    auto buy = Need<UIButton>("BuyBtn");
    buy->SelectPage("State", left < 1 ? "ZeroStock" : "Normal");
    buy->SetTouchable(left > 0);
    // Starting with a double keeps the product out of integer arithmetic, where a high cost times
    // the number could overflow.
    TextFieldUitls::SetEnoughStyleText(buy->Need<UIText>("title"), double{1} * row.Cost * _selectNum, row.CurrencyId);
    // With 3 left and 2 chosen both buttons work; with 1 left neither does.
    for (auto [name, canTouch] : {std::pair{"AddBtn", _selectNum < left}, {"ReduceBtn", left > 0 && _selectNum > 1}}) {
        Need(name)->SetTouchable(canTouch);
        Need<UIComponent>(name)->SelectPage("TouchAble", canTouch ? "True" : "False");
    }
}

}  // namespace Game
