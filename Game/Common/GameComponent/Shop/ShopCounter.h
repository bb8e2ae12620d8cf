// Hands over what the shop sells. All of it is the player's inside the call; what it answers is only to be shown.
// Nobody needs an open window for that.
#pragma once

#include <optional>

#include "Game/Common/Prop/Granted.h"

namespace Game {

struct ShopEntry;

namespace ShopCounter {

inline constexpr const char* Channel = "ShopWindow";
inline constexpr int WelcomePack = 3001005;  // a row that everybody buys once at most
inline constexpr int FreePetBiscuit = 3004008;

// The row was paid for, or is free: its goods, what comes with them, the waiting time until it can be had again.
Granted HandOver(const ShopEntry& row);
// Pays with the game's own money and hands over. Nothing when it is too dear; then the player is told so.
std::optional<Granted> Buy(const ShopEntry& row);

}  // namespace ShopCounter
}  // namespace Game
