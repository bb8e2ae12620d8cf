/*
 * Shows how far the player is towards one condition for a new city or restaurant, and sends them
 * to where more can be earned. Initialize has ShowCity or ShowRestaurant look up a count and a
 * target, and both end in Show, which fills text, status and bar. The numbers are read once, at
 * that moment. A tap runs the caller's callback first; then a city leads to the town of the city
 * before it, and a restaurant to a level, the stars or the level selection.
 */
#include "Game/MainTown/NewModuleUnlockEntity.h"

#include "Engine/Stage/Scene.h"
#include "Engine/Toolkit/UIProgressBar.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/SceneManagement/GoToScene.h"
#include "Game/Common/UI/UITouchController.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/MainTown/TownMessages.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/WorldMap/CityConfig.h"

namespace Game {

UI_CLASS(NewModuleUnlockEntity);

using StringUtils::GetLocalizedString;

// From another place the player first comes to the city in which it can be earned.
static void GoToCityBefore(int cityId) {
    if (Scene::Active().Name().find(SharedConsts::SceneNameMainTown) != std::string::npos) return;
    // The city is set before the scene change is asked for, so whatever reads the profile while
    // the town loads already finds the new one.
    Profile<RestaurantProfile>()->SetCurCityId(Config<CityConfig>().GetPreCityId(cityId));
    GoToScene(SharedConsts::SceneNameMainTown);
}

static Task<> OpenLevelSoon(int levelId) {
    {
        // The inner block ends the hold before the window opens. Declared outside it, the hold
        // would last until the end of the function.
        TouchHold hold;
        co_await Milliseconds(500);
    }
    UIWindowHelper::OpenLevelSelectWindow(levelId);
}

// The town shows the restaurant, then its first level that still holds a key.
static void GoToNextKey(int region) {
    auto [restaurant, level] = Profile<RestaurantProfile>()->GetCanGetKeyLevelId(region);
    // Zero or less ends the errand here, with neither a camera move nor a window.
    if (level <= 0) return;
    // The callback carries nothing but the level number, so it doesn't need the row, which may
    // have closed with its window.
    Messages().DispatchMessage(MessageKey::MainTown_MoveCameraToTarget, restaurant,
                               Callback([level] { OpenLevelSoon(level).Detach(); }));
}

void NewModuleUnlockEntity::Initialize(NewModuleType type, UnlockConditionType condition, int id,
                                       Callback goButtonClickCallBack) {
    // The pages are chosen by the name of the enum value, so renaming a value also means renaming
    // its page in the layout.
    SelectPage("Type", EnumName(condition));
    type == NewModuleType::City ? ShowCity(condition, id) : ShowRestaurant(condition, id);
    // The window, and this with it, may be gone after the callback.
    Need("BtnGo")->OnClick.Set(this, [type, condition, id, callback = std::move(goButtonClickCallBack)] {
        // The copy on the stack keeps the callback alive while it runs, even when it closes the
        // window whose button holds this handler.
        if (Callback first = callback) first();
        if (type == NewModuleType::City) return GoToCityBefore(id);
        switch (condition) {
            case UnlockConditionType::Key: return GoToNextKey(id);
            case UnlockConditionType::Star: return UIWindowHelper::OpenLackStarLevelScoreWindow(id);
            case UnlockConditionType::Level: return UIWindowHelper::OpenLevelSelectWindow();
        }
    });
}

// Adds up the levels of all restaurants in a city. With 40 levels in a restaurant that counts as
// passed and 12 of 30 won in the next, won is 52 and all is 70, even if only 35 were recorded for
// the first. A city without restaurants gives 0 of 0.
static void CountLevels(int cityId, int& won, int& all) {
    won = all = 0;
    Handle<RestaurantProfile> progress = Profile<RestaurantProfile>();
    for (int region : Config<CityConfig>().GetRestaurantById(cityId)) {
        const int levels = Config<LevelConfig>().GetMaxRegionLvlByRegion(region);
        all += levels;
        // Whoever was further on when a restaurant got more levels needn't win those.
        won += progress->IsPassedAllLevelOnRegion(region) ? levels : progress->GetRestaurantPassedLvByRegionId(region);
    }
}

// The target for keys and stars stands in the new city's own entry, but the progress is counted in
// the city before it. cityId must therefore have an entry in the table.
void NewModuleUnlockEntity::ShowCity(UnlockConditionType condition, int cityId) {
    const auto& cities = Config<CityConfig>();
    const CityEntry& city = *cities.QueryById(cityId);
    int before = cities.GetPreCityId(cityId);
    Handle<RestaurantProfile> progress = Profile<RestaurantProfile>();
    switch (condition) {
        case UnlockConditionType::Key:
            return Show(progress->QueryKeyCountByCityId(before), city.UnLockKey,
                        GetLocalizedString("MINIMAP_ACTIVITY_COLLECT_KEY", city.UnLockKey));
        case UnlockConditionType::Star:
            return Show(progress->GetSumStarByCityId(before), city.UnLockStar,
                        GetLocalizedString("STAR_RATING_COLLECT_STARS_IN_A_CITY", cities.GetCityNameById(before),
                                           city.UnLockStar));
        case UnlockConditionType::Level: {
            int won, all;
            CountLevels(before, won, all);
            return Show(won, all, GetLocalizedString("STAR_RATING_PASS_ALL_LEVELS", cities.GetCityNameById(before)));
        }
    }
}

// Keys are counted over the whole city of the restaurant, levels just in the region before it: for
// region 5, those won in region 4 against the number region 4 has.
void NewModuleUnlockEntity::ShowRestaurant(UnlockConditionType condition, int region) {
    const auto& restaurants = Config<RestaurantConfig>();
    Handle<RestaurantProfile> progress = Profile<RestaurantProfile>();
    switch (condition) {
        case UnlockConditionType::Key: {
            int needed = restaurants.GetUnLockKeyByRegionId(region);
            return Show(progress->QueryKeyCountByCityId(restaurants.GetCityIdByRegionId(region)), needed,
                        GetLocalizedString("MINIMAP_ACTIVITY_COLLECT_KEY", needed));
        }
        case UnlockConditionType::Star: {
            int needed = restaurants.GetUnLockStarByRegionId(region);
            return Show(progress->GetPreSumStarByRegionId(region), needed,
                        GetLocalizedString("STAR_RATING_COLLECT_STARS", needed));
        }
        case UnlockConditionType::Level:
            return Show(progress->GetRestaurantPassedLvByRegionId(region - 1),
                        Config<LevelConfig>().GetMaxRegionLvlByRegion(region - 1),
                        GetLocalizedString("STAR_RATING_PASS_ALL_LEVELS", restaurants.GetNameByRegionId(region - 1)));
    }
}

// Reaching the target is enough: 11 of 12 shows "Lock", 12 of 12 "Complete". A target of 0 is
// complete from the start.
void NewModuleUnlockEntity::Show(int current, int target, const std::string& text) {
    Need("TextDes")->SetText(text);
    SelectPage("Status", current < target ? "Lock" : "Complete");
    auto bar = Need<UIProgressBar>("ProgressBar");
    bar->SetMax(target);
    bar->SetValue(current);
}

}  // namespace Game
