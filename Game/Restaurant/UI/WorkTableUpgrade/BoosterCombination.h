// Two boosters of a level, and some coins, make one of the next level.
#pragma once

#include "Game/Engine.h"

namespace Game {

struct ConsumablesEntry;

struct BoosterCombination {
    static constexpr int Used = 2;

    const ConsumablesEntry* From = nullptr;
    const ConsumablesEntry* To = nullptr;  // null when there is no next level
    int CoinId = 0;                        // of the highest city
    int Price = 0;

    explicit BoosterCombination(int boosterId);
    bool IsOffered() const { return To && Price > 0; }
    bool CanBePaid() const;
    // Takes boosters and coins and gives the new booster in one go; false, and nothing changes, when something is
    // missing.
    bool Buy() const;
};

}  // namespace Game
