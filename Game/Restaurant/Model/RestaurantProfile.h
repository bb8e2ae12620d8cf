// The player's progress in the towns' restaurants, as it is saved. Everything that changes a saved field also saves the
// profile, to the save's cache. Each job has a class of its own, which knows those before it:
//
//     RestaurantRecords    a record for each restaurant, its stars and keys
//     LevelProgress        which levels are won, and which comes next
//     KitchenProgress      devices and ingredients
//     Deliveries           what was bought and is on its way
#pragma once

#include <string>
#include <vector>

#include "Game/Restaurant/Model/Deliveries.h"

namespace Game {

class RestaurantProfile : public Deliveries {
public:
    std::vector<std::string> ShowedFailReasons;

    void FixErrorData() override;

    // For developers.
    bool ClearInfo();
    void ChangeLevelId(int newLevel);
    void DebugChangePassedLevel(int targetLevel);
    void DebugJumpCity(int targetCity);

private:
    void DebugPass(const std::vector<const struct LevelEntry*>& levels);
    bool FixRestaurant(RestaurantEntry& restaurant);
    void FixLevelsBeyondContent(int region);

    CLASS(RestaurantProfile, PersistentScriptableObject, _curCityId, BalancePoints, BasePoints, LastLevelId, LevelId,
          Restaurants, ShowedFailReasons, InstantDeliveryEndTime, UnlimitedInstantDeliveryEventId, LastGameWin)
};

}  // namespace Game
