/*
 * Picks the scene that follows a level: the town for ordinary levels, the Christmas map for one
 * city, and for the other event cities the town again, with the level noted in the map's profile
 * if its region is among the festival restaurants.
 */
#include "Game/Restaurant/Manager/LevelExit.h"

#include <algorithm>

#include "Game/Common/Logging/Logger.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/SceneManagement/GoToScene.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/MiniMapActivity/MiniMapProfile.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/LevelInfo.h"

namespace Game {

constexpr int FestivalCity = 34901, HolidayCity = 34908, FirstEventCity = 34909, LastEventCity = 34916;

void ReturnFromLevel(const LevelInfo& level) {
    // A level without a row counts as city 0, which matches none of the event cities above.
    int city = level.LevelEntry() ? level.LevelEntry()->CityId : 0;
    if (!level.Rules().LiesOnEventMap) return GoToScene(SharedConsts::SceneNameMainTown);
    if (city == HolidayCity) return GoToScene(SharedConsts::SceneNameChristmasMap);
    GoToScene(SharedConsts::SceneNameMainTown);
    if (city != FestivalCity && (city < FirstEventCity || city > LastEventCity))
        return Logger::Error("未找到活动关卡！");
    Handle<MiniMapProfile> map = Profile<MiniMapProfile>();
    std::vector<int> restaurants = map->GetFestivalRestaurants();
    if (std::ranges::find(restaurants, level.Region()) != restaurants.end()) map->SetPassedLevel(level.LevelId());
}

}  // namespace Game
