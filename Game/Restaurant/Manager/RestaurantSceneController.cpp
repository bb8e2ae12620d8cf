#include "Game/Restaurant/Manager/RestaurantSceneController.h"

#include <stdexcept>

#include "Engine/Data/Format.h"
#include "Engine/Stage/Template.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/Utilities/NotBuilt.h"
#include "Game/Restaurant/Manager/AmusementParkManager.h"
#include "Game/Restaurant/Manager/CustomerManager.h"
#include "Game/Restaurant/Manager/ExpenseManager.h"
#include "Game/Restaurant/Manager/ProductManager.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"
#include "Game/Restaurant/RestaurantMusic.h"
#include "Game/Restaurant/UI/GameTarget/GameTargetHud.h"

namespace Game {

SCENE_CONTROLLER(RestaurantSceneController, "GameScene");

Task<> RestaurantSceneController::BuildScene() {
    co_await UISystem().Initialize();
    DispatchBuildProgress(0.1f);
    co_await InitRestaurant();
    DispatchBuildProgress(1);
    DispatchSceneEntered();
}

std::string RestaurantSceneController::AddressOf(int restaurantId) {
    return Format("Assets/Game/Restaurants/Restaurant_{0}/Prefabs/RestaurantRoot_{0}.txt", restaurantId);
}

int RestaurantSceneController::GetRestaurantId() {
    const LevelInfo& level = ChosenLevel();
    if (auto find = level.Rules().FindRestaurant) return find(level);
    return Config<RestaurantConfig>().GetIdByRegionId(level.Region());
}

Task<> RestaurantSceneController::InitRestaurant() {
    int restaurantId = GetRestaurantId();
    Handle<SceneObject> restaurant =
        co_await AssetsManager::Instance().LoadAndInstanceAsync(AddressOf(restaurantId), Owner());
    if (!restaurant) throw std::runtime_error(Format("The restaurant {0} can't be had", restaurantId));
    PreloadingAssets().Detach();
    DispatchBuildProgress(0.6f);
    Handle<LevelManager> level = co_await InitLevelManager(restaurant);
    CheckPlayBgm(restaurantId);
    co_await level->Initialize();
}

Task<Handle<LevelManager>> RestaurantSceneController::InitLevelManager(Handle<SceneObject> restaurant) {
    Handle<LevelManager> level;
    std::string display = "TargetHud";
    if (ChosenLevel().LevelType == LevelType::RestaurantPK) NotBuilt("RestaurantPKLevelManager");
    if (ChosenLevel().Rules().HasWaves) {
        level = GetObject().Add<AmusementParkManager>();
        display = "ChallengeTargetHud";
    } else {
        level = GetObject().Add<LevelManager>();
    }

    // From back to front.
    Handle<SceneObject> hud = co_await AddToDisplay(display, true);
    level->TargetHud = hud->Get<GameTargetHud>();
    if (Handle<SceneObject> combo = co_await AddToDisplay("ComboPlayer", false)) combo->SetName("ComboPlayCtrl");
    if (!ChosenLevel().Rules().HasWaves)
        if (Handle<SceneObject> warning = co_await AddToDisplay("InsufficientTimeTips", false))
            level->InsufficientTimeTips = warning->GetInChildren<Game::InsufficientTimeTips>(true);

    Connect(*level, *restaurant);
    co_return level;
}

void RestaurantSceneController::Connect(LevelManager& level, SceneObject& restaurant) {
    level.ProductManager = restaurant.Need<ProductManager>("ManagerRoot");
    level.ExpenseManager = restaurant.Need<ExpenseManager>("ManagerRoot");
    level.CustomerManager = restaurant.Need<CustomerManager>("ManagerRoot");
    level.WorkTable = restaurant.Find("Container/Root/WorkTable");
    level.RestaurantGO = &restaurant;
}

Task<Handle<SceneObject>> RestaurantSceneController::AddToDisplay(std::string name, bool isNeeded) {
    Handle<SceneObject> part = co_await AssetsManager::Instance().LoadAndInstanceAsync(
        "Assets/Game/Restaurants/Common/Prefabs/Target/" + name + ".txt", UICanvasTrans->Find("Medium"));
    if (part) part->SetName(name);
    if (!part && isNeeded) throw std::runtime_error("The level's display " + name + " can't be had");
    co_return part;
}

// The first combo of a level must not wait for its picture.
Task<> RestaurantSceneController::PreloadingAssets() {
    co_await AssetsManager::Instance().LoadAssetAsync<Template>(
        "Assets/Game/Restaurants/Common/Prefabs/Target/Combo.txt");
}

}  // namespace Game
