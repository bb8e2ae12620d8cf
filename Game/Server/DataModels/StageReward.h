// One stage of an event or a restaurant: what it pays, and what it takes.
#pragma once

#include <vector>

#include "Engine/Core/Fields.h"
#include "Game/Common/Prop/Reward.h"

namespace Game {

struct StageReward {
    int Stage = 0;        // from 1
    int Requirement = 0;  // a score, or a number of stars
    std::vector<Reward> RewardsList;

    // "rewards", an object from item id to amount, fills the list too: so the game server writes them.
    static const RecordType& DescribeRecord();
};

}  // namespace Game
