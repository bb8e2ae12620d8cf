/*
 * Draws one entry of the upgrade list and keeps it up to date while its delivery runs. Initialize
 * builds the stars and chooses between the locked look, the normal one and the unlocking scene;
 * later refreshes read the data again and leave locked entries alone. During a delivery a timer
 * updates the remaining time and looks again at its end. A level that has arrived is held back by
 * RefreshUI until CheckUpgrade has let its star land and refreshes the item.
 */
#include "Game/Restaurant/UI/WorkTableUpgrade/WorkTableItem.h"

#include <algorithm>

#include "Engine/Motion/Tween.h"
#include "Engine/Toolkit/UIController.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UILoader.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Restaurant/UI/WorkTableUpgrade/DeliveryMessages.h"
#include "Game/Restaurant/UI/WorkTableUpgrade/StarItem.h"
#include "Game/Restaurant/UI/WorkTableUpgrade/UpgradeMessages.h"
#include "Game/Restaurant/UI/WorkTableUpgrade/UpgradePictures.h"

namespace Game {

UI_CLASS(WorkTableItem);

namespace {

constexpr const char* Car = "Assets/Game/UI/Restaurant/DeliverCar.txt";
constexpr const char* UnlockBox = "Assets/Game/UI/Restaurant/UnlockBox.txt";
constexpr const char* UnlockEffect = "Assets/Game/Effects/Effect_UI_shebeijiesuo.prefab";
constexpr const char* Background = "ui://WorkTableUpgradePackage/panel_common";
constexpr const char* LockedBackground = "ui://WorkTableUpgradePackage/panel_common_2";

enum LockType { Lock, Normal };  // pages of "LockStatus"

Tween ScaleTo(const Handle<UIObject>& part, float scale, float seconds) {
    return Tween::FromTo<float>(*part, part->Scale().X, scale, seconds, [part](float value) { part->SetScale(value); });
}

}  // namespace

void WorkTableItem::Constructed() {
    _status = Controller("Status");
    _lockStatus = Controller("LockStatus");
    _loaderNormalBg = Need<UILoader>("LoaderNormalBg");
    _loaderIcon = Need<UILoader>("Icon");
    // Read once, before any animation changes it; unlocking and popping both return to this scale.
    _iconScale = _loaderIcon->Scale().X;
    _starList = Need<UIList>("ListStar");
    _graph = Need<UIGraph>("Graph");
    _upgradeEffect = Need<UIGraph>("UpgradeEffect");
    _carHolder = Need<UIGraph>("CarHolder");
    _deliveringGroup = Need("DeliveringGroup");
    _textDeliveringTime = Need("TextDeliveringTime");
}

void WorkTableItem::Initialize(WorkTableItemData data, int restaurantId) {
    _data = std::move(data);
    _restaurantId = restaurantId;
    _starList->ReturnAll();
    // One star for each possible level; ShowLevel then lights those that are reached.
    for (int i = 0; i < _data->UpgradableEntityEntry->MaxLevel(); ++i) _starList->AddItem();
    ShowDelivery(false);
    ShowLevel(_data->UpgradableEntityEntry->Level);
    switch (_data->CurLockedType) {
        case WorkTableItemData::LockedType::Locked: return InitLockUI();
        case WorkTableItemData::LockedType::UnLocked: _lockStatus->Select(Normal); return RefreshUI();
        // Detached, as Initialize does not wait: the unlocking scene goes on by itself and calls
        // RefreshUI near its end.
        case WorkTableItemData::LockedType::UnLocking: return ShowUnLocked().Detach();
    }
}

Handle<StarItem> WorkTableItem::Star(int level) const {
    // Levels count from 1 and children from 0, so the star of level 3 is child 2.
    return _starList->ChildAt(level - 1).As<StarItem>();
}

void WorkTableItem::ShowLevel(int level) {
    // An item at level 0 has no star lit but borrows the picture of level 1.
    _loaderIcon->SetUrl(UpgradePictures::UrlOf(_restaurantId, Id(), std::max(level, 1)));
    for (int i = 1; i <= _starList->ChildCount(); ++i) Star(i)->Init(i <= level);
}

void WorkTableItem::InitLockUI() {
    _lockStatus->Select(Lock);
    _loaderNormalBg->SetUrl(LockedBackground);
    _status->Select(0, true);
}

void WorkTableItem::Refresh(bool isRec) {
    _data->RefreshData(isRec);
    if (!IsLock()) RefreshUI();
}

void WorkTableItem::RefreshUIState(bool isRec) {
    _data->RefreshData(isRec);
    // The pages of "Status" are chosen by the names of the enum values, so renaming either side
    // has to be done on both.
    if (!IsLock()) _status->Select(EnumName(_data->CurLevelType));
}

// A level that has arrived stays hidden until its star has come.
void WorkTableItem::RefreshUI() {
    _loaderNormalBg->SetUrl(Background);
    bool isArriving = IsNeedPlayUpgradeAnim();
    _status->Select(EnumName(isArriving ? WorkTableItemData::LevelType::Normal : _data->CurLevelType));
    // If level 3 has just arrived, the picture of level 2 and two lit stars are shown, and the
    // status page stays Normal even if the item is now complete.
    ShowLevel(_data->UpgradableEntityEntry->Level - (isArriving ? 1 : 0));
    RefreshUpgradingInfo();
}

void WorkTableItem::ShowDelivery(bool isShown) {
    _deliveringGroup->SetVisible(isShown);
    _carHolder->SetVisible(isShown);
}

void WorkTableItem::RefreshUpgradingInfo() {
    // Every refresh comes through here, so the earlier timer must go first, or two would write the
    // remaining time and both report the end.
    Timer::Cancel(_timer);
    const Game::UpgradableEntityEntry& entry = *_data->UpgradableEntityEntry;
    double left = entry.IsUpgrading ? entry.GetUpdateLeftTime() : 0;
    ShowDelivery(left > 0);
    if (left <= 0) return;
    // The car is loaded for the first delivery and only hidden afterwards.
    if (!_carHolder->Content()) ToolkitUtils::CreateObjectToGGraph(Car, _carHolder, 80).Detach();
    RefreshDeliverTime(static_cast<float>(left));
    // The game may learn the right time meanwhile, and the car is still on its way.
    auto look = [this] {
        // Asks the entry again instead of trusting the timer: if time is left, the car stays and a
        // new timer starts. The message is sent either way.
        RefreshUpgradingInfo();
        Messages().DispatchMessage(MessageKey::WorkTableUpgrade_OpenRecevingWindow);
    };
    // Real time is used because a delivery does not depend on the speed of the game; the timer is
    // linked to this item and also cancelled in OnDispose.
    _timer = Timer::Register(left, look,
                             {.OnUpdate = [this](float seconds) { RefreshDeliverTime(seconds); },
                              .UsesRealTime = true,
                              .LinkedObject = *this});
}

void WorkTableItem::RefreshDeliverTime(float seconds) {
    // The timer may step slightly past its end, so negative seconds are shown as 0.
    _textDeliveringTime->SetText(TimeKit::GetLeftTimeText(static_cast<int64_t>(std::max(seconds, 0.0f))));
    if (_data->UpgradableEntityEntry->GetUpdateLeftTime() <= 0) ShowDelivery(false);  // paid for meanwhile
}

// What the player has just reached comes out of its box.
Task<> WorkTableItem::ShowUnLocked() {
    // The locked page stays for 0.4 seconds over the normal background, so that the change is seen
    // when the box appears.
    _lockStatus->Select(Lock);
    _loaderNormalBg->SetUrl(Background);
    // Shrunk to a tenth now, so the icon can grow out of the box at the end of the scene.
    _loaderIcon->SetScale(_iconScale * 0.1f);
    _graph->SetVisible(true);
    co_await Seconds(0.4);
    _lockStatus->Select(Normal);
    co_await ToolkitUtils::CreateObjectToGGraph(UnlockBox, _graph, 40);
    co_await Seconds(0.5);
    _graph->SetContent(nullptr);
    _graph->SetVisible(false);
    PlaySound(SoundEffect::Unlock);
    // Sets picture, stars and delivery while the icon is still tiny; it does not touch the scale,
    // so the growth that follows is not disturbed.
    RefreshUI();
    ScaleTo(_loaderIcon, _iconScale, 0.2f);
}

Task<> WorkTableItem::LoadEffect() {
    co_await ToolkitUtils::CreateObjectToGGraph(UnlockEffect, _upgradeEffect, 60);
    co_await Seconds(1);
    // Emptied after a second, so that the next upgrade loads the effect anew and it plays from its
    // start.
    _upgradeEffect->SetContent(nullptr);
}

Task<> WorkTableItem::Pop(float from) {
    // A pop that is still running would pull at the scale together with the new one.
    Tween::KillAllOf(*_loaderIcon);
    _loaderIcon->SetScale(_iconScale * from);
    // With a resting scale of 0.5 and from at 0.4, the icon jumps to 0.2, grows to 0.665 and
    // settles at 0.5.
    co_await ScaleTo(_loaderIcon, _iconScale * 1.33f, 0.2f).WaitForEnd();
    ScaleTo(_loaderIcon, _iconScale, 0.1f);
}

Task<> WorkTableItem::CheckUpgrade(Handle<UIObject> source) {
    if (IsSelected()) Messages().DispatchMessage(MessageKey::WorkTableUpgrade_BasicInfoShowUpgrade);
    // Waits until the star is at the peak of its movement, so that picture, pop, effect and sound
    // below all come at that moment. Without a star they follow at once.
    if (Handle<StarItem> star = Star(_data->UpgradableEntityEntry->Level))
        co_await (source ? star->ShowUpgradeEffect(source) : star->ShowSimpleUpgradeEffect(this));
    Refresh(false);
    Pop(0.4f).Detach();
    LoadEffect().Detach();
    PlaySound(SoundEffect::Upgrade);
    // Sent last, when the item already shows its refreshed state.
    Messages().DispatchMessage(MessageKey::WorkTableUpgrade_BtnDeliverOnClick, Id());
}

}  // namespace Game
