#include "Game/Guild/Event/GuildTournamentProfile.h"

namespace Game {

REGISTER_CLASS(GuildTournamentProfile);

}  // namespace Game
