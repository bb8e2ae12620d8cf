/*
 * Sends the player to a feature by opening its window, jumping to its scene or calling
 * UIWindowHelper. Some targets first ask a profile or config whether they are unlocked. The
 * upgrade and level windows also depend on where the player is: from the home, LeaveHomeFor stores
 * the wanted window and jumps to the town instead of opening it.
 */
#include "Game/Common/UI/GoToManager.h"

#include <algorithm>

#include "Game/Album/AlbumWindow.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/GameComponent/Shop/ShopWindow.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/SceneManagement/SceneMessages.h"
#include "Game/Common/SystemUnlock/SystemProfile.h"
#include "Game/Common/SystemUnlock/SystemUnlockConfig.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/DailyTasks/DailyTasksWindow.h"
#include "Game/Decoration/DecorationMainWindow.h"
#include "Game/DressUp/Shop/DressUpShopWindow.h"
#include "Game/MainTown/BuildingProfile.h"
#include "Game/MainTown/MainTownSceneController.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Restaurant/UI/LevelScore/LevelScoreWindow.h"
#include "Game/Restaurant/UI/WorkTableUpgrade/WorkTableUpgradeWindow.h"
#include "Game/ServerEvent/GlobalRank/GlobalRankWindow.h"
#include "Game/ServerEvent/SmileyRank/SmileyRankPreviewWindow.h"
#include "Game/ServerEvent/SmileyRank/SmileyRankProfile.h"
#include "Game/ServerEvent/SmileyRank/SmileyRankWindow.h"

namespace Game {
namespace {

constexpr int ClothingShopBuilding = 401010;
constexpr int BoosterPage = 2;  // of the upgrade window

template <class Window>
void Open(Value data = {}) {
    // Nobody waits for the window: the task is detached, so the functions here return before it
    // has necessarily opened.
    PersistentObjectLocator::Get<UISystem>().Open<Window>(std::move(data)).Detach();
}

void JumpTo(std::string_view scene) {
    Messages().DispatchMessage(MessageKey::SceneController_JumpScene, std::string(scene));
}

bool IsUnlocked(int systemId) {
    // FindOrCreate means that asking about a system without an entry adds one to the profile.
    return Profile<SystemProfile>()->FindOrCreateEntryById(systemId)->IsUnLock;
}

bool IsClothingShopOpen() {
    return Profile<BuildingProfile>()->FindOrCreateFileById(ClothingShopBuilding)->Unlocked;
}

// The home can't show the town's windows: the town opens the wanted one when the player arrives. False elsewhere.
bool LeaveHomeFor(HomeBackActionType window) {
    // The home is recognised by its open DecorationMainWindow, not by a scene name. On true the
    // caller must return, because the town has taken over the request.
    if (!PersistentObjectLocator::Get<UISystem>().FindUIView<DecorationMainWindow>()) return false;
    // The wish is stored before the jump is sent, so it is in place however soon the scene
    // changes.
    MainTownSceneController::HomeBackActionType = window;
    JumpTo(SharedConsts::SceneNameMainTown);
    return true;
}

}  // namespace

void GoToManager::GotoHome() {
    JumpTo(SharedConsts::SceneNameHome);
}

void GoToManager::GotoShop() {
    UIWindowHelper::OpenShopWindow().Detach();
}

void GoToManager::GotoBoostShop() {
    // The same window as in GotoShop, opened at index 1.
    UIWindowHelper::OpenShopWindow({.OpenIndex = 1}).Detach();
}

void GoToManager::GotoFeedPet() {
    // While the pet home is locked, nothing is opened.
    if (IsUnlocked(SharedConsts::PetHomeSystemId)) UIWindowHelper::OpenPetHomeWindow();
}

void GoToManager::GotoGuild(GuildCenterPage defaultPage) {
    // This asks the config's CheckUnlock, not IsUnlocked, which only reads the profile's flag.
    if (Config<SystemUnlockConfig>().CheckUnlock(SystemUnlockConfig::GuildId))
        UIWindowHelper::OpenGuildWindow(defaultPage);
}

void GoToManager::GotoCompound() {
    // While boosters are locked the player gets the ordinary upgrade window. This is tested before
    // leaving the home because the two cases leave different wishes for the town.
    if (!IsUnlocked(SharedConsts::PROP_SYSTEM_ID)) return OpenCurDeviceUpgradePanel();
    if (LeaveHomeFor(HomeBackActionType::OpenPropUpgradeWindow)) return;
    int region = Profile<RestaurantProfile>()->CurRegionId();
    Open<WorkTableUpgradeWindow>(WorkTableUpgradeWindowParameter{.RegionId = region, .PageIndex = BoosterPage});
}

void GoToManager::OpenCurDeviceUpgradePanel() {
    if (LeaveHomeFor(HomeBackActionType::OpenWorkTableUpgradeWindow)) return;
    Handle<RestaurantProfile> progress = Profile<RestaurantProfile>();
    int lastOfCity = Config<RestaurantConfig>().GetMaxRegionOnCity(progress->CurCityId());
    // The current region can lie beyond the city's last one: region 13 in a city that ends at 12
    // opens 12.
    int region = std::min(progress->CurRegionId(), lastOfCity);
    Open<WorkTableUpgradeWindow>(WorkTableUpgradeWindowParameter{.RegionId = region});
}

void GoToManager::GotoClothShop() {
    // The shop counts as open once its building is unlocked. GotoChangeDressing depends on the
    // same building, though it jumps to a scene.
    if (IsClothingShopOpen()) GoToClothingStore();
}

void GoToManager::GotoChangeDressing() {
    if (IsClothingShopOpen()) JumpTo(SharedConsts::SceneNameDressUp);
}

void GoToManager::OpenCurMaxLevel() {
    // Outside the home LeaveHomeFor returns false and changes nothing, so the window opens right
    // here.
    if (!LeaveHomeFor(HomeBackActionType::OpenLevelSelectWindow)) UIWindowHelper::OpenLevelSelectWindow();
}

void GoToManager::GotoAmusementPark() {
    UIWindowHelper::OpenAmusementParkWindow();
}

void GoToManager::WatchAlbum() {
    Open<AlbumWindow>();
}

void GoToManager::GoToGlobalRank() {
    Open<GlobalRankWindow>();
}

void GoToManager::GoToDailyTask() {
    // Daily and weekly tasks share one window, and only the page passed to it differs.
    Open<DailyTasksWindow>(DailyTasksWindowParameter{PageType::DailyTaskPage});
}

void GoToManager::GoToWeeklyTask() {
    Open<DailyTasksWindow>(DailyTasksWindowParameter{PageType::WeeklyTaskPage});
}

void GoToManager::GoToClothingStore() {
    Open<DressUpShopWindow>();
}

void GoToManager::GoToSmileyRank() {
    // Players who have not joined get the preview in place of the ranking.
    Profile<SmileyRankProfile>()->IsJoined ? Open<SmileyRankWindow>() : Open<SmileyRankPreviewWindow>();
}

void GoToManager::GotoLackStarLevel(int restaurantId) {
    // The window wants a region, so the restaurant's id is first turned into its region's id.
    Open<LevelScoreWindow>(LevelScoreWindowData{Config<RestaurantConfig>().GetRegionId(restaurantId)});
}

}  // namespace Game
