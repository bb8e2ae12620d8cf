// Guilds of one league compete for a place in the next one.
#pragma once

#include <string>
#include <vector>

#include "Game/Server/DataModels/InGameEvent.h"
#include "Game/Server/DataModels/RewardMap.h"
#include "Game/Server/DataModels/StageReward.h"
#include "Game/Server/DataModels/Team.h"
#include "Game/Server/Http/ServerOperation.h"

namespace Game {

// Describes what the client and the game server exchange about a team tournament: records for its
// configuration, its standings and a player's own state, and the calls that carry them.
// GetTeamTournamentLeaderboard brings the whole picture, with ranks, rewards and UserData. The
// score update answers with new standings alone, and the two claims answer with ResultEmpty, so
// after a claim fresh UserData comes from asking for the leaderboard again. The requests travel as
// JSON to the paths at the end.
ENUM(TeamTournamentTypes, Heart, Dish, Customer, Gold, Like)

struct TeamTournamentConfig {
    TeamTournamentTypes Type = TeamTournamentTypes::Heart;
    int MemberNumRequirement = 0;
    int SettleDuration = 0;  // seconds, as in RankEventConfig
    int ResultDuration = 0;
    std::vector<RewardMap> LeaderboardRewards;
    std::vector<StageReward> StageRewards;
    RECORD(TeamTournamentConfig, Type, MemberNumRequirement, SettleDuration, ResultDuration, LeaderboardRewards,
           StageRewards)
};

struct LeaderboardTeamProfile {
    int TeamId = 0;
    std::string Name;
    TeamEmblem Emblem;
    std::string CountryCode;
    int Score = 0;
    RECORD(LeaderboardTeamProfile, TeamId, Name, Emblem, CountryCode, Score)
};

struct TeamTournamentUserData {
    int Score = 0;
    RewardMap LeaderboardRewardsToClaim;
    int StageRewardsClaimed = 0;
    RECORD(TeamTournamentUserData, Score, LeaderboardRewardsToClaim, StageRewardsClaimed)
};

struct GetTeamTournamentLeaderboardRequest : ClientRequest {
    int TeamId = 0;
    int EventId = 0;
    RECORD_FROM(GetTeamTournamentLeaderboardRequest, ClientRequest, TeamId, EventId)
};

struct GetTeamTournamentLeaderboardResult {
    EventStatus Status = EventStatus::INACTIVE;
    int GroupLeague = 0;
    int League = 0;
    int TeamSize = 0;
    int UpRank = 0;    // up to here a team moves up
    int DownRank = 0;  // from here on it moves down
    std::vector<StageReward> StageRewards;
    std::vector<LeaderboardTeamProfile> Leaderboard;
    std::vector<RewardMap> LeaderboardRewards;
    TeamTournamentUserData UserData;
    RECORD(GetTeamTournamentLeaderboardResult, Status, GroupLeague, League, TeamSize, UpRank, DownRank, StageRewards,
           Leaderboard, LeaderboardRewards, UserData)
};

// When no answer came at all (HttpCode 0), the same body sent again within 600 seconds keeps its
// X-Request id, so the server can count it once. Another Score makes another body and gets a new
// id, and the older one is then forgotten, since one body is kept per path.
struct UpdateTeamTournamentUserScoreRequest : ClientRequest {
    int EventId = 0;
    int TeamId = 0;
    int Score = 0;
    RECORD_FROM(UpdateTeamTournamentUserScoreRequest, ClientRequest, EventId, TeamId, Score)
};

struct UpdateTeamTournamentUseScoreResult {
    std::vector<LeaderboardTeamProfile> Leaderboard;
    RECORD(UpdateTeamTournamentUseScoreResult, Leaderboard)
};

struct ClaimTeamTournamentLeaderboardRewardsRequest : ClientRequest {
    int EventId = 0;
    int TeamId = 0;
    RECORD_FROM(ClaimTeamTournamentLeaderboardRewardsRequest, ClientRequest, EventId, TeamId)
};

struct ClaimTeamTournamentStageRewardsRequest : ClientRequest {
    int EventId = 0;
    int TeamId = 0;
    int StageRewardsClaimed = 0;
    RECORD_FROM(ClaimTeamTournamentStageRewardsRequest, ClientRequest, EventId, TeamId, StageRewardsClaimed)
};

namespace ServerHttpApi {
// Being a ServerQuestion sets HasId to false, so the call goes out without an X-Request header and
// may be repeated freely.
inline constexpr ServerQuestion<GetTeamTournamentLeaderboardRequest, GetTeamTournamentLeaderboardResult>
    GetTeamTournamentLeaderboard{"/team-tournament/GetTeamTournamentLeaderboard"};
inline constexpr ServerOperation<UpdateTeamTournamentUserScoreRequest, UpdateTeamTournamentUseScoreResult>
    UpdateTeamTournamentUserScore{"/team-tournament/UpdateTeamTournamentUserScore"};
// The data of the answer isn't read for ResultEmpty: a done reply is a success if its body is
// empty or its envelope has Code 200.
inline constexpr ServerOperation<ClaimTeamTournamentLeaderboardRewardsRequest, ResultEmpty>
    ClaimTeamTournamentLeaderboardRewards{"/team-tournament/ClaimTeamTournamentLeaderboardRewards"};
inline constexpr ServerOperation<ClaimTeamTournamentStageRewardsRequest, ResultEmpty> ClaimTeamTournamentStageRewards{
    "/team-tournament/ClaimTeamTournamentStageRewards"};
}  // namespace ServerHttpApi

}  // namespace Game
