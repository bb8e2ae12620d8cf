/*
 * Lets the player pick a booster from a list, shows it in two slots with the result and price, and
 * plays the combining. A tap on a list item only sends messages: first one that clears the old
 * choice, then one with the item and a callback that marks it as chosen. Nothing is taken from the
 * profile here; the list merely shows two fewer until ClearSelection() reads the real count again.
 * PlaySynthesisEffect() has to come before the slots are cleared, since an empty slot sends no
 * icon flying.
 */
#include "Game/Restaurant/UI/WorkTableUpgrade/PropsSynthesis.h"

#include <algorithm>

#include "Engine/Data/Format.h"
#include "Engine/Toolkit/UIController.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UIRoot.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/Common/Animation/SkeletonIconHelper.h"
#include "Game/Common/BasicInformation/TextFieldUitls.h"
#include "Game/Common/CommonRewardUI/IconFlyHelper.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/ConsumablesConfig.h"
#include "Game/Common/Prop/ConsumablesProfile.h"
#include "Game/Common/Prop/Reward.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Restaurant/UI/WorkTableUpgrade/BoosterCombination.h"
#include "Game/Restaurant/UI/WorkTableUpgrade/SynthesisMessages.h"
#include "Game/Restaurant/UI/WorkTableUpgrade/SynthesisResult.h"

namespace Game {

UI_CLASS(PropsItemComp);
UI_CLASS(PropsSynthesisPropListComp);
UI_CLASS(PropsSynthesisComp);
UI_CLASS(PropsSlotComp);
UI_CLASS(SynthesisUpgradeInfoComp);

using StringUtils::GetLocalizedString;

namespace {

constexpr float TipSeconds = 1.5f, IconScale = 0.6f;
constexpr Vec2 FlyingIcon{240, 240};

enum SelectState { Empty, Filled };  // pages of the controller of that name

void ShowIcon(const Handle<UIObject>& place, int boosterId) {
    SkeletonIconHelper::SetSkeletonIcon(place, boosterId, true, IconScale).Detach();
}
// Does nothing when the place is not a UIGraph.
void TakeIconAway(const Handle<UIObject>& place) {
    if (auto graph = place.As<UIGraph>()) graph->SetContent(nullptr);
}

void Clear() {
    Messages().DispatchMessage(MessageKey::PropsSynthesis_ClearSelection, false);
}

}  // namespace

std::string BoosterTexts::LevelOf(const ConsumablesEntry& booster) {
    return Config<ConsumablesConfig>().GetEntityIsMaxLevel(booster.Id) ? StringUtils::GetLocalizedString("UPGRADE_MAX")
                                                                  : StringUtils::GetLocalizedString("LEVEL_0", booster.Lv);
}
std::string BoosterTexts::IconOf(int boosterId) {
    return Format("ui://CommonResIconPackage/icon_{0}", boosterId);
}

// The list

void PropsItemComp::Constructed() {
    _textLv = Need("TextLV");
    _amount = Need("Amount");
    _icon = Need("SkeletonIcon");
}

int PropsItemComp::Id() const {
    return _entity ? _entity->Id : 0;
}

void PropsItemComp::FillInfo(int propId) {
    const ConsumablesEntry* entity = Config<ConsumablesConfig>().QueryById(propId);
    if (!entity) return;
    // The icon is loaded only when the booster changes; level and count are written on each call.
    if (std::exchange(_entity, entity) != entity) ShowIcon(_icon, propId);
    _textLv->SetText(BoosterTexts::LevelOf(*entity));
    RefreshProps();
}

void PropsItemComp::ShowCount(int count) {
    _count = count;
    _amount->SetText(Format("x{0}", count));
}
void PropsItemComp::SetItemDisplayNumber(int number) {
    ShowCount(_count + number);
}
// Overwrites any number shown by SetItemDisplayNumber() with the count in the profile.
bool PropsItemComp::RefreshProps() {
    ShowCount(Profile<ConsumablesProfile>()->GetCount(Id()));
    return _count > 0;
}

void PropsSynthesisPropListComp::Constructed() {
    _list = Need<UIList>("CompPropList/Props");
}

void PropsSynthesisPropListComp::RefreshPropsList() {
    // Only the list forgets the choice here; the slots are not touched and have to be cleared
    // separately.
    SelectEntityId = -1;
    _list->ReturnAll();
    std::vector<int> held;
    for (const auto& booster : Profile<ConsumablesProfile>()->Entries)
        if (booster->Level() > 0 && booster->Count > 0) held.push_back(booster->Id);
    // Sorting by id gives an order that does not depend on that of the profile's entries.
    std::ranges::sort(held);
    for (int id : held) AddItem(id);
}

Handle<PropsItemComp> PropsSynthesisPropListComp::AddItem(int itemId) {
    auto item = _list->AddItem().As<PropsItemComp>();
    item->SetVisible(true);
    item->FillInfo(itemId);
    item->OnClick.Set(this, [this, item] { OnPropsItemClick(item); });
    return item;
}

Handle<PropsItemComp> PropsSynthesisPropListComp::Find(int itemId) const {
    for (const auto& item : _list->ChildrenOf<PropsItemComp>())
        if (item->Id() == itemId) return item;
    return nullptr;
}

Handle<PropsItemComp> PropsSynthesisPropListComp::GetPropsItemCompById(int itemId) {
    // An existing item is returned as it is. A new one is added without regard to the id order,
    // which RefreshPropsList() restores, and is hidden, so the caller has to make it visible.
    if (auto item = Find(itemId)) return item;
    auto item = AddItem(itemId);
    item->SetVisible(false);
    return item;
}

void PropsSynthesisPropListComp::OnPropsItemClick(Handle<PropsItemComp> item) {
    if (item->Id() == SelectEntityId) return;
    if (Config<ConsumablesConfig>().GetEntityIsMaxLevel(item->Id()))
        return UIWindowHelper::ShowTips(GetLocalizedString("BOOSTER_UPGRADE_TIPS_2"), TipSeconds);
    // The count comes from the profile, not from the number shown on the item.
    if (Profile<ConsumablesProfile>()->GetCount(item->Id()) < BoosterCombination::Used)
        return UIWindowHelper::ShowTips(GetLocalizedString("BOOSTER_UPGRADE_TIPS_1"), TipSeconds);
    // The old choice has to be gone first, because AddConsumablesToSlot() refuses an item while a
    // slot is filled.
    Clear();
    // The choice is recorded in the callback, so it counts only if a receiver runs it. With 5
    // boosters the item then shows x3, while the profile still holds 5.
    Messages().DispatchMessage(MessageKey::PropsSynthesis_SelectItem, item, Callback([this, item] {
                                   SelectEntityId = item->Id();
                                   item->SetItemDisplayNumber(-BoosterCombination::Used);
                               }));
}

void PropsSynthesisPropListComp::ClearSelection(bool isUpgrade) {
    auto item = Find(std::exchange(SelectEntityId, -1));
    // RefreshProps() stands before isUpgrade so that a cancelled choice gets its number back too.
    // After an upgrade that used the last 2, the count is 0 and the item leaves the list.
    if (item && !item->RefreshProps() && isUpgrade) _list->ReturnItem(*item);
}

void PropsSynthesisPropListComp::ScrollToTarget(const Handle<PropsItemComp>& item) {
    _list->ScrollToItem(_list->IndexOfItem(*item), true);
}

// The places

void PropsSlotComp::Constructed() {
    _textLv = Need("TextLV");
    _icon = Need("SkeletonIcon");
    ClearSelection();
}

void PropsSlotComp::FillSlot(const ConsumablesEntry* entity) {
    _entity = entity;
    ShowIcon(_icon, entity->Id);
    SelectPage("SelectState", Filled);
    _textLv->SetText(StringUtils::GetLocalizedString("LEVEL_0", entity->Lv));
    // A tap on either filled slot cancels the whole choice, as both show the same booster.
    OnClick.Set(this, Clear);
}

void PropsSlotComp::ClearSelection() {
    _entity = nullptr;
    SelectPage("SelectState", Empty);
    TakeIconAway(_icon);
    OnClick.Clear();
}

void PropsSlotComp::PlayIconFlyingEffect(const Handle<UIObject>& target) {
    if (!_entity) return;
    // The source is the icon's centre minus half the flying size, so the 240 by 240 picture starts
    // centred: a centre at (500, 300) gives (380, 180).
    IconFlyHelper::PlayIconFlyingAnim(_icon, target,
                                      {.SourcePos = _icon->ToRoot(_icon->Size() / 2) - FlyingIcon / 2,
                                       .IconData = _entity->Id,
                                       .FlyObjSize = FlyingIcon,
                                       .FlyTime = 0.3f,
                                       .IsShowTrailingEffect = false});
    // Comes after the start of the flight, which still needs _entity for its icon.
    ClearSelection();
}

void SynthesisUpgradeInfoComp::Constructed() {
    _effectLabel = Need("EffectLabel");
    _effectValue = Need("EffectValue");
    _textNextLv = Need("TextNextLv");
    _buttonUpgrade = Need<UIButton>("ButtonUpgrade");
    _buttonUpgrade->OnClick.Set(this,
                                [] { Messages().DispatchMessage(MessageKey::PropsSynthesis_UpgradeItem, false); });
    Need("ButtonCancel")->OnClick.Set(this, Clear);
    ClearSelection();
}

void SynthesisUpgradeInfoComp::FillInfo(const ConsumablesEntry& entity) {
    const BoosterCombination combination(entity.Id);
    // At the top level there is nothing to show, and the panel keeps the page it had.
    if (!combination.To) return;
    SelectPage("SelectState", Filled);
    _effectLabel->SetText(entity.BoostType.empty() ? "" : GetLocalizedString(entity.BoostType));
    _effectValue->SetText(entity.GetEffectParamShow());
    bool isEndless = combination.To->EffectParam == -1;
    _textNextLv->SetText(isEndless ? "∞" : combination.To->GetEffectParamShow());
    // A next level with a price of 0 is not offered: the effect stays visible, but the button goes
    // to page 0 and no price is filled in.
    _buttonUpgrade->SelectPage("ShowPrice", combination.IsOffered() ? 1 : 0);
    if (!combination.IsOffered()) return;
    TextFieldUitls::SetEnoughStyleText(_buttonUpgrade->Need<UIText>("CostNum"), combination.Price, combination.CoinId);
    _buttonUpgrade->Need("CoinImg")->SetIcon(BoosterTexts::IconOf(combination.CoinId));
}

void SynthesisUpgradeInfoComp::ClearSelection() {
    SelectPage("SelectState", Empty);
    for (const auto& text : {_effectLabel, _effectValue, _textNextLv}) text->SetText("");
}

void PropsSynthesisComp::Constructed() {
    _top = Need<PropsSlotComp>("PropsSlotTop");
    _bottom = Need<PropsSlotComp>("PropsSlotBottom");
    _resultSlot = Need<SynthesisResultComp>("ResultSlot");
    _info = Need<SynthesisUpgradeInfoComp>("SynthesisUpgradeInfo");
}

bool PropsSynthesisComp::AddConsumablesToSlot(const Handle<PropsItemComp>& item) {
    // Both slots are filled from one item, so they have to be free together; an item that was not
    // filled yet is refused too.
    if (!_top->IsEmpty() || !_bottom->IsEmpty() || !item->Entity()) return false;
    for (const auto& slot : {_top, _bottom}) slot->FillSlot(item->Entity());
    _resultSlot->FillInfo(*item->Entity());
    _info->FillInfo(*item->Entity());
    return true;
}

void PropsSynthesisComp::ClearSelection(bool isUpgrade) {
    for (const auto& slot : {_bottom, _top}) slot->ClearSelection();
    // After an upgrade the result is left to PlaySynthesisEffect(), which clears it once its 2
    // seconds are over.
    if (!isUpgrade) _resultSlot->ClearSelection();
    _info->ClearSelection();
}

Task<> PropsSynthesisComp::PlaySynthesisEffect() {
    _resultSlot->PlayUpgradeEffect().Detach();
    for (const auto& slot : {_bottom, _top}) slot->PlayIconFlyingEffect(_resultSlot->GreyIcon());
    co_await Seconds(2);
    _resultSlot->ClearSelection();
}

void PropsSynthesisComp::ShowUpgradeResult(int newId) {
    // The callback runs when the flight has ended and holds only a copy of the id, so it does not
    // depend on this page still being there.
    IconFlyHelper::PlayIconFlyingAnim(_resultSlot->GreyIcon(), UpgradeResultComp::IconPlace(),
                                      {.IconData = newId, .Midpoint = {0.5f, 0.25f}, .LastFlightEndCallBack = [newId] {
                                           Messages().DispatchMessage(MessageKey::PropsSynthesis_GetReward,
                                                                      Reward(newId, 1));
                                       }});
}

}  // namespace Game
