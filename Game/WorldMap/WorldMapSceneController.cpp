#include "Game/WorldMap/WorldMapSceneController.h"

#include "Game/Audio/BGMManager.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Guide/GuideManager.h"
#include "Game/MainTown/Camera/CameraController.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/WorldMap/CityBuilding.h"
#include "Game/WorldMap/CityProfile.h"
#include "Game/WorldMap/WorldMapMessages.h"
#include "Game/WorldMap/WorldMapWindow.h"

namespace Game {

SCENE_CONTROLLER(WorldMapSceneController, "WorldMap");

void WorldMapSceneController::RegisterMessages() {
    SceneController::RegisterMessages();
    Messages().RegisterMessage(MessageKey::WorldMap_CityOnClick, this, &WorldMapSceneController::CityOnClick);
}

Task<> WorldMapSceneController::BuildScene() {
    Profile<CityProfile>()->TryPreUnlockNextCity();
    Handle<SceneObject> map = co_await AssetsManager::Instance().LoadAndInstanceAsync(
        "Assets/Game/WorldMap/Prefabs/WorldMapRoot.prefab", Owner());
    Handle<SceneObject> root = map ? map->Find("CityRoot") : nullptr;
    _cityController = root ? root->Get<CityController>() : nullptr;
    DispatchBuildProgress(0.3f);
    co_await UISystem().Initialize();
    DispatchBuildProgress(0.6f);
    if (_cityController) _cityController->Init();
    if (Handle<CameraController> camera = CameraController::Instance()) camera->KeepWithin(camera->Camera2D()->Bounds);
    LookAtCurrentCity();
    DispatchBuildProgress(1);
    DispatchSceneEntered();
}

void WorldMapSceneController::LookAtCurrentCity() const {
    int current = Profile<RestaurantProfile>()->CurCityId();
    Handle<CityBuilding> city = _cityController ? _cityController->GetBuildingById(current) : nullptr;
    Handle<CameraController> camera = CameraController::Instance();
    if (city && camera) camera->MoveToTarget(city->Owner());
}

Task<> WorldMapSceneController::Arrive() {
    if (BGMManager::IsPlaced()) BGMManager::Instance()->Play(Bgm::WorldMap).Detach();
    Handle<WorldMapWindow> window = co_await Windows().Open<WorldMapWindow>();
    if (window) co_await Until([window] { return !window || window->ShowEnd(); });
    if (window && _cityController) co_await CheckCityUnlock();
}

Task<> WorldMapSceneController::CheckCityUnlock() {
    Handle<CityBuilding> earned = _cityController->GetCanUnlockBuilding();
    {
        TouchHold hold;
        if (earned) earned->SetUnlock();
        if (Handle<CityBuilding> opening = _cityController->GetCanPlayUnlockAnimationBuilding()) {
            co_await opening->PlayUnlockAnimation();
            if (auto window = Windows().FindUIView<WorldMapWindow>()) window->PlayUnlockAnimation(opening->CityId);
        }
    }
    if (earned)
        Guides().CheckGuideTrigger<TriggerGuideType::FirstInPanel>(
            {WorldMapWindow::ClassViewName, std::to_string(earned->CityId)});
}

void WorldMapSceneController::CityOnClick(int cityId) {
    if (Handle<CityBuilding> city = _cityController ? _cityController->GetBuildingById(cityId) : nullptr)
        city->PointerClick();
}

}  // namespace Game
