/*
 * Builds the list of one restaurant's devices or ingredients, sorts it, picks the item to select
 * first and keeps the recommendation mark on the right item. A change of the toggle group starts
 * SwitchType, which rebuilds the list, waits, lets arrivals play and then asks by message for the
 * window of deliveries. _curType and _recId have to be set before RefreshList reads them. A
 * rebuild removes the old items, so later steps look them up again by id.
 */
#include "Game/Restaurant/UI/WorkTableUpgrade/WorkTableList.h"

#include <algorithm>
#include <tuple>

#include "Engine/Toolkit/UIController.h"
#include "Engine/Toolkit/UIList.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Guide/Lessons.h"
#include "Game/Restaurant/Model/Places.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Restaurant/Model/UpgradableConfig.h"
#include "Game/Restaurant/Model/UpgradeEntityIdAssociationConfig.h"
#include "Game/Restaurant/UI/WorkTableUpgrade/DeliveryMessages.h"
#include "Game/Restaurant/UI/WorkTableUpgrade/UpgradeMessages.h"
#include "Game/Restaurant/UI/WorkTableUpgrade/WorkTableItem.h"
#include "Game/UserData/CurrencyConfig.h"
#include "Game/UserData/CurrencyProfile.h"

namespace Game {

UI_CLASS(WorkTableList);

namespace {

constexpr double SecondsToBuild = 0.2, SecondsOfArrival = 0.7;

bool IsListed(int id) {
    const auto* row = PersistentObjectLocator::Get<GameConfig>().QueryById<UpgradableEntry>(id);
    return row && row->NotUpgrade != 1 && !Config<UpgradeEntityIdAssociationConfig>().CheckIdAssociationed(id);
}

// What is new stands first and what is locked last; everything else keeps its place, whatever is on its way to it. A
// lesson wants its own thing on top.
auto PlaceOf(const WorkTableItemData& item, bool isLesson) {
    // LockedType counts Locked 0, UnLocked 1, UnLocking 2, so the negated values put what is just
    // opening first. Locked things follow by unlock level, say 12 before 15; the others give 0
    // here and are left in their order by the stable sort. In a lesson the Bun gives false, which
    // sorts before true.
    return std::tuple(!(isLesson && item.Id == FirstKitchen::Bun), -static_cast<int>(item.CurLockedType),
                      item.IsLock() ? item.UpgradableEntityEntry->GetUnlockLevel() : 0);
}

}  // namespace

void WorkTableList::Constructed() {
    _toggleGroup = Controller("ToggleGroup");
    _pageBtnList = Need<UIList>("PageButtonList");
    _entityList = Need<UIList>("EntityList/Entities");
}

void WorkTableList::Initialize(int regionId, SlotType defaultPage, bool justPropPage) {
    _regionId = regionId;
    _data = Profile<RestaurantProfile>()->GetRestaurantEntryByRegionId(regionId);
    _toggleGroup->OnChanged.Add(*this, [this] { SwitchType().Detach(); });
    _pageBtnList->SetVisible(!justPropPage);
    const char* names[] = {"UPGRADE_PAGE_DEVICE", "UPGRADE_PAGE_INGREDIENT", "UPGRADE_PAGE_PURCHASE"};
    // There are three names, in the order of the buttons, so there may be no more than three
    // buttons.
    for (int i = 0; i < _pageBtnList->ChildCount(); ++i)
        _pageBtnList->ChildAt(i)->SetText(StringUtils::GetLocalizedString(names[i]));
    ShowPage(defaultPage);
}

void WorkTableList::ShowPage(SlotType page) {
    // Going through -1 first makes the next selection a change even when that page is already
    // selected, and SwitchType runs on changes.
    _toggleGroup->Select(-1, true);
    _toggleGroup->Select(EnumName(page));
}

int WorkTableList::GetRecItem() const {
    return _data->GetRecItem(_curType, ReachedLevelId());
}

Task<> WorkTableList::SwitchType() {
    // The pages of the toggle group must stand in the order of SlotType, as the index is cast
    // straight to it; ShowPage finds them by name.
    auto page = static_cast<SlotType>(_toggleGroup->Index());
    bool isList = page == SlotType::Device || page == SlotType::Ingredient;
    if (SetSelectedPageAction) SetSelectedPageAction(isList ? "Normal" : EnumName(page));
    if (!isList) co_return;  // behind the boosters nobody would see what is new
    _curType = page;
    _recId = GetRecItem();
    RefreshList();
    co_await Seconds(SecondsToBuild);
    // The player may have turned to another page during the wait; the run started by that turn
    // takes care of the rest.
    if (_toggleGroup->Index() != static_cast<int>(page)) co_return;
    if (CheckReceive()) {
        co_await Seconds(SecondsOfArrival);
        CheckRec();
    }
    Messages().DispatchMessage(MessageKey::WorkTableUpgrade_OpenRecevingWindow);
}

bool WorkTableList::CanPay(int id) const {
    const int city = Config<RestaurantConfig>().GetCityIdByRegionId(_regionId);
    const int coin = Config<CurrencyConfig>().GetCurrencyIdByType(CurrencyType::CityCoin, city);
    auto coins = static_cast<int>(Profile<CurrencyProfile>()->GetCurrencyNumById(coin));
    return Profile<RestaurantProfile>()->GetUpgradableEntryById(id)->CanUpgrade(coins);
}

void WorkTableList::RefreshList() {
    // Cleared so that Select sends its message for the new list even when the same id is chosen
    // again.
    _curSelectId = 0;
    _entityList->RemoveAll(true);
    std::vector<WorkTableItemData> things;
    // The filter comes before the record is made: making one can note an unlocking as shown, which
    // must not happen for a thing that isn't in the list.
    for (int id : Profile<RestaurantProfile>()->GetWorkTablesIdByRegion(_curType, _regionId))
        if (IsListed(id)) things.emplace_back(id, id == _recId);
    bool isLesson = Guides().CheckGuideIsPlayingById(Lessons::Food);
    std::ranges::stable_sort(things, {}, [=](const WorkTableItemData& item) { return PlaceOf(item, isLesson); });
    for (const WorkTableItemData& thing : things) {
        auto item = _entityList->AddItem().As<WorkTableItem>();
        item->Initialize(thing, _regionId);
        item->OnClick.Set(this, [this, item] { Select(item); });
    }

    std::vector<Handle<WorkTableItem>> items = Items();
    auto isNews = [](const auto& item) { return item->IsCanReceive() || item->IsNeedPlayUpgradeAnim(); };
    Handle<WorkTableItem> first;
    for (const auto& item : items)
        if (isNews(item) && (!first || item->Id() < first->Id())) first = item;
    if (!first) first = FindItem(_recId);
    // If nothing can be paid for, the earlier choice stays; during a guide it isn't replaced at
    // all.
    if (!Guides().IsInGuide() && first && !CanPay(first->Id()))  // rather what he can have now
        if (auto payable = std::ranges::find_if(items, [&](const auto& item) { return CanPay(item->Id()); });
            payable != items.end())
            first = *payable;
    if (!first && !items.empty()) first = items[0];
    if (!first) return;
    _entityList->Select(_entityList->IndexOf(*first), true);
    Select(first);
}

void WorkTableList::Select(Handle<WorkTableItem> item) {
    if (std::exchange(_curSelectId, item->Id()) == item->Id()) return;
    Messages().DispatchMessage(MessageKey::WorkTableUpgrade_WorkTableItemOnClick, item->Id(), item->IsLock());
}

std::vector<Handle<WorkTableItem>> WorkTableList::Items() const {
    return _entityList->ChildrenOf<WorkTableItem>();
}

Handle<WorkTableItem> WorkTableList::FindItem(int id) const {
    for (const auto& item : Items())
        if (item->Id() == id) return item;
    return nullptr;
}

Task<> WorkTableList::UpgradeListItem(int id, Handle<UIObject> source) {
    co_await Seconds(0.3);
    // Looked up only after the wait, as the list may have been rebuilt meanwhile; an id no longer
    // listed is passed over.
    if (auto item = FindItem(id)) item->CheckUpgrade(source).Detach();
}

void WorkTableList::RefreshListItem(int id) {
    if (auto item = FindItem(id)) item->Refresh(id == _recId);
    CheckRec();
}

void WorkTableList::CheckRec() {
    int former = std::exchange(_recId, GetRecItem());
    // When the recommendation moves from 5 to 7, 5 loses the mark and 7 gets it; when it stays at
    // 5, the mark is just set again without being taken off.
    if (auto item = FindItem(former); item && former != _recId) item->RefreshUIState(false);
    if (auto item = FindItem(_recId)) item->RefreshUIState(true);
}

bool WorkTableList::CheckReceive() {
    std::vector<Handle<WorkTableItem>> items = Items();
    std::erase_if(items, [](const auto& item) { return !item->IsNeedPlayUpgradeAnim(); });
    if (items.empty()) return false;
    // The showing runs on by itself, so true comes back before it ends and callers have to wait
    // for it themselves.
    ShowArrivals(std::move(items)).Detach();
    return true;
}

Task<> WorkTableList::ShowArrivals(std::vector<Handle<WorkTableItem>> items) {
    for (const auto& item : items) item->ReceiveItem();
    co_await Seconds(0.2);
    for (const auto& item : items)
        if (item) item->CheckUpgrade().Detach();
}

bool WorkTableList::CheckOpenNeedReceiving() const {
    // Looks only at the items now in the list, so a waiting device doesn't count while the
    // ingredients are listed.
    return std::ranges::any_of(Items(), [](const auto& item) { return item->IsCanReceive(); });
}

}  // namespace Game
