/*
 * Keeps purchase counters in two levels: a store is found by its currency id, and in it a
 * commodity by its exchange id. FindOrAppend walks both and makes what is missing, and the methods
 * that count, reset or repair all start from it. A purchase raises the counters and may set a
 * cooling time, while a reset only puts the counter of the period back to 0.
 */
#include "Game/UserData/ExchangeShopProfile.h"

#include <algorithm>

#include "Game/Activity/ExchangeShopConfig.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Persistence/UncountedProfile.h"
#include "Game/Common/TimeCore/TimeKit.h"
#include "Game/Common/Utilities/DateTimeUtils.h"

namespace Game {

REGISTER_CLASS(ExchangeShopProfile);
REGISTER(UncountedProfile{ExchangeShopProfile::SimpleName});

ShopCommodityData::ShopCommodityData(const ExchangeEntry& entry) : ExchangeId(entry.Id) {}

// Does not look for an existing record of the same entry; FindOrAppend does so before it calls
// this.
std::shared_ptr<ShopCommodityData> ExchangeProfileEntry::AddCommodityData(const ExchangeEntry& entry) {
    CommodityDatas.push_back(std::make_shared<ShopCommodityData>(entry));
    return CommodityDatas.back();
}

std::shared_ptr<ExchangeProfileEntry> ExchangeShopProfile::SelectShop(int currencyId) const {
    return FindById(ExchangeItems, currencyId);
}

// Leaves saving to the callers, which can then save once after their own change. The result is the
// kept record, so changes to it go straight into the profile.
std::shared_ptr<ShopCommodityData> ExchangeShopProfile::FindOrAppend(const ExchangeEntry& entry) {
    std::shared_ptr<ExchangeProfileEntry> shop = SelectShop(entry.CurrencyId);
    if (!shop) {
        shop = std::make_shared<ExchangeProfileEntry>(entry.CurrencyId);
        ExchangeItems.push_back(shop);
    }
    for (const auto& commodity : shop->CommodityDatas)
        if (commodity->ExchangeId == entry.Id) return commodity;
    return shop->AddCommodityData(entry);
}

// Saves even if the record was there already.
std::shared_ptr<ShopCommodityData> ExchangeShopProfile::GetOrCreateExchangeData(const ExchangeEntry& entry) {
    std::shared_ptr<ShopCommodityData> commodity = FindOrAppend(entry);
    SaveToCache();
    return commodity;
}

void ExchangeShopProfile::OnExchangeItem(const ExchangeEntry& entry, bool isGuildShop) {
    std::shared_ptr<ShopCommodityData> commodity = FindOrAppend(entry);
    ++commodity->Limit;
    if (!isGuildShop) {
        ++commodity->TotalLimit;
        // With a limit of 3 and a CDTime of 3600, the third purchase sets the end of cooling to
        // one hour after the current server time. Limit stays at 3 until a reset. An entry with a
        // limit of 0 never starts to cool down here, nor does one in a guild shop.
        if (entry.Limit > 0 && commodity->Limit >= entry.Limit)
            commodity->EnterCoolingTime =
                DateTimeUtils::ToUnifiedString(TimeKit::GetServerTimeUtc().AddSeconds(entry.CDTime));
    }
    SaveToCache();
}

void ExchangeShopProfile::CheckResetLimit(const ExchangeEntry& entry) {
    if (FindOrAppend(entry)->Limit >= entry.Limit) ResetCommodityLimit(entry);
}
void ExchangeShopProfile::ResetCommodityLimit(const ExchangeEntry& entry) {
    // TotalLimit and EnterCoolingTime keep their values.
    FindOrAppend(entry)->Limit = 0;
    SaveToCache();
}

// An entry whose period was used up without a cooling time would stay closed for ever.
void ExchangeShopProfile::FixErrorData() {
    constexpr int Affected = 3600308;
    const ExchangeEntry* entry = Config<ExchangeShopConfig>().QueryById(Affected);
    if (!entry) return;
    ShopCommodityData& commodity = *FindOrAppend(*entry);
    // With a limit of 3, a count of 4 is put back to 0 in any case, but a count of 3 only if no
    // cooling time was ever set; otherwise the entry is just cooling down as usual.
    if (commodity.Limit > entry->Limit || (commodity.Limit == entry->Limit && commodity.EnterCoolingTime.empty()))
        commodity.Limit = 0;
}

}  // namespace Game
