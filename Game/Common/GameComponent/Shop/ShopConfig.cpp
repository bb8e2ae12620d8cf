#include "Game/Common/GameComponent/Shop/ShopConfig.h"

#include <algorithm>

#include "Game/Common/DataConfiguration/TableCheck.h"
#include "Game/UserData/CurrencyConfig.h"

namespace Game {

std::vector<const ShopEntry*> ShopConfig::QueryByShopId(ShopEnum tab) const {
    std::vector<const ShopEntry*> rows;
    for (const ShopEntry& row : Entries)
        if (row.ShopId == static_cast<int>(tab)) rows.push_back(&row);
    std::ranges::stable_sort(rows, {}, &ShopEntry::Display);
    return rows;
}

void ShopConfig::Check(TableCheck& check) const {
    for (const ShopEntry& row : Entries) {
        check.At(row);
        check.NeedsItem("Reward", row.Product.Reward.Id);
        check.That(row.Product.Reward.Amount > 0, "sells nothing: it needs an amount");
        if (row.Product.ProductId.empty()) check.Needs<CurrencyConfig>("CurrencyId", row.Product.CurrencyId);
    }
}

}  // namespace Game
