#include "Game/Activity/VorazFishing/VorazFishingProfile.h"

#include "Game/Activity/ActivityManager.h"
#include "Game/Common/Persistence/GameSave.h"
#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

REGISTER_CLASS(VorazFishingProfile);
REGISTER(GameActivity{[] { return Profile<VorazFishingProfile>(); }});

ActivityStatus VorazFishingProfile::GetStatus() const {
    NotBuilt("VorazFishingProfile::GetStatus");
    return ActivityStatus::Unavailable;
}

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

MenuCaption VorazFishingProfile::GetMenuCaption() const {
    bool isOver = GetStatus() == ActivityStatus::SettledAndWaitReceiveRewards;
    return isOver ? MenuCaption::NoTime : MenuCaption::Usual;
}

}  // namespace Game
