/*
 * Works out what an upgrade or a faster delivery costs, takes the payment and changes the item.
 * PriceOfUpgrade splits the price into coins the player has and gems for the rest, and BuyUpgrade
 * pays exactly that split before it raises the item or sends it on its way. Deliveries are priced
 * by the time left. Each change ends in Store, which puts the restaurants into the cache before
 * the write at the end of the frame is requested.
 */
#include "Game/Restaurant/UI/WorkTableUpgrade/UpgradePurchase.h"

#include <algorithm>
#include <cmath>

#include "Game/Common/CommonRewardUI/Sale.h"
#include "Game/Common/DataConfiguration/GameConfig.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Persistence/StoreAtFrameEnd.h"
#include "Game/Restaurant/Model/RestaurantConfig.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"
#include "Game/UserData/CurrencyProfile.h"

namespace Game {
namespace {

constexpr int CoinsForGem = 10;

int64_t Owned(int currencyId) {
    return Profile<CurrencyProfile>()->GetCurrencyNumById(currencyId);
}

void Store() {
    Profile<RestaurantProfile>()->SaveToCache();
    StoreAtFrameEnd();
}

}  // namespace

bool UpgradePrice::CanBePaid() const {
    // Only gems can be short, since PaidCoins never exceeds what the player owns.
    return Owned(CurrencyConfig::Gem) >= PaidGems;
}

UpgradePrice PriceOfUpgrade(const UpgradableEntityEntry& item) {
    UpgradePrice price;
    int city = Config<RestaurantConfig>().GetCityIdByRegionId(item.GetRestaurantId());
    price.CoinId = Config<CurrencyConfig>().GetCurrencyIdByType(CurrencyType::CityCoin, city);
    price.OwnedCoins = Owned(price.CoinId);
    // Fills Gems as well, through the last argument, so it has to run before PaidGems is added up.
    price.Coins = Profile<RestaurantProfile>()->GetWorkTableUpgradeGoldAndDiamond(item.Id, item.Level, price.Gems);
    // Clamped to the price before the cast, so a large balance cannot overflow the int, and a
    // negative one counts as 0.
    price.PaidCoins = static_cast<int>(std::clamp<int64_t>(price.OwnedCoins, 0, price.Coins));
    // Adding 9 before the division rounds up: with a price of 105 coins and 2 gems and 62 coins
    // owned, 43 are missing, which makes 5 gems and 7 in all.
    price.PaidGems = price.Gems + (price.Coins - price.PaidCoins + CoinsForGem - 1) / CoinsForGem;
    return price;
}

UpgradeResult BuyUpgrade(int itemId) {
    Handle<RestaurantProfile> restaurants = Profile<RestaurantProfile>();
    auto item = restaurants->GetUpgradableEntryById(itemId);
    // Refused before any price is worked out, so nothing is paid for an item that cannot rise now.
    if (item->IsUpgrading || item->IsMaxLevel()) return UpgradeResult::Impossible;
    // Whoever hears of the first payment may ask for the price again, and would find another one.
    const UpgradePrice price = PriceOfUpgrade(*item);
    if (!price.CanBePaid()) return UpgradeResult::TooExpensive;
    const CurrencySpentReason reason{.Channel = "WorkTableUpgradeWindow", .BoostId = itemId};
    Profile<CurrencyProfile>()->SubCurrencyNumById(price.CoinId, price.PaidCoins, reason);
    Profile<CurrencyProfile>()->SubCurrencyNumById(CurrencyConfig::Gem, price.PaidGems, reason);
    bool hasRisen = restaurants->UpdateRestaurantEntity(itemId);
    // Comes after both payments and the upgrade, so that one store covers them all.
    Store();
    return hasRisen ? UpgradeResult::Risen : UpgradeResult::Delivering;
}

int GemsToDeliverNow(const UpgradableEntityEntry& item) {
    double left = item.IsUpgrading ? item.GetUpdateLeftTime() : 0;
    if (left <= 0) return 0;
    int secondsForGem =
        Config<RestaurantConfig>().GetTimeExchangeRateByRegionId(Profile<RestaurantProfile>()->CurRegionId());
    // A gem that is begun is paid in full: 125 seconds at 60 for a gem cost 3. The lower bound of
    // 1 prevents a division by zero.
    return static_cast<int>(std::ceil(left / std::max(secondsForGem, 1)));
}

bool BuyDelivery(UpgradableEntityEntry& item) {
    return Sell({.Price = GemsToDeliverNow(item),
                 .Reason = {.Channel = "WorkTableUpgradeWindow_SpeedUp"},
                 .Mark = [&item] { DeliverNow(item); }})
        .has_value();
}

void DeliverNow(UpgradableEntityEntry& item) {
    if (item.IsUpgrading) item.SpeedUpOverTime();
    Store();
}

bool ShortenDelivery(UpgradableEntityEntry& item, int completedBelowSeconds) {
    if (!item.IsUpgrading) return false;  // it came while the advert ran
    // True only if this brought the delivery to its end; the shortened time is stored in either
    // case.
    bool hasArrived = item.SpeedUpReduceTime(completedBelowSeconds);
    Store();
    return hasArrived;
}

}  // namespace Game
