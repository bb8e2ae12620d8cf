// What a guild's members get for coming by: each day together, and each week.
#pragma once

#include "Game/Server/DataModels/Team.h"

namespace GameServer {

struct Call;

Game::TeamCheckin ReadCheckin(Call& call, int guild);
Game::TeamWeeklyRewards ReadWeeklyRewards(Call& call, int level);
void CheckIn(Call& call, int guild, const std::string& player, Game::CheckinTypes type);

}  // namespace GameServer
