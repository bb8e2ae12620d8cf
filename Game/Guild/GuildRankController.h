// The boards on which guilds are ranked by their activity: at most the first hundred, and the player's own below them.
#pragma once

#include <optional>
#include <vector>

#include "Engine/Core/Task.h"
#include "Game/Engine.h"

namespace Game {

struct TeamBasicProfile;

namespace GuildRankController {

using Board = std::vector<TeamBasicProfile>;

Task<std::optional<Board>> GetGuildRankInGlobal();
Task<std::optional<Board>> GetGuildRankInLocal();  // of the guild's country
void ReSortRank(Board& board);

}  // namespace GuildRankController
}  // namespace Game
