/*
 * Keeps one record per restaurant and answers questions about stars and keys by adding up or
 * searching those records. Most queries first gather the records of one city into a list of their
 * own, then filter or total it. Lookups through GetRestaurantEntryByRegionId() create and save
 * what is missing, while those through FindRestaurant() leave the profile untouched.
 */
#include "Game/Restaurant/Model/RestaurantRecords.h"

#include "Game/Activity/ChristmasMap/ChristmasMapProfile.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Restaurant/Model/Places.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"

namespace Game {

constexpr int HolidayMapCity = static_cast<int>(ActivityLevelType::Christmas);

// Not const, because it replaces the two values that name no town, 0 and the holiday map, in the
// field itself. It doesn't save, so the replacement reaches the save with the next change.
int RestaurantRecords::CurCityId() {
    if (_curCityId == 0) _curCityId = Cities::First;
    if (_curCityId == HolidayMapCity) _curCityId = Profile<ChristmasMapProfile>()->FromCityId;
    return _curCityId;
}

void RestaurantRecords::SetCurCityId(int cityId) {
    _curCityId = cityId;
    SaveToCache();
}

std::shared_ptr<RestaurantEntry> RestaurantRecords::FindRestaurant(int regionId) const {
    return FindById(Restaurants, regionId);
}

// A mere question can therefore grow Restaurants and save. Don't call it while iterating over that
// list, since push_back may invalidate the iterators.
std::shared_ptr<RestaurantEntry> RestaurantRecords::GetRestaurantEntryByRegionId(int id) {
    if (auto restaurant = FindRestaurant(id)) return restaurant;
    auto made = std::make_shared<RestaurantEntry>(id);
    Restaurants.push_back(made);
    SaveToCache();
    return made;
}

// The result is a copy of the pointers: the list can be trimmed freely, but the records in it are
// the profile's own. They keep the order of Restaurants.
RestaurantRecords::Records RestaurantRecords::RestaurantsOfCity(int cityId) const {
    Records found;
    for (const auto& restaurant : Restaurants)
        if (restaurant->CityId() == cityId) found.push_back(restaurant);
    return found;
}

RestaurantRecords::Records RestaurantRecords::RestaurantsBeside(int regionId) const {
    return RestaurantsOfCity(Config<RestaurantConfig>().GetCityIdByRegionId(regionId));
}

// Stars.

static int StarsOf(const std::vector<std::shared_ptr<RestaurantEntry>>& restaurants) {
    int stars = 0;
    for (const auto& restaurant : restaurants) stars += restaurant->GetSumScore();
    return stars;
}

int RestaurantRecords::GetRestaurantsSumScore(int region) const {
    auto restaurant = FindRestaurant(region);
    return restaurant ? restaurant->GetSumScore() : 0;
}

int RestaurantRecords::GetPreSumStarByRegionId(int regionId) const {
    Records before = RestaurantsBeside(regionId);
    // Trims only the copy. If a city has restaurants 1, 2 and 3 with 12, 9 and 5 stars, the answer
    // for 3 is 21.
    std::erase_if(before, [regionId](const auto& restaurant) { return restaurant->Id >= regionId; });
    return StarsOf(before);
}

int RestaurantRecords::GetSumStarByCityId(int cityId) const {
    return StarsOf(RestaurantsOfCity(cityId));
}

int RestaurantRecords::GetSumStar() const {
    return StarsOf(Restaurants);
}

int RestaurantRecords::GetLackStarRegionId(int regionId) const {
    for (const auto& restaurant : RestaurantsBeside(regionId))
        if (restaurant->Id < regionId && !restaurant->IsFullStar()) return restaurant->Id;
    return -1;
}

int RestaurantRecords::GetShowComplateRestaurantId() {
    for (const auto& restaurant : RestaurantsOfCity(CurCityId()))
        if (restaurant->NeedShowComplateWindow) return restaurant->RestaurantId();
    return -1;
}

// The number is compared first, so the flags of other restaurants stay set, and exchange returns
// the old flag, so a second call saves nothing.
void RestaurantRecords::SetCelebrated(int restaurantId) {
    for (const auto& restaurant : Restaurants)
        if (restaurant->RestaurantId() == restaurantId && std::exchange(restaurant->NeedShowComplateWindow, false))
            SaveToCache();
}

// Keys.

int RestaurantRecords::QueryKeyCountByRestaurantId(int restaurantId) {
    return QueryKeyCountByRegionId(Config<RestaurantConfig>().GetRegionId(restaurantId));
}

int RestaurantRecords::QueryKeyCountByCityId(int cityId) const {
    int keys = 0;
    // KeyCount() may fill the record's cache even from this const method, as const doesn't reach
    // through the shared pointers.
    for (const auto& restaurant : RestaurantsOfCity(cityId)) keys += restaurant->KeyCount();
    return keys;
}

// The bool adds 0 or 1 to the limit: for region 3 it admits ids below 3, or below 4 and so 3
// itself. Later matches overwrite earlier ones.
int RestaurantRecords::GetLackKeyRegionId(int regionId, bool includingSelf) const {
    int last = -1;
    for (const auto& restaurant : RestaurantsBeside(regionId))
        if (restaurant->Id < regionId + includingSelf && !restaurant->IsFullKey()) last = restaurant->Id;
    return last;
}

// Looks at the whole city, including restaurants after regionId, and stops at the first that lacks
// keys. The pair holds its RestaurantId(), not its region number.
std::pair<int, int> RestaurantRecords::GetCanGetKeyLevelId(int regionId) const {
    for (const auto& restaurant : RestaurantsBeside(regionId))
        if (!restaurant->IsFullKey()) return {restaurant->RestaurantId(), restaurant->GetCanGetKeyLevelId()};
    return {-1, -1};
}

}  // namespace Game
