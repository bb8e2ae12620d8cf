#include "Game/WorldMap/CityProfile.h"

#include <algorithm>

#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/WorldMap/CityConfig.h"

namespace Game {

REGISTER_CLASS(CityProfile);

namespace {

bool IsOnMainMap(const CityEntity& city) {
    const CityEntry* entry = Config<CityConfig>().QueryById(city.Id);
    return entry && entry->CityType == CityType::Normal;
}

}  // namespace

std::shared_ptr<CityEntity> CityProfile::GetCityEntityById(int id) {
    for (const auto& city : Cities)
        if (city->Id == id) return city;
    Cities.push_back(std::make_shared<CityEntity>(id, id == InitialCity ? CityState::Unlock : CityState::Lock));
    return Cities.back();
}

std::vector<int> CityProfile::GetUnlockCitiesId() const {
    std::vector<int> ids;
    for (const auto& city : Cities)
        if (city->State != CityState::Lock && IsOnMainMap(*city)) ids.push_back(city->Id);
    return ids;
}

int CityProfile::GetMaxUnlockedCityId() const {
    int highest = InitialCity;
    for (const auto& city : Cities)
        if (city->State == CityState::Unlock && IsOnMainMap(*city)) highest = std::max(highest, city->Id);
    return highest;
}

}  // namespace Game
