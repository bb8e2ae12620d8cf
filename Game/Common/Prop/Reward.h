// An item's id with an amount: what a feature promises or grants.
#pragma once

#include <string>
#include <vector>

#include "Engine/Core/Fields.h"
#include "Engine/Data/Json.h"
#include "Game/Engine.h"

namespace Game {

struct ItemEntry;

struct Reward {
    int Id = 0;
    int Amount = 0;
    Json Param;  // for the item's OnRewarded; usually absent

    Reward() = default;
    Reward(int id, int amount, Json param = {}) : Id(id), Amount(amount), Param(std::move(param)) {}
    Reward(const Game::ItemEntry& item, int amount);

    const Game::ItemEntry* ItemEntry() const;  // null when the id names no item
    std::string ImageUrl() const;              // empty without an item
    bool IsCurrency() const;

    RECORD(Reward, Id, Amount, Param)
};

// A reward that is drawn or shown as a range; its Amount stays 0.
struct RangedReward : Reward {
    int AmountMin = 0;
    int AmountMax = 0;

    RangedReward() = default;
    RangedReward(int id, int amountMin, int amountMax) : Reward(id, 0), AmountMin(amountMin), AmountMax(amountMax) {}

    RECORD_FROM(RangedReward, Reward, AmountMin, AmountMax)
};

}  // namespace Game
