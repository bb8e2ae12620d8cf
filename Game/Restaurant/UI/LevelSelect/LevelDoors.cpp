#include "Engine/Core/Log.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Dialogue/DialogueManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/SceneManagement/GoToScene.h"
#include "Game/Common/UI/GoToManager.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/HotUpdate/HotUpdaterConfigHelper.h"
#include "Game/MainTown/BuildingProfile.h"
#include "Game/MainTown/LeaveHome.h"
#include "Game/MainTown/NewModuleUnlockWindow.h"
#include "Game/MainTown/Road.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/LevelInfo.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Restaurant/UI/LevelScore/LevelScoreWindow.h"
#include "Game/Restaurant/UI/LevelSelect/LevelSelectWindow.h"

namespace Game {

static void Choose(int levelId, LevelType type) {
    ChosenLevel().LevelType = type;
    ChosenLevel().SetLevelId(levelId);
}

// The level's restaurant is offered and on the device, and no story comes first.
static bool CheckCanOpenLevelSelectWindow(int levelId, LevelType type) {
    if (!RulesOf(type).FollowsTown) return true;
    int restaurant = Config<RestaurantConfig>().GetIdByRegionId(Config<LevelConfig>().GetRegionById(levelId));
    if (restaurant > SharedConsts::UnlockedRestaurant) {
        Log::Info("餐厅锁");
        return false;
    }
    std::vector<std::string> labels{HotUpdaterConfigHelper::RestaurantLabel + std::to_string(restaurant)};
    if (levelId > HotUpdaterConfigHelper::AddAssetsStartLevel) labels.push_back(HotUpdaterConfigHelper::ExtendLabel);
    if (UIWindowHelper::CheckAssetIsLackAndDownload(labels)) return false;

    auto openAfterwards = [levelId] { UIWindowHelper::OpenLevelSelectWindow(levelId); };
    if (!DialogueManager::Instance()->CheckDialogueTrigger<TriggerDialogueType::OnClickLevelBtn>(levelId,
                                                                                                 openAfterwards))
        return true;
    Choose(levelId, LevelType::Normal);
    return false;
}

void UIWindowHelper::OpenLevelSelectWindow(int levelId, LevelType type, bool isReplay) {
    if (LevelSelectWindow::TellIfOver(levelId, type)) return;
    if (levelId <= 0) return Road::GoOn().Detach();  // none is left there
    if (RulesOf(type).FollowsTown) {
        int region = Config<LevelConfig>().GetRegionById(levelId);
        if (!Profile<BuildingProfile>()->CheckRestaurantBuildingUnlockByRegionId(region)) {
            NewModuleUnlockWindowData data{.Id = region, .NewModuleType = NewModuleType::Restaurant};
            Windows().Open<NewModuleUnlockWindow>(data).Detach();
            return;
        }
    }
    Log::Info("UIWindowHelper --> OpenLevelSelectWindow");
    if (!CheckCanOpenLevelSelectWindow(levelId, type)) return;
    Choose(levelId, type);
    Windows().Open<LevelSelectWindow>(LevelSelectWindowData{isReplay}).Detach();
}

void UIWindowHelper::OpenLevelSelectWindow() {
    Handle<RestaurantProfile> progress = Profile<RestaurantProfile>();
    if (!progress->IsPassedAllLevelOnCurrentCity()) return OpenLevelSelectWindow(progress->GetNextLevelId(false));
    int level = progress->GetExtraLevelOnRegion(Road::LastRestaurant(progress->CurCityId()));
    level > 0 ? OpenLevelSelectWindow(level, LevelType::Extra) : Road::GoOn().Detach();
}

void UIWindowHelper::OpenLackStarLevelScoreWindow(int lastRegionId) {
    int region = Profile<RestaurantProfile>()->GetLackStarRegionId(lastRegionId);
    Windows().Open<LevelScoreWindow>(LevelScoreWindowData{region}).Detach();
}

void UIWindowHelper::OpenLackKeyLevelScoreWindow(int lastRegionId) {
    int region = Profile<RestaurantProfile>()->GetLackKeyRegionId(lastRegionId, true);
    Windows().Open<LevelScoreWindow>(LevelScoreWindowData{region}).Detach();
}

void GoToManager::GotoLackStarLevel(int restaurantId) {
    Windows()
        .Open<LevelScoreWindow>(LevelScoreWindowData{Config<RestaurantConfig>().GetRegionId(restaurantId)})
        .Detach();
}
void GoToManager::OpenCurMaxLevel() {
    if (!LeaveHomeFor(HomeBackActionType::OpenLevelSelectWindow)) Road::GoOn().Detach();
}

// The extra levels that follow a city's last one bring none. Who has all stars of this city finds more in the others.
void GoToManager::GotoStars() {
    if (LeaveHomeFor(HomeBackActionType::OpenLevelsWithStars)) return;
    Handle<RestaurantProfile> progress = Profile<RestaurantProfile>();
    if (!progress->IsPassedAllLevelOnCurrentCity()) return UIWindowHelper::OpenLevelSelectWindow();
    const int last = Road::LastRestaurant(progress->CurCityId());
    int region = progress->GetLackStarRegionId(last);
    if (region == -1 && !progress->GetRestaurantEntryByRegionId(last)->IsFullStar()) region = last;
    if (region == -1) return GoToScene(SharedConsts::SceneNameWorldMap);
    Windows().Open<LevelScoreWindow>(LevelScoreWindowData{region}).Detach();
}

}  // namespace Game
