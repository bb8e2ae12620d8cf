#include "Game/UserData/CurrencyConfig.h"

#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

REGISTER_CLASS(CurrencyConfig);

std::string CurrencyEntry::IconUrl() const {
    return IconUrlOf(Id);
}
void CurrencyEntry::OnRewarded(int, bool, const Json&) const {
    NotBuilt("CurrencyEntry::OnRewarded");
}
int CurrencyConfig::GetCurrencyIdByType(CurrencyType type, int) const {
    for (const CurrencyEntry& currency : Entries)
        if (currency.Type == type) return currency.Id;
    return -1;
}
int CurrencyConfig::GetCityCoinId(bool) const {
    return GetCurrencyIdByType(CurrencyType::CityCoin);
}
CurrencyType CurrencyConfig::GetCurrencyType(int currencyId) const {
    const CurrencyEntry* currency = QueryById(currencyId);
    return currency ? currency->Type : CurrencyType::UnKnown;
}
void CurrencyConfig::Check(TableCheck&) const {}

}  // namespace Game
