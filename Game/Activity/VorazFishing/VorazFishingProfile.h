// The fishing event, which is played in five stages, five times at the most.
#pragma once

#include <vector>

#include "Game/Activity/BaseActivity.h"
#include "Game/Common/Prop/Reward.h"

namespace Game {

class VorazFishingProfile : public ServerActivity {
public:
    VorazFishingProfile() { ActivityName = "voraz_fishing"; }
    ActivityStatus GetStatus() const override;

    bool IsWaitClaimFinalReward() const;
    int GetCurrentActivityProcess() const;      // the stage that comes next
    std::vector<Reward> GetPassLevelRewards();  // of a stage that was won, once

    MenuCaption GetMenuCaption() const override;
    CLASS(VorazFishingProfile, ServerActivity)
};

}  // namespace Game
