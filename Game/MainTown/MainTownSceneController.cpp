#include "Game/MainTown/MainTownSceneController.h"

#include <utility>

#include "Engine/Toolkit/UIPackage.h"
#include "Engine/Toolkit/UIRelations.h"
#include "Engine/Toolkit/UIRoot.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/UI/GoToManager.h"
#include "Game/Common/UI/ToolkitUtils.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/Settings.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/MainTown/RestaurantDoors.h"
#include "Game/MainTown/TownHud.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Restaurant/UI/LevelScore/LevelScoreWindow.h"
#include "Game/Restaurant/UI/RestaurantComplate/RestaurantComplateWindow.h"
#include "Game/Restaurant/UI/UnlockReward/RestaurantUnlockRewardWindow.h"

namespace Game {

SCENE_CONTROLLER(MainTownSceneController, "MainTown");

template <class T>
static Task<> OpenAndWait(typename T::OpenedWith record) {
    Handle<T> window = co_await Windows().Open<T>(std::move(record));
    while (window) co_await NextFrame();
}

Task<> MainTownSceneController::BuildScene() {
    co_await UISystem().Initialize();
    DispatchBuildProgress(0.3f);
    for (auto [folder, name] :
         {std::pair{"UI/Common/", "CommonHUDPackage"}, {"UI/", "MainTownPackage"}, {"UI/", "GameLevelPackage"}}) {
        Handle<UIPackage> package = co_await ToolkitUtils::AddPackage(folder, name);
        if (package) co_await package->ReloadAssets();  // an earlier change of the scene took its pictures away
    }
    _hud = UIPackage::Create<TownHud>("ui://MainTownPackage/TownHud");
    if (_hud) {
        UIRoot::Get().Insert(_hud, 0);  // below all windows
        _hud->MakeFullScreen();
        _hud->Relations().Add(&UIRoot::Get(), UIRelation::Size);
        _hud->SetVisible(false);  // until OnLateUpdate finds the loading picture gone
    }
    DispatchBuildProgress(1);
    DispatchSceneEntered();
}

// The loading picture belongs to a scene, and what the toolkit shows lies over all scenes.
void MainTownSceneController::OnLateUpdate() {
    if (_hud) _hud->SetVisible(!Scene::FindLoaded(SharedConsts::SceneNameLoading));
}

void MainTownSceneController::OnDestroy() {
    if (_hud) _hud->Dispose();
    SceneController::OnDestroy();
}

void MainTownSceneController::OnLoadingCompleted() {
    Welcome().Detach();
}

Task<> MainTownSceneController::Welcome() {
    if (_hud) _hud->PointTo(std::exchange(BuildingId, 0));
    co_await TellOfNewRestaurants();
    OpenWhatWasAskedFor();
}

Task<> MainTownSceneController::TellOfNewRestaurants() {
    while (int opened = RestaurantDoors::OpenNext()) {
        if (_hud) _hud->Refresh();
        co_await OpenAndWait<RestaurantUnlockRewardWindow>(RestaurantUnlockParam{opened});
        if (_hud) _hud->PointTo(opened);
    }
    int completed = Profile<RestaurantProfile>()->GetShowComplateRestaurantId();
    if (completed > 0) co_await OpenAndWait<RestaurantComplateWindow>(RestaurantComplateParam{completed});
}

void MainTownSceneController::OpenWhatWasAskedFor() {
    switch (std::exchange(HomeBackActionType, HomeBackActionType::None)) {
        case HomeBackActionType::OpenLevelSelectWindow: GoToManager::OpenCurMaxLevel(); break;
        case HomeBackActionType::OpenWorkTableUpgradeWindow: GoToManager::OpenCurDeviceUpgradePanel(); break;
        case HomeBackActionType::OpenPropUpgradeWindow: GoToManager::GotoCompound(); break;
        default: break;
    }
    int level = static_cast<int>(Settings::GetNumber("LevelSelect", 0));
    LevelType type = EnumValue<LevelType>(Settings::Get("LevelType")).value_or(LevelType::Normal);
    if (level > 0) UIWindowHelper::OpenLevelSelectWindow(level, type);
    int region = static_cast<int>(Settings::GetNumber("LevelList", 0));
    if (region > 0)
        PersistentObjectLocator::Get<Game::UISystem>().Open<LevelScoreWindow>(LevelScoreWindowData{region}).Detach();
}

}  // namespace Game
