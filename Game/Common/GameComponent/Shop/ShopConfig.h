// What the shop sells.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "Game/Common/DataConfiguration/DataCollection.h"
#include "Game/Common/Prop/Reward.h"

namespace Game {

// The tabs.
ENUM(ShopEnum, HotSaleShop = 1, BoostShop = 3, PetShop = 4, MembershipShop = 5)

struct Product {
    std::string ProductId;  // of the store; empty for goods that are paid in a currency of the game
    int CurrencyId = 0;     // 0: gems
    float Discount = 0;
    float Price = 0;
    Game::Reward Reward;
    int Extra = 0;  // gems that the first purchase adds
    RECORD(Product, ProductId, CurrencyId, Discount, Price, Reward, Extra)
};

struct ShopEntry : DataEntry {
    int ShopId = 0;  // the tab, a ShopEnum
    Game::Product Product;
    bool Hide = false;
    bool Popular = false;
    bool BestValue = false;
    bool NoAd = false;
    int64_t CDTime = 0;  // seconds until it can be bought again; 0: at once
    std::string Icon;
    int SuperHeartId = 0;
    std::string TextId;
    int Display = 0;  // the lowest stands first

    CLASS(ShopEntry, DataEntry, ShopId, Product, Hide, Popular, BestValue, NoAd, CDTime, Icon, SuperHeartId, TextId,
          Display)
};

class ShopConfig : public DataCollection<ShopEntry> {
public:
    std::string IdPrefix() const override { return ClassName(); }     // its ids are found here only
    std::vector<const ShopEntry*> QueryByShopId(ShopEnum tab) const;  // in the order in which they stand there
    void Check(TableCheck& check) const override;
    CLASS(ShopConfig, DataCollection<ShopEntry>)
};

}  // namespace Game
