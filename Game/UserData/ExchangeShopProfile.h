// How often the player has bought what stores sell for an event's or the guild's currency. An entry allows so many
// purchases in a period; in event stores a used-up entry then cools down.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Game/Common/DataConfiguration/DataCollection.h"
#include "Game/Common/Persistence/PersistentScriptableObject.h"

namespace Game {

struct ExchangeEntry;

struct ShopCommodityData {
    int ExchangeId = 0;
    int Limit = 0;                 // purchases in this period
    int TotalLimit = 0;            // purchases ever, event stores only
    std::string EnterCoolingTime;  // when the last cooling ends; never cleared

    ShopCommodityData() = default;
    explicit ShopCommodityData(const ExchangeEntry& entry);

    RECORD(ShopCommodityData, ExchangeId, Limit, TotalLimit, EnterCoolingTime)
};

// A store's records; its id is that of the store's currency.
struct ExchangeProfileEntry : DataEntry {
    std::vector<std::shared_ptr<ShopCommodityData>> CommodityDatas;

    ExchangeProfileEntry() = default;
    explicit ExchangeProfileEntry(int currencyId) { Id = currencyId; }
    std::shared_ptr<ShopCommodityData> AddCommodityData(const ExchangeEntry& entry);

    CLASS(ExchangeProfileEntry, DataEntry, CommodityDatas)
};

class ExchangeShopProfile : public PersistentScriptableObject {
public:
    std::vector<std::shared_ptr<ExchangeProfileEntry>> ExchangeItems;

    std::shared_ptr<ExchangeProfileEntry> SelectShop(int currencyId) const;  // null when it has no record
    std::shared_ptr<ShopCommodityData> GetOrCreateExchangeData(const ExchangeEntry& entry);
    void OnExchangeItem(const ExchangeEntry& entry, bool isGuildShop);  // counts one purchase
    void CheckResetLimit(const ExchangeEntry& entry);                   // begins a new period if this one is used up
    void ResetCommodityLimit(const ExchangeEntry& entry);               // begins one in any case

    void FixErrorData() override;

    CLASS(ExchangeShopProfile, PersistentScriptableObject, ExchangeItems)

private:
    std::shared_ptr<ShopCommodityData> FindOrAppend(const ExchangeEntry& entry);
};

}  // namespace Game
