#include "Game/MainTown/ScenesBridge.h"

#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/Utilities/GameObjectExtensions.h"
#include "Game/MainTown/Camera/CameraController.h"
#include "Game/MainTown/HeldTouchController.h"
#include "Game/MainTown/HomeMessages.h"

namespace Game {

REGISTER_CLASS(ScenesBridge);

static constexpr float RoomSize = 7, TownSize = 4;  // half heights of the pictures
static constexpr float RingAtHome = 2;
static constexpr int RingLayerAtHome = 6;

void ScenesBridge::OnCreate() {
    Messages().RegisterMessage(MessageKey::HomeBuilding_SwitchToHomeScene, this, &ScenesBridge::SwitchToHomeScene);
    Messages().RegisterMessage(MessageKey::HomeBuilding_BackToTownCity, this, &ScenesBridge::BackToTownCity);
}

void ScenesBridge::OnStart() {
    _mainCamera = Camera::Main();
    HomeCamera->CanZoom = false;
    HomeCamera->GetObject().SetActive(false);
    TrySetActive(HomeRoot, false);
    if (!HeldTouch) HeldTouch = SceneObject::FindComponent<HeldTouchController>();
}

Camera& ScenesBridge::HomeView() const {
    return *HomeCamera->GetObject().Get<Camera>();
}

Vec2 ScenesBridge::ToHome(Vec2 town) const {
    return (town - Roof->Position().XY()) * ScalingFactor + HomeCameraDeviation;
}
Vec2 ScenesBridge::ToTown(Vec2 home) const {
    return (home - HomeCameraDeviation) / ScalingFactor + Roof->Position().XY();
}

Task<> ScenesBridge::EnterHome() {
    if (_isHomeShown) co_return;
    TouchHold hold;
    CameraController::SetMoveable(false);
    if (auto rig = _mainCamera->GetObject().Get<CameraRig>()) rig->SetEnabled(false);
    _hadPointers = std::exchange(_mainCamera->SendsPointers, false);
    HomeCamera->ResetSize();
    HomeCamera->GetObject().SetActive(true);
    HomeController->InitCameraPos(true);
    HomeCamera->CanZoom = HomeCamera->HasBounds = false;
    HomeCamera->GetObject().SetPosition({ToHome(_mainCamera->Center()), HomeCamera->GetObject().Position().Z});
    co_await Milliseconds(100);
    _isMainCameraDrive = false;
    _isHomeShown = true;
    HomeCamera->SetSize(_mainCamera->HalfHeight * ScalingFactor);
    HomeCamera->SetSize(RoomSize, 1.3f);
    co_await Milliseconds(300);
    TrySetActive(HomeRoot, true);
    Messages().DispatchMessage(MessageKey::ScenesBridge_HomeRootShowd);
    co_await Milliseconds(1000);
    co_await Show();
}

Task<> ScenesBridge::Show() {
    HomeCamera->CanZoom = HomeCamera->HasBounds = true;
    if (HeldTouch) {
        HeldTouch->OnHeldDownEvent = [home = HomeController](const Handle<TouchItemBase>& item) {
            if (home) home->OnHeldDown(item);
        };
        HeldTouch->ChangeCamera(&HomeView());
        if (HeldTouch->HeldNode) {
            HeldTouch->HeldNode->ChangeSize(RingAtHome);
            HeldTouch->HeldNode->ChangeLayer(RingLayerAtHome);
        }
    }
    co_await Milliseconds(100);
    Messages().DispatchMessage(MessageKey::ScenesBridge_Show);
}

Task<> ScenesBridge::LeaveHome() {
    if (!_isHomeShown) co_return;
    CameraController::SetMoveable(false);
    Handle<CameraRig> town = _mainCamera->GetObject().Get<CameraRig>();
    if (town) town->SetEnabled(true);
    _mainCamera->SendsPointers = _hadPointers;
    _isMainCameraDrive = true;
    co_await NextFrame();
    if (town) {
        town->SetSize(HomeView().HalfHeight / ScalingFactor);
        town->SetSize(TownSize, 0.5f);
    }
    Hide();
    co_await Milliseconds(450);
    CameraController::SetMoveable(true);
}

void ScenesBridge::Hide() {
    _isMainCameraDrive = _isHomeShown = false;
    HomeController->InitCameraPos(false);
    HomeCamera->GetObject().SetActive(false);
    HomeCamera->CanZoom = false;
    TrySetActive(HomeRoot, false);
    if (HeldTouch) {
        HeldTouch->OnHeldDownEvent = nullptr;
        HeldTouch->ChangeCamera(_mainCamera);
        if (HeldTouch->HeldNode) {
            HeldTouch->HeldNode->ResetSize();
            HeldTouch->HeldNode->ChangeLayer(0);
        }
    }
    Messages().DispatchMessage(MessageKey::ScenesBridge_Hide);
}

void ScenesBridge::OnLateUpdate() {
    if (!_isHomeShown) return;
    if (_isMainCameraDrive) {
        HomeView().HalfHeight = _mainCamera->HalfHeight * ScalingFactor;
        return;
    }
    SceneObject& town = _mainCamera->GetObject();
    town.SetPosition({ToTown(HomeView().Center()), town.Position().Z});
    _mainCamera->HalfHeight = HomeView().HalfHeight / ScalingFactor;
}

}  // namespace Game
