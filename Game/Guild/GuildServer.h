// Asks the game server about guilds, as the player who is logged in:
//
//     auto answer = co_await GuildServer::Ask(ServerHttpApi::JoinTeam, {.TeamId = guildId});
//
// Without a network nothing is sent, and the answer is the error NoNetwork.
#pragma once

#include "Game/Common/Login/LoginUtils.h"
#include "Game/Server/Http/ServerOperation.h"
#include "Game/Server/NetworkHelper.h"

namespace Game::GuildServer {

inline constexpr int NoNetwork = -1;

// In the name of somebody else, where the leader decides about him.
template <class Operation>
Task<ServerAnswer<typename Operation::Result>> AskAbout(std::string userId, Operation operation,
                                                        typename Operation::Request request) {
    if (!NetworkHelper::CheckConnections())
        co_return ServerAnswer<typename Operation::Result>{.Error = ResultError{0, "there is no network", NoNetwork}};
    request.UserId = std::move(userId);
    co_return co_await operation(request);
}

template <class Operation>
Task<ServerAnswer<typename Operation::Result>> Ask(Operation operation, typename Operation::Request request = {}) {
    return AskAbout(LoginUtils::GetBackendId(), operation, std::move(request));
}

}  // namespace Game::GuildServer
