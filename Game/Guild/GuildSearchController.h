// Finds guilds that the player can join.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "Engine/Core/Task.h"
#include "Game/Engine.h"

namespace Game {

struct TeamProfile;

namespace GuildSearchController {

using Guilds = std::vector<std::shared_ptr<TeamProfile>>;

int GetPlayerLevelProgress();  // what a guild's Requirement is compared with
Task<std::optional<Guilds>> GetRecommendGuilds();
Task<std::optional<Guilds>> GetGuildByName(std::string guildName);

}  // namespace GuildSearchController
}  // namespace Game
