/*
 * Runs the row of booster buttons in a level. The bar picks the boosters that suit the level,
 * makes an item from its template for each id and starts the item's Initialize without waiting for
 * it. A tap on an unlocked item with stock looks up the booster's effect in Acts, which sends a
 * message; without stock it opens the shop, and a purchase there calls OnClick again. A locked
 * item shows a bubble instead, and tells the bar by message so that the others close theirs.
 */
#include "Game/Restaurant/UI/ShortcutTool/ShortcutToolBar.h"

#include <algorithm>
#include <map>

#include "Engine/Core/Frame.h"
#include "Engine/Core/Log.h"
#include "Engine/Data/Format.h"
#include "Engine/Stage/Finger.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/Animation/SkeletonIconHelper.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/ConsumableMessages.h"
#include "Game/Common/Prop/ConsumablesConfig.h"
#include "Game/Common/Prop/ConsumablesProfile.h"
#include "Game/Common/UI/ButtonExtensions.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/Utilities/Common.h"
#include "Game/Common/Utilities/GameObjectExtensions.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Restaurant/LevelBoosterMessages.h"
#include "Game/Restaurant/LevelStatisticsMessages.h"
#include "Game/Restaurant/Manager/LevelManager.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/UI/Common/KnownBoosters.h"
#include "Game/Restaurant/UI/ShortcutTool/BoosterMessages.h"
#include "Game/Restaurant/UI/ShortcutTool/SimplePropPurchaseWindow.h"

namespace Game {

REGISTER_CLASS(ShortcutToolItem);
REGISTER_CLASS(ShortcutToolBar);

namespace {

constexpr double ClickInterval = 0.2;  // seconds
constexpr float TipsSeconds = 2;

void SetStatus(LevelStatus status) {
    if (Handle<LevelManager> level = Level()) level->ChangeStatus(status);
}

}  // namespace

Task<> ShortcutToolItem::Initialize(int propId) {
    _curPropId = propId;
    const ConsumablesEntry* booster = Config<ConsumablesConfig>().QueryById(propId);
    if (!booster) {
        Log::Error(Format("[ShortcutToolItem.cs] Unknow Prop ID {0}", propId));
        co_return;
    }
    GetObject().SetName(std::to_string(propId));
    Messages().RegisterMessage(MessageKey::Consumable_NumberChanged, this, &ShortcutToolItem::RefreshUI);
    Messages().RegisterMessage(MessageKey::ShortcutTool_CountChanged, this, &ShortcutToolItem::RefreshUI);
    RefreshUI();

    // Hooks one action to the button. Which one is settled once per Initialize: the bubble for a
    // locked booster, OnClick for an unlocked one.
    auto whenTapped = [this](void (ShortcutToolItem::*action)()) {
        ButtonExtensions::AddListener(
            ItemBtn->OnClick, *this, [this, action] { (this->*action)(); }, SoundEffect::ClickButton);
    };
    if (!booster->IsUnlocked()) {
        int level = Config<ConsumablesConfig>().GetUnlockLevel(propId);
        if (Handle<CanvasText> hint = TipsTool->GetInChildren<CanvasText>(true))
            hint->Text = StringUtils::GetLocalizedString("UPGRADE_AVAILABLE", level);
        whenTapped(&ShortcutToolItem::RefreshTipsTool);
        LockGo->SetActive(true);
        LayerGo->SetActive(false);
        co_return;
    }

    // An unlocked booster whose animation hasn't played still starts under its lock;
    // PlayUnlockAnimation swaps the two at its end.
    bool isNew = !Profile<ConsumablesProfile>()->GetOrCreateEntry(propId)->PlayedUnlockAnim;
    LockGo->SetActive(isNew);
    LayerGo->SetActive(!isNew);
    whenTapped(&ShortcutToolItem::OnClick);
    Handle<SceneObject> icon = co_await SkeletonIconHelper::SetUISkeletonIcon(ItemBtn->Owner(), propId, 0.6f);
    if (icon) {
        icon->SetLocalPosition(icon->LocalPosition() + Vec3{0, 5});
        icon->SetSiblingIndex(1);  // on the button's face, under its number
    }
    if (isNew) co_await PlayUnlockAnimation();
}

Task<> ShortcutToolItem::PlayUnlockAnimation() {
    // Lasts to the end of the function, about 0.9 seconds, while the lock still covers the button.
    TouchHold hold;
    Handle<ConsumablesProfile> boosters = Profile<ConsumablesProfile>();
    // Done before the first wait, so the unlocking doesn't depend on the animation reaching its
    // end.
    boosters->UnlockEntry(boosters->GetEffectType(_curPropId));
    co_await Seconds(0.5);
    // The fade takes 0.4 seconds, as long as the wait below, so the lock is switched off just when
    // it has become invisible.
    if (Handle<CanvasImage> lock = LockGo->GetInChildren<CanvasImage>())
        Tween::FromTo<float>(lock.Life(), 1, 0, 0.4f, [lock](float alpha) { lock->Tint.A = alpha; });
    co_await Seconds(0.4);
    LockGo->SetActive(false);
    LayerGo->SetActive(true);
    RefreshUI();
}

void ShortcutToolItem::RefreshUI() {
    // Under a pass the count can read 0 while UseGo shows, because HasStock decides which mark is
    // seen and not this number.
    int count = Profile<ConsumablesProfile>()->GetCount(_curPropId);
    TrySetActive(UseGo, HasStock());
    TrySetActive(AddGo, !HasStock());
    TextCount->Text = std::to_string(count);
}

// A pass lets the player use it without having any.
bool ShortcutToolItem::HasStock() const {
    // A booster without an entry counts as out of stock.
    std::shared_ptr<ConsumablesItem> item = Profile<ConsumablesProfile>()->GetEntry(_curPropId);
    return item && (item->Count > 0 || item->IsUnlimitedUse());
}

// What each effect does at once, beginning at the button.
using Act = void (*)(const ConsumablesEntry& booster, Handle<SceneObject> button);
// Keyed by effect, so several boosters may share one action. The recovering and food effects only
// send a message with the button and the booster's id; the time freezer also calls UseConsumable
// itself. Knows answers from this same table, so a new effect needs just one more row.
static const std::map<EffectType, Act> Acts{
    {EffectType::RecoverCustomer,
     [](const ConsumablesEntry& booster, Handle<SceneObject> button) {
         Messages().DispatchMessage(MessageKey::ShortcutTool_RecoverCustomer, button, false, booster.Id);
     }},
    {EffectType::RecoverAllCustomer,
     [](const ConsumablesEntry& booster, Handle<SceneObject> button) {
         Messages().DispatchMessage(MessageKey::ShortcutTool_RecoverAllCustomer, button, true, booster.Id);
     }},
    {EffectType::RecoverOrder,
     [](const ConsumablesEntry& booster, Handle<SceneObject> button) {
         Messages().DispatchMessage(MessageKey::ShortcutTool_RecoverOrder, button, booster.Id);
     }},
    {EffectType::UniversalFood,
     [](const ConsumablesEntry& booster, Handle<SceneObject> button) {
         Messages().DispatchMessage(MessageKey::ShortcutTool_UniversalFood, button, booster.Id);
     }},
    {EffectType::TimeFreezer,
     [](const ConsumablesEntry& booster, Handle<SceneObject> button) {
         Messages().DispatchMessage(MessageKey::LevelStatistics_AddFreezingTime, booster.EffectParam, button);
         Profile<ConsumablesProfile>()->UseConsumable(booster.Id, BoosterUsedLocation::LevelHud);
     }},
};
bool ShortcutToolItem::Knows(EffectType effect) {
    return Acts.contains(effect);
}

void ShortcutToolItem::OnClick() {
    Handle<LevelManager> level = Level();
    // During a guide a tap counts even when the level isn't running.
    if (!level || (!level->IsRunning() && !Guides().IsInGuide())) return;
    // Holds the time until which taps are ignored, not that of the last tap. A tap at 10.0 sets
    // 10.2, so one at 10.1 is dropped and one at 10.3 counts. The starting value of -1 lets the
    // first tap through.
    if (Clock::Time() <= _lastClickTime) return;
    PlaySound(SoundEffect::ClickButton, {.AutoPause = false});  // the shop stops the level
    _lastClickTime = Clock::Time() + ClickInterval;
    if (!HasStock()) return OpenPurchaseWindow();

    // The row exists for a tap, since Initialize hooks up the button only after finding it.
    const ConsumablesEntry& booster = *Config<ConsumablesConfig>().QueryById(_curPropId);
    PlaySound(SoundEffect::UseBooster);
    if (auto act = Acts.find(booster.Effect); act != Acts.end()) act->second(booster, Owner());
    RefreshUI();
    Messages().DispatchMessage(MessageKey::LevelManager_UsePropInLevel, level->LevelInfo()->LevelId(), _curPropId);
}

void ShortcutToolItem::OpenPurchaseWindow() {
    SimplePropPurchaseWindowParameter purchase{.PropId = _curPropId};
    purchase.OpenAction = [] { SetStatus(LevelStatus::Paused); };
    purchase.CloseAction = [] { SetStatus(LevelStatus::Running); };
    // A purchase uses the booster at once by running OnClick again. The window calls CloseAction
    // first, which sets the level running, as OnClick demands. The handle covers an item destroyed
    // while the shop was open.
    purchase.BuySuccessAction = [self = Handle(this)] {
        if (self) self->OnClick();
    };
    Windows().Open<SimplePropPurchaseWindow>(purchase).Detach();
}

// The bubble over a locked one.

void ShortcutToolItem::RefreshTipsTool() {
    // Taps are dropped while the bubble is still growing or shrinking.
    if (_tipsTweener.IsActive()) return;
    _tipsActivated ? HideTips() : ShowTips();
}

void ShortcutToolItem::ScaleTips(float to, float seconds, Callback ended) {
    // The start is derived from the end: 1 grows from 0, and 0 shrinks from 1. Other values of the
    // target would start from the wrong size.
    _tipsTweener = Tween::FromTo<float>(TipsTool.Life(), 1 - to, to, seconds, [bubble = TipsTool](float scale) {
                       bubble->SetLocalScale(scale);
                   }).OnComplete(std::move(ended));
}

void ShortcutToolItem::ShowTips() {
    // Sent first, so the bar closes the other bubbles; it passes over this item because the
    // message carries it.
    Messages().DispatchMessage(MessageKey::ShortcutTool_ShowBubble, Handle(this));
    TipsTool->SetLocalScale(0);
    TipsTool->SetActive(true);
    _tipsActivated = true;
    // The timer starts only when the growth is done, so an undisturbed bubble begins to shrink
    // about 2.2 seconds after the tap.
    ScaleTips(1, 0.2f,
              [this] { _delayHideTipsTweener = Common::DelayCallLinkObj(*this, TipsSeconds, [this] { HideTips(); }); });
}

void ShortcutToolItem::HideTips() {
    // The bar calls this on its items at each press. Without the check a hidden bubble would be
    // given a new shrinking tween every time.
    if (!_tipsActivated) return;
    _tipsActivated = false;
    // A timer left over from this bubble would close the next one too early.
    _delayHideTipsTweener.Kill();
    _tipsTweener.Kill();
    ScaleTips(0, 0.3f, [bubble = TipsTool] { TrySetActive(bubble, false); });
}

void ShortcutToolBar::Initialize() {
    const auto& boosters = Config<ConsumablesConfig>();
    bool countsCustomers = Level()->LevelInfo()->SideGoalType() == SideGoal::Customer;
    // One booster is left out of each level: the time freezer where the side goal counts
    // customers, the order one elsewhere.
    EffectType pointless = countsCustomers ? EffectType::TimeFreezer : EffectType::RecoverOrder;
    ConsumablesConfig::Rows rows = boosters.GetItemsByTypes(ConsumableType::ShortcutTool);
    std::erase_if(rows, [&](const ConsumablesEntry* row) { return row->Effect == pointless; });
    // Boosters with the same level keep their order from the table: levels 5, 3, 5 become 3, 5, 5
    // with the two fives as they stood.
    std::ranges::stable_sort(rows, {}, &ConsumablesEntry::MinLevel);
    KeepKnown(rows);
    std::vector<int> ids;
    for (const ConsumablesEntry* row : rows) ids.push_back(row->Id);
    Initialize(ids);
}

void ShortcutToolBar::Initialize(const std::vector<int>& propIds) {
    // The old items go first, so calling this again replaces the row instead of lengthening it.
    for (const Handle<ShortcutToolItem>& old : _toolItems)
        if (old) old->GetObject().Destroy();
    _toolItems.clear();
    for (int id : propIds) AddItem(id);
}

void ShortcutToolBar::AddItem(int propId) {
    Handle<ShortcutToolItem> item = Item->Instantiate(Owner())->Get<ShortcutToolItem>();
    _toolItems.push_back(item);
    item->Initialize(propId).Detach();
}

void ShortcutToolBar::OnEnable() {
    Messages().RegisterMessage(MessageKey::ShortcutTool_ShowBubble, this, &ShortcutToolBar::ShowTipsTool);
}
void ShortcutToolBar::OnDisable() {
    Messages().RemoveMessage(MessageKey::ShortcutTool_ShowBubble, this, &ShortcutToolBar::ShowTipsTool);
}

void ShortcutToolBar::OnUpdate() {
    // No item equals nullptr, so any press closes every open bubble, even the one on the pressed
    // button. If the click follows within the 0.3 seconds of shrinking, RefreshTipsTool finds the
    // tween active and doesn't open it again.
    if (Fingers::PressBegan()) ShowTipsTool(nullptr);
}

void ShortcutToolBar::ShowTipsTool(Handle<ShortcutToolItem> item) {
    for (const Handle<ShortcutToolItem>& other : _toolItems)
        if (other && other != item) other->HideTips();
}

}  // namespace Game
