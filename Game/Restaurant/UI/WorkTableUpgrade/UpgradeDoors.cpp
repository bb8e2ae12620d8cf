/*
 * Opens the upgrade window from elsewhere in the game, at the restaurant the player is busy with.
 * Both doors first ask LeaveHomeFor; when it returns true they open nothing themselves, having
 * handed it the action that names their window. While booster upgrades are locked, the booster
 * door leads to the device upgrades instead.
 */
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/SystemUnlock/SystemProfile.h"
#include "Game/Common/SystemUnlock/Systems.h"
#include "Game/Common/UI/GoToManager.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/MainTown/LeaveHome.h"
#include "Game/MainTown/RestaurantDoors.h"
#include "Game/MainTown/Road.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Restaurant/UI/WorkTableUpgrade/WorkTableUpgradeWindow.h"

namespace Game {

static constexpr int BoosterPage = 2;

// Where the next level is, or the last one was: a town may be won while the next one waits.
static int PresentRestaurant() {
    Handle<RestaurantProfile> progress = Profile<RestaurantProfile>();
    int next = progress->CurRegionId();
    // The next region counts only if it belongs to the current city and its restaurant has a
    // kitchen; otherwise the last restaurant on this city's road is taken. HasKitchen wants a
    // restaurant id, so the region id is converted first.
    bool isHere = Config<RestaurantConfig>().GetCityIdByRegionId(next) == progress->CurCityId() &&
                  RestaurantDoors::HasKitchen(Config<RestaurantConfig>().GetIdByRegionId(next));
    return isHere ? next : Road::LastRestaurant(progress->CurCityId());
}

void GoToManager::GotoCompound() {
    if (!Profile<SystemProfile>()->FindOrCreateEntryById(Systems::BoosterUpgrades)->IsUnLock)
        return OpenCurDeviceUpgradePanel();
    if (LeaveHomeFor(HomeBackActionType::OpenPropUpgradeWindow)) return;
    Windows().Open<WorkTableUpgradeWindow>({.RegionId = PresentRestaurant(), .PageIndex = BoosterPage}).Detach();
}

void GoToManager::OpenCurDeviceUpgradePanel() {
    if (LeaveHomeFor(HomeBackActionType::OpenWorkTableUpgradeWindow)) return;
    Windows().Open<WorkTableUpgradeWindow>({.RegionId = PresentRestaurant()}).Detach();
}

}  // namespace Game
