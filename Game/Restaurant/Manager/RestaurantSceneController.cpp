/*
 * Loads the restaurant for the chosen level, gives it a level manager and display, and starts the
 * level. BuildScene readies the UI first, since the display parts are hung below its canvas.
 * InitRestaurant then loads the restaurant, has InitLevelManager create the manager and connect it
 * to the restaurant's parts, and initializes the manager last. Progress is reported along the way,
 * and the scene counts as entered only after all of this has finished.
 */
#include "Game/Restaurant/Manager/RestaurantSceneController.h"

#include <algorithm>
#include <stdexcept>

#include "Engine/Data/Format.h"
#include "Engine/Stage/Template.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Resource/AssetsManager.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Restaurant/Manager/CustomerManager.h"
#include "Game/Restaurant/Manager/ExpenseManager.h"
#include "Game/Restaurant/Manager/LevelStage.h"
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

// The id fills both places: 12 gives Restaurant_12/Prefabs/RestaurantRoot_12.txt below the
// restaurants' folder.
std::string RestaurantSceneController::AddressOf(int restaurantId) {
    return Format("Assets/Game/Restaurants/Restaurant_{0}/Prefabs/RestaurantRoot_{0}.txt", restaurantId);
}

int RestaurantSceneController::GetRestaurantId() {
    const LevelInfo& level = ChosenLevel();
    // A level's rules may name the restaurant themselves; the region decides only when they have
    // no such function.
    if (auto find = level.Rules().FindRestaurant) return find(level);
    return Config<RestaurantConfig>().GetIdByRegionId(level.Region());
}

Task<> RestaurantSceneController::InitRestaurant() {
    int restaurantId = GetRestaurantId();
    Handle<SceneObject> restaurant =
        co_await AssetsManager::Instance().LoadAndInstanceAsync(AddressOf(restaurantId), Owner());
    // Ends the build here, because the manager takes its parts from this tree.
    if (!restaurant) throw std::runtime_error(Format("The restaurant {0} can't be had", restaurantId));
    // Detached, so that loading goes on beside the build and doesn't delay it.
    PreloadingAssets().Detach();
    DispatchBuildProgress(0.6f);
    Handle<LevelManager> level = co_await InitLevelManager(restaurant);
    CheckPlayBgm(restaurantId);
    // Must follow InitLevelManager, which sets the display and the restaurant's parts on the
    // manager.
    co_await level->Initialize();
}

static const std::string DisplayParts = "Assets/Game/Restaurants/Common/Prefabs/Target/";

Task<Handle<LevelManager>> RestaurantSceneController::InitLevelManager(Handle<SceneObject> restaurant) {
    const auto& stages = Registered<LevelStage>::All();
    // The first stage registered for the level's type is taken. Without one, stage is the end
    // iterator and must not be dereferenced, which is why each use below depends on isUsual.
    auto stage = std::ranges::find(stages, ChosenLevel().LevelType, &LevelStage::Kind);
    const bool isUsual = stage == stages.end();
    Handle<LevelManager> level = isUsual ? GetObject().Add<LevelManager>() : stage->AddManager(GetObject());

    // From back to front.
    Handle<SceneObject> hud = co_await AddToDisplay(isUsual ? DisplayParts + "TargetHud" : stage->Display, true);
    // No test for an empty handle is needed, as AddToDisplay throws when a needed part is missing.
    // The combo and the time warning are optional and are tested.
    level->TargetHud = hud->Get<GameTargetHud>();
    if (Handle<SceneObject> combo = co_await AddToDisplay(DisplayParts + "ComboPlayer", false))
        combo->SetName("ComboPlayCtrl");
    if (isUsual)
        if (Handle<SceneObject> warning = co_await AddToDisplay(DisplayParts + "InsufficientTimeTips", false))
            level->InsufficientTimeTips = warning->GetInChildren<Game::InsufficientTimeTips>(true);

    Connect(*level, *restaurant);
    co_return level;
}

// These paths tie the code to the restaurant's tree: all three managers are looked up at
// ManagerRoot, so moving or renaming that object or the work table requires a change here.
void RestaurantSceneController::Connect(LevelManager& level, SceneObject& restaurant) {
    level.ProductManager = restaurant.Need<ProductManager>("ManagerRoot");
    level.ExpenseManager = restaurant.Need<ExpenseManager>("ManagerRoot");
    level.CustomerManager = restaurant.Need<CustomerManager>("ManagerRoot");
    level.WorkTable = restaurant.Find("Container/Root/WorkTable");
    level.RestaurantGO = &restaurant;
}

Task<Handle<SceneObject>> RestaurantSceneController::AddToDisplay(std::string address, bool isNeeded) {
    Handle<SceneObject> part =
        co_await AssetsManager::Instance().LoadAndInstanceAsync(address, UICanvasTrans->Find("Medium"));
    // Names the part after the last piece of its address, so one ending in Target/TargetHud
    // becomes TargetHud. An address without a slash is used whole, since npos + 1 is 0.
    if (part) part->SetName(address.substr(address.rfind('/') + 1));
    if (!part && isNeeded) throw std::runtime_error("The level's display " + address + " can't be had");
    co_return part;
}

// The first combo of a level must not wait for its picture.
Task<> RestaurantSceneController::PreloadingAssets() {
    co_await AssetsManager::Instance().LoadAssetAsync<Template>(
        "Assets/Game/Restaurants/Common/Prefabs/Target/Combo.txt");
}

}  // namespace Game
