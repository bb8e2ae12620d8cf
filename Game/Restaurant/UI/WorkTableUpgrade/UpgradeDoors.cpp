#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/SystemUnlock/SystemProfile.h"
#include "Game/Common/UI/GoToManager.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/MainTown/LeaveHome.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Restaurant/UI/WorkTableUpgrade/WorkTableUpgradeWindow.h"

namespace Game {

static constexpr int BoosterPage = 2;

void GoToManager::GotoCompound() {
    if (!Profile<SystemProfile>()->FindOrCreateEntryById(SharedConsts::PROP_SYSTEM_ID)->IsUnLock)
        return OpenCurDeviceUpgradePanel();
    if (LeaveHomeFor(HomeBackActionType::OpenPropUpgradeWindow)) return;
    int region = Profile<RestaurantProfile>()->CurRegionId();
    Windows().Open<WorkTableUpgradeWindow>({.RegionId = region, .PageIndex = BoosterPage}).Detach();
}

void GoToManager::OpenCurDeviceUpgradePanel() {
    if (LeaveHomeFor(HomeBackActionType::OpenWorkTableUpgradeWindow)) return;
    Handle<RestaurantProfile> progress = Profile<RestaurantProfile>();
    int lastOfCity = Config<RestaurantConfig>().GetMaxRegionOnCity(progress->CurCityId());
    Windows().Open<WorkTableUpgradeWindow>({.RegionId = std::min(progress->CurRegionId(), lastOfCity)}).Detach();
}

}  // namespace Game
