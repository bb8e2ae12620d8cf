// Paying for clothes. They are the player's in the same frame in which the money goes, so whatever interrupts the game,
// she has either the one or the other. Icons that fly afterwards only tell of it.
//
//     if (!ClothingPurchase::CanPay(skin.CurrencyId, price, first)) co_return;
//     ClothingPurchase::Buy(skin, price, "DressUp_BuySkin");
//     co_await FlyMoney(skin.CurrencyId, purse, priceIcon);
#pragma once

#include <string>

#include "Engine/Core/Task.h"
#include "Engine/Toolkit/UIObject.h"
#include "Game/Engine.h"

namespace Game {

enum class FirstType : int;
struct SkinEntry;

namespace ClothingPurchase {

// When it is too much the player is told where to get more. The first time, which is remembered as that, with a window
// about dress coins.
bool CanPay(int currencyId, int price, FirstType explained);
bool Buy(const SkinEntry& skin, int price, const std::string& channel);
void GiveMissingMoney(const SkinEntry& skin, int price);  // for a present

}  // namespace ClothingPurchase
}  // namespace Game
