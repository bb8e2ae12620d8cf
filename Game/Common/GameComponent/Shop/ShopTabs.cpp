/*
 * Lists the cells of each shop tab, lets them appear one by one and keeps them right after a
 * purchase. Relist empties the list, has the derived tab fill it and starts the appearance, which
 * ends in Appeared and then in the twinkling. These coroutines outlast a single call, so each
 * carries the number of its listing and stops once _listing has moved on. OnGetReward works on the
 * cells that are there, without listing anew.
 */
#include "Game/Common/GameComponent/Shop/ShopTabs.h"

#include <algorithm>

#include "Engine/Core/Frame.h"
#include "Engine/Core/Random.h"
#include "Engine/Toolkit/UIList.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/GameComponent/Shop/AdsItem.h"
#include "Game/Common/GameComponent/Shop/MagicWheelItem.h"
#include "Game/Common/GameComponent/Shop/MembershipCardItem.h"
#include "Game/Common/GameComponent/Shop/MembershipProfile.h"
#include "Game/Common/GameComponent/Shop/ShopCounter.h"
#include "Game/Common/GameComponent/Shop/ShopItems.h"
#include "Game/Common/GameComponent/Shop/ShopProfile.h"
#include "Game/Common/GameComponent/Shop/ShopWindow.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/Boosters.h"
#include "Game/Common/Prop/ConsumableMessages.h"
#include "Game/Common/Prop/ConsumablesConfig.h"
#include "Game/Common/Prop/RewardBundleConfig.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Guide/GuideManager.h"

namespace Game {

UI_CLASS(HotSaleShop);
UI_CLASS(BoostShop);
UI_CLASS(PetShop);
UI_CLASS(MembershipCardShop);

void ShopTab::Relist() {
    // A new number ends the coroutines of the listing before, which would otherwise index into the
    // new cells.
    const int listing = ++_listing;
    _cells.clear();
    Need<UIList>("List")->ReturnAll();
    Fill();
    // Keeps the cells unseen until their turn in Appear; without this all of them would stand
    // there at once.
    for (const auto& cell : _cells) cell->SetAlpha(0);
    Appear(listing).Detach();
}

Handle<AbstractShopItemBase> ShopTab::Add(const char* item) {
    auto cell = Need<UIList>("List")->AddItem(std::string("ui://StorePackage/") + item).As<AbstractShopItemBase>();
    _cells.push_back(cell);
    return cell;
}
void ShopTab::Add(const char* item, const ShopConfig::Rows& rows) {
    for (const ShopEntry* row : rows) Add(item).As<CommonShopItem>()->Init(*row);
}

void ShopTab::AddEdge() {
    // Not kept in _cells, so the edge is neither animated nor refreshed.
    Need<UIList>("List")->AddItem("ui://StorePackage/EmptyCell");
}

void ShopTab::Remove(const Handle<AbstractShopItemBase>& cell) {
    // The cell must leave both, or a returned cell would still be shown and refreshed from here.
    std::erase(_cells, cell);
    Need<UIList>("List")->ReturnItem(*cell);
}

Task<> ShopTab::Appear(int listing) {
    constexpr double Apart = 0.04;
    for (size_t i = 0; i < _cells.size(); ++i) {
        _cells[i]->Show();
        // With ten cells the last one starts after 0.36 seconds and Appeared follows at 0.4.
        co_await Seconds(Apart);
        if (listing != _listing) co_return;
    }
    Appeared();
    co_await Twinkle(listing);
}

// Now and then light runs over the gems.
Task<> ShopTab::Twinkle(int listing) {
    while (true) {
        // The pause also keeps this loop from spinning in a tab without gems.
        co_await Seconds(Random::Shared().Range(2, 5));
        for (size_t i = 0; i < _cells.size(); ++i) {
            // Checked before the cell is touched, because the list may have been filled anew
            // during the last pause.
            if (listing != _listing) co_return;
            // Bundles twinkle as well, being DiamondItems. Other cells are passed over without a
            // pause.
            auto gems = _cells[i].As<DiamondItem>();
            if (!gems) continue;
            gems->ShowTwinkle();
            co_await Seconds(0.3);
        }
        if (listing != _listing) co_return;
    }
}

void ShopTab::HideList() {
    // Stops the appearance and the twinkling. The cells stay in the list until the next Relist.
    ++_listing;
    for (const auto& cell : _cells) cell->Hide();
}

// What is sold once or has become useless must not stay there to be paid for again.
static bool IsOver(const ShopEntry& row) {
    // Of all rows only the welcome pack ends with its first purchase; others go when their reward
    // is of no more use.
    const bool isSold = row.Id == ShopCounter::WelcomePack && !Profile<ShopProfile>()->IsFirstBuy(row.Id);
    return isSold || !RewardHelper::IsOfUse(row.Product.Reward.Id);
}

void ShopTab::OnGetReward() {
    // Goes through a copy, since Remove erases from _cells. Cells that are no CommonShopItem are
    // kept.
    for (const auto& cell : std::vector(_cells))
        if (auto item = cell.As<CommonShopItem>(); item && IsOver(item->Entry())) Remove(cell);
    Messages().DispatchMessage(MessageKey::Consumable_NumberChanged);
    for (const auto& cell : _cells) cell->RefreshDisplay();
}

void HotSaleShop::RefreshView() {
    // Choosing the tab folds it again. The tap on the last cell calls Relist directly, so the
    // unfolding lasts until then.
    _isUnfolded = false;
    Relist();
}

void HotSaleShop::Fill() {
    const auto& table = Config<ShopConfig>();
    ShopConfig::Rows bundles, gems;
    // Splits the rows into two groups and keeps the table's order within each.
    for (const ShopEntry* row : _isUnfolded ? table.GetHotSaleAllEntries() : table.GetHotSaleEntries()) {
        if (IsOver(*row)) continue;
        (row->ShopId == static_cast<int>(ShopEnum::HotSaleShop) ? bundles : gems).push_back(row);
    }
    AddEdge();
    const bool hasWheel = MagicWheelSmallItem::IsOffered();
    // Unfolded, the wheel leads as a big cell; folded, it stands small between bundles and gems.
    // Never both.
    if (hasWheel && _isUnfolded) Add("MagicWheellBigItem").As<MagicWheelSmallItem>()->Init();
    Add("BundleItem", bundles);
    if (hasWheel && !_isUnfolded) Add("MagicWheelSmallItem").As<MagicWheelSmallItem>()->Init();
    Add("DiamondItem", gems);
    // The full list ends with an edge, the short one with the cell that unfolds it.
    if (_isUnfolded) return AddEdge();
    Add("UnFoldedItem")->OnClick.Set(*this, [this] {
        _isUnfolded = true;
        Relist();
    });
}

void BoostShop::Fill() {
    ShopConfig::Rows rows = Config<ShopConfig>().QueryByShopId(ShopEnum::BoostShop);
    // Puts what can be used first without mixing the order: A locked, B, C locked, D becomes B, D,
    // A, C. Rows that are no consumable count as unlocked.
    std::ranges::stable_partition(rows, [](const ShopEntry* row) {
        const ConsumablesEntry* booster = Config<ConsumablesConfig>().QueryById(row->Product.Reward.Id);
        return !booster || booster->IsUnlocked();
    });
    // Has to stay the first cell, because Appeared looks for it at place 0.
    if (AdsItem::IsOffered()) Add("AdsItem").As<AdsItem>()->Init();
    Add("BoostItem", rows);
}

void BoostShop::Appeared() {
    if (Config<ConsumablesConfig>().QueryById(Boosters::Chocolate)->IsUnlocked())
        Guides().CheckGuideTrigger<TriggerGuideType::CustomCondition>({"ShopBoosters"});
    // The first advert may have come after the list was filled.
    if (Need<UIList>("List")->ChildAt(0).As<AdsItem>())
        Guides().CheckGuideTrigger<TriggerGuideType::CustomCondition>({"ShowAdsItem"});
}

void PetShop::Fill() {
    ShopConfig::Rows rows = Config<ShopConfig>().QueryByShopId(ShopEnum::PetShop);
    std::erase_if(rows, [](const ShopEntry* row) { return IsOver(*row); });
    // Bundles move to the front, and what comes back is the rest, so its beginning is also the end
    // of the bundles.
    auto others = std::ranges::stable_partition(
        rows, [](const ShopEntry* row) { return Config<RewardBundleConfig>().QueryById(row->Product.Reward.Id); });
    AddEdge();
    Add("BundleItem", {rows.begin(), others.begin()});
    Add("PetItem", {others.begin(), others.end()});
    AddEdge();
}

bool MembershipCardShop::IsShopOpen() const {
    // The window asks this once while it is set up, so a change shows only when the shop is opened
    // again.
    return Profile<MembershipProfile>()->IsValid;
}

void MembershipCardShop::Fill() {
    for (const auto& card : Profile<MembershipProfile>()->MembershipInfo().MembershipItems)
        Add("MembershipCardItem").As<MembershipCardItem>()->InitData(card);
    AskServer().Detach();
    // Whoever left the shop open overnight finds the new day's present. The server is only asked when one is due.
    Timer::Cancel(_timer);
    _timer = Timer::Register(10, [this] { AskServer().Detach(); },
                             {.IsLooped = true, .UsesRealTime = true, .LinkedObject = this});
}
Task<> MembershipCardShop::AskServer() {
    MembershipInfo& cards = Profile<MembershipProfile>()->MembershipInfo();
    if (!co_await cards.TryUpdateSubscription()) co_return;
    // The cells are refreshed before the presents are shown, so they are already right behind the
    // reward window.
    OnGetReward();
    co_await ShopWindow::ShowGoods(cards.TakePresents());
}

}  // namespace Game
