#include "Game/Guild/Center/CompGuildShop.h"

#include <algorithm>

#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UIScrollPane.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/Activity/ExchangeShopConfig.h"
#include "Game/Common/CommonRewardUI/CommonRewardIconItem.h"
#include "Game/Common/CommonRewardUI/Sale.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/GameComponent/HUD/CommonCurrencyHudComponent.h"
#include "Game/Common/Message/Deed.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/TimeCore/Timer.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Guild/GuildCenterWindow.h"
#include "Game/Guild/GuildConfig.h"
#include "Game/Guild/GuildInformationProfile.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Game/UserData/ExchangeShopProfile.h"

namespace Game {

UI_CLASS(CompGuildShop);
UI_CLASS(CompGuildShopItem);
REGISTER(GuildPageKind{GuildCenterPage::GuildShopPage, "ui://GuildWindowPackage/CompGuildShopPage"});

// Goods

int CompGuildShopItem::CountLeft(const ExchangeEntry& entry) {
    if (!RewardHelper::IsOfUse(entry.ItemId)) return 0;
    return std::max(0, entry.Limit - Profile<ExchangeShopProfile>()->GetOrCreateExchangeData(entry)->Limit);
}

Sale CompGuildShopItem::SaleOf(const ExchangeEntry& entry) {
    return {.CurrencyId = entry.CurrencyId,
            .Price = entry.Cost,
            .Reason = {"GuildCenterWindow", entry.ItemId, entry.Amount},
            .Goods = {{entry.ItemId, entry.Amount}},
            .Channel = "GuildExchangeShop",
            .IsOffered = [&entry] { return CountLeft(entry) > 0; },
            .Mark =
                [&entry] {
                    Profile<ExchangeShopProfile>()->OnExchangeItem(entry, true);
                    Did(Deed::BoughtInGuildShop);
                }};
}

void CompGuildShopItem::Initialize(const ExchangeEntry& entry, Handle<CommonCurrencyHudComponent> purse,
                                   Callback bought) {
    _entry = &entry;
    auto icon = Need<CommonRewardIconItem>("CompRewardIcon");
    icon->InitUI(Need<UIText>("PropCount"));
    icon->SetData(entry.ItemId, entry.Amount).Detach();
    auto button = Need<UIComponent>("BuyBtn");
    button->SetText(std::to_string(entry.Cost));
    button->SetIcon(Format("ui://CommonResIconPackage/icon_{0}", entry.CurrencyId));
    button->OnClick.Set(this, [&entry, purse, bought = std::move(bought), price = button->Need("icon")] {
        SellAndShow(SaleOf(entry), {.Purse = purse, .PriceIcon = price, .Paid = bought}).Detach();
    });
    RefreshItemStatus();
}

void CompGuildShopItem::RefreshItemStatus() {
    const int left = CountLeft(*_entry);
    Need("LimitText")->SetText(StringUtils::GetLocalizedString("GUILD_DONATE_REMAINING_TIMES", left));
    auto button = Need("BuyBtn");
    button->SetEnabled(left > 0 && Profile<CurrencyProfile>()->CheckCurrencyNumById(_entry->CurrencyId, _entry->Cost));
    SelectPage("Stock", left > 0 ? "Some" : "None");
}

// The page

void CompGuildShop::Initialize() {
    Timer::Register(1, [this] { CountDown(); }, {.IsLooped = true, .UsesRealTime = true, .LinkedObject = this});
}

void CompGuildShop::Build() {
    auto list = Need<UIList>("ShopList");
    list->RemoveAll(true);
    _items.clear();
    _shelves.clear();
    const std::pair<int, const char*> groups[] = {
        {GuildConfig::WeeklyShopGroup, "GUILD_SHOP_INTERFACE_WEEKLY_GOODS"},
        {GuildConfig::MonthlyShopGroup, "GUILD_SHOP_INTERFACE_MONTHLY_GOODS"}};
    for (auto [group, title] : groups) {
        auto shelf = list->AddItem().As<UIComponent>();
        // The first look in a new period brings everything back.
        const DateTime end = Profile<GuildInformationProfile>()->GetNextRefreshTime(group);
        shelf->Need("ShopTitle")->SetText(StringUtils::GetLocalizedText(title));
        shelf->SelectPage("Place", _shelves.empty() ? "First" : "Further");
        Fill(shelf, group);
        _shelves.push_back({group, shelf, end});
    }
    CountDown();
}

void CompGuildShop::Fill(const Handle<UIComponent>& shelf, int group) {
    auto goods = Config<ExchangeShopConfig>().GetShopItemsByGroup(group);
    std::ranges::stable_sort(goods, {}, &ExchangeEntry::Cost);
    auto list = shelf->Need<UIList>("ShopItemList");
    for (const ExchangeEntry* row : goods) {
        auto item = list->AddItem().As<CompGuildShopItem>();
        item->Initialize(*row, Purse, [page = Handle<CompGuildShop>(this)] {
            if (page) page->RefreshCost();
        });
        _items.push_back(item);
    }
    const std::pair<const char*, float> arrows[] = {{"LeftBtn", -1.0f}, {"RightBtn", 1.0f}};
    const float step = 1 / static_cast<float>(std::max<size_t>(1, goods.size()));
    auto update = [list, shelf] {
        const float share = list->Scroll()->Share().X;
        const bool scrolls = list->Scroll()->Scrolls();
        for (auto [name, isPossible] :
             {std::pair{"LeftBtn", scrolls && share > 0.01f}, {"RightBtn", scrolls && share < 0.99f}}) {
            shelf->Need(name)->SetTouchable(isPossible);
            shelf->Need<UIComponent>(name)->SelectPage("TouchAble", isPossible ? "True" : "False");
        }
    };
    for (auto [name, way] : arrows)
        shelf->Need(name)->OnClick.Set(this, [list, by = way * step] {
            list->Scroll()->SetShare({std::clamp(list->Scroll()->Share().X + by, 0.0f, 1.0f), 0}, true);
        });
    list->Scroll()->OnScroll.Add(list.Life(), update);
    update();
}

void CompGuildShop::CountDown() {
    if (!IsVisible()) return;
    for (const Shelf& shelf : _shelves) {
        const double left = TimeKit::GetTimeSpanByDate(shelf.End);
        if (left <= 0) return Build();
        shelf.View->Need("TimerText")->SetText(TimeKit::GetLeftTimeText(static_cast<int64_t>(left)));
    }
}

void CompGuildShop::RefreshCost() {
    for (const auto& item : _items) item->RefreshItemStatus();
}

}  // namespace Game
