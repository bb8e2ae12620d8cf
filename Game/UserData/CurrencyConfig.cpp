#include "Game/UserData/CurrencyConfig.h"

#include <algorithm>

#include "Engine/Core/Log.h"
#include "Engine/Data/Format.h"
#include "Game/BattlePass/BattlePassProfile.h"
#include "Game/Common/DataConfiguration/TableCheck.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Utilities/SharedConsts.h"
#include "Game/Guild/Event/GuildTournamentProfile.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/UserData/CurrencyProfile.h"
#include "Game/WorldMap/CityConfig.h"
#include "Game/WorldMap/CityProfile.h"

namespace Game {

REGISTER_CLASS(CurrencyConfig);

// The guild tournament's item has a picture for each goal of the event, so the goal's name is
// added to the address.
std::string CurrencyEntry::IconUrl() const {
    if (Id == CurrencyConfig::GuildTournamentItem)
        return IconUrlOf(Id) + "_" + EnumName(Profile<GuildTournamentProfile>()->EventGoal());
    return IconUrlOf(Id == CurrencyConfig::Gold ? Config<CurrencyConfig>().MaxUnlockedCityCoin() : Id);
}

void CurrencyEntry::OnRewarded(int amount, bool refreshHud, const Json& param) const {
    switch (Id) {
        case CurrencyConfig::RestaurantKey: return;  // the restaurants' records count them
        case CurrencyConfig::SeasonPassPoints:
            // A param that isn't true, such as the empty default, counts as not paid. refreshHud
            // has no effect on season points.
            return Profile<BattlePassProfile>()->AddScore(amount, false, param == Paid);
        case CurrencyConfig::Gold:
            // The amount is booked on the city's coin, not on Gold's own id.
            return Profile<CurrencyProfile>()->AddCurrencyNumById(Config<CurrencyConfig>().MaxUnlockedCityCoin(),
                                                                  amount, refreshHud);
        default: return Profile<CurrencyProfile>()->AddCurrencyNumById(Id, amount, refreshHud);
    }
}

// For CityCoin a param of -1 means that no city is given, and the first row of that type answers.
int CurrencyConfig::GetCurrencyIdByType(CurrencyType type, int param) const {
    if (type == CurrencyType::CityCoin && param != -1) return Config<CityConfig>().GetCoinIdByCityId(param);
    if (type == CurrencyType::ChallengeCoin) {
        std::vector<int> ids;
        for (const CurrencyEntry& currency : Entries)
            if (currency.Type == type) ids.push_back(currency.Id);
        // Numbers follow the ids, not the order of rows: with ids 30, 10 and 20, number 1 is 20.
        std::ranges::sort(ids);
        if (param >= 0 && param < static_cast<int>(ids.size())) return ids[static_cast<size_t>(param)];
        Log::Error(Format("[CurrencyConfig]There is no challenge coin number {0}", param));
    }
    for (const CurrencyEntry& currency : Entries)
        if (currency.Type == type) return currency.Id;
    Log::Error(Format("[CurrencyConfig]no currency has the type {0}", type));
    return -1;
}

int CurrencyConfig::GetCityCoinId(int cityId) const {
    return GetCurrencyIdByType(CurrencyType::CityCoin, cityId);
}
// Mind the overloads: GetCityCoinId(1) asks for city 1, GetCityCoinId(true) for the current city.
int CurrencyConfig::GetCityCoinId(bool currentCity) const {
    return GetCityCoinId(currentCity ? Profile<RestaurantProfile>()->CurCityId()
                                     : Profile<CityProfile>()->GetMaxUnlockedCityId());
}

// An id without a row gives UnKnown and logs nothing.
CurrencyType CurrencyConfig::GetCurrencyType(int currencyId) const {
    const CurrencyEntry* currency = QueryById(currencyId);
    return currency ? currency->Type : CurrencyType::UnKnown;
}

void CurrencyConfig::Check(TableCheck& check) const {
    check.IdsBeginWith("11");
}

// Gem gives 1 here, the enum's number, not the row id 1100100. The two kinds of number mustn't be
// mixed.
int CurrencyTypeExtensions::GetCurrencyIdByType(CurrencyType type, bool isCurrentCity) {
    if (type != CurrencyType::CityCoin) return static_cast<int>(type);
    return Config<CurrencyConfig>().GetCityCoinId(isCurrentCity);
}
int CurrencyTypeExtensions::GetCurrencyIdByCityId(CurrencyType type, int cityId) {
    if (type != CurrencyType::CityCoin) return static_cast<int>(type);
    return Config<CurrencyConfig>().GetCityCoinId(cityId);
}

}  // namespace Game
