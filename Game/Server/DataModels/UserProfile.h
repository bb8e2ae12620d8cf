// A player as the others see him.
#pragma once

#include <string>

#include "Engine/Core/Fields.h"
#include "Game/Engine.h"

namespace Game {

struct UserProfile {
    std::string UserId;
    std::string DisplayName;
    std::string AvatarUrl;
    int AvatarFrame = 0;  // 0: none
    std::string CountryCode;
    RECORD(UserProfile, UserId, DisplayName, AvatarUrl, AvatarFrame, CountryCode)
};

}  // namespace Game
