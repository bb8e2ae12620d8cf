// Guilds, which the game server calls teams: what they are, who is in them, and how players come and go. Times are
// Unix seconds.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Game/Server/DataModels/ClientRequest.h"
#include "Game/Server/DataModels/RewardMap.h"
#include "Game/Server/DataModels/UserProfile.h"
#include "Game/Server/Http/ServerOperation.h"

namespace Game {

// Holds only numbers, no pictures or colour values, so changing the order of the guild's colour
// list would repaint existing emblems.
struct TeamEmblem {
    int Logo = 0;
    int LogoColor = 0;  // the colours are indices into the guild's list
    int Frame = 0;
    int FrameColor = 0;
    int BgColor = 0;
    RECORD(TeamEmblem, Logo, LogoColor, Frame, FrameColor, BgColor)
};

// The part that suffices for a row of the leaderboard. The fuller profiles below build on it, so a
// field added here reaches all of them.
struct TeamBasicProfile {
    int TeamId = 0;
    std::string Name;
    TeamEmblem Emblem;
    int MaxSize = 0;
    int Size = 0;
    int League = 0;  // from 1
    int Xp = 0;
    int Lv = 0;
    int Activity = 0;  // teams are ranked by it
    std::string Country;
    std::string CountryCode;
    RECORD(TeamBasicProfile, TeamId, Name, Emblem, MaxSize, Size, League, Xp, Lv, Activity, Country, CountryCode)
};

struct TeamProfile : TeamBasicProfile {
    // Compared with a member's UserId, this tells who the leader is; TeamMemberProfile has no mark
    // for it.
    std::string OwnerId;
    std::string Type;     // "Open": whoever meets the requirement may join; "Close": the leader decides
    int Requirement = 0;  // the highest passed level that it takes
    std::string Description;
    RECORD_FROM(TeamProfile, TeamBasicProfile, OwnerId, Type, Requirement, Description)
};

// Only the player's own team comes with NextLvXp; teams to join, search results and team details
// are plain TeamProfile.
struct MyTeamProfile : TeamProfile {
    int NextLvXp = 0;
    RECORD_FROM(MyTeamProfile, TeamProfile, NextLvXp)
};

// The inviting team's whole profile with the invitation's id added, so an invitation can be shown
// without asking for the team's details.
struct TeamInvitation : TeamProfile {
    int InvitationId = 0;
    RECORD_FROM(TeamInvitation, TeamProfile, InvitationId)
};

struct TeamMemberProfile : UserProfile {
    int Likes = 0;
    int Helps = 0;
    int Activity = 0;
    bool Online = false;
    int64_t LastOnlineTime = 0;
    RECORD_FROM(TeamMemberProfile, UserProfile, Likes, Helps, Activity, Online, LastOnlineTime)
};

// Describes the player who asks to join, in the same form as a member, so both can be shown alike.
struct TeamRequest : TeamMemberProfile {
    int RequestId = 0;  // newer requests have higher ones
    RECORD_FROM(TeamRequest, TeamMemberProfile, RequestId)
};

struct TeamMemberScore {
    std::string UserId;
    int Score = 0;
    RECORD(TeamMemberScore, UserId, Score)
};

// The order matters beside GetTeamCheckinResult::CheckinRewards, which has no entry for
// NOT_CHECKIN: CHECKIN_ADS, the third name here, goes with the second entry there.
ENUM(CheckinTypes, NOT_CHECKIN, CHECKIN_NORMAL, CHECKIN_ADS, CHECKIN_GEM)

// The daily check-in as the player sees it.
struct TeamCheckin {
    int64_t ServerTime = 0;
    // Both times come from the server, so the time left doesn't depend on the device's clock:
    // ServerTime 1000 and ResetTime 4600 leave 3600 seconds.
    int64_t ResetTime = 0;  // when its day ends
    int TeamSize = 0;
    int CheckinMemberCount = 0;
    int CheckinPoints = 0;
    bool CanCheckin = false;
    CheckinTypes CheckinType = CheckinTypes::NOT_CHECKIN;
    // A list rather than one highest number, so each claimed stage is recorded by itself and a gap
    // between stages can be told.
    std::vector<int> ClaimedStages;
    RECORD(TeamCheckin, ServerTime, ResetTime, TeamSize, CheckinMemberCount, CheckinPoints, CanCheckin, CheckinType,
           ClaimedStages)
};

// Stage is a threshold and not a running number: with 35 CheckinPoints, a Stage of 30 is reached
// and one of 40 is not.
struct CheckInStageReward {
    int Stage = 0;  // the points that it takes
    RewardMap Rewards;
    RECORD(CheckInStageReward, Stage, Rewards)
};

struct TeamWeeklyRewards {
    bool Claimed = false;
    RewardMap Rewards;
    // This record has no server time of its own; the ServerTime of the TeamLobby around it is the
    // one to measure against.
    int64_t ResetTime = 0;
    RECORD(TeamWeeklyRewards, Claimed, Rewards, ResetTime)
};

// Everything about the player's own team.
struct TeamLobby {
    int64_t ServerTime = 0;
    // The member is called TeamProfile but has the derived type, which adds NextLvXp. Inside this
    // struct the plain name means the member and no longer the type.
    MyTeamProfile TeamProfile;
    std::vector<TeamMemberProfile> TeamMembers;
    // Here and in the next member Game:: names the type, because the member takes the same name.
    Game::TeamWeeklyRewards TeamWeeklyRewards;
    Game::TeamCheckin TeamCheckin;
    std::vector<TeamMemberScore> TeamMemberLeagueScores;
    RECORD(TeamLobby, ServerTime, TeamProfile, TeamMembers, TeamWeeklyRewards, TeamCheckin, TeamMemberLeagueScores)
};

struct GetTeamLobbyRequest : ClientRequest {
    // A real id has to be set by the caller; -1 goes with a player who has no such tournament.
    int LeagueEventId = -1;  // the tournament that the player last took part in
    RECORD_FROM(GetTeamLobbyRequest, ClientRequest, LeagueEventId)
};

struct GetTeamLobbyResult {
    // Check that it holds a value before use. The two lists beside it have teams that a player
    // without one could enter, on his own or by invitation.
    std::optional<Game::TeamLobby> TeamLobby;  // none: the player has no team
    std::vector<TeamProfile> JoinableTeams;
    std::vector<TeamProfile> InvitingTeams;
    RECORD(GetTeamLobbyResult, TeamLobby, JoinableTeams, InvitingTeams)
};

struct CreateTeamRequest : ClientRequest {
    std::string Name;
    std::string Type;
    TeamEmblem Emblem;
    int Requirement = 0;
    std::string Description;
    RECORD_FROM(CreateTeamRequest, ClientRequest, Name, Type, Emblem, Requirement, Description)
};

// The lobby is not optional here, unlike in GetTeamLobbyResult: whoever has just created a team
// has one.
struct CreateTeamResult {
    Game::TeamLobby TeamLobby;
    RECORD(CreateTeamResult, TeamLobby)
};

// Takes over every field of the creation, so fill in the unchanged ones too: an empty Name or a
// Requirement of 0 left from the defaults can't be told from a wanted value.
struct UpdateTeamProfileRequest : CreateTeamRequest {
    int TeamId = 0;
    RECORD_FROM(UpdateTeamProfileRequest, CreateTeamRequest, TeamId)
};

// Limit bounds the number of players in the answer; the request has no start position or last id,
// so it can't ask for a following page.
struct GetInvitableUsersRequest : ClientRequest {
    int TeamId = 0;
    int Limit = 30;
    int Requirement = 0;
    RECORD_FROM(GetInvitableUsersRequest, ClientRequest, TeamId, Limit, Requirement)
};

struct GetInvitableUsersResult {
    std::vector<TeamMemberProfile> InvitableUsers;
    RECORD(GetInvitableUsersResult, InvitableUsers)
};

struct GetJoinableTeamsRequest : ClientRequest {
    int Limit = 20;
    int Requirement = 0;
    RECORD_FROM(GetJoinableTeamsRequest, ClientRequest, Limit, Requirement)
};

struct GetJoinableTeamsResult {
    std::vector<TeamProfile> JoinableTeams;
    RECORD(GetJoinableTeamsResult, JoinableTeams)
};

// Limit starts at 0 here, not at 20 as in GetJoinableTeamsRequest, so the caller should set it
// along with the text.
struct SearchTeamRequest : ClientRequest {
    std::string SearchText;
    int Limit = 0;
    RECORD_FROM(SearchTeamRequest, ClientRequest, SearchText, Limit)
};

struct SearchTeamResult {
    std::vector<TeamProfile> Teams;
    RECORD(SearchTeamResult, Teams)
};

// Pages by id and not by position, as the chat's GetMessagesRequest does: RequestId marks the
// place and Past the direction. Requests that arrive meanwhile then don't shift the pages.
struct GetTeamRequestsRequest : ClientRequest {
    int TeamId = 0;
    int Limit = 20;
    int RequestId = 0;
    bool Past = false;
    RECORD_FROM(GetTeamRequestsRequest, ClientRequest, TeamId, Limit, RequestId, Past)
};

struct GetTeamRequestsResult {
    std::vector<TeamRequest> TeamRequests;
    RECORD(GetTeamRequestsResult, TeamRequests)
};

struct GetTeamInvitationsRequest : ClientRequest {
    std::string UserId;
    // Starts at 0, so the caller chooses the page size. InvitationId and Past page through the
    // invitations as RequestId and Past do through requests.
    int Limit = 0;
    int InvitationId = 0;
    bool Past = false;
    RECORD_FROM(GetTeamInvitationsRequest, ClientRequest, UserId, Limit, InvitationId, Past)
};

struct GetTeamInvitationsResult {
    std::vector<TeamInvitation> TeamInvitations;
    RECORD(GetTeamInvitationsResult, TeamInvitations)
};

// Pages by rank, unlike requests and invitations, which go by id. A team whose Activity changes
// between two calls may therefore turn up twice or be passed over.
struct GetTeamLeaderboardRequest : ClientRequest {
    int TeamId = 0;
    int StartPosition = 0;
    int Limit = 0;
    std::string CountryCode;  // empty: the world
    RECORD_FROM(GetTeamLeaderboardRequest, ClientRequest, TeamId, StartPosition, Limit, CountryCode)
};

struct GetTeamLeaderboardResult {
    std::vector<TeamBasicProfile> Leaderboard;
    RECORD(GetTeamLeaderboardResult, Leaderboard)
};

struct GetTeamDetailsRequest : ClientRequest {
    int TeamId = 0;
    RECORD_FROM(GetTeamDetailsRequest, ClientRequest, TeamId)
};

struct GetTeamDetailsResult {
    bool IsRequested = false;  // the player has asked to join it
    // The plain profile without NextLvXp, even when the team asked about is the player's own.
    Game::TeamProfile TeamProfile;
    std::vector<TeamMemberProfile> TeamMembers;
    RECORD(GetTeamDetailsResult, IsRequested, TeamProfile, TeamMembers)
};

struct GetTeamCheckinRequest : ClientRequest {
    int TeamId = 0;
    RECORD_FROM(GetTeamCheckinRequest, ClientRequest, TeamId)
};

// Brings the state together with both kinds of rewards: those for the team's points by stage, and
// those for the player's own way of checking in.
struct GetTeamCheckinResult {
    Game::TeamCheckin TeamCheckin;
    std::vector<CheckInStageReward> CheckinStageRewards;
    std::vector<RewardMap> CheckinRewards;  // of each way to check in: normal, advert, gems
    RECORD(GetTeamCheckinResult, TeamCheckin, CheckinStageRewards, CheckinRewards)
};

struct TeamCheckinRequest : ClientRequest {
    int TeamId = 0;
    // The default is no way to check in, so the caller must choose one of the other three before
    // sending.
    CheckinTypes CheckinType = CheckinTypes::NOT_CHECKIN;
    RECORD_FROM(TeamCheckinRequest, ClientRequest, TeamId, CheckinType)
};

// Returns the whole new state, so the points, the member count and CanCheckin can be replaced at
// once instead of being counted up in the game.
struct TeamCheckinResult {
    Game::TeamCheckin TeamCheckin;
    RECORD(TeamCheckinResult, TeamCheckin)
};

// The answer is a ResultEmpty, so what to pay out must be known beforehand, from the
// CheckinStageRewards of GetTeamCheckinResult.
struct ClaimTeamCheckinRewardsRequest : ClientRequest {
    int TeamId = 0;
    int StageClaimed = 0;
    RECORD_FROM(ClaimTeamCheckinRewardsRequest, ClientRequest, TeamId, StageClaimed)
};

// Answered with nothing, too: the rewards to pay are those in the lobby's TeamWeeklyRewards.
struct ClaimTeamWeeklyRewardsRequest : ClientRequest {
    int TeamId = 0;
    RECORD_FROM(ClaimTeamWeeklyRewardsRequest, ClientRequest, TeamId)
};

struct InviteUsersRequest : ClientRequest {
    int TeamId = 0;
    std::vector<std::string> Users;
    RECORD_FROM(InviteUsersRequest, ClientRequest, TeamId, Users)
};

// One call can ask several teams, while CancelRequestRequest takes back the request to a single
// one.
struct RequestTeamsRequest : ClientRequest {
    std::vector<int> Teams;
    RECORD_FROM(RequestTeamsRequest, ClientRequest, Teams)
};

struct CancelRequestRequest : ClientRequest {
    int TeamId = 0;
    RECORD_FROM(CancelRequestRequest, ClientRequest, TeamId)
};

// With RequestDailyLimit 5 and RequestDailyCount 3, two more requests remain for the day.
struct CancelRequestResult {
    int RequestDailyLimit = 0;
    int RequestDailyCount = 0;
    RECORD(CancelRequestResult, RequestDailyLimit, RequestDailyCount)
};

struct JoinTeamRequest : ClientRequest {
    int TeamId = 0;
    bool IsInvited = false;
    RECORD_FROM(JoinTeamRequest, ClientRequest, TeamId, IsInvited)
};

// Holds the same as the results of creating a team and of accepting an invitation, so all three
// ways into a team can lead to the same handling of the lobby.
struct JoinTeamResult {
    Game::TeamLobby TeamLobby;
    RECORD(JoinTeamResult, TeamLobby)
};

struct AcceptInvitationRequest : ClientRequest {
    int TeamId = 0;
    RECORD_FROM(AcceptInvitationRequest, ClientRequest, TeamId)
};

struct AcceptInvitationResult {
    Game::TeamLobby TeamLobby;
    RECORD(AcceptInvitationResult, TeamLobby)
};

// Names the team and not the InvitationId, as accepting does.
struct RejectInvitationRequest : ClientRequest {
    int TeamId = 0;
    RECORD_FROM(RejectInvitationRequest, ClientRequest, TeamId)
};

// The accepted player has a field of his own here, unlike in RejectRequestRequest, where UserId
// stands for him. Code shared by the two must fill them differently.
struct ApproveRequestRequest : ClientRequest {
    std::string ApprovedUserId;
    int TeamId = 0;
    RECORD_FROM(ApproveRequestRequest, ClientRequest, ApprovedUserId, TeamId)
};

// Gives the new member in the form that TeamLobby::TeamMembers holds, so he can be added there
// without loading the lobby again.
struct ApproveRequestResult {
    TeamMemberProfile ApprovedUser;
    RECORD(ApproveRequestResult, ApprovedUser)
};

// UserId is the rejected player here.
struct RejectRequestRequest : ClientRequest {
    int TeamId = 0;
    RECORD_FROM(RejectRequestRequest, ClientRequest, TeamId)
};

// UserId is who leaves: the player, or a member whom the leader removes.
struct LeaveTeamRequest : ClientRequest {
    int TeamId = 0;
    RECORD_FROM(LeaveTeamRequest, ClientRequest, TeamId)
};

// Whoever has left has no team, so the answer already brings others to choose from, as
// GetTeamLobbyResult does.
struct LeaveTeamResult {
    std::vector<TeamProfile> JoinableTeams;
    RECORD(LeaveTeamResult, JoinableTeams)
};

struct AssignTeamOwnerRequest : ClientRequest {
    int TeamId = 0;
    std::string NewOwnerId;
    RECORD_FROM(AssignTeamOwnerRequest, ClientRequest, TeamId, NewOwnerId)
};

// The gain is sent apart from the total: with Xp 120 and AddXp 30 the game knows 120 and reports
// 30 more. Don't add AddXp into Xp before sending.
struct AddTeamXpRequest : ClientRequest {
    int TeamId = 0;
    int Xp = 0;  // as the game knows it
    int AddXp = 0;
    RECORD_FROM(AddTeamXpRequest, ClientRequest, TeamId, Xp, AddXp)
};

// The server's figures, under the names that MyTeamProfile uses, so they can be copied there; Lv
// may have risen with the Xp.
struct AddTeamXpResult {
    int Xp = 0;
    int Lv = 0;
    int NextLvXp = 0;
    RECORD(AddTeamXpResult, Xp, Lv, NextLvXp)
};

namespace ServerHttpApi {
// What only reads, the Get calls and SearchTeam, is a ServerQuestion; what changes a team or a
// membership is a ServerOperation. Keep to that when adding a call.
inline constexpr ServerQuestion<GetTeamLobbyRequest, GetTeamLobbyResult> GetTeamLobby{"/team/GetTeamLobby"};
inline constexpr ServerOperation<CreateTeamRequest, CreateTeamResult> CreateTeam{"/team/CreateTeam"};
inline constexpr ServerQuestion<GetInvitableUsersRequest, GetInvitableUsersResult> GetInvitableUsers{
    "/team/GetInvitableUsers"};
inline constexpr ServerQuestion<GetJoinableTeamsRequest, GetJoinableTeamsResult> GetJoinableTeams{
    "/team/GetJoinableTeams"};
inline constexpr ServerQuestion<GetTeamRequestsRequest, GetTeamRequestsResult> GetTeamRequests{
    "/team/GetTeamRequests"};
inline constexpr ServerQuestion<GetTeamLeaderboardRequest, GetTeamLeaderboardResult> GetTeamLeaderboard{
    "/team/GetTeamLeaderboard"};
inline constexpr ServerQuestion<GetTeamDetailsRequest, GetTeamDetailsResult> GetTeamDetails{"/team/GetTeamDetails"};
inline constexpr ServerQuestion<GetTeamCheckinRequest, GetTeamCheckinResult> GetTeamCheckin{"/team/GetTeamCheckin"};
inline constexpr ServerQuestion<GetTeamInvitationsRequest, GetTeamInvitationsResult> GetTeamInvitations{
    "/team/GetTeamInvitations"};
inline constexpr ServerOperation<InviteUsersRequest, ResultEmpty> InviteUsers{"/team/InviteUsers"};
inline constexpr ServerOperation<RequestTeamsRequest, ResultEmpty> RequestTeams{"/team/RequestTeams"};
inline constexpr ServerOperation<JoinTeamRequest, JoinTeamResult> JoinTeam{"/team/JoinTeam"};
inline constexpr ServerOperation<LeaveTeamRequest, LeaveTeamResult> LeaveTeam{"/team/LeaveTeam"};
inline constexpr ServerOperation<AssignTeamOwnerRequest, ResultEmpty> AssignTeamOwner{"/team/AssignTeamOwner"};
inline constexpr ServerOperation<RejectInvitationRequest, ResultEmpty> RejectInvitation{"/team/RejectInvitation"};
inline constexpr ServerOperation<AcceptInvitationRequest, AcceptInvitationResult> AcceptInvitation{
    "/team/AcceptInvitation"};
inline constexpr ServerOperation<RejectRequestRequest, ResultEmpty> RejectRequest{"/team/RejectRequest"};
inline constexpr ServerOperation<ApproveRequestRequest, ApproveRequestResult> ApproveRequest{"/team/ApproveRequest"};
inline constexpr ServerOperation<CancelRequestRequest, CancelRequestResult> CancelRequest{"/team/CancelRequest"};
inline constexpr ServerQuestion<SearchTeamRequest, SearchTeamResult> SearchTeam{"/team/SearchTeam"};
inline constexpr ServerOperation<UpdateTeamProfileRequest, ResultEmpty> UpdateTeamProfile{"/team/UpdateTeamProfile"};
// From here on, the plain name TeamCheckin means this operation within ServerHttpApi; the record
// of that name needs Game:: there.
inline constexpr ServerOperation<TeamCheckinRequest, TeamCheckinResult> TeamCheckin{"/team/TeamCheckin"};
inline constexpr ServerOperation<ClaimTeamCheckinRewardsRequest, ResultEmpty> ClaimTeamCheckinRewards{
    "/team/ClaimTeamCheckinRewards"};
inline constexpr ServerOperation<ClaimTeamWeeklyRewardsRequest, ResultEmpty> ClaimTeamWeeklyRewards{
    "/team/ClaimTeamWeeklyRewards"};
inline constexpr ServerOperation<AddTeamXpRequest, AddTeamXpResult> AddTeamXp{"/team/AddTeamXp"};
}  // namespace ServerHttpApi

}  // namespace Game
