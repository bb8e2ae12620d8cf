#include "Game/MainTown/TownController.h"

#include "Engine/Core/Log.h"
#include "Engine/Data/Format.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/MainTown/HomeMessages.h"
#include "Game/WorldMap/CityConfig.h"

namespace Game {

REGISTER_CLASS(TownController);
REGISTER_CLASS(TownBuildingsControl);

Task<> TownController::InitTown(int cityId) {
    _cityId = cityId;
    GetObject().SetName("Town_" + std::to_string(cityId));
    for (const Handle<TownBuilding>& building : BuildingRoot->GetAllInChildren<TownBuilding>(true)) {
        _buildings[building->BuildingId] = building;
        building->Init();
        building->UpdateAppearance().Detach();
        if (!building->Unlocked()) _lockBuildings.push_back(building);
    }
    if (Home) Home->Init();
    Fingers::Tap().Add(this, &TownController::OnTap);
    return {};
}

Handle<TownBuilding> TownController::QueryBuildingById(int id) const {
    if (id == 0) id = Config<CityConfig>().GetFirstRestaurantId(_cityId);
    auto found = _buildings.find(id);
    if (found != _buildings.end()) return found->second;
    Log::Error(Format("场景不存在id为{0}的建筑", id));
    return nullptr;
}

Handle<TownBuilding> TownController::GetCanUnlockBuilding() const {
    for (const Handle<TownBuilding>& building : _lockBuildings)
        if (building->CheckCanUnlock()) return building;
    return nullptr;
}

Handle<RestaurantBuilding> TownController::GetNextUnlockRestaurantBuilding() const {
    int next = Profile<BuildingProfile>()->QueryMaxUnlockRegionId() + 1;
    for (const Handle<TownBuilding>& building : _lockBuildings)
        if (auto restaurant = building.As<RestaurantBuilding>(); restaurant && restaurant->RegionId() == next)
            return restaurant;
    return nullptr;
}

void TownController::RefreshNewRestaurantTips() {
    for (const Handle<TownBuilding>& building : _lockBuildings)
        if (auto restaurant = building.As<RestaurantBuilding>()) restaurant->CheckNewResTips();
}

int TownController::FindWaitingGift() const {
    for (const auto& [id, building] : _buildings)
        if (building->Unlocked() && building->BuildingFile->GiftWaits) return id;
    return 0;
}

// What lies over a house, such as a sign with a button, keeps the tap for itself.
void TownController::OnTap(Finger& finger) {
    Handle<Camera> camera = Camera::Main();
    if (finger.StartedOverUI() || finger.IsOverUI() || !camera) return;
    std::vector<Handle<Collider>> hits = Collider::PickAll(camera->ToWorld(finger.Position()));
    if (hits.empty() || !hits.front()->GetObject().Get<TownBuilding>()) return;
    FindTouched<TownBuilding>(*camera, finger.Position())->PointerClick();
}

void TownBuildingsControl::OnCreate() {
    Messages().RegisterMessage(MessageKey::HomeBuilding_SwitchToHomeScene, this,
                               &TownBuildingsControl::UnEnabledColliders);
}

void TownBuildingsControl::SetColliderEnabled(bool enable) {
    if (_controlColliders.empty())
        for (const Handle<Collider>& collider : GetObject().GetAllInChildren<Collider>())
            if (collider->IsEnabled()) _controlColliders.push_back(collider);
    for (const Handle<Collider>& collider : _controlColliders)
        if (collider) collider->SetEnabled(enable);
}

}  // namespace Game
