// The fishing event, which is played in five stages, five times at the most.
#pragma once

#include "Game/Activity/BaseActivity.h"

namespace Game {

class VorazFishingProfile : public ServerActivity {
public:
    bool IsWaitClaimFinalReward() const;

    CLASS(VorazFishingProfile, ServerActivity)
};

}  // namespace Game
