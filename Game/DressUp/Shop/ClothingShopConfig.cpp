/*
 * Finds the goods planned for a town's clothing shop by walking the table's rows, and checks that
 * the towns and clothes named there exist in their own tables.
 */
#include "Game/DressUp/Shop/ClothingShopConfig.h"

#include <algorithm>

#include "Game/Common/DataConfiguration/TableCheck.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/DressUp/Model/SkinConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/WorldMap/CityConfig.h"

namespace Game {

REGISTER_CLASS(ClothingShopConfig);

const ClothingShopGoods* ClothingShopConfig::QueryClothingShopGoodsByCityId(int cityId) const {
    // The first row with the town's id wins. The result points into Entries, so it holds only as
    // long as the rows stay where they are.
    auto row = std::ranges::find(Entries, cityId, &ClothingShopEntry::CityId);
    return row == Entries.end() ? nullptr : &row->Goods;
}
const ClothingShopGoods* ClothingShopConfig::QueryCurrentCityClothingShopGoods() const {
    return QueryClothingShopGoodsByCityId(Profile<RestaurantProfile>()->CurCityId());
}

void ClothingShopConfig::Check(TableCheck& check) const {
    for (const ClothingShopEntry& row : Entries) {
        check.At(row);
        check.Needs<CityConfig>("CityId", row.CityId);
        const ClothingShopGoods& goods = row.Goods;
        // Outfits are looked up in the same table as single pieces, so one check serves all eight
        // lists.
        for (const auto* shelf : {&goods.Outfit, &goods.Top, &goods.Pants, &goods.Dress, &goods.Coat, &goods.Socks,
                                  &goods.Shoes, &goods.Ornaments})
            check.Needs<ClothingConfig>("Goods", *shelf);
    }
}

}  // namespace Game
