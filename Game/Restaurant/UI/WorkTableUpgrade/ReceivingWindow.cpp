/*
 * Shows a delivery as a box that the player opens, and credits its contents. Initialize() fetches
 * the waiting things, hooks up the buttons and then loads pictures; OpenBox() receives the things
 * and shows them in a list; CloseWindow() receives them itself if the box stayed shut. _boxOpened
 * links these paths, so the things are received once whichever way is taken, and it also tells the
 * box animation, which loads separately, which pose to take.
 */
#include "Game/Restaurant/UI/WorkTableUpgrade/ReceivingWindow.h"

#include <algorithm>
#include <set>

#include "Engine/Toolkit/UIButton.h"
#include "Engine/Toolkit/UIGraph.h"
#include "Engine/Toolkit/UIList.h"
#include "Engine/Toolkit/UILoader.h"
#include "Engine/Toolkit/UITransition.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/Animation/SkeletalAnimation.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Persistence/StoreAtFrameEnd.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Restaurant/UI/WorkTableUpgrade/BasicInfoComponent.h"
#include "Game/Restaurant/UI/WorkTableUpgrade/DeliveryMessages.h"
#include "Game/Restaurant/UI/WorkTableUpgrade/StarItem.h"
#include "Game/Restaurant/UI/WorkTableUpgrade/UpgradePictures.h"

namespace Game {

UI_CLASS(ReceivingWindow);
UI_CLASS(ReceivingList);
UI_CLASS(ReceivingItem);

constexpr const char* DeliveryMan = "Assets/Game/UI/Restaurant/DeliveryMan.txt";
constexpr const char* DeliverBox = "Assets/Game/UI/Restaurant/DeliverBox.txt";
constexpr const char* StarEffect = "Assets/Game/Effects/Upgrades/Stars.prefab";
constexpr float ThingWidth = 197, ListEdges = 167;
constexpr size_t ThingsInView = 3;

Task<> ReceivingWindow::Initialize(ReceivingWindowParam param) {
    _param = param;
    _base = Content()->Need<UIComponent>("BaseNode");
    _receivingList = _base->Need<ReceivingList>("ReceivingList");
    Handle<RestaurantProfile> restaurants = Profile<RestaurantProfile>();
    // A RegionId above 0 limits the delivery to that region; otherwise it covers the current city.
    _dataInfo = param.RegionId > 0 ? restaurants->TryGetReceivingItemsByRegionId(param.RegionId)
                                   : restaurants->TryGetReceivingItemsByCurCityId();
    // The list is as wide as its things, up to 3: two give 2 * 197 + 167 = 561, five give 3 * 197
    // + 167 = 758.
    _receivingList->SetWidth(static_cast<float>(std::min(_dataInfo.size(), ThingsInView)) * ThingWidth + ListEdges);
    _receivingList->SetVisible(false);
    _base->Need("BtnClaim")->SetVisible(false);
    _base->Need("BtnOpen")->OnClick.Add(this, &ReceivingWindow::OpenBox);
    _base->Need("DeliveryBoxHolder")->OnClick.Add(this, &ReceivingWindow::OpenBox);
    _base->Need("BtnClaim")->OnClick.Add(this, &ReceivingWindow::CloseWindow);
    ShowDeliveryMan().Detach();

    // The set makes each restaurant's pictures load once, however many of its things arrive.
    std::set<int> places;
    for (const auto& thing : _dataInfo) places.insert(thing->GetRestaurantId());
    for (int restaurant : places) co_await UpgradePictures::Load(restaurant);
}

Task<> ReceivingWindow::ShowDeliveryMan() {
    co_await ToolkitUtils::CreateObjectToGGraph(DeliveryMan, _base->Need<UIGraph>("DeliveryManHolder"), 100);
    auto box = co_await ToolkitUtils::CreateObjectToGGraph(DeliverBox, _base->Need<UIGraph>("DeliveryBoxHolder"), 100);
    if (box) _boxAni = box->GetInChildren<SkeletalAnimation>(true);
    // When the box was opened before its animation had loaded, OpenBox() could not play it, so it
    // goes straight to the finished pose.
    if (_boxAni && _boxOpened) _boxAni->PlaySkeletonAnim("done", true);
}

void ReceivingWindow::Receive() {
    for (const auto& thing : _dataInfo) thing->Receiving(true);
    Profile<RestaurantProfile>()->SaveToCache();
    StoreAtFrameEnd();
}

void ReceivingWindow::OpenBox() {
    // Two controls lead here; the exchange lets only the first tap through, and a tap while
    // closing leaves the flag alone.
    if (IsClosing() || std::exchange(_boxOpened, true)) return;
    _base->Need("TalkNode")->SetVisible(false);
    _base->Need("BtnOpen")->SetVisible(false);
    _base->Need("BtnClaim")->SetVisible(true);
    // The things are received and saved before the list is filled, so the rows show them as they
    // are afterwards and the animation does not hold up the saving.
    Receive();
    _receivingList->Initialize(_dataInfo);
    _receivingList->SetVisible(true);
    if (_boxAni) _boxAni->PlaySkeletonAnim("open", false, "done", true);
    _base->Transition("Open").Play();
    PlaySound(SoundEffect::OpenBox);
}

void ReceivingWindow::CloseWindow() {
    if (IsClosing()) return;
    if (!_boxOpened) Receive();
    // Goes out before Close(), with the things that were received.
    if (_param.OpenUpgradeWindow) Messages().DispatchMessage(MessageKey::ReceivingWindow_ClaimBox, _dataInfo);
    Close();
}

// Sent on disposal, so it does not depend on CloseWindow() having been called.
void ReceivingWindow::OnDispose() {
    Messages().DispatchMessage(MessageKey::WorkTableUpgrade_RecevingWindowClose);
}

void ReceivingList::Constructed() {
    _list = Need<UIList>("List");
    _effectGraph = Need<UIGraph>("EffectGraph");
}

void ReceivingList::Initialize(const RestaurantEntry::Entities& things) {
    for (const auto& thing : things) _list->AddItem().As<ReceivingItem>()->Initialize(*thing);
    ToolkitUtils::CreateObjectToGGraph(StarEffect, _effectGraph, 100).Detach();
}

void ReceivingItem::Constructed() {
    _icon = Need<UILoader>("Icon");
    _listStar = Need<UIList>("ListStar");
}

void ReceivingItem::Initialize(const UpgradableEntityEntry& thing) {
    _icon->SetUrl(UpgradePictures::UrlOf(thing.GetRestaurantId(), thing.Id, thing.Level));
    Need("TextName")->SetText(
        StringUtils::GetLocalizedString(Profile<RestaurantProfile>()->GetWorkTableNameByRegionId(thing.Id)));
    Need("TextEffect")->SetText(DescribeUpgrade(thing));
    _listStar->ReturnAll();
    // Level 2 of 5 gives five stars, of which the first two are initialised with true.
    for (int level = 1; level <= thing.MaxLevel(); ++level)
        _listStar->AddItem().As<StarItem>()->Init(level <= thing.Level);
}

}  // namespace Game
