#include "Game/WorldMap/CityProfile.h"

#include <algorithm>

#include "Engine/Core/Log.h"
#include "Game/Activity/CityCoinsExchange/CityCoinsExchangeProfile.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/Utilities/DateTimeUtils.h"
#include "Game/Restaurant/Model/LevelConfig.h"
#include "Game/Restaurant/Model/Places.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Game/WorldMap/CityConfig.h"

namespace Game {

REGISTER_CLASS(CityProfile);

namespace {

// One that is still to be built is closed, whatever an older version has saved.
bool IsOnMainMap(const CityEntity& city) {
    const CityEntry* entry = Config<CityConfig>().QueryById(city.Id);
    return entry && entry->CityType == CityType::Normal && Config<CityConfig>().IsInvaildCityId(city.Id);
}

}  // namespace

std::shared_ptr<CityEntity> CityProfile::GetCityEntityById(int id) {
    if (auto city = FindById(Cities, id)) return city;
    Cities.push_back(std::make_shared<CityEntity>(id, id == Cities::First ? CityState::Unlock : CityState::Lock));
    return Cities.back();
}

CityState CityProfile::GetCityStateById(int id) {
    auto city = GetCityEntityById(id);
    const CityEntry* entry = Config<CityConfig>().QueryById(id);
    return entry && entry->Flag == -1 ? CityState::Lock : city->State;
}

std::vector<int> CityProfile::GetUnlockCitiesId() const {
    std::vector<int> ids;
    if (!FindById(Cities, Cities::First)) ids.push_back(Cities::First);  // open before anybody has looked at the map
    for (const auto& city : Cities)
        if (city->State != CityState::Lock && IsOnMainMap(*city)) ids.push_back(city->Id);
    std::ranges::sort(ids);  // they are saved in the order in which anybody asked for them
    return ids;
}

int CityProfile::GetCityPassedLv(int id) const {
    int passed = 0;
    for (int region : Config<CityConfig>().GetRestaurantById(id))
        passed += Profile<RestaurantProfile>()->GetRestaurantPassedLvByRegionId(region);
    return passed;
}

void CityProfile::Unlock(int id) {
    GetCityEntityById(id)->State = CityState::Unlock;
    SaveToCache();
}

void CityProfile::OpenCity(int id) {
    if (GetCityStateById(id) == CityState::Unlock) return;
    Unlock(id);
    Profile<CityCoinsExchangeProfile>()->UnlockNewCity(id);
    Profile<CurrencyProfile>()->AddCityCoin(Config<CityConfig>().GetCityInitialGold(id), "UnlockBuilding", false);
}

void CityProfile::SetShowedUnlockAnimation(int id) {
    GetCityEntityById(id)->ShowedUnlockAnimation = true;
    SaveToCache();
}

void CityProfile::TryPreUnlockNextCity() {
    Handle<RestaurantProfile> progress = Profile<RestaurantProfile>();
    const LevelEntry* highest = Config<LevelConfig>().QueryById(progress->LevelId);
    int city = highest ? highest->CityId : 0;
    if (!highest || !progress->IsPassedAllLevelByCity(city)) return;
    const CityEntry* finished = Config<CityConfig>().QueryById(city);
    const CityEntry* next = finished ? Config<CityConfig>().QueryById(finished->NextId) : nullptr;
    if (!next) return;  // it was the last one
    if (Config<CityConfig>().IsInvaildCityId(next->Id) && progress->QueryKeyCountByCityId(city) >= next->UnLockKey)
        ChangeToWaitUnlockStatus(next->Id);
}

void CityProfile::ChangeToWaitUnlockStatus(int cityId) {
    auto city = GetCityEntityById(cityId);
    if (city->State == CityState::Unlock) return;
    city->State = CityState::WaitUnlock;
    SaveToCache();
}

int CityProfile::GetMaxUnlockedCityId() const {
    int highest = Cities::First;
    for (const auto& city : Cities)
        if (city->State == CityState::Unlock && IsOnMainMap(*city)) highest = std::max(highest, city->Id);
    return highest;
}

void CityProfile::SetLastPlayExtraTimeOfCity(int cityId) {
    GetCityEntityById(cityId)->TimeOfLastPlayExtra = DateTimeUtils::ToUnifiedString(TimeKit::GetServerTimeUtc());
    SaveToCache();
}

int64_t CityProfile::GetLeftTimeOfLastPlayExtr(int cityId) const {
    constexpr double Rest = 8 * 3600;
    auto city = FindById(Cities, cityId);
    if (!city) return -1;
    if (city->TimeOfLastPlayExtra.empty()) return 0;
    DateTime played = DateTimeUtils::Convert2DateTime(city->TimeOfLastPlayExtra);
    return static_cast<int64_t>(TimeKit::GetTimeSpanByDate(played.AddSeconds(Rest)));
}

void CityProfile::FixErrorData() {
    bool hasChanged = false;
    for (const auto& city : Cities)
        if (city->State == CityState::Unlock && !std::exchange(city->ShowedUnlockAnimation, true)) hasChanged = true;
    if (hasChanged) SaveToCache();
}

}  // namespace Game
