/*
 * Answers what the shop offers, as sorted lists of pointers into the table, and checks the table's
 * rows. Whether a row has a store product decides how it is paid: with real money, or in a
 * currency of the game, where gems are the default. The pointers belong to the table and last only
 * as long as its entries stay in place.
 */
#include "Game/Common/GameComponent/Shop/ShopConfig.h"

#include <algorithm>

#include "Game/Common/DataConfiguration/TableCheck.h"
#include "Game/Store/TestStore.h"
#include "Game/UserData/CurrencyConfig.h"

namespace Game {

// An id of nothing but spaces counts as empty, so such a row is paid in a currency of the game.
bool Product::IsUseCash() const {
    return ProductId.find_first_not_of(' ') != std::string::npos;
}
int Product::FinalCurrencyId() const {
    return CurrencyId != 0 ? CurrencyId : CurrencyConfig::Gem;
}

std::string ShopEntry::IconUrl() const {
    if (!Icon.empty()) return "ui://StorePackage/" + Icon;
    // Without an icon of its own a row borrows that of its goods, and an unknown item gives an
    // empty address.
    const auto* item = PersistentObjectLocator::Get<GameConfig>().QueryById<ItemEntry>(Product.Reward.Id);
    return item ? item->IconUrl() : "";
}

template <class Fits>
static ShopConfig::Rows Offered(const std::vector<ShopEntry>& entries, Fits fits) {
    ShopConfig::Rows rows;
    for (const ShopEntry& row : entries)
        if (fits(row)) rows.push_back(&row);
    // Sorts by tab and then by Display; rows equal in both keep their order in the table.
    std::ranges::stable_sort(rows, {}, [](const ShopEntry* row) { return std::pair(row->ShopId, row->Display); });
    return rows;
}
auto ShopConfig::QueryByShopId(ShopEnum tab) const -> Rows {
    return Offered(Entries, [tab](const ShopEntry& row) { return !row.Hide && row.ShopId == static_cast<int>(tab); });
}
auto ShopConfig::GetHotSaleAllEntries() const -> Rows {
    return Offered(Entries, [](const ShopEntry& row) { return !row.Hide && (row.ShopId == 1 || row.ShopId == 2); });
}
auto ShopConfig::GetHotSaleEntries() const -> Rows {
    constexpr int First[] = {3001001, 3001002, 3002001, 3002003};
    return Offered(Entries, [&](const ShopEntry& row) { return std::ranges::find(First, row.Id) != std::end(First); });
}
const ShopEntry* ShopConfig::QueryByProductId(const std::string& productId) const {
    auto row = std::ranges::find(Entries, productId, [](const ShopEntry& each) { return each.Product.ProductId; });
    return row == Entries.end() ? nullptr : &*row;
}

void ShopConfig::Check(TableCheck& check) const {
    for (const ShopEntry& row : Entries) {
        check.At(row);
        check.NeedsItem("Reward", row.Product.Reward.Id);
        check.That(row.Product.Reward.Amount > 0, "sells nothing: it needs an amount");
        if (row.SuperHeartId > 0) check.NeedsItem("SuperHeartId", row.SuperHeartId);
        if (!row.Product.IsUseCash()) {
            check.Needs<CurrencyConfig>("CurrencyId", row.Product.FinalCurrencyId());
            // The store's list matters only for rows paid with real money, so the others are done
            // here.
            continue;
        }
        const auto& sold = Config<StoreProductConfig>().AllEntries();
        check.That(std::ranges::find(sold, row.Product.ProductId, &StoreProductEntry::ProductId) != sold.end(),
                   "sells a product that the store doesn't know: " + row.Product.ProductId);
    }
}

}  // namespace Game
