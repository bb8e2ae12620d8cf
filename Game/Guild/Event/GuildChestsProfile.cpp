#include "Game/Guild/Event/GuildChestsProfile.h"

#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

REGISTER_CLASS(GuildChestsProfile);

void GuildChestsProfile::OnChangeTeam() {
    NotBuilt("GuildChestsProfile::OnChangeTeam");
}

bool GuildChestsProfile::CanShowRedPoint() const {
    NotBuilt("GuildChestsProfile::CanShowRedPoint");
    return false;
}

}  // namespace Game
