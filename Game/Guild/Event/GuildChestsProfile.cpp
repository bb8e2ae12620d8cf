#include "Game/Guild/Event/GuildChestsProfile.h"

#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

REGISTER_CLASS(GuildChestsProfile);

bool GuildChestsProfile::CanShowRedPoint() const {
    NotBuilt("GuildChestsProfile::CanShowRedPoint");
    return false;
}

}  // namespace Game
