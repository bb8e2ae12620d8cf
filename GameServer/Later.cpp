// Guilds have yet to come. They are answered as for a player who has none, so that the game goes on; each moves to a
// file of its own with its feature.
#include "Game/Server/DataModels/RankEvent.h"
#include "Game/Server/DataModels/Team.h"
#include "Game/Server/DataModels/TeamChest.h"
#include "Game/Server/DataModels/TeamMessage.h"
#include "Game/Server/DataModels/TeamTournament.h"
#include "GameServer/Service.h"

namespace GameServer {
namespace {

template <class Operation>
Answering AnswersNothing(Operation operation) {
    return Answers(operation, [](Call&, const auto&) { return typename Operation::Result(); });
}
// What only a guild would hear of.
REGISTER(AnswersNothing(ServerHttpApi::SendPurchaseMessage));

struct Refuses {
    template <class... Operations>
    explicit Refuses(ServerErrorCodes reason, Operations... operations) {
        (Registered(AnswersAboutOthers(operations,
                                       [reason](Call&, const auto&) ->
                                       typename Operations::Result { throw Refusal(reason, "the player has none"); })),
         ...);
    }
};
using namespace ServerHttpApi;
const Refuses g_withoutEvent(ServerErrorCodes::EventNotExistOrInactive, SettleRankEvent, GetTeamTournamentLeaderboard,
                             UpdateTeamTournamentUserScore, ClaimTeamTournamentLeaderboardRewards,
                             ClaimTeamTournamentStageRewards, GetTeamChestLeaderboard, UpdateTeamChestUserScore,
                             ClaimTeamChestRewards);

}  // namespace
}  // namespace GameServer
