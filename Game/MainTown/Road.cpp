#include "Game/MainTown/Road.h"

#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Download/DownloadWindow.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/SceneManagement/GoToScene.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/HotUpdate/AssetUpdateHelper.h"
#include "Game/HotUpdate/HotUpdaterConfigHelper.h"
#include "Game/MainTown/NewModuleUnlockWindow.h"
#include "Game/MainTown/RestaurantDoors.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Restaurant/UI/LevelScore/LevelScoreWindow.h"
#include "Game/WorldMap/CityConfig.h"
#include "Game/WorldMap/CityProfile.h"

namespace Game {

const LevelEntry* Road::NextLevel() {
    Handle<RestaurantProfile> progress = Profile<RestaurantProfile>();
    if (progress->IsPassedAllLevelOnCurrentCity()) return nullptr;
    const LevelEntry* next = Config<LevelConfig>().QueryById(progress->GetNextLevelId(false));
    int restaurant = next ? Config<RestaurantConfig>().GetIdByRegionId(next->Region) : 0;
    return RestaurantDoors::HasKitchen(restaurant) ? next : nullptr;
}

// One without a single kitchen would be a dead end.
const CityEntry* Road::NextCity() {
    const auto& cities = Config<CityConfig>();
    const CityEntry* next = cities.QueryById(cities.GetNextCityId(Profile<RestaurantProfile>()->CurCityId()));
    bool isOffered = next && cities.IsInvaildCityId(next->Id);
    return isOffered && RestaurantDoors::HasKitchen(cities.GetFirstRestaurantId(next->Id)) ? next : nullptr;
}

int Road::LastRestaurant(int cityId) {
    int last = 0;
    for (int region : Config<CityConfig>().GetRestaurantById(cityId))
        if (RestaurantDoors::HasKitchen(Config<RestaurantConfig>().GetIdByRegionId(region))) last = region;
    return last;
}

static Task<> Enter(int cityId) {
    Profile<CityProfile>()->OpenCity(cityId);
    co_await EndsWith(Windows().UIManager()->Scene());  // who goes elsewhere meanwhile stays there
    AssetUpdateHelper& content = AssetUpdateHelper::Instance();
    const std::vector<std::string> labels = HotUpdaterConfigHelper::GetCityAssetKeys(cityId, false);
    if (content.IsAssetLack(labels)) {
        co_await content.CheckUpdateAsset(labels);
        if (auto download = co_await Windows().Open<DownloadWindow>(DownloadWindowData{labels}))
            co_await download->WaitUntilClosed();
        if (content.IsAssetLack(labels)) co_return;
    }
    Profile<RestaurantProfile>()->SetCurCityId(cityId);
    GoToScene(SharedConsts::SceneNameMainTown);
}

// The last restaurant has another level every few hours, and stars may be missing.
static Task<> StayBusy(int region, std::string cityToCome) {
    co_await Windows().Open<LevelScoreWindow>(LevelScoreWindowData{region});
    UIWindowHelper::ShowTips(cityToCome.empty() ? StringUtils::GetLocalizedString("ROAD_IS_COOKED")
                                                : StringUtils::GetLocalizedString("CITY_IS_BUILT", cityToCome));
}

Task<> Road::GoOn() {
    if (const LevelEntry* next = NextLevel()) {
        UIWindowHelper::OpenLevelSelectWindow(next->Id);
        co_return;
    }
    Handle<RestaurantProfile> progress = Profile<RestaurantProfile>();
    const auto& cities = Config<CityConfig>();
    int city = progress->CurCityId(), lastRegion = LastRestaurant(city);
    const CityEntry* next = NextCity();
    if (!next) co_return co_await StayBusy(lastRegion, cities.GetCityNameById(cities.GetNextCityId(city)));
    bool isOpen = Profile<CityProfile>()->GetCityStateById(next->Id) == CityState::Unlock;
    if (isOpen || progress->QueryKeyCountByCityId(city) >= next->UnLockKey) co_return co_await Enter(next->Id);
    co_await Windows().Open<NewModuleUnlockWindow>(NewModuleUnlockWindowData{
        next->Id, NewModuleType::City, [lastRegion] { UIWindowHelper::OpenLackKeyLevelScoreWindow(lastRegion); }});
}

}  // namespace Game
