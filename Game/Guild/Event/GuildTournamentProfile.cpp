#include "Game/Guild/Event/GuildTournamentProfile.h"
#include "Game/Common/Utilities/NotBuilt.h"

namespace Game {

REGISTER_CLASS(GuildTournamentProfile);

TeamTournamentTypes GuildTournamentProfile::EventGoal() const {
    NotBuilt("GuildTournamentProfile::EventGoal");
    return TeamTournamentTypes::Heart;
}

}  // namespace Game
