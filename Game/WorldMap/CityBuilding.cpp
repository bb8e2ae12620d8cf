#include "Game/WorldMap/CityBuilding.h"

#include "Engine/Core/Guard.h"
#include "Engine/Stage/Finger.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/SceneManagement/GoToScene.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/GameObjectExtensions.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/HotUpdate/AssetUpdateHelper.h"
#include "Game/HotUpdate/HotUpdaterConfigHelper.h"
#include "Game/MainTown/NewModuleUnlockWindow.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Server/NetOffLineWindow.h"
#include "Game/Server/NetworkHelper.h"
#include "Game/WorldMap/CityConfig.h"
#include "Game/WorldMap/CityProfile.h"
#include "Game/WorldMap/WorldMapWindow.h"

namespace Game {

REGISTER_CLASS(CityBuilding);
REGISTER_CLASS(CityController);

void CityBuilding::Init() {
    GetObject().SetName("City_" + std::to_string(CityId));
    _data = Profile<CityProfile>()->GetCityEntityById(CityId);
    if (TextCityName) TextCityName->Text = Config<CityConfig>().GetCityNameById(CityId);
    if (Here && CityId == Profile<RestaurantProfile>()->CurCityId()) ShowHere();
    Refresh();
}

void CityBuilding::ShowHere() {
    constexpr float Hop = 0.18f, Seconds = 0.7f;
    Here->SetActive(true);
    Vec2 place = Here->LocalPosition().XY();
    Tween::FromTo<float>(*this, 0, Hop, Seconds, [this, place](float y) {
        Here->SetLocalPosition(place + Vec2{0, y});
    }).SetLoops(-1, true);
}

bool CityBuilding::IsUnLock() const {
    return Profile<CityProfile>()->GetCityStateById(CityId) == CityState::Unlock;
}
bool CityBuilding::IsShownOpen() const {
    return IsUnLock() || (_data->ShowedUnlockAnimation && Config<CityConfig>().IsInvaildCityId(CityId));
}
bool CityBuilding::CheckCanUnlock() const {
    return Profile<CityProfile>()->GetCityStateById(CityId) == CityState::WaitUnlock;
}
bool CityBuilding::CheckIsCanPlayUnlockAnimation() const {
    int before = Config<CityConfig>().GetPreCityId(CityId);
    return !_data->ShowedUnlockAnimation && before != 0 && Config<CityConfig>().IsInvaildCityId(CityId) &&
           Profile<RestaurantProfile>()->IsPassedAllLevelByCity(before);
}
void CityBuilding::SetUnlock() {
    Profile<CityProfile>()->OpenCity(CityId);
}

void CityBuilding::Refresh() {
    bool isOpen = IsShownOpen();
    TrySetActive(UnlockObject, !isOpen);
    TrySetActive(TransCityName, isOpen);
    if (Animation) {
        Animation->SetColor(isOpen ? White : Color{0.84f, 0.84f, 0.95f, 1});
        Animation->PlaySkeletonAnim("Idle", true);
        if (!isOpen) Animation->PauseAnimation();
    }
    if (!isOpen && UnlockObject) UnlockObject->PlaySkeletonAnim("Idle", true);
    CheckAsset();
}

bool CityBuilding::IsAssetLacking() const {
    return AssetUpdateHelper::Instance().IsAssetLack(HotUpdaterConfigHelper::GetCityAssetKeys(CityId, false));
}

void CityBuilding::CheckAsset() {
    bool isLacking = IsShownOpen() && IsAssetLacking();
    TrySetActive(DownLoadItem, isLacking);
    if (!isLacking || !DownLoadItem) return;
    DownLoadItem->Initlized(HotUpdaterConfigHelper::GetCityAssetKeys(CityId, false),
                            [city = Handle<CityBuilding>(this)] {
                                if (city) city->CheckAsset();
                            });
}

// What the map lacks counts as having been shown.
Task<> CityBuilding::PlayUnlockAnimation() {
    Profile<CityProfile>()->SetShowedUnlockAnimation(CityId);
    _isPlayingAnimation = true;
    Task<bool> lock = PlayAndWait(UnlockObject, "Show");
    co_await Seconds(0.5);
    if (Animation) Animation->SetColor(White);
    GrowName();
    co_await PlayAndWait(Animation, "Show");
    co_await lock;
    Refresh();
    _isPlayingAnimation = false;
}

void CityBuilding::GrowName() {
    if (!TransCityName) return;
    TransCityName->SetActive(true);
    TransCityName->SetLocalScale(0);
    auto to = [name = TransCityName](float from, float scale, float seconds) {
        return Tween::FromTo<float>(name.Life(), from, scale, seconds, [name](float now) { name->SetLocalScale(now); });
    };
    Sequence(TransCityName.Life())
        .Wait(0.5f)
        .Append(to(0, 1.1f, 0.2f))
        .Append(to(1.1f, 0.9f, 0.1f))
        .Append(to(0.9f, 1, 0.1f))
        .Start();
}

static Handle<CityBuilding> g_destination;

// Its content may have to come first. Whoever does something else meanwhile, stays there.
Task<> CityBuilding::Travel() {
    AtScopeEnd arrived([self = Handle(this)] {
        if (g_destination == self) g_destination = nullptr;
    });
    if (IsAssetLacking()) {
        if (NetworkHelper::TellIfOffline()) co_return;
        AssetUpdateHelper& content = AssetUpdateHelper::Instance();
        co_await While([&content] { return content.IsHaveAssetDownloading(); });
        if (g_destination != this) co_return;
        co_await content.CheckUpdateAsset(HotUpdaterConfigHelper::GetCityAssetKeys(CityId, false));
        co_await While([&content] { return content.IsHaveAssetDownloading(); });
        if (g_destination != this || !Windows().GetTopWindow().As<WorldMapWindow>()) co_return;
        if (IsAssetLacking()) {
            co_await Windows().Open<NetOffLineWindow>();
            co_return;
        }
    }
    Profile<RestaurantProfile>()->SetCurCityId(CityId);
    GoToScene(SharedConsts::SceneNameMainTown);
}

void CityBuilding::PointerClick() {
    if (_isPlayingAnimation) return;
    const auto& cities = Config<CityConfig>();
    if (IsUnLock()) {
        if (std::exchange(g_destination, this) != this) Travel().Detach();
    } else if (!cities.IsInvaildCityId(CityId)) {
        UIWindowHelper::ShowTips(StringUtils::GetLocalizedString("COMING_SOON"));
    } else if (cities.GetNextCityId(Profile<CityProfile>()->GetMaxUnlockedCityId()) == CityId) {
        Windows().Open<NewModuleUnlockWindow>({.Id = CityId, .NewModuleType = NewModuleType::City}).Detach();
    } else {
        UIWindowHelper::ShowTips(StringUtils::GetLocalizedString("TIPS_LOCKED"));
    }
}

// The map

void CityController::Init() {
    _cities = GetObject().GetAllInChildren<CityBuilding>(true);
    for (const Handle<CityBuilding>& city : _cities) city->Init();
    Fingers::Tap().Add(this, &CityController::OnClick);
    Fingers::Down().Add(this, &CityController::OnFingerDown);
    Fingers::Up().Add(this, &CityController::OnFingerUp);
}

Handle<CityBuilding> CityController::GetBuildingById(int cityId) const {
    auto found = std::ranges::find_if(_cities, [cityId](const auto& city) { return city->CityId == cityId; });
    return found == _cities.end() ? nullptr : *found;
}

Handle<CityBuilding> CityController::GetCanUnlockBuilding() const {
    auto found = std::ranges::find_if(_cities, [](const auto& city) { return city->CheckCanUnlock(); });
    return found == _cities.end() ? nullptr : *found;
}
Handle<CityBuilding> CityController::GetCanPlayUnlockAnimationBuilding() const {
    auto found = std::ranges::find_if(_cities, [](const auto& city) { return city->CheckIsCanPlayUnlockAnimation(); });
    return found == _cities.end() ? nullptr : *found;
}

Handle<CityBuilding> CityController::FindUnder(const Finger& finger) const {
    Handle<Camera> camera = Camera::Main();
    if (!camera || finger.StartedOverUI() || finger.IsOverUI()) return nullptr;
    return FindTouched<CityBuilding>(*camera, finger.Position());
}

void CityController::OnClick(Finger& finger) {
    if (Fingers::Count() > 1) return;
    if (Handle<CityBuilding> city = FindUnder(finger)) city->PointerClick();
}

void CityController::OnFingerDown(Finger& finger) {
    _holdItem = FindUnder(finger);
    if (_holdItem) _holdItem->OnFingerDown();
}

void CityController::OnFingerUp(Finger&) {
    if (Handle<CityBuilding> held = std::exchange(_holdItem, nullptr)) held->OnFingerUp();
}

}  // namespace Game
