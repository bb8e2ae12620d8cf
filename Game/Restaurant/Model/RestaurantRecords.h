// The records of the restaurants that the player has been to, with their stars and keys, and the city where the player
// is. Restaurants are named by their number; their city's are those of the same city that have a record.
#pragma once

#include <memory>
#include <utility>
#include <vector>

#include "Game/Common/Persistence/PersistentScriptableObject.h"
#include "Game/Restaurant/Model/RestaurantEntry.h"

namespace Game {

class RestaurantRecords : public PersistentScriptableObject {
public:
    using Entities = RestaurantEntry::Entities;

    std::vector<std::shared_ptr<RestaurantEntry>> Restaurants;

    int CurCityId();  // the town city; from the holiday map, the one that it was entered from
    void SetCurCityId(int cityId);
    int GetCurrentCityIndex() { return CurCityId() % 1000; }

    // A missing record is made and saved.
    std::shared_ptr<RestaurantEntry> GetRestaurantEntryByRegionId(int id);
    int GetRestaurantPassedLvByRegionId(int regionId) { return GetRestaurantEntryByRegionId(regionId)->PassedLv; }

    // Stars.
    int GetSumStarByRegionId(int regionId) { return GetRestaurantEntryByRegionId(regionId)->GetSumScore(); }
    int GetRestaurantsSumScore(int region) const;
    int GetPreSumStarByRegionId(int regionId) const;  // of the restaurants before it in its city
    int GetSumStarByCityId(int cityId) const;
    int GetCitySumScore(int cityId) const { return GetSumStarByCityId(cityId); }
    int GetSumStar() const;
    int GetLackStarRegionId(int regionId) const;  // the first before it in its city that lacks stars; -1
    int GetShowComplateRestaurantId();            // in the current city, whose stars are complete; -1 once he was told
    void SetCelebrated(int restaurantId);

    // Keys.
    int QueryKeyCountByRegionId(int regionId) { return GetRestaurantEntryByRegionId(regionId)->KeyCount(); }
    int QueryKeyCountByRestaurantId(int restaurantId);
    int QueryKeyCountByCityId(int cityId) const;
    int GetLackKeyRegionId(int regionId, bool includingSelf) const;  // the last one in its city that lacks keys; -1
    std::pair<int, int> GetCanGetKeyLevelId(int regionId) const;     // restaurant and level; -1 and -1
    void SetNewKeyCount(int count) { _newKeyCount = count; }         // of the last win, until the town has shown them
    int GetNewKeyCount() const { return _newKeyCount; }

protected:
    using Records = std::vector<std::shared_ptr<RestaurantEntry>>;
    std::shared_ptr<RestaurantEntry> FindRestaurant(int regionId) const;
    Records RestaurantsOfCity(int cityId) const;

    int _curCityId = 0;

private:
    Records RestaurantsBeside(int regionId) const;  // and itself

    int _newKeyCount = 0;
};

}  // namespace Game
