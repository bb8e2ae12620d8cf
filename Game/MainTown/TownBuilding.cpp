#include "Game/MainTown/TownBuilding.h"

#include "Engine/Core/Log.h"
#include "Engine/Data/Format.h"
#include "Engine/Stage/Finger.h"
#include "Game/Audio/SEManager.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/GameComponent/Shop/ShopWindow.h"
#include "Game/Common/Message/Deed.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/SystemUnlock/SystemUnlockConfig.h"
#include "Game/Common/SystemUnlock/Systems.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/GameObjectExtensions.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/DressUp/Shop/DressUpShopWindow.h"
#include "Game/Guide/GuideManager.h"
#include "Game/Guide/Lessons.h"
#include "Game/MainTown/Camera/CameraController.h"
#include "Game/MainTown/MainTownSceneController.h"
#include "Game/MainTown/NewModuleUnlockWindow.h"
#include "Game/MainTown/RestaurantDoors.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Restaurant/UI/LevelScore/LevelScoreWindow.h"
#include "Game/WorldMap/CityConfig.h"

namespace Game {

REGISTER_CLASS(TownBuilding);
REGISTER_CLASS(RestaurantBuilding);
REGISTER_CLASS(SystemBuilding);

static constexpr const char* Lock = "Assets/Game/MainCity/Common/Prefabs/BuildUnlock.prefab";
static constexpr Color Asleep{0.84f, 0.84f, 0.95f, 1};
static constexpr float WakeSeconds = 0.6f;

void TownBuilding::Init() {
    _center = GetObject().Find("Center");
    if (!BuildingFile) BuildingFile = Profile<BuildingProfile>()->FindOrCreateFileById(BuildingId);
    GetObject().SetName("Building_" + std::to_string(BuildingId));
    if (Handle<Skeleton> art = GetObject().GetInChildren<Skeleton>(true))
        _buildingAnimation = art->GetObject().GetOrAdd<SkeletalAnimation>();
    else
        Log::Error(Format("Building {0} has no animation", BuildingId));
}

Task<> TownBuilding::UpdateAppearance() {
    if (Unlocked()) {
        UnlockAnimationShowEnd();
    } else {
        if (_buildingAnimation) _buildingAnimation->SetColor(Asleep);
        PlayAnimation();
        _hanging = HangLock();
        co_await _hanging;
    }
    PlayAnimation();
}

Task<> TownBuilding::HangLock() {
    Handle<SceneObject> place = GetObject().Find("root/UnlockPoint");
    if (place) _unlockObject = co_await AssetsManager::Instance().LoadAndInstanceAsync(Lock, place);
}

void TownBuilding::PlayAnimation() {
    if (!_buildingAnimation) return;
    _buildingAnimation->ClearTracks();
    _buildingAnimation->PlaySkeletonAnim("idle", true);
    if (!Unlocked()) _buildingAnimation->PauseAnimation();
}

void TownBuilding::WakeUp() {
    if (!_buildingAnimation) return;
    Tween::FromTo<Color>(this, Asleep, White, WakeSeconds, [this](Color now) {
        if (_buildingAnimation) _buildingAnimation->SetColor(now);
    });
}

bool TownBuilding::TakesTap() {
    return Fingers::Count() <= 1 && UITouchController::IsEnabled();
}

void TownBuilding::PointerClick() {
    MainTownSceneController::BuildingId = BuildingId;
}

void TownBuilding::MoveToBuilding() const {
    Handle<CameraController> camera = CameraController::Instance();
    if (camera && _center) camera->MoveToTarget(_center, 0.5f);
}

bool TownBuilding::CheckCanUnlock() const {
    return !Unlocked() && Profile<RestaurantProfile>()->CheckLevelPassed(UnLockLv);
}

void TownBuilding::Unlock() {
    Profile<BuildingProfile>()->Unlock(BuildingId);
}

Task<> TownBuilding::ExecuteUnlockBuilding() {
    Unlock();
    _isPlayingAnimation = true;
    co_await _hanging;
    if (Handle<Skeleton> lock = _unlockObject ? _unlockObject->GetInChildren<Skeleton>() : nullptr) {
        WakeUp();
        co_await PlayAndWait(lock->GetObject().GetOrAdd<SkeletalAnimation>(), "Show");
        TrySetActive(_unlockObject, false);
    } else if (_buildingAnimation) {
        _buildingAnimation->SetColor(White);
    }
    PlaySound(SoundEffect::BuildingFinished);
    _isPlayingAnimation = false;
    UnlockAnimationShowEnd();
    PlayAnimation();
}

// Restaurants

void RestaurantBuilding::Init() {
    const auto& restaurants = Config<RestaurantConfig>();
    _regionId = restaurants.GetRegionId(BuildingId);
    _unLockKey = restaurants.GetUnLockKeyByRegionId(_regionId);
    UnLockLv = _regionId <= 1 ? 0 : Config<LevelConfig>().GetMaxLevelIdByRegion(_regionId - 1);
    TownBuilding::Init();
    if (RestaurantUI) RestaurantUI->InitializeUI();
    RefreshPanel();
}

bool RestaurantBuilding::IsOffered() const {
    return RestaurantDoors::HasKitchen(BuildingId);
}

void RestaurantBuilding::RefreshPanel() {
    if (Unlocked() && RestaurantUI) {
        TrySetActive(RestaurantUI, true);
        RestaurantUI->Initialize(BuildingId, _regionId);
    } else {
        CheckNewResTips();
    }
}

void RestaurantBuilding::CheckNewResTips() {
    if (!RestaurantUI) return;
    int city = Config<RestaurantConfig>().GetCityId(BuildingId);
    bool isFirst = Config<CityConfig>().GetFirstRestaurantId(city) == BuildingId;
    if (Unlocked() || !IsOffered() || isFirst) return RestaurantUI->HideNewRestaurantBubble();
    TrySetActive(RestaurantUI, true);
    RestaurantUI->ShowNewRestaurantBubble(BuildingId, _regionId);
}

void RestaurantBuilding::UnlockAnimationShowEnd() {
    RefreshPanel();
}

bool RestaurantBuilding::CheckCanUnlock() const {
    int city = Config<RestaurantConfig>().GetCityId(BuildingId);
    return IsOffered() && TownBuilding::CheckCanUnlock() &&
           Profile<RestaurantProfile>()->QueryKeyCountByCityId(city) >= _unLockKey;
}

void RestaurantBuilding::Unlock() {
    Profile<BuildingProfile>()->Unlock(BuildingId, true);
    Did(Deed::OpenedRestaurant);
    CheckNewResTips();
}

void RestaurantBuilding::PointerClick() {
    if (!TakesTap()) return;
    TownBuilding::PointerClick();
    if (Unlocked())
        Windows().Open<LevelScoreWindow>(LevelScoreWindowData{_regionId}).Detach();
    else if (IsOffered())
        Windows().Open<NewModuleUnlockWindow>({.Id = _regionId, .NewModuleType = NewModuleType::Restaurant}).Detach();
    else
        UIWindowHelper::ShowTips(StringUtils::GetLocalizedString("COMING_SOON"));
}

// Features

void SystemBuilding::Init() {
    TownBuilding::Init();
    UnLockLv = Config<SystemUnlockConfig>().GetUnlockLevelUId(BuildingId);
    if (!Unlocked() && UnLockLv == -1) Profile<BuildingProfile>()->Unlock(BuildingId);
}

bool SystemBuilding::IsOffered() const {
    return Config<SystemUnlockConfig>().GetFlag(BuildingId);
}

bool SystemBuilding::CheckCanUnlock() const {
    return IsOffered() && TownBuilding::CheckCanUnlock();
}

void SystemBuilding::PointerClick() {
    if (!TakesTap()) return;
    TownBuilding::PointerClick();
    MoveToBuilding();
    if (!IsOffered()) return UIWindowHelper::ShowTips(StringUtils::GetLocalizedString("COMING_SOON"));
    if (Unlocked()) return Enter();
    UIWindowHelper::ShowTips(
        StringUtils::GetLocalizedString("TIPS_LEVEL_LOCKED_SIMPLE", Config<LevelConfig>().GetCityLvlById(UnLockLv)));
}

void SystemBuilding::Enter() const {
    if (BuildingId == Systems::Pets)
        UIWindowHelper::OpenShopWindow({.OpenIndex = 2}).Detach();
    else
        Windows()
            .Open<DressUpShopWindow>(
                {.IsGuideOpen_3220238 = Guides().CheckGuideIsPlayingById(Lessons::ClothingShopDoor)})
            .Detach();
}

}  // namespace Game
