// Rewards as the game server writes them: an object from item id to amount. In the game they are a list, in that order.
#pragma once

#include <vector>

#include "Game/Common/Prop/Reward.h"

namespace Game {

struct RewardMap : std::vector<Reward> {
    using vector::vector;
};

}  // namespace Game

template <>
struct Engine::DescribeType<Game::RewardMap> {
    static const Type& Get();
};
