// What rewards turn out to be, without giving them to anybody: bundles are opened, random contents drawn. So an offer
// can show what is in it, and sell just that.
#pragma once

#include <vector>

#include "Game/Common/Prop/Reward.h"

namespace Game::RewardHelper {

std::vector<Reward> CheckActualRewards(const std::vector<Reward>& rewards);

}  // namespace Game::RewardHelper
