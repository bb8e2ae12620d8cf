#include "Game/Common/GameComponent/GameSetting/CommunityProfile.h"

#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

REGISTER_CLASS(CommunityProfile);

bool CommunityProfile::CheckShowCommunityWindow() const {
    if (HasCommunity) return false;
    NotBuilt("CommunityProfile::CheckShowCommunityWindow");
    return false;
}

}  // namespace Game
