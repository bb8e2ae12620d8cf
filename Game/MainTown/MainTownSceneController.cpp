/*
 * Builds the town of the player's present city and connects it with the rest of the game by
 * messages. BuildScene settles the city first, then loads its prefab, sets the camera's bounds,
 * turns the camera to a restaurant and reports that the scene is entered. _cityId is set once on
 * that way, and prefab, bounds, restaurants and music all follow it. _town stays empty if the
 * prefab can't be loaded, so the camera methods test it before use.
 */
#include "Game/MainTown/MainTownSceneController.h"

#include "Engine/Core/Log.h"
#include "Engine/Data/Format.h"
#include "Game/Audio/BGMManager.h"
#include "Game/Audio/MusicMessages.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Dialogue/DialogueWindowMessages.h"
#include "Game/Common/Energy/EnergyManager.h"
#include "Game/Common/Message/ApplicationMessages.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/SceneManagement/GoToScene.h"
#include "Game/Common/SceneManagement/SceneMessages.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/HotUpdate/AssetUpdateHelper.h"
#include "Game/HotUpdate/HotUpdaterConfigHelper.h"
#include "Game/MainHud/MainMapWindow.h"
#include "Game/MainTown/BuildingProfile.h"
#include "Game/MainTown/Camera/CameraController.h"
#include "Game/MainTown/HomeMessages.h"
#include "Game/MainTown/TownController.h"
#include "Game/MainTown/TownMessages.h"
#include "Game/MainTown/TownPopups.h"
#include "Game/MainTown/TownVisit.h"
#include "Game/MainTown/TownWindowMessages.h"
#include "Game/Restaurant/Model/Places.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Restaurant/UI/WorkTableUpgrade/DeliveryMessages.h"
#include "Game/Server/NetworkHelper.h"
#include "Game/WorldMap/CityConfig.h"
#include "Game/WorldMap/CityProfile.h"

namespace Game {

SCENE_CONTROLLER(MainTownSceneController, "MainTown");

static constexpr float CloseUp = 3;  // half heights of the picture
static constexpr float GlideSeconds = 1;

MainTownSceneController::MainTownSceneController() = default;
MainTownSceneController::~MainTownSceneController() = default;

void MainTownSceneController::RegisterMessages() {
    SceneController::RegisterMessages();
    using Town = MainTownSceneController;
    using namespace MessageKey;
    // Carries whether the player may move the camera: true frees both pan and zoom, false locks
    // both.
    Messages().RegisterMessage(Main_CameraMove, LifeId(this),
                               [](bool isFree) { CameraController::SetMoveable(isFree); });
    Messages().RegisterMessage(HomeBuilding_SwitchToHomeScene, this, &Town::SwitchToHomeScene);
    OnGoToScene(this, [this](const std::string&) {
        if (_display) _display->HideByDialogue();  // else it flashes over the loading picture
    });
    // Both moments lead to the same check.
    for (const Message<>& moment : {MainTown_UpgradeWindowTimer, WorkTableUpgrade_RecevingWindowClose})
        Messages().RegisterMessage(moment, this, &Town::CheckAutoOpenReceivingWindow);  // more may be on its way
    Messages().RegisterMessage(MainTown_MoveCameraToTarget, this, &Town::MoveToTargetBuilding);
    Messages().RegisterMessage(Dialogue_CompleteAndCloseDialogueWindowFinished, this, &Town::OnStoryClosed);
    Messages().RegisterMessage(BgMusic_RestoreNormal, this, &Town::CheckPlayTownBgm);
    Messages().RegisterMessage(Application_Pause, this, [this](bool isPaused) {
        // Only the return from a pause matters here; going into one does nothing.
        if (!isPaused) WakeUp().Detach();
    });
}

void MainTownSceneController::OnDestroy() {
    // Otherwise the timer could still fire for a scene that is gone.
    Timer::Cancel(_checkReceivingTimer);
    SceneController::OnDestroy();
}

Task<> MainTownSceneController::BuildScene() {
    // Stays in scope through all the waits below, until the coroutine ends.
    TouchHold hold;
    co_await UISystem().Initialize();
    // The main camera may have no controller; the town is then built without one, and the later
    // steps test for it again.
    if (Handle<CameraController> camera = CameraController::Instance()) camera->Init();
    DispatchBuildProgress(0.2f);
    // A city whose assets are lacking can't be shown, so the profile itself is set back to the
    // first one. This has to happen before _cityId is read below.
    if (AssetUpdateHelper::Instance().IsAssetLack(HotUpdaterConfigHelper::CityLabel +
                                                  std::to_string(Profile<RestaurantProfile>()->CurCityId())))
        Profile<RestaurantProfile>()->SetCurCityId(Cities::First);  // that one came with the game
    _cityId = Profile<RestaurantProfile>()->CurCityId();
    co_await TownVisit::Run(TownVisit::Building);
    DispatchBuildProgress(0.5f);
    co_await InitTown();
    // Comes before the first camera move, so that the rig already has its bounds by then.
    SetupCameraBoundary();
    EnergyManager::Instance().Init();
    // Detached, so the scene doesn't wait for this check. Without Wi-Fi it is left out.
    if (NetworkHelper::IsWifi()) AssetUpdateHelper::Instance().CheckCityAssetUpdateAsset(_cityId, true).Detach();
    MoveCameraToRestaurant();
    DispatchBuildProgress(1);
    // Sent last, when town and camera are ready. For city 2 the text is "MainTown_2".
    Messages().DispatchMessage(MessageKey::SceneController_SceneEntered, Format("MainTown_{0}", _cityId));
}

Task<> MainTownSceneController::InitTown() {
    // The city's number goes in twice: city 2 gives
    // "Assets/Game/MainCity/City_2/Prefabs/Town_2.prefab".
    std::string address = Format("Assets/Game/MainCity/City_{0}/Prefabs/Town_{0}.prefab", _cityId);
    Handle<SceneObject> town = co_await AssetsManager::Instance().LoadAndInstanceAsync(address, Owner());
    if (!town) co_return;  // the player can still leave for another city
    town->SetLocalPosition({});
    _town = town->Get<TownController>();
    // The town's own setup is awaited, because MoveCameraToRestaurant asks it for a building
    // afterwards.
    if (_town) co_await _town->InitTown(_cityId);
}

void MainTownSceneController::SetupCameraBoundary() {
    const CityEntry* city = Config<CityConfig>().QueryById(_cityId);
    Handle<CameraController> camera = CameraController::Instance();
    // A boundary needs exactly four numbers, in the order of the fields of CameraRig::Edges. With
    // any other count the camera gets no bounds from here.
    if (!city || !camera || city->Boundary.size() != 4) return;
    camera->KeepWithin({city->Boundary[0], city->Boundary[1], city->Boundary[2], city->Boundary[3]});
}

// The last restaurant that is open, or the first one.
void MainTownSceneController::MoveCameraToRestaurant() {
    std::vector<int> regions = Config<CityConfig>().GetRestaurantById(_cityId);
    int chosen = 0;
    // Goes from the last region to the first and stops at an open restaurant. With regions 1, 2, 3
    // and only 1 and 2 open, it tries 3 and stops at 2. If none is open, the loop runs out and
    // chosen holds the first region's restaurant.
    for (auto region = regions.rbegin(); region != regions.rend(); ++region) {
        chosen = Config<RestaurantConfig>().GetIdByRegionId(*region);
        if (Profile<BuildingProfile>()->QueryIsUnlockById(chosen)) break;
    }
    // A city without restaurants leaves chosen at 0, and BuildingId keeps the value it had.
    if (chosen > 0) BuildingId = chosen;
    Handle<CameraController> camera = CameraController::Instance();
    if (!camera) return;
    camera->UpdateScreenSize(CloseUp);
    Handle<TownBuilding> building = _town ? _town->QueryBuildingById(BuildingId) : nullptr;
    // No duration is given, so the camera jumps there at once instead of gliding.
    if (building && building->Center()) camera->MoveToTarget(building->Center());
}

void MainTownSceneController::MoveToTargetBuilding(int buildingId, const Callback& arrived) {
    Handle<TownBuilding> building = _town ? _town->QueryBuildingById(buildingId) : nullptr;
    Handle<CameraController> camera = CameraController::Instance();
    if (!building || !building->Center() || !camera) {
        // Called even when there is nowhere to go, so that whoever waits for the arrival goes on.
        if (arrived) arrived();
        return;
    }
    camera->MoveToTarget(building->Center(), GlideSeconds);
    // The arrival is timed by a delay as long as the glide, which leaves the camera's
    // DisplayFinishedCB to others.
    if (arrived) Tween::Delay(GlideSeconds, arrived, this);
}

void MainTownSceneController::SwitchToHomeScene() {
    // The last step on the way home: HomeBuilding sends the message for this after its camera
    // walk, or at once when there is no camera controller.
    GoToScene(SharedConsts::SceneNameHome);
}

void MainTownSceneController::OnStoryClosed(int) {
    // The counterpart of HideByDialogue. _display may be absent, and the message's number isn't
    // needed.
    if (_display) _display->ShowByDialogue();
}

void MainTownSceneController::CheckPlayTownBgm() {
    // The city's id is used directly as the tune, so the values of Bgm have to agree with the ids
    // of the cities.
    BGMSwitcher::FadeIn(static_cast<Bgm>(_cityId));
}

}  // namespace Game
