/*
 * Takes the player from the town's button to the level selection, or tells why the next restaurant
 * is still shut. Play decides by the restaurant of the next level, and SayWhatIsMissing does the
 * telling.
 */
#include "Game/MainTown/NextLevelButton.h"

#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/UI/UISystem.h"
#include "Game/Common/UI/UIWindowHelper.h"
#include "Game/MainTown/RestaurantDoors.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/Restaurant/UI/LevelScore/LevelScoreWindow.h"

namespace Game {

REGISTER_CLASS(NextLevelButton);

// Who has won all levels before it only lacks keys: there they are, beside the stars that are still to be earned.
static Task<> SayWhatIsMissing(int restaurantId) {
    std::string missing = RestaurantDoors::WhatIsMissing(restaurantId);
    int region = Config<RestaurantConfig>().GetRegionId(restaurantId);
    // This is a region, not a number of keys; the score window opens for it only when it is above
    // zero.
    int lacking = Profile<RestaurantProfile>()->GetLackKeyRegionId(region, false);
    if (RestaurantDoors::HasKitchen(restaurantId) && lacking > 0)
        co_await Windows().Open<LevelScoreWindow>(LevelScoreWindowData{lacking});
    // The tip comes in either case, with the score window before it or without.
    UIWindowHelper::ShowTips(missing);
}

void NextLevelButton::Play() {
    Handle<RestaurantProfile> progress = Profile<RestaurantProfile>();
    // The way goes from level to region to restaurant, as the doors are asked by restaurant id.
    int region = Config<LevelConfig>().GetRegionById(progress->GetNextLevelId(false));
    int restaurant = Config<RestaurantConfig>().GetIdByRegionId(region);
    if (RestaurantDoors::IsOpen(restaurant))
        UIWindowHelper::OpenLevelSelectWindow();
    else
        SayWhatIsMissing(restaurant).Detach();
}

}  // namespace Game
