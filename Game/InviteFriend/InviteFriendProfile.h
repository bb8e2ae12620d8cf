// The friends who came because the player invited them.
#pragma once

#include <string>
#include <vector>

#include "Game/Activity/BaseActivity.h"

namespace Game {

struct InvitedFriendData {
    std::string UserId;  // empty: nobody has come yet
    std::string DisplayName;
    std::string AvatarUrl;
    bool IsClaimed = false;
    RECORD(InvitedFriendData, UserId, DisplayName, AvatarUrl, IsClaimed)
};

class InviteFriendProfile : public BaseActivity {
public:
    InviteFriendProfile() { ActivityName = "invite_friend"; }
    std::vector<InvitedFriendData> InstallPlayerData;

    bool CanShowRedPoint() const;  // a reward for one of them waits

    CLASS(InviteFriendProfile, BaseActivity, InstallPlayerData)
};

}  // namespace Game
