// Buying upgrades, and paying for a faster delivery. What is paid and what it brings change inside one call and reach
// the disk together, so the player always has either the money or the goods. Windows play their effects afterwards.
#pragma once

#include <cstdint>

#include "Game/Engine.h"

namespace Game {

struct UpgradableEntityEntry;

// Coins that the player lacks are paid in gems, one for every ten that are begun.
struct UpgradePrice {
    int CoinId = 0;           // the coin of the restaurant's city
    int Coins = 0, Gems = 0;  // as the table says
    int64_t OwnedCoins = 0;
    int PaidCoins = 0, PaidGems = 0;  // what the player would give now

    bool ReplacesCoins() const { return PaidGems > Gems; }
    bool CanBePaid() const;
};
UpgradePrice PriceOfUpgrade(const UpgradableEntityEntry& item);  // to its next level

enum class UpgradeResult {
    Impossible,  // at its highest level, or already being delivered
    TooExpensive,
    Risen,      // the new level is there
    Delivering  // it comes with the car
};
UpgradeResult BuyUpgrade(int itemId);

int GemsToDeliverNow(const UpgradableEntityEntry& item);  // 0 when nothing is on its way
bool BuyDelivery(UpgradableEntityEntry& item);            // false, and nothing changes, without the gems
// The same without a price, for a benefit or an advert.
void DeliverNow(UpgradableEntityEntry& item);
bool ShortenDelivery(UpgradableEntityEntry& item, int completedBelowSeconds);  // true when it has arrived

}  // namespace Game
