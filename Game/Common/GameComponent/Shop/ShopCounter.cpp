/*
 * Hands over the goods of a shop row, along two ways. Buy takes a currency of the game through
 * Sell, while HandOver serves store products, called by the delivery registered at the end. Both
 * work out the goods, record the purchase and then send the messages through Sold.
 */
#include "Game/Common/GameComponent/Shop/ShopCounter.h"

#include <algorithm>

#include "Game/Common/BasicInformation/PlayerBehaviorProfile.h"
#include "Game/Common/CommonRewardUI/Sale.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/GameComponent/Shop/ShopConfig.h"
#include "Game/Common/GameComponent/Shop/ShopMessages.h"
#include "Game/Common/GameComponent/Shop/ShopProfile.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Store/Purchases.h"

namespace Game {

static std::vector<Reward> GoodsOf(const ShopEntry& row) {
    std::vector<Reward> goods{row.Product.Reward};
    if (row.SuperHeartId > 0) goods.emplace_back(row.SuperHeartId, 1);
    // The extra gems depend on the first purchase not being recorded yet, so this has to run
    // before Record.
    if (row.Product.Extra > 0 && Profile<ShopProfile>()->IsFirstBuy(row.Id))
        goods.emplace_back(CurrencyConfig::Gem, row.Product.Extra);
    return goods;
}

static void Record(const ShopEntry& row) {
    auto shop = Profile<ShopProfile>();
    if (row.Id == ShopCounter::WelcomePack || (row.Product.Extra > 0 && shop->IsFirstBuy(row.Id)))
        shop->RecordFirstBuy(row.Id);
    // Starts the wait until the row can be bought again; rows with a CDTime of 0 have none.
    if (row.CDTime > 0) shop->BeginWaiting(row.Id, row.CDTime);
    if (row.NoAd) Profile<PlayerBehaviorProfile>()->SetAdsExemptionsState(true);
}

static Granted Sold(const ShopEntry& row, Granted goods) {
    Messages().DispatchMessage(MessageKey::Shop_PurchaseSuccess, &row);
    Messages().DispatchMessage(MessageKey::Shop_GetRewardComplete);
    return goods;
}

Granted ShopCounter::HandOver(const ShopEntry& row) {
    // Kept in a variable because Record, on the next line, ends the first purchase and with it the
    // extra gems.
    const std::vector<Reward> goods = GoodsOf(row);
    Record(row);
    return Sold(row, RewardHelper::Grant(goods, Channel, row.Product.Reward.Id));
}

// Gives nullopt for a row that costs real money and when Sell doesn't go through; no messages are
// sent then. The price drops its fraction and can't fall below 0: 99 at a discount of 0.5 costs
// 49. GoodsOf is worked out before Sell runs, and so before Mark records the purchase.
std::optional<Granted> ShopCounter::Buy(const ShopEntry& row) {
    const Product& product = row.Product;
    if (product.IsUseCash()) return std::nullopt;
    std::optional<Granted> goods =
        Sell({.CurrencyId = product.FinalCurrencyId(),
              .Price = std::max(0, static_cast<int>(product.FinalPrice())),
              .Reason = {"ShopWindow_BuyItem", product.Reward.Id, product.Reward.Amount},
              .Goods = GoodsOf(row),
              .Channel = Channel,
              .PetGiftId = product.Reward.Id,
              .IsOffered = [&row] { return !Profile<ShopProfile>()->CheckNowIsInTime(row.Id); },
              .Mark = [&row] { Record(row); }});
    return goods ? std::optional(Sold(row, std::move(*goods))) : std::nullopt;
}

REGISTER(ProductDelivery{[](const std::string& productId) -> std::optional<Granted> {
    // A product that isn't in the shop's table gives nullopt, as this delivery has nothing to hand
    // over for it.
    const ShopEntry* row = Config<ShopConfig>().QueryByProductId(productId);
    return row ? std::optional(ShopCounter::HandOver(*row)) : std::nullopt;
}});

}  // namespace Game
