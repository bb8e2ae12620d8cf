// What the exchange stores of events, guild and cities sell.
#pragma once

#include "Game/Common/DataConfiguration/DataCollection.h"

namespace Game {

struct ExchangeEntry : DataEntry {
    int Group = 0;  // the store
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
    CLASS(ExchangeShopConfig, DataCollection<ExchangeEntry>)
};

}  // namespace Game
