// One row of what the player has just been given, with what it turned into: fragments that completed a booster, pieces
// of a pet that became money. RewardHelper makes the rows after the grant; they read what the player holds then.
#pragma once

#include <string>

#include "Engine/Core/Fields.h"
#include "Game/Engine.h"

namespace Game {

struct ItemEntry;

ENUM(RewardDisplayType, PetFragment, PetFragmentToCurrency, Consumable, ConsumableFragment,
     ConsumableFragmentToConsumable, Currency, DressUp, DressUpOutfit, Avatar, Emoji, Other)

struct DisplayReward {
    int RewardId = 0;
    int RewardAmount = 0;
    RewardDisplayType DisplayType = RewardDisplayType::PetFragment;
    int OldAmount = 0;  // of fragments, before the grant
    int TargetId = 0;   // the reward itself when nothing converts
    int TargetAmount = 0;
    std::string SpecifiedAmountText;  // instead of the amount

    DisplayReward() = default;
    DisplayReward(int rewardId, int rewardAmount, RewardDisplayType displayType = RewardDisplayType::Other,
                  int oldAmount = 0);
    DisplayReward(int rewardId, int rewardAmount, RewardDisplayType displayType, int oldAmount, int targetId,
                  int targetAmount);

    const ItemEntry* RewardEntry() const;  // null when the id names no item
    const ItemEntry* TargetEntry() const;
    std::string RewardUrl() const;
    std::string TargetUrl() const;

private:
    void CheckDisplayReward();
};

}  // namespace Game
