// The card of a player, as the others see them.
#pragma once

#include <memory>

#include "Game/Common/UI/UnbuiltWindow.h"

namespace Game {

struct UserProfile;

struct PlayerInfoWindowParamter {
    std::shared_ptr<UserProfile> RoleInfo;
    bool ShowKitOutBtn = false;  // a leader may remove them from the guild
};

class PlayerInfoWindow : public UnbuiltWindow<PlayerInfoWindowParamter> {
    WINDOW(PlayerInfoWindow)
};

}  // namespace Game
