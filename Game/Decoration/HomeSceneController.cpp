/*
 * Builds the home of the player's city and then lets the player in. BuildScene loads the UI
 * package and the prefab, sets the camera's limits and keeps the home's controller in _home.
 * Arrive runs once loading is completed and relies on that handle; when it is null, it leads to
 * the main town instead.
 */
#include "Game/Decoration/HomeSceneController.h"

#include "Engine/Core/Log.h"
#include "Engine/Data/Format.h"
#include "Game/Audio/BGMManager.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/SceneManagement/GoToScene.h"
#include "Game/Common/SceneManagement/SceneMessages.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/Decoration/DecorationConfig.h"
#include "Game/Decoration/HomeController.h"
#include "Game/MainTown/Camera/CameraController.h"
#include "Game/MainTown/TownMessages.h"

namespace Game {

SCENE_CONTROLLER(HomeSceneController, "Home");

Task<> HomeSceneController::BuildScene() {
    DispatchBuildProgress(0.2f);
    // The number picks both the icons and the prefab: city 2 loads DecorateIconRes_2Package and
    // Home_2/Home_2.prefab.
    const int city = Config<DecorationConfig>().HomeOfPlayer();
    co_await UISystem().Initialize();
    co_await ToolkitUtils::AddPackage("UI/", Format("DecorateIconRes_{0}Package", city));
    DispatchBuildProgress(0.5f);
    Handle<SceneObject> home = co_await AssetsManager::Instance().LoadAndInstanceAsync(
        Format("Assets/Game/Decoration/Home_{0}/Home_{0}.prefab", city), Owner());
    // Null when the prefab didn't load, and also when it has no HomeController. Building goes on
    // all the same, so that the progress reaches 1 and Arrive can decide.
    _home = home ? home->Get<HomeController>() : nullptr;
    if (home) home->SetName("Home");  // where cut-scenes look for it
    Handle<CameraController> camera = CameraController::Instance();
    camera->Init();
    camera->KeepWithin(camera->Camera2D()->Bounds);
    Messages().RegisterMessage(MessageKey::Main_CameraMove, LifeId(this),
                               [](bool isFree) { CameraController::SetMoveable(isFree); });
    if (_home) co_await _home->Init();
    DispatchBuildProgress(1);
    Messages().DispatchMessage(MessageKey::SceneController_SceneEntered, Format("Home_{0}", city));
}

// Without a home the player is better off in the town.
Task<> HomeSceneController::Arrive() {
    if (!_home) {
        Log::Error("This city has no home yet");
        GoToScene(SharedConsts::SceneNameMainTown);
        co_return;
    }
    if (BGMManager::IsPlaced()) BGMManager::Instance()->Play(Bgm::Home).Detach();
    // Held for 0.2 seconds and the 0.5 of the camera's change of size, then released before the
    // home's own arrival begins.
    TouchHold hold;
    co_await Seconds(0.2f);
    CameraController::Instance()->UpdateScreenSize(HomeController::RoomSize, 0.5f);
    co_await Seconds(0.5f);
    hold.Release();
    co_await _home->Arrive();
}

}  // namespace Game
