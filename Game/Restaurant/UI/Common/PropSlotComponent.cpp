/*
 * Turns a booster's stock and status into what its slot shows and what a tap does. Refresh is the
 * centre: it settles which level the slot holds, takes back a choice that has run out, sets the
 * status and then loads the icon. SetSlotStatus turns the status into pages, the count and, for
 * free use, a countdown. Initialize must come first, as Refresh relies on the ids and flags it
 * sets. Choices go out as a message, what is taken back goes out by the cancel callback, and the
 * owner answers through Refresh.
 */
#include "Game/Restaurant/UI/Common/PropSlotComponent.h"

#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UIText.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/Animation/SkeletonIconHelper.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/ConsumableMessages.h"
#include "Game/Common/Prop/ConsumablesConfig.h"
#include "Game/Common/Prop/ConsumablesProfile.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Restaurant/UI/LevelSelect/ConsumableBagWindow.h"
#include "Game/Restaurant/UI/LevelSelect/LevelSelectMessages.h"
#include "Game/Restaurant/UI/ShortcutTool/BoosterMessages.h"
#include "Game/Restaurant/UI/ShortcutTool/SimplePropPurchaseWindow.h"

namespace Game {

UI_CLASS(PropSlotComponent);

// A locked slot with this id says COMING_SOON, as there is no unlock level to name.
constexpr int NoBooster = -1;
constexpr float IconScale = 0.6f;

void PropSlotComponent::Constructed() {
    UIButton::Constructed();
    _iconPlace = Need("GraphIcon");
    _lockedImg = Need("Locked");
    _buyImg = Need("BuyImage");
    _holdCount = Need<UIText>("HoldCount");
    _propLevel = Need<UIText>("LevelText");
    _textTimeLimit = Need<UIText>("TextTimeLimit");
}

void PropSlotComponent::Initialize(int propId, bool isInRestaurant, SlotStatus status) {
    _propId = propId;
    _effectType = Config<ConsumablesConfig>().GetEffectType(propId);
    _isRecommend = false;
    SelectPage("IsRecommend", 0);
    _defaultSelected = status == SlotStatus::Filled;
    // Set before Refresh, which compares the ids: outside a level a different one would clear
    // _defaultSelected at once.
    _holdId = propId;
    _isInRestaurant = isInRestaurant;
    OnClick.Set(this, [this] { Tap(); });
    Refresh(propId, status).Detach();

    // A slot can be initialized again, so earlier registrations go first; otherwise a message
    // could reach it twice.
    Messages().RemoveMessage(this);
    Messages().RegisterMessage(MessageKey::Consumable_NumberChanged, this, &PropSlotComponent::RefreshOnPurchase);
    Messages().RegisterMessage(MessageKey::ConsumablesData_AddUnlimitedUseTime, this,
                               &PropSlotComponent::AddUnlimitedUseTimeHandler);
}

void PropSlotComponent::SetCallBack(std::function<void(int, Game::EffectType)> cancel,
                                    std::function<bool(int)> isSelected) {
    if (cancel) _cancelCallBack = std::move(cancel);
    if (isSelected) _checkSelectedFunc = std::move(isSelected);
}

Task<> PropSlotComponent::Refresh(int propId, SlotStatus status, bool forcibly) {
    // Replacing the Life ends the one before, so an older Refresh that still waits for its icon
    // stops there.
    _refresh = std::make_unique<Life>();
    LifeId life(*_refresh);
    // Without forcibly, _status still holds what the slot showed until now, and the check for a
    // used up choice below needs that. With it, a slot that was Filled and is refreshed as Empty
    // skips the check, and the owner doesn't hear a cancel he made himself.
    if (forcibly) _status = status;
    const ConsumablesEntry* booster = Config<ConsumablesConfig>().QueryById(propId);
    bool isUnlocked = booster && booster->IsUnlocked();
    // Outside a level the player may take another one than what is free, or none.
    if (!_isInRestaurant && (propId != _holdId || status == SlotStatus::Empty)) _defaultSelected = false;
    _holdId = propId;
    // A booster that isn't unlocked goes on all the same if the slot started Filled with it.
    // Otherwise there is no item, and the slot gets neither a new icon nor a new level text.
    if (!isUnlocked && !(booster && _defaultSelected)) {
        _consumablesItem = nullptr;
        SetSlotStatus(_defaultSelected ? SlotStatus::Filled : SlotStatus::Locked);
        co_return;
    }

    auto item = Profile<ConsumablesProfile>()->GetOrCreateEntry(propId);
    // The chosen level has run out: with _status Filled, Count 0 and no free use, the slot becomes
    // Empty and the owner is told to drop the id.
    if (_status == SlotStatus::Filled && !_defaultSelected && item->Count < 1 && !item->IsUnlimitedUse()) {
        // Set before the callback, so that a Refresh made inside it finds Empty and doesn't cancel
        // again.
        _status = status = SlotStatus::Empty;
        if (_cancelCallBack) _cancelCallBack(propId, booster->Effect);
        if (!life.IsAlive()) co_return;  // the owner has answered with a refresh of his own
    }
    // A slot that isn't Filled falls back to the lowest level. If level 3 was held and is taken
    // back, _holdId becomes the id of the lowest one and the level text goes. Boosters with Lv 0
    // or below keep their own id.
    bool isLowest = status != SlotStatus::Filled && booster->Lv > 0;
    if (isLowest) _holdId = Config<ConsumablesConfig>().GetTheLowestItemId(_effectType);
    // Fetched before SetSlotStatus, which asks this item about free use.
    _consumablesItem = Profile<ConsumablesProfile>()->GetOrCreateEntry(_holdId);
    _propLevel->SetText(isLowest || booster->Lv < 2 ? "" : StringUtils::GetLocalizedString("LEVEL_0", booster->Lv));
    bool isNew = isUnlocked && !_consumablesItem->PlayedUnlockAnim;
    SetSlotStatus(isNew ? SlotStatus::WaitUnlock : _defaultSelected ? SlotStatus::Filled : status);

    Handle<SceneObject> icon = co_await StopsWith(
        life, [this] { return SkeletonIconHelper::SetSkeletonIcon(_iconPlace, _holdId, true, IconScale); });
    // In a paused level nothing moves, so a phone can rest.
    if (icon && _isInRestaurant) icon->Get<SkeletalAnimation>()->PauseAnimation();
    // A newer Refresh may have ended this one during the wait; the animation is then left to that
    // one.
    if (isNew && life.IsAlive()) co_await PlayUnlockAnimation();
}

void PropSlotComponent::SetSlotStatus(SlotStatus status) {
    // Stored first, because IsUnlimitedUse and IsEmpty, asked below, read it.
    _status = status;
    SelectPage("SlotStatus", IsUnlimitedUse() ? "TimeLimit" : EnumName(status));
    SelectPage("IsChosen", status == SlotStatus::Filled ? "True" : "False");
    ShowCount();
    // One timer is enough: it is started only when none runs, however often the status is set.
    if (IsUnlimitedUse() && !_timer) RegisterCountDownTimer();
}

void PropSlotComponent::ShowCount() {
    _holdCount->SetText(std::to_string(TotalCount()));
    _buyImg->SetVisible(IsEmpty() && TotalCount() < 1);
}

// Once for each kind, with a gift of three.
Task<> PropSlotComponent::PlayUnlockAnimation() {
    TouchHold hold;
    // Done before the first wait, so the unlocking counts even if the animation doesn't reach its
    // end.
    Profile<ConsumablesProfile>()->UnlockEntry(_effectType);
    co_await Seconds(0.5);
    co_await Tween::FromTo<float>(_lockedImg.Life(), 1, 0, 0.4f, [lock = _lockedImg](float alpha) {
        lock->SetAlpha(alpha);
    }).WaitForEnd();
    // The tween has left the lock transparent; it must be visible when the slot is next locked.
    _lockedImg->SetAlpha(1);
    // A Refresh during the animation may have set another status, and that one stays.
    if (_status == SlotStatus::WaitUnlock) SetSlotStatus(_defaultSelected ? SlotStatus::Filled : SlotStatus::Empty);
}

void PropSlotComponent::SetRecommend() {
    _isRecommend = true;
    SelectPage("IsRecommend", "True");
    ToolkitUtils::LoadTextComponentToGGraph("Assets/Game/Restaurants/Common/Prefabs/PropRecommendText",
                                            Need<UIGraph>("RecommendHolder"));
}

// Taps

void PropSlotComponent::Tap() {
    // Comes before the status: what the slot started with, or what free use has filled, can't be
    // taken back by a tap.
    if (_defaultSelected) {
        if (!_isInRestaurant && !HasOneLevel()) OpenBag();
        return;
    }
    switch (_status) {
        case SlotStatus::Empty: return SlotIsEmpty();
        case SlotStatus::Filled: return SlotIsFilled();
        case SlotStatus::Locked: return SlotIsLocked();
        case SlotStatus::WaitUnlock: return;
    }
}

void PropSlotComponent::SlotIsEmpty() {
    // Stock counts over all levels, so the purchase opens only when none of them is left. Free use
    // needs no stock.
    if (TotalCount() < 1 && !IsUnlimitedUse()) return OpenPurchase();
    HasOneLevel() ? Choose() : OpenBag();
}
void PropSlotComponent::SlotIsFilled() {
    HasOneLevel() ? TakeBack() : OpenBag();
}
void PropSlotComponent::SlotIsLocked() {
    std::string text =
        _holdId == NoBooster
            ? StringUtils::GetLocalizedString("COMING_SOON")
            : StringUtils::GetLocalizedString("UPGRADE_AVAILABLE", Config<ConsumablesConfig>().GetUnlockLevel(_holdId));
    Messages().DispatchMessage(MessageKey::LevelSelect_ShowPropTips, text, Handle<UIObject>(this));
}

void PropSlotComponent::Choose() {
    Messages().DispatchMessage(MessageKey::ConsumableBag_UseProp, _holdId, _effectType);
}

void PropSlotComponent::TakeBack() {
    if (_cancelCallBack) _cancelCallBack(_holdId, _effectType);
    Refresh(_holdId, SlotStatus::Empty).Detach();
}

void PropSlotComponent::OpenPurchase() {
    SimplePropPurchaseWindowParameter offer{.PropId = _holdId};
    // The slot may be gone when the purchase succeeds, hence the handle. Filled keeps _holdId on
    // the level that was bought, where Empty could move it to the lowest, and Choose then sends
    // that id.
    offer.BuySuccessAction = [slot = Handle<PropSlotComponent>(this)] {
        if (!slot) return;
        slot->Refresh(slot->_holdId, SlotStatus::Filled).Detach();
        slot->Choose();
    };
    Windows().Open<SimplePropPurchaseWindow>(offer).Detach();
}

void PropSlotComponent::OpenBag() {
    Windows()
        .Open<ConsumableBagWindow>(ConsumableBagParameter{.PropId = _holdId,
                                                          .Effect = static_cast<int>(_effectType),
                                                          .InRestaurant = _isInRestaurant,
                                                          .CheckSelectFunc = _checkSelectedFunc})
        .Detach();
}

bool PropSlotComponent::HasOneLevel() const {
    return Config<ConsumablesConfig>().GetItemsByTypes(_effectType).size() == 1;
}

// Stock and free use

int PropSlotComponent::TotalCount() const {
    // Two of level 1 and one of level 2 make 3.
    int count = 0;
    for (const auto& item : Profile<ConsumablesProfile>()->GetItemsByEffectTypes(_effectType, true))
        count += item->Count;
    return count;
}

bool PropSlotComponent::IsUnlimitedUse() const {
    return _status != SlotStatus::Locked && _status != SlotStatus::WaitUnlock && _consumablesItem &&
           _consumablesItem->IsUnlimitedUse();
}

void PropSlotComponent::RefreshOnPurchase() {
    // Keeps the status and lets Refresh correct it: a Filled slot whose last booster is gone turns
    // Empty there.
    Refresh(_holdId, _status).Detach();
}

void PropSlotComponent::AddUnlimitedUseTimeHandler(Game::EffectType effect) {
    // With a timer running, added time needs nothing here, as each tick reads the remaining time
    // anew.
    if (effect != _effectType || !IsUnlimitedUse() || _timer) return;
    // Asked while the status is still the old one; after SetSlotStatus the slot would be Filled
    // and the owner wouldn't hear of the choice.
    if (IsEmpty()) Choose();
    _defaultSelected = true;
    SetSlotStatus(SlotStatus::Filled);
}

void PropSlotComponent::RegisterCountDownTimer() {
    _timer = Timer::Register(1, [this] { RefreshUnlimitedUseCountDownDisplay(); },
                             {.IsLooped = true, .UsesRealTime = true, .LinkedObject = *this});
    // Shows the time at once instead of after a second. _timer is already set, so it can be
    // cancelled here if no time is left.
    RefreshUnlimitedUseCountDownDisplay();
}

void PropSlotComponent::RefreshUnlimitedUseCountDownDisplay() {
    // A slot without an item counts as run out, which also ends the timer.
    int64_t seconds = _consumablesItem ? _consumablesItem->GetUnlimitedUseRemainTime() : 0;
    if (seconds > 0)
        return _textTimeLimit->SetText(TimeKit::GetLeftTimeText(seconds, DateTimeFormat::Colon_NotShowHours));
    Timer::Cancel(_timer);
    _timer = nullptr;
    // What works in a level goes on, and what the player has chosen himself stays while there is some of it.
    if (_isInRestaurant || !_defaultSelected) return Refresh(_holdId, _status).Detach();
    // Before a level, a slot that free use had filled is given back: the owner hears the cancel
    // and the slot turns Empty.
    _defaultSelected = false;
    TakeBack();
}

}  // namespace Game
