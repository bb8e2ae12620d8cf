/*
 * Chooses which boosters a duel admits and keeps the player's choice among them. Initialize builds
 * a slot for each booster and registers for ConsumableBag_UseProp; from then on that message
 * drives UseProp, which fills or empties slots and leaves at most one id in UsedProps.
 * RemoveMessage ends the listening. The help panel lists booster rows it is given and fits its
 * height to them.
 */
#include "Game/RestaurantPK/Lobby/DuelBoosterChoice.h"

#include <algorithm>

#include "Engine/Toolkit/UIList.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Prop/ConsumablesConfig.h"
#include "Game/Restaurant/UI/Common/PropSlotComponent.h"
#include "Game/Restaurant/UI/ShortcutTool/BoosterMessages.h"
#include "Game/RestaurantPK/DuelMessages.h"

namespace Game {

UI_CLASS(ResPKPropSelectPanel);
UI_CLASS(ResPKBoostsIHelpPanel);

BoosterRows DuelBoosters() {
    using enum EffectType;
    constexpr EffectType Fair[] = {FlashPot, MusicalPerformance, AutoPickup, AutoServer};
    BoosterRows boosters = Config<ConsumablesConfig>().GetItemsByTypes(ConsumableType::RestaurantTool);
    // A booster stays only at level 1 or below and with one of the four effects, so a level 2
    // FlashPot is dropped.
    std::erase_if(boosters, [&](const ConsumablesEntry* booster) {
        return booster->Lv > 1 || std::ranges::find(Fair, booster->Effect) == std::end(Fair);
    });
    // Stable, so boosters with the same MinLevel keep the order of the configuration.
    std::ranges::stable_sort(boosters, {}, &ConsumablesEntry::MinLevel);
    return boosters;
}

void ResPKPropSelectPanel::Constructed() {
    UIComponent::Constructed();
    Need("BtnPropHelp")->OnClick.Add(*this, [](UIEvent&) {
        Messages().DispatchMessage(MessageKey::RestaurantPK_MainWindowOnPropHelpButtonClick);
    });
}

void ResPKPropSelectPanel::Initialize(const BoosterRows& boosters) {
    auto list = Need<UIList>("CompListProp/ListProp");
    // The list takes its items back and the handles go with them, so SlotOf can't find a slot from
    // an earlier call.
    list->ReturnAll();
    _propsItemList.clear();
    for (const ConsumablesEntry* booster : boosters) {
        auto slot = list->AddItem().As<PropSlotComponent>();
        slot->Initialize(booster->Id, false, SlotStatus::Empty);
        // The slot reaches UsedProps through these two calls, so the choice is kept in the panel
        // alone.
        slot->SetCallBack([this](int propId, EffectType) { CancelUse(propId); },
                          [this](int propId) { return CheckPropHasUsed(propId); });
        _propsItemList.push_back(slot);
    }
    Messages().RegisterMessage(MessageKey::ConsumableBag_UseProp, this, &ResPKPropSelectPanel::UseProp);
}
void ResPKPropSelectPanel::RemoveMessage() {
    Messages().RemoveMessage(this);
}

// Searches by effect, not by id, so two boosters with the same effect share a slot; null when no
// slot has it.
Handle<PropSlotComponent> ResPKPropSelectPanel::SlotOf(EffectType effect) const {
    auto slot = std::ranges::find(_propsItemList, effect, [](const auto& slot) { return slot->EffectType(); });
    return slot == _propsItemList.end() ? nullptr : *slot;
}
bool ResPKPropSelectPanel::CheckPropHasUsed(int propId) const {
    return std::ranges::find(UsedProps, propId) != UsedProps.end();
}

void ResPKPropSelectPanel::RefreshPropList() {
    // Passes each slot its own id and status again, so the choice stays as it is.
    for (const Handle<PropSlotComponent>& slot : _propsItemList) slot->Refresh(slot->HoldId(), slot->Status()).Detach();
}

// The same message chooses a booster and takes it back. Other windows send it too, for boosters that have no place
// here.
void ResPKPropSelectPanel::UseProp(int propId, EffectType effect) {
    const Handle<PropSlotComponent> slot = SlotOf(effect);
    if (!slot) return;
    const bool isTakenBack = CheckPropHasUsed(propId);
    // The exchange empties UsedProps first and the loop runs over the old ids. With 7 in use,
    // choosing 9 empties the slot of 7, then fills that of 9; choosing 9 again only empties it. If
    // both ids share a slot it isn't emptied, as it is filled again below.
    for (int used : std::exchange(UsedProps, {}))
        if (auto other = SlotOf(Config<ConsumablesConfig>().GetEffectType(used)); isTakenBack || other != slot)
            other->Refresh(used, SlotStatus::Empty, true).Detach();
    if (isTakenBack) return;
    slot->Refresh(propId, SlotStatus::Filled).Detach();
    UsedProps = {propId};
}

void ResPKBoostsIHelpPanel::Initialize(BoosterRows boosters) {
    // Has to be stored before InitUI, which builds the items from it.
    _entryList = std::move(boosters);
    InitUI();
}

void ResPKBoostsIHelpPanel::InitUI() {
    Need<UIList>("PropList")->ReturnAll();
    for (const ConsumablesEntry* booster : _entryList) CreateItem(*booster);
    // Each row adds 195 to a base of 120: five rows give 1095, six would give 1290 and are held at
    // 1200. With no rows the height stays as it was.
    if (!_entryList.empty()) SetHeight(std::min(195 * static_cast<float>(_entryList.size()) + 120, 1200.0f));
}

}  // namespace Game
