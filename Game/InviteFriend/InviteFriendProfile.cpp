#include "Game/InviteFriend/InviteFriendProfile.h"

#include <algorithm>

namespace Game {

REGISTER_CLASS(InviteFriendProfile);

bool InviteFriendProfile::CanShowRedPoint() const {
    return std::any_of(InstallPlayerData.begin(), InstallPlayerData.end(),
                       [](const InvitedFriendData& invited) { return !invited.UserId.empty() && !invited.IsClaimed; });
}

}  // namespace Game
