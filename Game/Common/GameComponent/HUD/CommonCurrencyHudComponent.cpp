/*
 * Fills a bar with one cell per currency and keeps the cells in step with the player's money.
 * SetData rebuilds the bar through Fill; afterwards messages and calls by id reach the cells
 * through _currencyHudItems, the map from currency id to cell. That map and the UI list must hold
 * the same cells. ChangeDisplayById adds a missing cell, while the other calls by id go through
 * Cell, which logs and gives nothing. The alignment has to be set before filling, as Fill lays out
 * the list by it.
 */
#include "Game/Common/GameComponent/HUD/CommonCurrencyHudComponent.h"

#include <algorithm>

#include "Engine/Core/Log.h"
#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UILoader.h"
#include "Engine/Toolkit/UIPackage.h"
#include "Game/Common/CommonRewardUI/RewardMessages.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/GameComponent/HUD/CurrencyHudItem.h"
#include "Game/Common/GameComponent/HUD/CurrencyHudMessages.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/UserData/CurrencyConfig.h"
#include "Game/UserData/CurrencyDisplayMessages.h"

namespace Game {

UI_CLASS(CommonCurrencyHudComponent);

void CommonCurrencyHudComponent::Constructed() {
    _currencyList = Need<UIList>("List");
    // The default width stays when the package gives no size for the cell.
    if (float width = UIPackage::SizeOf(_currencyList->DefaultItem()).X; width > 0) _currencyItemWidth = width;
    // Just the text Left changes the side; an empty or other text leaves the member as it is.
    if (DataText == EnumName(HUDAlignType::Left)) _hudAlignType = HUDAlignType::Left;
    Messages().RegisterMessage(MessageKey::UserResources_CurrencyChange, this,
                               &CommonCurrencyHudComponent::OnCurrencyChange);
    Messages().RegisterMessage(MessageKey::CurrencyHudItem_RefreshOtherCurrencyHud, this,
                               &CommonCurrencyHudComponent::OnOtherHudChanged);
    Messages().RegisterMessage(MessageKey::CommonRewardWindow_RefreshHud, this,
                               &CommonCurrencyHudComponent::ImmediatelyChangeAllDisplay);
}

// Filling it.

void CommonCurrencyHudComponent::SetData(std::vector<int> currencyIds, bool isSort) {
    Fill(std::move(currencyIds), {}, isSort);
}
void CommonCurrencyHudComponent::SetData(const std::map<int, int>& reducedQuantities, bool isSort) {
    std::vector<int> ids;
    // A map is walked by ascending id, so that is the order of the cells unless isSort is set.
    for (const auto& [id, reduced] : reducedQuantities) ids.push_back(id);
    Fill(std::move(ids), reducedQuantities, isSort);
}

void CommonCurrencyHudComponent::Fill(std::vector<int> currencyIds, const std::map<int, int>& reducedQuantities,
                                      bool isSort) {
    // An empty list leaves the bar as it was; ResizeFor couldn't work with a count of 0 either.
    if (currencyIds.empty()) return Log::Error("The currency bar was given no currencies");
    if (isSort)
        std::ranges::stable_sort(currencyIds, {}, [](int id) {
            // An id without a row gets rank 0. The sort is stable, so equal ranks keep the order
            // given: ids 7, 3, 5 with ranks 2, 1, 2 become 3, 7, 5.
            const CurrencyEntry* row = Config<CurrencyConfig>().QueryById(id);
            return row ? row->Sort : 0;
        });
    _currencyList->SetAlign({_hudAlignType == HUDAlignType::Left ? 0.0f : 1.0f, 0.5f});
    ResizeFor(currencyIds.size());
    InitPos();
    // List and map are emptied together, else CheckHudHasCurrencyById would find the old cells and
    // skip their ids.
    _currencyList->ReturnAll();
    _currencyHudItems.clear();
    for (int id : currencyIds) {
        // An id given twice gets one cell.
        if (CheckHudHasCurrencyById(id)) continue;
        auto cell = _currencyList->AddItem().As<CurrencyHudItem>();
        if (!cell) return Log::Error("The currency bar has no cells; its list needs CurrencyCompHud");
        auto reduced = reducedQuantities.find(id);
        cell->Initialize();
        cell->InitData(id, reduced == reducedQuantities.end() ? 0 : reduced->second);
        _currencyHudItems[id] = cell;
    }
}

// Cells plus the gaps between them: three cells of 433 with gaps of 10 need 1299 + 20 = 1319. The
// count must be at least 1, since count - 1 is unsigned and would wrap at 0.
void CommonCurrencyHudComponent::ResizeFor(size_t count) {
    SetWidth(count * _currencyItemWidth + (count - 1) * _currencyList->Gaps().X);
}

Handle<CurrencyHudItem> CommonCurrencyHudComponent::DynamicAddCurrencyItem(int currencyId) {
    ResizeFor(_currencyHudItems.size() + 1);
    // A bar aligned right gets the new cell at the front and one aligned left at the end, so the
    // cells already there keep their distance from the aligned edge.
    int place = _hudAlignType == HUDAlignType::Right ? 0 : _currencyList->ChildCount();
    auto cell = _currencyList->InsertItem(place).As<CurrencyHudItem>();
    if (!cell) return nullptr;
    cell->Initialize();
    cell->InitData(currencyId);
    return _currencyHudItems[currencyId] = cell;
}

// Changes.

Handle<CurrencyHudItem> CommonCurrencyHudComponent::Cell(int currencyId) const {
    auto found = _currencyHudItems.find(currencyId);
    if (found != _currencyHudItems.end()) return found->second;
    Log::Error(Format("The currency bar doesn't show currency {0}", currencyId));
    return nullptr;
}

Handle<CurrencyHudItem> CommonCurrencyHudComponent::CellForChange(int currencyId) {
    if (CheckHudHasCurrencyById(currencyId)) return Cell(currencyId);
    if (!Config<CurrencyConfig>().QueryById(currencyId)) Log::Error(Format("There is no currency {0}", currencyId));
    Log::Warn(Format("The currency bar gets a cell for {0} on the fly; give it to SetData", currencyId));
    return DynamicAddCurrencyItem(currencyId);
}

void CommonCurrencyHudComponent::ChangeDisplayById(int currencyId, int count, bool isPlayIconFlyEffect,
                                                   Vec2 flySourcePosition, bool isPlayChangeAnim,
                                                   Callback flyEndCallback) {
    if (auto cell = CellForChange(currencyId))
        cell->ChangeDisplay(isPlayChangeAnim, isPlayIconFlyEffect, flySourcePosition, count, std::move(flyEndCallback));
}
void CommonCurrencyHudComponent::ChangeDisplayById(int currencyId, int count, Handle<UIObject> sourceObject,
                                                   bool isPlayIconFlyEffect, bool isPlayChangeAnim,
                                                   Callback flyEndCallback) {
    if (auto cell = CellForChange(currencyId))
        cell->ChangeDisplay(sourceObject, isPlayChangeAnim, isPlayIconFlyEffect, count, std::move(flyEndCallback));
}

void CommonCurrencyHudComponent::TemporarySetToValue(int currencyId, int64_t tempValue, bool isReset,
                                                     bool isPlayChangeAnim) {
    if (auto cell = Cell(currencyId)) cell->TemporarySetToValue(tempValue, isReset, isPlayChangeAnim);
}

void CommonCurrencyHudComponent::ImmediatelyChangeAllDisplay() {
    for (const auto& [id, cell] : _currencyHudItems) cell->ChangeDisplayToData(false);
}

void CommonCurrencyHudComponent::OnCurrencyChange(CurrencyType type, int, bool refreshHud) {
    // A change without refreshHud is held back here; the display has to be brought up to date
    // later, for example with ChangeDisplayById.
    if (!refreshHud) return;
    for (const auto& [id, cell] : _currencyHudItems)
        if (cell->CurrentCurrencyType() == type) cell->ChangeDisplayToData(true);
}

void CommonCurrencyHudComponent::OnOtherHudChanged(Handle<CurrencyHudItem> item) {
    auto found = item ? _currencyHudItems.find(item->CurrencyId()) : _currencyHudItems.end();
    // The cell named in the message is left alone; a different cell for the same currency goes to
    // the stored value without animation.
    if (found != _currencyHudItems.end() && found->second != item) found->second->ChangeDisplayToData(false);
}

// Looks.

Handle<UILoader> CommonCurrencyHudComponent::GetAssignCurrencyIconById(int currencyId) const {
    Handle<CurrencyHudItem> cell = Cell(currencyId);
    return cell ? cell->LoaderIcon() : nullptr;
}
void CommonCurrencyHudComponent::HideAddButton() {
    // Reaches the cells there are now, so call it after SetData.
    for (const auto& [id, cell] : _currencyHudItems) cell->HideAddButton();
}
void CommonCurrencyHudComponent::SetRedPoint(int currencyId, RedPointEventType type, const std::string& desc) {
    if (auto cell = Cell(currencyId)) cell->SetRedPoint(type, desc);
}

}  // namespace Game
