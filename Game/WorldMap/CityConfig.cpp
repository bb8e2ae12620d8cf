#include "Game/WorldMap/CityConfig.h"

#include <stdexcept>

#include "Game/Common/Utilities/StringUtils.h"

namespace Game {

REGISTER_CLASS(CityConfig);

std::string CityConfig::GetCityNameById(int cityId) const {
    const CityEntry* city = QueryById(cityId);
    return city ? StringUtils::GetLocalizedText(city->TextId) : "";
}

std::vector<int> CityConfig::GetRestaurantById(int cityId) const {
    const CityEntry* city = QueryById(cityId);
    return city ? city->Restaurant : std::vector<int>();
}

int CityConfig::GetPreCityId(int cityId) const {
    const CityEntry* city = QueryById(cityId);
    return city ? city->PreId : 0;
}

int CityConfig::GetCoinIdByCityId(int cityId) const {
    const CityEntry* city = QueryById(cityId);
    if (!city) throw std::out_of_range("There is no city " + std::to_string(cityId));
    return city->CityCoinId;
}

}  // namespace Game
