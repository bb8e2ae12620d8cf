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
REGISTER(AnswersNothing(ServerHttpApi::GetTeamLobby));
REGISTER(AnswersNothing(ServerHttpApi::GetJoinableTeams));
REGISTER(AnswersNothing(ServerHttpApi::SearchTeam));
REGISTER(AnswersNothing(ServerHttpApi::GetTeamLeaderboard));
REGISTER(AnswersNothing(ServerHttpApi::GetTeamInvitations));
// What only a guild would hear of.
REGISTER(AnswersNothing(ServerHttpApi::SendPurchaseMessage));
REGISTER(AnswersNothing(ServerHttpApi::SendAllStarRestaurantMessage));
REGISTER(AnswersNothing(ServerHttpApi::SendInGameEventMessage));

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
const Refuses g_withoutTeam(ServerErrorCodes::UserNotInTeam, AcceptInvitation, AddTeamXp, ApproveRequest,
                            AssignTeamOwner, CancelRequest, ClaimHeartHelp, ClaimMessageGifts, ClaimTeamCheckinRewards,
                            ClaimTeamWeeklyRewards, GetHelpRequsts, GetInvitableUsers, GetMessages,
                            GetMessagesWithGifts, GetTeamCheckin, GetTeamRequests, InviteUsers, LeaveTeam, LikeMessage,
                            RejectInvitation, RejectRequest, SendEmojiMessage, SendHeartHelp,
                            ServerHttpApi::SendHeartHelpRequest, SendTextMessage, ServerHttpApi::TeamCheckin,
                            UpdateTeamProfile);
const Refuses g_withoutTeams(ServerErrorCodes::TeamNotExist, CreateTeam, GetTeamDetails, JoinTeam, RequestTeams);
const Refuses g_withoutEvent(ServerErrorCodes::EventNotExistOrInactive, SettleRankEvent, GetTeamTournamentLeaderboard,
                             UpdateTeamTournamentUserScore, ClaimTeamTournamentLeaderboardRewards,
                             ClaimTeamTournamentStageRewards, GetTeamChestLeaderboard, UpdateTeamChestUserScore,
                             ClaimTeamChestRewards);

}  // namespace
}  // namespace GameServer
