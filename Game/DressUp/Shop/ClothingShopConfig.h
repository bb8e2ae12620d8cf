// What the clothing shop of each town is meant to offer. The shop itself gathers its goods from the wardrobe's tables.
#pragma once

#include <vector>

#include "Game/Common/DataConfiguration/DataCollection.h"

namespace Game {

struct ClothingShopGoods {
    std::vector<int> Outfit, Top, Pants, Dress, Coat, Socks, Shoes, Ornaments;
    RECORD(ClothingShopGoods, Outfit, Top, Pants, Dress, Coat, Socks, Shoes, Ornaments)
};

struct ClothingShopEntry : DataEntry {
    int CityId = 0;
    ClothingShopGoods Goods;
    CLASS(ClothingShopEntry, DataEntry, CityId, Goods)
};

class ClothingShopConfig : public DataCollection<ClothingShopEntry> {
public:
    const ClothingShopGoods* QueryClothingShopGoodsByCityId(int cityId) const;  // null: that town has no shop
    const ClothingShopGoods* QueryCurrentCityClothingShopGoods() const;
    std::string IdPrefix() const override { return "ClothingShopConfig"; }
    void Check(TableCheck& check) const override;
    CLASS(ClothingShopConfig, DataCollection<ClothingShopEntry>)
};

}  // namespace Game
