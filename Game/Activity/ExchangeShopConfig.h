// What the exchange stores of events, guild and cities sell. Withdrawn rows are found only by their id.
#pragma once

#include <vector>

#include "Game/Common/DataConfiguration/DataCollection.h"

namespace Game {

struct ExchangeEntry : DataEntry {
    int Group = 0;  // 0 to 3: the store of events; 4 and 5: the guild's; else the city that has just opened
    int Flag = 0;   // -1: withdrawn
    int ItemId = 0;
    int Amount = 0;
    int CurrencyId = 0;
    int Cost = 0;
    int CDTime = 0;      // seconds that it cools down after the limit of a period
    int Limit = 0;       // purchases in a period
    int TotalLimit = 0;  // purchases ever; below 1: no limit

    CLASS(ExchangeEntry, DataEntry, Group, Flag, ItemId, Amount, CurrencyId, Cost, CDTime, Limit, TotalLimit)
};

class ExchangeShopConfig : public DataCollection<ExchangeEntry> {
public:
    static constexpr int EventGroups = 4;  // those below it
    std::vector<const ExchangeEntry*> GetShopItemsByGroup(int group) const;
    std::vector<const ExchangeEntry*> GetEventStoreItems(int currencyId) const;
    int GetExchangeLimitById(int exchangeId) const;  // -1 without such a row

    void Check(TableCheck& check) const override;

    CLASS(ExchangeShopConfig, DataCollection<ExchangeEntry>)
};

}  // namespace Game
