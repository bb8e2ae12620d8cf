/*
 * Shows one row of the exchange store and sells it. CheckCommodityState is the one judge of
 * whether it can be bought: the page shown, a tap on a button and the sale itself all ask it anew.
 * RefreshCommodity turns the answer into a page and, while the thing cools down, runs a timer that
 * refreshes again at the end. The purchase counts and the end of the cooling live in
 * ExchangeShopProfile, not here.
 */
#include "Game/Activity/ExchangeOffers/CompCommodity.h"

#include <algorithm>

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/Activity/ExchangeShopConfig.h"
#include "Game/Common/CommonRewardUI/CommonRewardIconItem.h"
#include "Game/Common/CommonRewardUI/Sale.h"
#include "Game/Common/GameComponent/HUD/CommonCurrencyHudComponent.h"
#include "Game/Common/Message/Deed.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/DateTimeUtils.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/UserData/CurrencyDisplayMessages.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Game/UserData/ExchangeShopProfile.h"

namespace Game {

UI_CLASS(CompCommodity);

double CompCommodity::CoolingSeconds(const ExchangeEntry& entry) {
    Handle<ExchangeShopProfile> profile = Profile<ExchangeShopProfile>();
    // A reference into the profile's record, so the assignment below changes the saved data
    // itself.
    std::string& end = profile->GetOrCreateExchangeData(entry)->EnterCoolingTime;
    if (end.empty()) return 0;
    const double left = TimeKit::GetTimeSpanByDate(DateTimeUtils::Convert2DateTime(end));
    // One second of slack is allowed over the full time. With a CDTime of 60, 61 seconds left are
    // accepted and 75 start again at 60, while an end that has passed gives 0.
    if (left <= entry.CDTime + 1) return std::max(left, 0.0);
    // Written by a clock that ran ahead: the cooling begins now.
    end = DateTimeUtils::ToUnifiedString(TimeKit::GetServerTimeUtc().AddSeconds(entry.CDTime));
    profile->SaveToCache();
    return entry.CDTime;
}

CommodityState CompCommodity::CheckCommodityState(const ExchangeEntry& entry) {
    Handle<ExchangeShopProfile> profile = Profile<ExchangeShopProfile>();
    std::shared_ptr<ShopCommodityData> bought = profile->GetOrCreateExchangeData(entry);
    // A TotalLimit below 1 never sells out. This comes before the cooling, so a thing that is gone
    // for good shows no countdown.
    const bool isSoldOut = entry.TotalLimit >= 1 && bought->TotalLimit >= entry.TotalLimit;
    if (isSoldOut || bought->Limit > entry.Limit) return CommodityState::NoChance;
    // ShowCountdown uses the same bound of one second. If the two differed, it and
    // RefreshCommodity could keep calling each other.
    if (CoolingSeconds(entry) >= 1) return CommodityState::Cooling;
    // An end time that is still saved though the cooling is over means that a period has run out.
    // The profile gets to reset its count before the price is looked at, so this check can change
    // saved data.
    if (!bought->EnterCoolingTime.empty()) profile->CheckResetLimit(entry);
    return Profile<CurrencyProfile>()->CheckCurrencyNumById(entry.CurrencyId, entry.Cost) ? CommodityState::Normal
                                                                                          : CommodityState::NoCurrency;
}

// The two functions in the sale hold the row by reference, so it must outlive the sale. IsOffered
// judges again whenever it's called, not once when the sale is made.
Sale CompCommodity::SaleOf(const ExchangeEntry& entry) {
    return {.CurrencyId = entry.CurrencyId,
            .Price = entry.Cost,
            .Reason = {"ExchangeOffersWindow", entry.ItemId, entry.Amount},
            .Goods = {{entry.ItemId, entry.Amount}},
            .IsOffered = [&entry] { return CheckCommodityState(entry) == CommodityState::Normal; },
            .Mark =
                [&entry] {
                    Profile<ExchangeShopProfile>()->OnExchangeItem(entry, false);
                    Did(Deed::ExchangedThings);
                }};
}

void CompCommodity::Initialize(const ExchangeEntry& entry, Handle<CommonCurrencyHudComponent> purse) {
    // Only the address is kept, so the row must outlive this item.
    _entry = &entry;
    _purse = purse;
    auto icon = Need<CommonRewardIconItem>("CompRewardIcon");
    icon->InitUI(Need<UIText>("Amount"));
    icon->SetData(entry.ItemId, entry.Amount).Detach();
    // All three lead to the same handler, which goes by the state at the tap and not by the
    // button.
    for (const char* button : {"BtnGreen", "BtnOrange", "BtnGrey"})
        Need<UIButton>(button)->OnClick.Set(this, [this] { OnPurchaseButtonClick(); });
    for (const char* button : {"BtnGreen", "BtnGrey"}) {
        Need<UIComponent>(button)->Need("CostText")->SetText(std::to_string(entry.Cost));
        Need<UIComponent>(button)
            ->Need("CurrencyLoader")
            ->SetIcon(Format("ui://CommonResIconPackage/icon_{0}", entry.CurrencyId));
    }
    Messages().RegisterMessage(MessageKey::UserResources_CurrencyChange, this, &CompCommodity::OnCurrencyChange);
    RefreshCommodity();
}

void CompCommodity::OnCurrencyChange(CurrencyType type, int, bool) {
    // Whether the price can be paid is part of the state, so the page may have to change with the
    // purse.
    if (type == CurrencyType::ChallengeCoin) RefreshCommodity();
}

void CompCommodity::RefreshCommodity() {
    const CommodityState state = CheckCommodityState(*_entry);
    // Each refresh drops the old timer first, so countdowns don't pile up when refreshes follow
    // each other.
    Timer::Cancel(std::exchange(_timer, nullptr));
    SelectPage("CommodityState", EnumName(state));
    ShowLimit();
    if (state != CommodityState::Cooling) return;
    // The timer first fires after a second; until then this call fills the text.
    ShowCountdown();
    _timer =
        Timer::Register(1, [this] { ShowCountdown(); }, {.IsLooped = true, .UsesRealTime = true, .LinkedObject = this});
}

void CompCommodity::ShowCountdown() {
    const double left = CoolingSeconds(*_entry);
    // The refresh also cancels the timer that brought us here, and picks the page that follows the
    // cooling.
    if (left < 1) return RefreshCommodity();
    Need("BtnBlue").As<UIComponent>()->Need("TimerText")->SetText(TimeKit::GetLeftTimeText(static_cast<int64_t>(left)));
}

void CompCommodity::ShowLimit() {
    const bool isLimited = _entry->Limit > 1 || _entry->TotalLimit >= 1 || _entry->CDTime >= 1;
    // The purchases of this period, not those ever made. With a Limit of 5 and 2 bought the text
    // ends in 3, and it doesn't go below 0.
    const int bought = Profile<ExchangeShopProfile>()->GetOrCreateExchangeData(*_entry)->Limit;
    Need("LimitText")
        ->SetText(isLimited ? StringUtils::GetLocalizedString("MYSTERY_SHOP_LIMITED") +
                                  std::to_string(std::max(0, _entry->Limit - bought))
                            : StringUtils::GetLocalizedString("EVENT_TIPS_UNLIMITED"));
}

void CompCommodity::OnPurchaseButtonClick() {
    // Asked again, because time or the purse may have moved on since the page was drawn.
    switch (CheckCommodityState(*_entry)) {
        case CommodityState::Normal:
            return SellAndShow(SaleOf(*_entry), {.Purse = _purse,
                                                 .PriceIcon = Need<UIComponent>("BtnGreen")->Need("CurrencyLoader"),
                                                 .Paid =
                                                     [item = Handle<CompCommodity>(this)] {
                                                         // The item may be gone by the time the sale is paid,
                                                         // hence the handle and the test.
                                                         if (item) item->RefreshCommodity();
                                                     }})
                .Detach();
        case CommodityState::NoChance:
            return UIWindowHelper::ShowTips(StringUtils::GetLocalizedString("TIPS_OUT_STOCK"));
        case CommodityState::NoCurrency:
            Profile<CurrencyProfile>()->CheckCurrencyNumById(_entry->CurrencyId, _entry->Cost, true);
            return;
        // The page was out of date; the refresh brings up the countdown.
        case CommodityState::Cooling: return RefreshCommodity();
    }
}

}  // namespace Game
