#include "Game/WorldMap/CityConfig.h"

#include <algorithm>
#include <stdexcept>

#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/DataConfiguration/TableCheck.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Utilities/StringUtils.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"

namespace Game {

REGISTER_CLASS(CityConfig);

const CityEntry& CityConfig::Find(int cityId) const {
    static const CityEntry none;
    const CityEntry* city = QueryById(cityId);
    return city ? *city : none;
}

std::string CityConfig::GetCityNameById(int cityId) const {
    const CityEntry* city = QueryById(cityId);
    return city ? StringUtils::GetLocalizedText(city->TextId) : "";
}

int CityConfig::GetCoinIdByCityId(int cityId) const {
    const CityEntry* city = QueryById(cityId);
    if (!city) throw std::out_of_range("There is no city " + std::to_string(cityId));
    return city->CityCoinId;
}

int CityConfig::GetPrevCityId(int cityId) const {
    auto before = std::ranges::find(Entries, cityId, &CityEntry::NextId);
    return before == Entries.end() ? -1 : before->Id;
}

int CityConfig::GetFirstRestaurantId(int cityId) const {
    const std::vector<int>& regions = Find(cityId).Restaurant;
    return regions.empty() ? -1 : Config<RestaurantConfig>().GetIdByRegionId(regions.front());
}
int CityConfig::GetLastRestaurantId(int cityId) const {
    const std::vector<int>& regions = Find(cityId).Restaurant;
    return regions.empty() ? -1 : Config<RestaurantConfig>().GetIdByRegionId(regions.back());
}

bool CityConfig::IsInvaildCityId(int cityId) const {
    const CityEntry* city = QueryById(cityId);
    return city && city->Flag != -1;
}

std::vector<int> CityConfig::GetPassedCities() const {
    const LevelEntry* level = Config<LevelConfig>().QueryById(Profile<RestaurantProfile>()->LevelId);
    std::vector<int> passed;
    for (const CityEntry& city : Entries)
        if (level && city.Id <= level->CityId) passed.push_back(city.Id);
    return passed;
}

void CityConfig::Check(TableCheck& check) const {
    check.IdsBeginWith("34");
    int last = 0;
    for (const CityEntry& city : Entries) {
        check.At(city);
        check.That(city.Boundary.size() == 4, "needs a Boundary: the town's left, right, top and bottom end");
        for (int other : {city.PreId, city.NextId})
            if (other != 0) check.Needs<CityConfig>("PreId or NextId", other);
        if (city.CityType != CityType::Normal) continue;
        for (int region : city.Restaurant) {
            check.That(region > last, Format("has restaurant {0} after {1}; they open in the order of their numbers, so that "
                                             "nobody would come past {1}: new ones belong to the last town",
                                             region, last));
            last = region;
        }
    }
}

}  // namespace Game
