// Asks the game server about guilds, as the player who is logged in:
//
//     auto answer = co_await GuildServer::Ask(ServerHttpApi::JoinTeam, {.TeamId = guildId});
//
// Without a network nothing is sent, and the answer is the error NoNetwork.
#pragma once

#include "Game/Claims/Claims.h"
#include "Game/Common/Login/LoginUtils.h"
#include "Game/Server/Http/ServerOperation.h"
#include "Game/Server/NetworkHelper.h"

namespace Game::GuildServer {

inline constexpr int NoNetwork = -1;
inline ResultError WithoutNetwork() {
    return {0, "there is no network", NoNetwork};
}

// In which the town's guilds and cooks talk to the player: the game's, not the device's.
std::string Language();

// In the name of somebody else, where the leader decides about him.
template <class Operation>
Task<ServerAnswer<typename Operation::Result>> AskAbout(std::string userId, Operation operation,
                                                        typename Operation::Request request) {
    if (!NetworkHelper::CheckConnections())
        co_return ServerAnswer<typename Operation::Result>{.Error = WithoutNetwork()};
    request.UserId = std::move(userId);
    request.Lang = Language();
    co_return co_await operation(request);
}

template <class Operation>
Task<ServerAnswer<typename Operation::Result>> Ask(Operation operation, typename Operation::Request request = {}) {
    return AskAbout(LoginUtils::GetBackendId(), operation, std::move(request));
}

// The same for what brings the player something or costs him gems.
template <class Operation>
Task<Claimed<typename Operation::Result>> AskFor(Claim claim, Operation operation,
                                                 typename Operation::Request request = {}) {
    if (!NetworkHelper::CheckConnections())
        co_return Claimed<typename Operation::Result>{.Answer = {.Error = WithoutNetwork()}};
    request.UserId = LoginUtils::GetBackendId();
    request.Lang = Language();
    co_return co_await Claims::Ask(std::move(claim), operation, std::move(request));
}

// The game itself says no: nothing was sent, and the player knows why.
inline ServerAnswer<Granted> Refused() {
    return {.Error = ResultError()};
}

}  // namespace Game::GuildServer
