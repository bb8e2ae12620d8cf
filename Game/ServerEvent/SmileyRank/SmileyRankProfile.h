// The ranking event for smiling customers.
#pragma once

#include <vector>

#include "Game/Activity/BaseActivity.h"
#include "Game/Server/DataModels/StageReward.h"

namespace Game {

class SmileyRankProfile : public ServerActivity {
public:
    std::vector<StageReward> StageRewards;
    int StageRewardsClaimed = 0;  // how many of them

    CLASS(SmileyRankProfile, ServerActivity, StageRewards, StageRewardsClaimed)
};

}  // namespace Game
