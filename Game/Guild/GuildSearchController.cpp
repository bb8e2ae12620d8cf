/*
 * Asks the server for guilds, by the player's progress or by a name, and hands them on as shared
 * pointers; nullopt means that the request failed, an empty list that nothing was found.
 */
#include "Game/Guild/GuildSearchController.h"

#include "Game/Common/Persistence/GameSave.h"
#include "Game/Guild/GuildDataCache.h"
#include "Game/Guild/GuildServer.h"
#include "Game/Restaurant/Model/RestaurantProfile.h"

namespace Game::GuildSearchController {

int GetPlayerLevelProgress() {
    return Profile<RestaurantProfile>()->MaxPassLvl();
}

Task<std::optional<Guilds>> GetRecommendGuilds() {
    // The progress goes along as Requirement; nothing is filtered here afterwards.
    auto answer = co_await GuildServer::Ask(ServerHttpApi::GetJoinableTeams, {.Requirement = GetPlayerLevelProgress()});
    if (!answer) co_return std::nullopt;
    co_return Shared(answer->JoinableTeams);
}

Task<std::optional<Guilds>> GetGuildByName(std::string guildName) {
    auto answer = co_await GuildServer::Ask(ServerHttpApi::SearchTeam, {.SearchText = guildName, .Limit = 20});
    if (!answer) co_return std::nullopt;
    co_return Shared(answer->Teams);
}

}  // namespace Game::GuildSearchController
