// Guilds and memberships have yet to come. Their first questions are answered as for a player without one, so that the
// game goes on; each moves to a file of its own with its feature.
#include "Game/Server/DataModels/Subscription.h"
#include "Game/Server/DataModels/Team.h"
#include "GameServer/Service.h"

namespace GameServer {
namespace {

template <class Operation>
Answering AnswersNothing(Operation operation) {
    return Answers(operation, [](Call&, const auto&) { return typename Operation::Result(); });
}

REGISTER(AnswersNothing(ServerHttpApi::GetTeamLobby));
REGISTER(AnswersNothing(ServerHttpApi::GetJoinableTeams));
REGISTER(AnswersNothing(ServerHttpApi::SearchTeam));
REGISTER(AnswersNothing(ServerHttpApi::GetTeamLeaderboard));
REGISTER(AnswersNothing(ServerHttpApi::GetUserSubscriptions));

}  // namespace
}  // namespace GameServer
