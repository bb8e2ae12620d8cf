#include "Game/Activity/VorazFishing/VorazFishingProfile.h"

#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

REGISTER_CLASS(VorazFishingProfile);

bool VorazFishingProfile::IsWaitClaimFinalReward() const {
    NotBuilt("VorazFishingProfile::IsWaitClaimFinalReward");
    return false;
}

int VorazFishingProfile::GetCurrentActivityProcess() const {
    NotBuilt("VorazFishingProfile::GetCurrentActivityProcess");
    return 1;
}

std::vector<Reward> VorazFishingProfile::GetPassLevelRewards() {
    NotBuilt("VorazFishingProfile::GetPassLevelRewards");
    return {};
}

}  // namespace Game
