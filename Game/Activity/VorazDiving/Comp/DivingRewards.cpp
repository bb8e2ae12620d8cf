/*
 * Shows finds as cells, one for each reward id, and adds a later find of the same id to the cell
 * that is there. In the strip, ScrollToShowItem comes first and makes a transparent cell for the
 * icon to fly to; AddReward then fills and reveals it. The rows have no such step and lay
 * themselves out anew when a cell joins or their size changes. The shell sums up the event's final
 * prize.
 */
#include "Game/Activity/VorazDiving/Comp/DivingRewards.h"

#include <algorithm>

#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UIScrollPane.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/Common/CommonRewardUI/CommonRewardIconItem.h"
#include "Game/UserData/CurrencyConfig.h"

namespace Game {

UI_CLASS(VorazDivingUICompRewardItem);
UI_CLASS(VorazDivingUICompRewardContainer);
UI_CLASS(DivingRewardRows);
UI_CLASS(VorazDivingUICompShell);

using Cell = VorazDivingUICompRewardItem;

// A cell

void VorazDivingUICompRewardItem::Constructed() {
    UIComponent::Constructed();
    ItemIcon()->InitUI(Need<UIText>("Amount"));
}

Handle<CommonRewardIconItem> VorazDivingUICompRewardItem::ItemIcon() const {
    return Need<CommonRewardIconItem>("CompRewardIcon");
}

void VorazDivingUICompRewardItem::SetReward(const Reward& reward) {
    _id = reward.Id;
    _amount = reward.Amount;
    // Id and amount are set before the icon has its data, so CellOf and Add can use the cell
    // without waiting for it.
    ItemIcon()->SetData(reward).Detach();
}

void VorazDivingUICompRewardItem::Add(int amount) {
    _amount += amount;
    ItemIcon()->ChangeAmount(_amount, 0.5f);
}

static Handle<Cell> CellOf(const std::vector<Handle<Cell>>& cells, int id) {
    auto found = std::ranges::find_if(cells, [id](const auto& cell) { return cell->Id() == id; });
    return found == cells.end() ? nullptr : *found;
}

// The strip

Task<Handle<Cell>> VorazDivingUICompRewardContainer::ScrollToShowItem(int id) {
    auto list = Need<UIList>("RewardList");
    Handle<Cell> cell = CellOf(list->ChildrenOf<Cell>(), id);
    if (!cell) {
        cell = list->AddItem().As<Cell>();
        cell->SetReward({id, 0});
        // Alpha 0 marks a cell that still waits for its reward; AddReward reads it to tell filling
        // from counting up.
        cell->SetAlpha(0);
    }
    // The caller aims a flight at this cell, so the strip has to rest first. The list is tested in
    // every frame, as it may go while it scrolls.
    list->Scroll()->ScrollToView(*cell, true);
    while (list && list->Scroll()->IsMoving()) co_await NextFrame();
    co_return cell;
}

void VorazDivingUICompRewardContainer::AddReward(const Reward& reward) {
    auto list = Need<UIList>("RewardList");
    Handle<Cell> cell = CellOf(list->ChildrenOf<Cell>(), reward.Id);
    if (cell && cell->Alpha() > 0) return cell->Add(reward.Amount);
    if (!cell) cell = list->AddItem().As<Cell>();
    cell->SetReward(reward);
    cell->SetAlpha(1);
}

std::vector<Handle<Cell>> VorazDivingUICompRewardContainer::GetShowingReward() const {
    auto list = Need<UIList>("RewardList");
    auto cells = list->ChildrenOf<Cell>();
    std::erase_if(cells, [&](const auto& cell) {
        return !list->Scroll()->View().Contains(list->FromRoot(cell->ToRoot(cell->Size() / 2)));
    });
    return cells;
}

void VorazDivingUICompRewardContainer::Clear() {
    Need<UIList>("RewardList")->RemoveAll(true);
}

// The rows

void DivingRewardRows::AddReward(const Reward& reward) {
    if (Handle<Cell> same = CellOf(ChildrenOf<Cell>(), reward.Id)) return same->Add(reward.Amount);
    auto cell = UIPackage::Create("ui://VorazDivingPackage/RewardItem").As<Cell>();
    Add(cell);
    cell->SetReward(reward);
    Arrange();
}

void DivingRewardRows::SizeChanged() {
    UIComponent::SizeChanged();
    Arrange();
}

// Rows further down are never shorter than those above: 7 cells give 3 and 4, 12 give 3, 4 and 5.
// No cells give one row of 0, so Arrange has a row to measure even then.
static std::vector<int> RowsOf(int cells) {
    if (cells <= 4) return {cells};
    if (cells <= 10) return {cells / 2, cells - cells / 2};
    const int before = cells - 1, third = before / 3, rest = before % 3;
    return {third, third + (rest == 2 ? 1 : 0), third + (rest > 0 ? 1 : 0) + 1};
}

void DivingRewardRows::Arrange() {
    const auto cells = ChildrenOf<Cell>();
    const std::vector<int> rows = RowsOf(static_cast<int>(cells.size()));
    // The inner max keeps an empty set from dividing by zero. Seven cells in a width of 1000 have
    // a longest row of 4, so the side is 250, and the row of 3 begins at (1000 - 750) / 2 = 125.
    const float widest = Width() / static_cast<float>(std::max(1, std::ranges::max(rows)));
    const float side = std::min(widest, rows.size() > 2 ? 150.0f : 250.0f);
    float top = (Height() - side * static_cast<float>(rows.size())) / 2;
    size_t next = 0;
    for (int count : rows) {
        float left = (Width() - side * static_cast<float>(count)) / 2;
        for (int i = 0; i < count; ++i, left += side) {
            const Handle<Cell>& cell = cells[next++];
            cell->SetPivot({});
            cell->SetScale(side / cell->Width());
            cell->SetPosition({left, top});
        }
        top += side;
    }
}

// The last prize

void VorazDivingUICompShell::Init(const std::vector<Reward>& finalRewards) {
    int gems = 0, others = 0;
    for (const Reward& reward : finalRewards) (reward.Id == CurrencyConfig::Gem ? gems : others) += reward.Amount;
    Need("Gems/GemCount")->SetText(std::to_string(gems));
    Need("Others/OtherCount")->SetText(std::to_string(others));
    // A prize with nothing in it also gets the page for gems.
    SelectPage("Holds", others > 0 ? "more" : "gems");
    Reset();
}

void VorazDivingUICompShell::Reset() {
    SetVisible(true);
    SetAlpha(1);
    SetScale(1);
}

}  // namespace Game
