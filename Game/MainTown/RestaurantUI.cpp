/*
 * Shows the signs at a restaurant's house and opens the windows behind them. A house starts with
 * everything hidden; then Initialize makes it an open restaurant, or ShowNewRestaurantBubble one
 * that still waits. Messages about upgrades and landed keys refresh what is shown. Taps open the
 * upgrades, the level scores or the unlock window for the region stored last. RestingView weighs
 * these same signs when it places the camera, and counts only active ones.
 */
#include "Game/MainTown/RestaurantUI.h"

#include <algorithm>

#include "Engine/Data/Format.h"
#include "Game/Audio/SoundEffect.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/Utilities/GameObjectExtensions.h"
#include "Game/HotUpdate/AssetUpdateHelper.h"
#include "Game/HotUpdate/HotUpdaterConfigHelper.h"
#include "Game/MainTown/BuildingProfile.h"
#include "Game/MainTown/Camera/CameraController.h"
#include "Game/MainTown/NewModuleUnlockWindow.h"
#include "Game/MainTown/RestaurantDoors.h"
#include "Game/MainTown/TownDisplayMessages.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/Places.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Restaurant/UI/LevelScore/LevelScoreWindow.h"
#include "Game/Restaurant/UI/WorkTableUpgrade/UpgradeMessages.h"
#include "Game/Restaurant/UI/WorkTableUpgrade/WorkTableUpgradeWindow.h"

namespace Game {

REGISTER_CLASS(NewRestaurantBubble);
REGISTER_CLASS(RestaurantUI);

void NewRestaurantBubble::Show(int regionId) {
    _regionId = regionId;
    // Counted before the bubble appears, so it never shows the numbers of an earlier region.
    RefreshKeyCount();
    GetObject().SetActive(true);
}

void NewRestaurantBubble::RefreshKeyCount() {
    const auto& restaurants = Config<RestaurantConfig>();
    Handle<RestaurantProfile> progress = Profile<RestaurantProfile>();
    int keys = progress->QueryKeyCountByCityId(restaurants.GetCityIdByRegionId(_regionId));
    int needed = restaurants.GetUnLockKeyByRegionId(_regionId);
    // Keys still in flight are taken off. With 12 keys, 3 of them new, and 10 needed, 9 have
    // landed and the bubble says 9/10. With only 1 still new it would be 11, cut to 10, and the
    // bubble turns to levels. The inner max keeps the upper bound from falling below the lower,
    // which clamp doesn't allow.
    int landed = std::clamp(keys - progress->GetNewKeyCount(), 0, std::max(needed, 0));
    const bool hasKeys = landed >= needed;
    TrySetActive(Key, !hasKeys);
    TrySetActive(Levels, hasKeys);
    CountText->Text = hasKeys ? Format("{0}/{1}", progress->GetRestaurantPassedLvByRegionId(_regionId - 1),
                                       Config<LevelConfig>().GetMaxRegionLvlByRegion(_regionId - 1))
                              : Format("{0}/{1}", landed, needed);
}

void RestaurantUI::OnCreate() {
    Messages().RegisterMessage(MessageKey::WorkTableUpgrade_RefreshUpgradeUI, this, &RestaurantUI::RefreshUpgradeUI);
    // Sent when keys have landed, so the bubble counts up with the animation and not ahead of it.
    Messages().RegisterMessage(MessageKey::MainTown_RestaurantKeyFlyEnd, this, &RestaurantUI::RefreshNewRestaurantUI);
    // The town moves along with a finger, so what it began to drag on still lies under it at the end.
    auto onTap = [this](const Handle<CanvasButton>& button, void (RestaurantUI::*act)()) {
        if (!button) return;
        button->OnClick.Add(LifeId(this), [this, act](const Value&) {
            Handle<CameraController> camera = CameraController::Instance();
            // Without a camera there is no drag to mistake for a tap, so the tap counts.
            if (!camera || !camera->Camera2D()->IsPanning()) (this->*act)();
        });
    };
    onTap(BtnProgress, &RestaurantUI::TouchProgress);
    onTap(BtnUpgrade, &RestaurantUI::OpenUpgrades);
    onTap(BtnNewRest, &RestaurantUI::TouchBubble);
}

void RestaurantUI::OnDestroy() {
    if (DownLoadItem) DownLoadItem->UnregisterMessages();
}

void RestaurantUI::InitializeUI() {
    TrySetActive(UpgradeTrans, false);
    TrySetActive(PlayNodeTrans, false);
    TrySetActive(DownLoadItem, false);
    HideNewRestaurantBubble();
}

void RestaurantUI::Initialize(int restaurantId, int regionId) {
    // A second call changes nothing, even with other ids. The bubble doesn't set this flag, so a
    // house that waited can still be initialized once its restaurant opens.
    if (std::exchange(_initialized, true)) return;
    _restaurantId = restaurantId;
    _regionId = regionId;
    RefreshUI();
    HideNewRestaurantBubble();
}

// Hides the button when nothing is left to upgrade, which takes both kinds that the flag tells
// apart, or when the building isn't unlocked yet. Returns true when hidden.
bool RestaurantUI::CheckHideUpgradeButton() {
    Handle<RestaurantProfile> progress = Profile<RestaurantProfile>();
    bool isComplete = progress->CheckIsAllMaxLevelInRestaurant(_regionId, true) &&
                      progress->CheckIsAllMaxLevelInRestaurant(_regionId, false);
    bool isHidden = isComplete || !Profile<BuildingProfile>()->CheckRestaurantBuildingUnlockByRegionId(_regionId);
    TrySetActive(UpgradeTrans, !isHidden);
    return isHidden;
}

void RestaurantUI::RefreshUI() {
    // Without a kitchen the signs stay as they were, which after InitializeUI means hidden.
    if (!RestaurantDoors::HasKitchen(_restaurantId)) return;
    AssetTags needed{HotUpdaterConfigHelper::RestaurantLabel + std::to_string(_restaurantId)};
    // The second restaurant also needs the content under the extend label; lacking either one
    // counts as lacking.
    if (_restaurantId == Restaurants::Second) needed.push_back(HotUpdaterConfigHelper::ExtendLabel);
    bool isLacking = AssetUpdateHelper::Instance().IsAssetLack(needed);
    if (isLacking)
        TrySetActive(UpgradeTrans, false);
    else
        CheckHideUpgradeButton();
    // The play node and the download exclude each other, and the upgrade button stays away too
    // while content is lacking.
    TrySetActive(PlayNodeTrans, !isLacking);
    TrySetActive(DownLoadItem, isLacking);
    int city = Config<RestaurantConfig>().GetCityId(_restaurantId);
    // The download is set up with the keys of the whole city, though the check above asks only for
    // this restaurant. The callback holds a handle, not a bare pointer, so a house that is gone by
    // then is passed over.
    if (DownLoadItem)
        DownLoadItem->Initlized(HotUpdaterConfigHelper::GetCityAssetKeys(city), [ui = Handle<RestaurantUI>(this)] {
            if (ui) ui->RefreshUI();
        });

    Handle<RestaurantProfile> progress = Profile<RestaurantProfile>();
    std::shared_ptr<RestaurantEntry> restaurant = progress->GetRestaurantEntryByRegionId(_regionId);
    ShowBar(RegionProgress, TextProgress, restaurant->PassedLv,
            Config<LevelConfig>().GetMaxRegionLvlByRegion(_regionId));
    ShowBar(StarProgress, TextStarProgress, progress->GetSumStarByRegionId(_regionId),
            Config<RestaurantConfig>().GetMaxScoreByRegionId(_regionId));
    ShowBar(KeyProgress, TextKeyProgress, restaurant->KeyCount(), restaurant->MaxKeyCount());
}

// The bar is cut to its range, the text isn't: 15 of 40 puts the anchor at 0.375, while 45 of 40
// fills the bar and still reads 45/40. A maximum of 0 gives an empty bar instead of a division by
// zero.
void RestaurantUI::ShowBar(const Handle<CanvasRect>& bar, const Handle<CanvasText>& text, int value, int maximum) {
    if (bar) bar->AnchorMax.X = maximum > 0 ? std::clamp(static_cast<float>(value) / maximum, 0.0f, 1.0f) : 0;
    if (text) text->Text = Format("{0}/{1}", value, maximum);
}

void RestaurantUI::RefreshUpgradeUI() {
    // Before Initialize the house has no open restaurant to show, and a message may well come
    // earlier.
    if (_initialized) RefreshUI();
}

void RestaurantUI::OpenUpgrades() {
    Windows().Open<WorkTableUpgradeWindow>({.RegionId = _regionId}).Detach();
}

void RestaurantUI::TouchProgress() {
    Windows().Open<LevelScoreWindow>(LevelScoreWindowData{_regionId}).Detach();
}

void RestaurantUI::ShowNewRestaurantBubble(int restaurantId, int regionId) {
    // Kept here too, because TouchBubble needs the region for the window it opens.
    _restaurantId = restaurantId;
    _regionId = regionId;
    if (NewRestaurantBubble) NewRestaurantBubble->Show(regionId);
}
void RestaurantUI::HideNewRestaurantBubble() {
    if (NewRestaurantBubble) NewRestaurantBubble->Hide();
}
void RestaurantUI::RefreshNewRestaurantUI() {
    // A hidden bubble can be skipped, as Show counts afresh.
    if (NewRestaurantBubble && NewRestaurantBubble->GetObject().IsActiveSelf()) NewRestaurantBubble->RefreshKeyCount();
}
void RestaurantUI::TouchBubble() {
    // No callback is given, so after closing, the row's own way is all that follows.
    Windows().Open<NewModuleUnlockWindow>({.Id = _regionId, .NewModuleType = NewModuleType::Restaurant}).Detach();
}

}  // namespace Game
