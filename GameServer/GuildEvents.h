// What guilds do together in timed events: fill their chests, and compete with others for a place in the next league.
#pragma once

#include <vector>

#include "Game/Server/DataModels/Team.h"

namespace GameServer {

struct Call;

// What each member, the town's own cooks among them, has brought his guild in a tournament. Nothing for an unknown one.
std::vector<Game::TeamMemberScore> TournamentScores(Call& call, int guild, int eventId);
void ForgetEvents(Call& call, int guild);

}  // namespace GameServer
