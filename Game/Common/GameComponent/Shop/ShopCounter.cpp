#include "Game/Common/GameComponent/Shop/ShopCounter.h"

#include "Game/Common/BasicInformation/PlayerBehaviorProfile.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/GameComponent/Shop/ShopConfig.h"
#include "Game/Common/GameComponent/Shop/ShopMessages.h"
#include "Game/Common/GameComponent/Shop/ShopProfile.h"
#include "Game/Common/Message/MessageManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Prop/RewardHelper.h"
#include "Game/Store/Purchases.h"
#include "Game/UserData/CurrencyProfile.h"

namespace Game {

std::vector<Reward> ShopCounter::HandOver(const ShopEntry& row) {
    auto shop = Profile<ShopProfile>();
    std::vector<Reward> goods{row.Product.Reward};
    if (row.SuperHeartId > 0) goods.emplace_back(row.SuperHeartId, 1);
    if (row.Product.Extra > 0 && shop->IsFirstBuy(row.Id)) {
        goods.emplace_back(CurrencyConfig::Gem, row.Product.Extra);
        shop->RecordFirstBuy(row.Id);
    }
    if (row.Id == WelcomePack) shop->RecordFirstBuy(row.Id);
    if (row.CDTime > 0) shop->BeginWaiting(row.Id, row.CDTime);
    if (row.NoAd) Profile<PlayerBehaviorProfile>()->SetAdsExemptionsState(true);
    std::vector<Reward> shown = RewardHelper::Grant(goods, Channel, row.Product.Reward.Id);
    Messages().DispatchMessage(MessageKey::Shop_PurchaseSuccess, &row);
    Messages().DispatchMessage(MessageKey::Shop_GetRewardComplete);
    return shown;
}

bool ShopCounter::Buy(const ShopEntry& row, std::vector<Reward>& goods) {
    const Product& product = row.Product;
    const int price = static_cast<int>(product.FinalPrice());
    if (product.IsUseCash() || Profile<ShopProfile>()->CheckNowIsInTime(row.Id)) return false;
    if (price > 0 &&
        !Profile<CurrencyProfile>()->SubCurrencyNumById(
            product.FinalCurrencyId(), price, {"ShopWindow_BuyItem", product.Reward.Id, product.Reward.Amount}))
        return false;
    goods = HandOver(row);
    return true;
}

REGISTER(ProductDelivery{[](const std::string& productId) -> std::optional<std::vector<Reward>> {
    const ShopEntry* row = Config<ShopConfig>().QueryByProductId(productId);
    return row ? std::optional(ShopCounter::HandOver(*row)) : std::nullopt;
}});

}  // namespace Game
