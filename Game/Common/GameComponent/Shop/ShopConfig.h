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

    float FinalPrice() const { return Price * (1 - Discount); }
    bool IsUseCash() const;
    int FinalCurrencyId() const;
    RECORD(Product, ProductId, CurrencyId, Discount, Price, Reward, Extra)
};

struct ShopEntry : DataEntry {
    int ShopId = 0;  // the tab, a ShopEnum
    Game::Product Product;
    bool Hide = false;
    bool Popular = false;
    bool BestValue = false;
    bool NoAd = false;     // takes adverts away for good
    int64_t CDTime = 0;    // seconds until it can be bought again; 0: at once
    std::string Icon;      // of StorePackage; empty: that of the goods
    int SuperHeartId = 0;  // one of it comes with each purchase
    std::string TextId;
    int Display = 0;  // the lowest stands first

    std::string IconUrl() const;

    CLASS(ShopEntry, DataEntry, ShopId, Product, Hide, Popular, BestValue, NoAd, CDTime, Icon, SuperHeartId, TextId,
          Display)
};

class ShopConfig : public DataCollection<ShopEntry> {
public:
    std::string IdPrefix() const override { return ClassName(); }  // its ids are found here only
    using Rows = std::vector<const ShopEntry*>;
    Rows QueryByShopId(ShopEnum tab) const;  // in the order in which they stand there
    // Bundles before packs of gems: a few to begin with, and all that are offered.
    Rows GetHotSaleEntries() const;
    Rows GetHotSaleAllEntries() const;
    const ShopEntry* QueryByProductId(const std::string& productId) const;
    void Check(TableCheck& check) const override;
    CLASS(ShopConfig, DataCollection<ShopEntry>)
};

}  // namespace Game
