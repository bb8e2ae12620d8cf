/*
 * Answers which rows of the exchange table a store may sell, and checks the table's contents. Both
 * list queries go through Offered, which leaves out withdrawn rows in one place.
 */
#include "Game/Activity/ExchangeShopConfig.h"

#include "Game/Common/DataConfiguration/TableCheck.h"

namespace Game {

REGISTER_CLASS(ExchangeShopConfig);

template <class Fits>
static std::vector<const ExchangeEntry*> Offered(const ExchangeShopConfig& table, Fits fits) {
    // Points into the table without copying, in the table's order; the rows stay the table's own.
    std::vector<const ExchangeEntry*> rows;
    for (const ExchangeEntry& row : table.AllEntries())
        if (row.Flag != -1 && fits(row)) rows.push_back(&row);
    return rows;
}

std::vector<const ExchangeEntry*> ExchangeShopConfig::GetShopItemsByGroup(int group) const {
    return Offered(*this, [group](const ExchangeEntry& row) { return row.Group == group; });
}

std::vector<const ExchangeEntry*> ExchangeShopConfig::GetEventStoreItems(int currencyId) const {
    return Offered(*this, [currencyId](const ExchangeEntry& row) {
        // Group 3 still passes, group 4 doesn't, whatever the currency.
        return row.Group < EventGroups && row.CurrencyId == currencyId;
    });
}

int ExchangeShopConfig::GetExchangeLimitById(int exchangeId) const {
    const ExchangeEntry* row = QueryById(exchangeId);
    // A withdrawn row answers -1, just like an id that isn't there.
    return row && row->Flag != -1 ? row->Limit : -1;
}

void ExchangeShopConfig::Check(TableCheck& check) const {
    // Withdrawn rows aren't skipped: they too need known items, a price and an amount.
    for (const ExchangeEntry& row : Entries) {
        check.At(row);
        check.NeedsItem("ItemId", row.ItemId);
        check.NeedsItem("CurrencyId", row.CurrencyId);
        check.That(row.Cost > 0 && row.Amount > 0, "needs a price and an amount");
    }
}

}  // namespace Game
